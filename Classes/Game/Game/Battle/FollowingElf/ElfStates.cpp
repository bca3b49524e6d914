/*
 * Carries out what an elf does in each state. A chase runs until checkStop gives it up or turns it
 * into a dash, and the dash ends in idle, where the next target is sought; a laser shot ends in
 * followPlayer. Walking is done by a FollowActionNode kept in m_follow, dashing and shooting by
 * timed actions on the elf. A state leaves through the controller, which runs its exit, so such a
 * call is the last thing done on its branch.
 */
#include "Classes/Game/Game/Battle/FollowingElf/ElfStates.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfSpriteBase.h"
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include "Classes/Game/Game/Battle/Helper/FindCollisionLength.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/FollowPoint.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/AimEnemyCounter.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzTimeUtil.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float leashLength = 300;
constexpr float arrivalDistance = 10; // the longest step of a frame
constexpr float homewardTurnRate = 2;
constexpr float dashLength = 900;
constexpr float restAfterDash = 1;

constexpr float beamDelay = 0.4f; // until the flash of its "shoot" animation
constexpr float beamSeconds = 0.25f;
constexpr float beamOffsets[] = {25, 50, 60}; // from the muzzle, by rank: greater elves are wider

class ElfLaser : public LaserBase {
public:
    ElfLaser(const ElfSpriteBase* elf, float length, float angle)
        : LaserBase("elf_laser_" + elf->getElement() + ".png", "elf_laserhead_" + elf->getElement() + ".png",
                    5 * float(elf->getSkillHurtInfo().rank + 1), 24)
    {
        // The weapon has to be created before getPhysicsWeapon can be given the angle.
        createPhysicsWeapon(elf->createWeapon());
        getPhysicsWeapon()->setAngleData(angle);
        setLengthAndAngle(length, angle);
    }
};

// It starts at full speed and comes to rest at the end of the path, after so many seconds.
Action brakeAlong(ElfSpriteBase* elf, const ReflectPathResult& path, float seconds)
{
    // Even braking to rest over a way s in t seconds takes 2s/t². A path of 900 in 0.5 seconds
    // brakes at 7200 and starts at a speed of 3600; after a first leg of 500, 400 are left and the
    // speed is 2400. The seconds must be above zero.
    const float braking = 2 * path.totalLength / (seconds * seconds);
    const auto speedWith = [braking](float wayLeft) { return std::sqrt(2 * braking * wayLeft); };
    Action dash;
    Vec2 at = elf->getPosition();
    float left = path.totalLength;
    for (const Vec2 point : path.points) {
        const Vec2 leg = point - std::exchange(at, point);
        const float entrySpeed = speedWith(left);
        // A rest of 1 or less counts as the end. Rounding could otherwise leave a negative way
        // under the square root, or a tiny last leg.
        left = left - leg.length() > 1 ? left - leg.length() : 0;
        // The turn is an action of its own, so that the elf turns when it reaches the bend and not
        // while the dash is being put together.
        dash += call([elf, leg] { elf->setAngle(leg.heading()); });
        dash += QzMoveVarBy::create(entrySpeed, speedWith(left), -braking, leg.normalized());
        if (left == 0)
            break;
    }
    return dash;
}

} // namespace

// The pace is a factor for speeds and a divisor for pauses, so a value of zero or less is replaced
// by 1.
float getElfPace() { return roomValue(PDTypeElfHurtFrequency) > 0 ? roomValue(PDTypeElfHurtFrequency) : 1; }

void ElfStateBase::stopFollowAction()
{
    if (Node* follow = std::exchange(m_follow, nullptr))
        follow->removeSelf();
}

void ElfStateIdle::enter(BaseEnemy*) { m_elf->getSkeleton()->setRepeatAnimation("run"); }

// As long as m_delay is set, mUpdate takes no target; an empty room still sends the elf to the
// mage.
void ElfStateIdle::holdBack(float seconds) { m_delay = m_elf->run(wait(seconds)); }

void ElfStateIdle::mUpdate()
{
    if (current::roomData()->getEnemyCount() == 0)
        return m_controller.changeState(ElfStateType::followPlayer);
    if (const GameLayerBattle* battle = current::battle(); battle && battle->isBattling() && !m_delay)
        if (BaseEnemy* target = m_controller.getTargetEnemy())
            m_controller.changeState(ElfStateType::followEnemy, target);
}

