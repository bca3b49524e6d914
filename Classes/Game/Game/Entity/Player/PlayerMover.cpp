/*
 * Walks the mage while he is steered. startMove() starts the footsteps, setMovingAngle() sets the
 * direction and lets him move, and stopMove() ends both. manualUpdate() makes each move and notes
 * its real direction and the way he turns round the map's centre.
 */
#include "Classes/Game/Game/Entity/Player/PlayerMover.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AudioSer.h"
#include <cmath>

namespace {

constexpr float cornerReach = 30; // less than half the width of his feet
constexpr float stepInterval = 1.f / 3;
constexpr std::string_view stepSoundKey = "dUpdatePlaySoundKey";

} // namespace

PlayerMover::PlayerMover(PlayerEntity* player) : m_player(player), m_adjuster(player, false)
{
    m_adjuster.setCornerReach(cornerReach);
}

void PlayerMover::startMove()
{
    stopTimer(stepSoundKey);
    every(stepInterval, stepSoundKey, [steps = 0]() mutable {
        AudioSer::getInstance()->playEffect(steps++ % 2 ? EffectType::footstep2 : EffectType::footstep1);
    });
}

void PlayerMover::setMovingAngle(float angle, float ratio)
{
    m_moving = true;
    if (m_player->isAbleToFlipXWhenMoving())
        m_player->setFlippedXWithAngle(angle);
    // The root lifts small ratios: 0.25 still gives half the full velocity. The ratio must not be
    // negative.
    m_adjuster.setMoveInfo(angle, current::player()->getPlayerMoveVelocity() * std::sqrt(ratio));
}

void PlayerMover::stopMove()
{
    m_moving = false;
    stopTimer(stepSoundKey);
}

void PlayerMover::manualUpdate(float dt)
{
    // Steering rests while he is being hurt.
    if (!m_moving || m_player->beingHurt())
        return;
    m_realMoveAngle = m_adjuster.tryToMove(dt).heading();
    const float centerAngle = getToCenterAngle();
    // The sine copes with the jump at 180 degrees: from 170 to -170 the difference is -340, whose
    // sine is positive, so counter-clockwise. No change counts as clockwise.
    m_clockwise = std::sin(centerAngle - m_lastCenterAngle) <= 0;
    m_lastCenterAngle = centerAngle;
}

float PlayerMover::getToCenterAngle() const
{
    return (m_player->getPosition() - current::map()->getMapCenter()).heading();
}
