/*
 * Strikes a few near enemies at once and draws a lightning link from the mage to each. The damage
 * falls in play() itself; the links only show it afterwards. With no enemy on the screen nothing
 * is struck, and the effect still finishes after its delay.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Thunder/PlayerSkillLiejiashandian.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/EnemyLinkLighting.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"

namespace {

// Serves both as the life of a link and as the time until the effect finishes, so the two end
// together.
constexpr float linkSeconds = 0.5f;

} // namespace

void PlayerSkillLiejiashandian::play()
{
    PlayerSkillEffectBase::play();
    for (BaseEnemy* enemy : current::battle()->getEnemyTargetFinder()->getNearEnemysWithinScreen(m_links, false))
        createLightingWithEnemy(enemy);
    setActionFinishDelay(linkSeconds);
}

void PlayerSkillLiejiashandian::createLightingWithEnemy(BaseEnemy* enemy)
{
    make<EnemyLinkLighting>(current::mage(), enemy, linkSeconds, false)->addSelfToMap({0, 0});
    spell::strike(enemy, m_thunder, GameHelper::getPlayerToEnemyAngle(enemy, false));
}