void ElfStateFollowPlayer::enter(BaseEnemy*) { m_elf->getSkeleton()->setRepeatAnimation("run"); }

void ElfStateFollowPlayer::mUpdate()
{
    // A walk under way is left to finish; without this test each frame beyond the leash would add
    // another follow node.
    if (m_follow || m_elf->getCenterPoint().distance(current::mage()->getBodyCenterPoint()) <= leashLength)
        return;
    // The leash is measured from the elf's middle, 100 above its position. A place 300 straight
    // above the mage puts that middle 400 away, and without this test the elf would set off again
    // in every frame.
    if (m_elf->getPosition().distance(m_controller.getFollowPoint()) <= arrivalDistance)
        return; // a place above the mage may itself lie beyond the leash
    // The place is asked for again during the walk, so the elf follows a mage who moves on.
    const auto place = [this] { return m_controller.getFollowPoint(); };
    const auto turn = [this](float heading) { m_elf->setAngle(heading); };
    const float speed = RandUtil::randFloat(250, 300);
    m_follow = m_elf->add(make<FollowActionNode>(m_elf, place, speed, homewardTurnRate, 0, nullptr, turn));
    m_follow->setOnStopFunc([this] {
        // Clearing m_follow lets mUpdate start the next walk.
        stopFollowAction();
        return true;
    });
}

void ElfStateFollowEnemy::enter(BaseEnemy* target)
{
    if (!expect(target))
        return m_controller.changeState(ElfStateType::idle);
    m_elf->getSkeleton()->setRepeatAnimation("run");
    m_target = target;
    // Drawn anew for each chase, so elves after the same enemy do not all dash from the same
    // distance.
    m_rushDistance = RandUtil::randFloat(250, 300);

    const auto stop = [this] { return checkStop(); };
    const auto turn = [this](float heading) { m_elf->setAngle(heading); };
    const float speed = RandUtil::randFloat(270, 330) * getElfPace();
    LogUtil::log("tag_elf ElfStateFollowEnemy: elfHurtFrequency:%.2f", getElfPace());
    m_follow = m_elf->add(
        make<FollowActionNode>(m_elf, followPointOf(target, &BaseEnemy::getShadowPoint), speed, 0, 0, stop, turn));
    // Reaching the enemy does not end the chase; that is left to checkStop.
    m_follow->setStopOnReachTarget(false);
    m_follow->setOnStopFunc([] { return true; });
}

bool ElfStateFollowEnemy::checkStop()
{
    BaseEnemy* target = m_target;
    const auto hasOther = [&] {
        const BaseEnemy* other = m_controller.getTargetEnemy();
        return other && other != target;
    };
    // An enemy that cannot be hurt is given up only if there is another to go for. Otherwise the
    // elf stays on it, and the test below holds back the dash.
    if (!target || target->isDead() || (!target->isEnableHurt() && hasOther())) {
        m_controller.changeState(ElfStateType::idle);
        return true;
    }
    const Vec2 point = m_elf->getPosition();
    // All four must hold for a dash: the rest after the last one is over, the target can be hurt,
    // it is near enough along the ground, and the elf itself stands on an active point.
    if (!m_elf->getRushEnable() || !target->isEnableHurt() ||
        point.distance(target->getShadowPoint()) > m_rushDistance || !GameHelper::isActivePoint(point))
        return false;
    m_controller.changeState(ElfStateType::rushToEnemy, target);
    return true;
}

ElfStateRushToEnemy::~ElfStateRushToEnemy()
{
    if (m_residenceTime->count > 0)
        LogUtil::log("ElfStateRushToEnemy aveStepTime:%.2f", m_residenceTime->seconds / float(m_residenceTime->count));
}

void ElfStateRushToEnemy::enter(BaseEnemy* target)
{
    if (!expect(target))
        return m_controller.changeState(ElfStateType::idle);
    const float aiming = m_elf->getSkeleton()->setOnceAnimation("aim");
    // The enemy may be destroyed during the aiming, so the delayed action holds it weakly and then
    // passes null.
    m_elf->runFuncActionWithDelay([this, target = Weak<BaseEnemy>(target)] { runRushAction(target); }, aiming);
    current::battle()->getAimEnemyCounter()->addAimEnemy(target, aiming + 0.5f);
    measureResidenceTime();
}

