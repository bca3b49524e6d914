/*
 * Spreads lightning from one enemy to its neighbours within the room's lightning distance. Each
 * new pair is marked, gets a bolt and costs the neighbour HP through HurtEnemy; a pair still
 * marked is passed over.
 */
#include "Classes/Game/Game/Battle/Helper/EnemyLightingMgr.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/EnemyLinkLighting.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/MarkNodeMgr.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr std::size_t mostLinks = 5; // pairs that still rest count too
constexpr float boltSeconds = 0.25f;
constexpr float restSeconds = 0.5f;

} // namespace

EnemyLightingMgr::EnemyLightingMgr() : m_links(make<MarkLinkNodeMgr>()) {}

void EnemyLightingMgr::scatterLightingFromEnmey(BaseEnemy* enemy, int hurt)
{
    const int reach = int(roomValue(PDTypeLightningDistance));
    std::vector<BaseEnemy*> near =
        current::battle()->getEnemyTargetFinder()->getNearEnemys(enemy->getPosition(), reach, enemy, false);
    // Cut before the marks are checked: if 2 of the first 5 neighbours are resting, only 3 are
    // struck, even with a sixth in reach.
    near.resize(std::min(near.size(), mostLinks));
    for (BaseEnemy* other : near) {
        if (m_links->isMarkedNode(enemy, other))
            continue;
        // Marked ahead of the damage, so the pair already rests when the hit lands.
        markEnemy(enemy, other);
        make<EnemyLinkLighting>(enemy, other, boltSeconds, false)->addSelfToMap({0, 0});
        HurtEnemy::hurtEnemyWithAngle(other, {.hurt = hurt}, RandUtil::randFloat(0, 2 * pi));
    }
}

void EnemyLightingMgr::markEnemy(const BaseEnemy* enemy, const BaseEnemy* other)
{
    m_links->markNode(enemy, other);
    // The timer runs on the battle room rather than on either enemy, so the mark's removal does
    // not hang on an action of theirs.
    current::battle()->run(callAfter(restSeconds, {this, [=, this] { m_links->unmarkNode(enemy, other); }}));
}
