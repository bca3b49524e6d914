/*
 * Moves an enemy to another cell by hiding it and showing it again. Both ways pick the cell first,
 * so the mage's later steps do not change it; then they switch the body off, play the blink, hide
 * the enemy, set it down on the cell and play its appearance. Only after that do they restore the
 * body and report completion. The first runs on an action node of its own and fits the hidden time
 * into a given duration, while the second runs on the enemy itself with a given hidden time.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionBlinkAppear.h"
#include "Classes/Game/Game/Common/Battle/AStarSearch.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/DisappearTenEffect.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr MinMaxInt cellsFromMage = {4, 8};
constexpr int wallMargin = 2; // cells
constexpr int farFromItself = 10;
constexpr int farFromMage = 5;
constexpr int farCellDraws = 1001;

MapPos findCellNearMage()
{
    const auto isAtTheWall = [](MapPos cell) {
        const GameMap* map = current::map();
        // This is the distance to the nearest edge. With 20 rows, row 17 is 2 away and passes,
        // while row 18 is 1 away and is refused.
        return std::min({cell.row, cell.column, map->getRowCount() - 1 - cell.row,
                         map->getColumnCount() - 1 - cell.column}) < wallMargin;
    };
    return MapPosFinder::createEmptyPos(current::mage()->getMapPos(), cellsFromMage,
                                        {.byOccupancy = true, .refuse = isAtTheWall})
        .cell;
}

void setShown(BaseEnemy* enemy, bool shown)
{
    enemy->setVisible(shown);
    // The shadow is switched together with the enemy, so that none is left on the ground without
    // its owner.
    enemy->getCharacterShadowMgr()->setVisible(shown);
}

void showOn(BaseEnemy* enemy, MapPos cell)
{
    enemy->setPosition(current::map()->getBrickPosition(cell));
    GameLayerBattleBase::resetEntityPosAndZorder(enemy, cell, enemy->isGroundEntity());
    // Shown last, once place and depth are right, so that it does not flash up at the old cell.
    setShown(enemy, true);
}

} // namespace

void EnemyActionBlinkAppear::show(BaseEnemy* enemy, float duration, PosType posType, Function<void()> onComplete)
{
    const MapPos cell = posType == PosType::nearPlayer ? findCellNearMage() : GameHelper::getCenterMapPos();
    BaseAnimController* skeleton = enemy->getAnimController();
    enemy->disableBodyPhysics();
    // This starts the blink and answers its length. The length of the appearance is only looked
    // up, as that plays later.
    const float blinkSeconds = skeleton->setCharacterState(CharacterState::blink);
    const float appearSeconds = skeleton->getStateAnimDuration(CharacterState::appear);

    auto* action = make<EnemyActionBlinkAppear>(enemy);
    action->setTargetEnemyAsParent();
    // Each wait begins when the one before has ended. With a duration of 2 seconds, a blink of 0.4
    // and an appearance of 0.6, the enemy stays hidden for 1 second. If the two animations alone
    // take longer than the duration, the hidden wait is 0.
    action->run({
        callAfter(blinkSeconds / 2,
                  [] { AudioSer::getInstance()->playEffect(CommonSoundFilename::ENEMY_DISAPPEAR_FILE); }),
        callAfter(blinkSeconds / 2,
                  [=] {
                      setShown(enemy, false);
                      // The enemy is hidden but has not been moved yet, so the burst shows where
                      // it vanished.
                      make<DisappearTenEffect>()->show(enemy->getEnemyConfig()->getRandColor(),
                                                       enemy->getBodyCenterPoint(), 4, 2);
                  }),
        callAfter(std::max(duration - blinkSeconds - appearSeconds, 0.f),
                  [=] {
                      showOn(enemy, cell);
                      skeleton->setCharacterState(CharacterState::appear);
                      AudioSer::getInstance()->playEffect(CommonSoundFilename::ENEMY_APPEAR_FILE);
                  }),
        callAfter(appearSeconds,
                  [=] {
                      // The body is back before completion is reported, so what follows can count
                      // on it.
                      enemy->recoverBodyPhysics();
                      onComplete();
                  }),
        leave(),
    });
}

void EnemyDisappearAndReappear::show(BaseEnemy* enemy, Function<void()> onComplete, float hiddenSeconds)
{
    const MapPos cell = findTargetPos(enemy);
    enemy->disableBodyPhysics();
    const float blinkSeconds = enemy->getAnimController()->setCharacterState(CharacterState::blink);
    const auto back = [=] {
        enemy->recoverBodyPhysics();
        onComplete();
    };
    enemy->run(
        {
            callAfter(blinkSeconds, [=] { setShown(enemy, false); }),
            callAfter(hiddenSeconds,
                      [=] {
                          showOn(enemy, cell);
                          // The end of the animation calls `back`, so no length has to be known
                          // here as it is in the timed sequence above.
                          enemy->setCharacterStateWithCompleteFunc(CharacterState::appear, back, false);
                      }),
        },
        GameEntity::stopOnDeadTag);
}

MapPos EnemyDisappearAndReappear::findTargetPos(const BaseEnemy* enemy)
{
    const GameMap* map = current::map();
    // The number of draws is limited, so that a map without a fitting cell cannot hang the game.
    for (int draw = 0; draw < farCellDraws; ++draw) {
        // The outermost rows and columns are left out: with 12 rows the draw is from 1 to 10.
        const MapPos cell = {RandUtil::randInt(1, map->getRowCount() - 2),
                             RandUtil::randInt(1, map->getColumnCount() - 2)};
        // Both distances are the path search's estimates, not the lengths of real paths.
        if (GameHelper::isActivePos(cell) &&
            AStarSearch::computeHValueFromPosToPos(cell, enemy->getMapPos()) >= farFromItself &&
            AStarSearch::computeHValueFromPosToPos(cell, current::mage()->getMapPos()) >= farFromMage)
            return cell;
    }
    LogUtil::log("##ERROR EnemyDisappearAndReappear can not find the right pos");
    // When no draw fits, the enemy reappears on the cell it was on when the search ran.
    return enemy->getMapPos();
}