void ElfStateRushToEnemy::measureResidenceTime()
{
    const std::int64_t now = QzTimeUtil::getCurrentMilliSecond();
    // The first rush only notes its time. Rushes starting at 10000 and 13500 ms add 3.5 seconds
    // and one count.
    if (const std::int64_t last = std::exchange(m_lastRushStart, now); last > 0) {
        m_residenceTime->seconds += float(now - last) / 1000;
        ++m_residenceTime->count;
    }
}

// A target that has died meanwhile is dashed at all the same.
void ElfStateRushToEnemy::runRushAction(const BaseEnemy* target)
{
    const float seconds = m_elf->getSkeleton()->setOnceAnimation("dash");
    // Null means that the enemy object is gone, not merely dead. A length of zero would make
    // brakeAlong divide by zero.
    if (!target || seconds <= 0)
        return m_controller.changeState(ElfStateType::idle);
    // The angle runs from middle to middle, but the path starts at the point on the ground,
    // because that is what the dash moves.
    const float angle = (target->getBodyCenterPoint() - m_elf->getCenterPoint()).heading();
    const Rect box = Rect::around(m_elf->getPosition(), ElfSpriteBase::bodySize);
    m_elf->setWeaponEnable(true);
    // The weapon is not switched off here: the change to idle runs exit(), which does it, as it
    // does if the dash is cut short by another change.
    m_elf->run({brakeAlong(m_elf, CreateReflectPathPoints::create(box, dashLength, angle, true), seconds),
                call([this] { m_controller.changeState(ElfStateType::idle); })});
}

void ElfStateRushToEnemy::exit()
{
    m_elf->setWeaponEnable(false);
    // checkStop allows no dash until the delayed action lifts this. It runs on the elf and so goes
    // on through the states that follow.
    m_elf->setRushEnable(false);
    m_elf->runFuncActionWithDelay([this] { m_elf->setRushEnable(true); }, restAfterDash);
}

void ElfStateShootLaser::enter(BaseEnemy* target)
{
    if (!expect(target))
        return m_controller.changeState(ElfStateType::followPlayer);
    BaseSkeletonAnimation* skeleton = m_elf->getSkeleton();
    skeleton->setOnceAnimation("shoot");
    // The angle and the length are fixed now, so a beam that appears 0.4 seconds later does not
    // follow an enemy who has moved.
    const float angle = (target->getBodyCenterPoint() - m_elf->getCenterPoint()).heading();
    m_elf->setAngle(angle);

    const Vec2 light = skeleton->getBonePoint("light");
    // Ranks 1, 2 and 3 give 25, 50 and 60; a rank below or above takes the nearest of these
    // instead of reading outside the array.
    const float offset = beamOffsets[std::clamp(m_elf->getSkillHurtInfo().rank, 1, int(std::size(beamOffsets))) - 1];
    // A "light" point of exactly (0, 0) is taken as missing, and the beam starts from the body
    // instead.
    const Vec2 start = (light == Vec2() ? skeleton->getBonePoint("body") : light) + Vec2::polar(angle, offset);
    // The ray needs world coordinates, while the beam is a child of the elf and is placed by
    // `start` in the elf's own.
    const Vec2 inWorld = m_elf->toWorld(start);
    const float length = inWorld.distance(CreateBulletPath::create(inWorld, inWorld, angle, 0, false).points.front());

    const auto goOn = [this] { m_controller.changeState(ElfStateType::followPlayer); };
    const auto shoot = [=, this] {
        auto* laser = m_elf->add(make<ElfLaser>(m_elf, length, angle), {.at = start});
        // The elf goes back to the mage only when the beam has faded, and not when its time is up.
        laser->runFuncActionWithDelay([laser, goOn] { laser->runDisappearAction(goOn); }, beamSeconds);
    };
    m_elf->runFuncActionWithDelay(shoot, beamDelay);
    current::battle()->getAimEnemyCounter()->addAimEnemy(target, 1);
}
