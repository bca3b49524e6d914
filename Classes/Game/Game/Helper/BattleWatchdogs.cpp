/*
 * Watches a battle's enemies frame by frame, and starts the mage's armor recovery when the battle
 * begins. Both nodes walk the enemies through one helper that skips the dead. The contact checker
 * turns touches into repeated hurts, keeping m_touching in step with the mage's hurt manager,
 * while the other node kills enemies found outside an area that is fixed at its construction.
 */
#include "Classes/Game/Game/Helper/BattleWatchdogs.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerArmorNodes.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerConHurtManager.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float boxShare = 0.75f; // of the body
constexpr float boxMostHeight = 66;
constexpr float contactHurtInterval = 1;
constexpr float strayMargin = 50;

bool checkCommonIntersect(const Rect& mageBox, const BaseEnemy* enemy)
{
    return getCharacterBoundBox(enemy).overlaps(mageBox);
}

bool checkBodyIntersect(const BaseEnemy* enemy)
{
    // With an enemy 120 wide and a mage 80 wide, the limit is 30 + 40, so they touch when their
    // centres are less than 70 apart.
    const PlayerEntity* mage = current::mage();
    return enemy->getBodyCenterPoint().distance(mage->getBodyCenterPoint()) <
           enemy->getRealBodySize().width / 4 + mage->getRealBodySize().width / 2;
}

// What is done to one enemy may bear or kill others, so this walks the list that only ever grows.
template <class Visit>
void forEachLiveEnemy(Visit visit)
{
    // An index, checked against the present size each round, stays valid when a visit adds
    // enemies; the added ones are visited in the same pass.
    const auto& enemies = current::room()->getEnemyies();
    for (std::size_t i = 0; i < enemies.size(); ++i)
        if (!enemies[i]->isDead())
            visit(enemies[i].get());
}

} // namespace

Rect getCharacterBoundBox(const CharacterEntity* character)
{
    // A body of 100 by 120 gives a box of 75 by 66, because 90 exceeds the height limit.
    const Size size = character->getRealBodySize() * boxShare;
    return Rect::around(character->getPosition(), {size.width, std::min(size.height, boxMostHeight)});
}

Size getTouchArea(const BaseEnemy* enemy)
{
    // Adding the sizes turns a test of box against box into one of point against box: widths 75
    // and 45 make 120, so the mage is within reach up to 60 to either side.
    const Size own = getCharacterBoundBox(enemy).size;
    const Size mage = getCharacterBoundBox(current::mage()).size;
    return {own.width + mage.width, own.height + mage.height};
}

void PlayerEnemyBodyContactChecker::update(float)
{
    const Rect mageBox = getCharacterBoundBox(current::mage());
    forEachLiveEnemy([&](BaseEnemy* enemy) {
        // A known contact is tested only for its end and a new one only for its start, so a
        // lasting contact registers its hurt once.
        if (std::ranges::find(m_touching, enemy) != m_touching.end()) {
            if (!enemy->enableHurtPlayer() || !checkCommonIntersect(mageBox, enemy))
                enemyPlayerSeparate(enemy);
        } else if (enemy->enableHurtPlayer() &&
                   (enemy->getUseBodyToTestContactPlayer() ? checkBodyIntersect(enemy)
                                                           : checkCommonIntersect(mageBox, enemy))) {
            enemyPlayerStartContact(enemy);
        }
    });
}

void PlayerEnemyBodyContactChecker::enemyPlayerStartContact(BaseEnemy* enemy)
{
    m_touching.push_back(enemy);
    const int hurt = enemy->getEnemyConfig()->contactHurt;
    // The enemy is the key by which the hurt is removed later. The amount is captured by value, so
    // the callback does not reach back into the enemy.
    current::mage()->getPlayerConHurtManager()->addContinusHurt(
        enemy, [hurt] { current::battle()->hurtPlayer(hurt); }, contactHurtInterval);
}

void PlayerEnemyBodyContactChecker::enemyPlayerSeparate(BaseEnemy* enemy)
{
    std::erase(m_touching, enemy);
    current::mage()->getPlayerConHurtManager()->removeContinusHurtIfNeed(enemy);
}

// The area is computed once, so the map must be in place before this node is built.
CheckGameBattleBug::CheckGameBattleBug() : m_allowed(current::map()->getMapCharacterBoundBox(false, -strayMargin))
{
    startUpdates();
}

void CheckGameBattleBug::checkEnemyOutOfMap() const
{
    forEachLiveEnemy([this](BaseEnemy* enemy) {
        // Being outside does not count against an enemy that cannot be hurt, is jumping or has its
        // foot physics off.
        if (m_allowed.contains(enemy->getPosition()) || !enemy->isEnableHurt() || enemy->getJumping() ||
            !enemy->isFootPhysicsEnable())
            return;
        LogUtil::logError("ENEMY LEAVE SACE SPACE...");
        enemy->deadWithType(BaseEnemy::DeadType::killed);
    });
}

void BattleActionMgr::onBattleStart()
{
    // The percentage loses its fraction first, so 0.9 starts nothing. The amount is rounded: 30
    // percent of 5 armor is 1.5, which gives 2.
    if (const int percent = int(roomValue(PDTypeAutoRecoverArmor)); percent > 0)
        make<PlayerAutoRecoverArmor>()->show(1, int(std::lround(current::player()->getFullArmor() * percent / 100.0)));
}
