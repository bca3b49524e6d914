/*
 * Runs a high jump as one chain of actions that the constructor starts: wind-up, rise, a shift
 * across above the screen, hang, fall and landing. The target is picked once, before take-off, so
 * a mage who walks on is not followed. The chain calls takeOff() and land(), which switch the
 * enemy between ground and air; the shadow and the landing mark are started beside it and timed by
 * flightSeconds.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyAttackFromHighAir.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyHelper.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"

namespace {

constexpr float riseSeconds = 0.5f;
constexpr float hangSeconds = 0.3f;
constexpr float fallSeconds = 0.4f;
// From take-off to touchdown, without the wind-up: 0.5 + 0.3 + 0.4 = 1.2 seconds. A new timed step
// in the chain must be added here too, or shadow and mark finish before the enemy lands.
constexpr float flightSeconds = riseSeconds + hangSeconds + fallSeconds;
constexpr float riseBeyondScreen = 500;

EnemyTraits::HighJump getJumpAnimInfo(const EnemyTraits& traits)
{
    return expect(traits.highJump.has_value()) ? *traits.highJump : EnemyTraits::HighJump();
}

MapPos computeTargetPos(BaseEnemy* enemy, HighAirTargetType target)
{
    switch (target) {
    case HighAirTargetType::nearPlayer:
        return MapPosFinder::createEmptyPos(current::mage()->getMapPos(), RandUtil::randInt(1, 2),
                                            {.byOccupancy = true})
            .cell;
    case HighAirTargetType::farCorner:
        return GameHelper::getPlayerDiagonalCornerPos();
    case HighAirTargetType::center:
        return GameHelper::getCenterMapPos();
    default:
        return GameHelper::getEnemyNearCornerPos(enemy);
    }
}

} // namespace

// m_point is worked out from m_cell, so m_cell must stay declared before it in the class.
EnemyAttackFromHighAir::EnemyAttackFromHighAir(BaseEnemy* enemy, HighAirTargetType target, Function<void()> onComplete)
    : EnemyActionBase(enemy), m_onComplete(std::move(onComplete)), m_cell(computeTargetPos(enemy, target)),
      m_point(current::map()->getBrickPosition(m_cell))
{
    BaseAnimController* skeleton = enemy->getAnimController();
    // The upward state alone picks the pair: bigJumpUp goes with bigJumpDown, jump with land.
    const bool big = skeleton->isStateExisted(CharacterState::bigJumpUp);
    const EnemyTraits::HighJump info = getJumpAnimInfo(enemy->getEnemyConfig()->traits);
    const auto reachForTheFloor = [=] {
        skeleton->setCharacterState(big ? CharacterState::bigJumpDown : CharacterState::land);
    };

    skeleton->setCharacterState(big ? CharacterState::bigJumpUp : CharacterState::jump);
    // The move that takes 0 seconds puts the enemy one screen height above its target, so that it
    // falls straight down. The landing pose starts landingLead before touchdown: with 0.1 it
    // begins 0.3 seconds into the fall.
    enemy->runActionWithPauseTag({
        callAfter(info.takeOffDelay, {this, &EnemyAttackFromHighAir::takeOff}),
        moveBy(riseSeconds, {0, stage::size().height + riseBeyondScreen}),
        moveTo(0, m_point + Vec2(0, stage::size().height)),
        wait(hangSeconds),
        together({QzMoveVarTo::create(fallSeconds, m_point, QzVarAction::ACCELERATE),
                  callAfter(fallSeconds - info.landingLead, reachForTheFloor)}),
        call({this, &EnemyAttackFromHighAir::land}),
    });
}

void EnemyAttackFromHighAir::takeOff()
{
    EnemyHelper::enemyFromGroundToAir(enemy(), true);
    enemy()->getCharacterShadowMgr()->moveShadow(flightSeconds, m_point);
    EnemyHelper::showLandingMark(enemy(), m_point, flightSeconds);
    AudioSer::getInstance()->playEffect(EffectType::enemyJumps);
}

void EnemyAttackFromHighAir::land()
{
    // The enemy is put back on the ground before the owner is told, and removeSelf() comes last
    // because the steps before it still read this action's members.
    EnemyHelper::enemyFromAirToGround(enemy(), m_cell, true);
    m_onComplete();
    GameEffectHelper::showGroundCrack(m_point);
    EnemyHelper::thud(pi / 2);
    removeSelf();
}
