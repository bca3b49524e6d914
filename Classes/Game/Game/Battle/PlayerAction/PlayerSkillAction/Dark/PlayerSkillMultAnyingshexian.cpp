/*
 * Sends out beams that live in stages. play() schedules the launches; a beam then grows at a fixed
 * angle under the "expandKey" timer until a wall cuts it short, swaps that timer for "sweep",
 * which turns it, and fades. Both timers put its root back on the mage each frame, as he may walk.
 * m_lasersOut goes up at a launch and down when a beam is gone, and the one that brings it to 0
 * ends the skill.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Dark/PlayerSkillMultAnyingshexian.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DarkLaser.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/ContinuousSoundMgr.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr float launchInterval = 0.3f;
constexpr float startLength = 10;
constexpr float growthSpeed = 3000;
constexpr float sweepSpeed = toRadians(120);
constexpr const char* beamSound = CommonSoundFilename::PLAYER_SKILL_ANYINGSHEXIAN;

} // namespace

PlayerSkillMultAnyingshexian::PlayerSkillMultAnyingshexian(int lasers, int hurt) : m_laserCount(lasers), m_hurt(hurt)
{
    m_soundEnabled = false; // the beams have their own
}

void PlayerSkillMultAnyingshexian::play()
{
    PlayerSkillEffectBase::play();
    m_lasersOut = 0;
    createMultLasers();
    shakeShort();
    ContinuousSoundMgr::playAudio(beamSound, 1, current::mage(), 1);
}

// The first two leave together.
void PlayerSkillMultAnyingshexian::createMultLasers()
{
    const float aim = spell::defaultAim();
    Action launches;
    for (int i = 0; i < m_laserCount; ++i) {
        const float side = i % 2 == 0 ? 1 : -1;
        const float offset = side * toRadians(RandUtil::randFloat(20, 40));
        // The sweep runs against the offset and is always the larger, at least 90 degrees to at
        // most 40, so the beam crosses the aim: one that starts 30 degrees to one side and sweeps
        // 120 ends 90 degrees to the other.
        const float sweep = -side * toRadians(RandUtil::randFloat(90, 150));
        launches += {wait(i < 2 ? 0 : launchInterval), call([=, this] { createLaser(aim + offset, sweep); })};
    }
    run(launches);
}

void PlayerSkillMultAnyingshexian::createLaser(float angle, float sweep)
{
    const bool first = m_lasersOut++ == 0; // one glow at their common root is enough
    DarkLaser* laser =
        add(make<DarkLaser>(spell::beamWidth, m_hurt, first), {.at = current::mage()->getSkillEnergyPoint()});
    laser->setLengthAndAngle(startLength, angle);
    laser->setMoveAngle(angle);
    laser->everyFrame("expandKey", [=, this](float dt) {
        const float length = laser->getLength() + dt * growthSpeed;
        laser->setPosition(current::mage()->getSkillEnergyPoint());
        laser->setLengthToWallWithAngle(angle, length);
        laser->setMoveAngle(angle); // it still pushes along itself
        // Shorter than asked for means that the wall has cut it.
        if (laser->getLength() < length)
            onLaserExpandComplete(laser, sweep);
    });
    AudioSer::getInstance()->playEffect(beamSound);
}

void PlayerSkillMultAnyingshexian::onLaserExpandComplete(DarkLaser* laser, float sweep)
{
    const float start = laser->getAngle();
    // A sweep of 90 to 150 degrees takes 0.75 to 1.25 seconds. That is longer than launchInterval,
    // so the count can't drop to 0 while a launch is still due.
    const float seconds = std::abs(sweep) / sweepSpeed;
    // Left running, the growth would fight the sweep over the angle and come back here every
    // frame.
    laser->stopTimer("expandKey");
    laser->setClockWise(sweep < 0);
    laser->everyFrame("sweep", [=, elapsed = 0.f](float dt) mutable {
        // Capped, so that a long last frame can't turn the beam too far.
        elapsed = std::min(elapsed + dt, seconds);
        laser->setPosition(current::mage()->getSkillEnergyPoint());
        laser->setLengthToWallWithAngle(start + sweep * elapsed / seconds, std::numeric_limits<float>::max());
    });
    const auto onGone = [this] {
        if (--m_lasersOut == 0)
            onActionFinished();
    };
    laser->after(seconds, "fade", [=] { laser->runDisappearAction(onGone); });
}
