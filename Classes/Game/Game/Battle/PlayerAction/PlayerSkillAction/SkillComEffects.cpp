/*
 * Builds the bursts of the five elements, which start from their constructors: making the node and
 * adding it is all a caller does. Fire and thunder share shootRing() and differ in ball, speed and
 * blast. Ice sends arrows in all directions, poison plants rows of thorns one after another, and
 * dark turns a beam once around the mage. Starting points are mostly read from the mage when the
 * weapon is made.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillComEffects.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DarkLaser.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PlayerSkillShooter.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PoisonThorn.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include <algorithm>

namespace {

constexpr float fireBallSpeed = 1500;
constexpr float fireBallScale = 0.8f;
constexpr float thunderBallSpeed = 450;
constexpr float thornInterval = 0.07f;
constexpr float beamTurnSeconds = 1;

// Each ball bursts on its first enemy, or at the wall.
void shootRing(Node* parent, int count, float speed, Function<PlayerWeapon*()> makeBall, Function<void(Vec2)> burst)
{
    const auto create = [=] {
        PlayerWeapon* ball = parent->add(makeBall(), {.at = current::mage()->getSkillEnergyPoint()});
        // A hit and the wall both lead to the ball's death, so the burst is set in one place only,
        // as the effect of dying.
        ball->setDeadOnHitEnemy(true);
        ball->setOnDeadEffectFunc(burst);
        return ball;
    };
    // The cast holds because create above is the only source of these nodes and makes nothing but
    // a PlayerWeapon.
    const auto onEnd = [](Node* ball) { static_cast<PlayerWeapon*>(ball)->weaponDead(); };
    PlayerSkillShooter::show(count, speed, 0, {parent, create}, onEnd,
                             {.toward = PlayerSkillShooter::TowardType::ring});
}

} // namespace

SkillComEffectFire::SkillComEffectFire(int balls, const GameSkillFireInfo& fire)
{
    const auto makeBall = [=] {
        FireBall* ball = make<FireBall>(fire);
        ball->setScale(fireBallScale);
        return ball;
    };
    shootRing(this, balls, fireBallSpeed, makeBall,
              [](Vec2 point) { GameEffectHelper::showSuperFireBallBlast(point, fireBallScale); });
}

SkillComAttEffectThunder::SkillComAttEffectThunder(int balls, const GameSkillThunderInfo& thunder)
{
    shootRing(
        this, balls, thunderBallSpeed, [=] { return make<ThunderBall>(thunder); },
        [](Vec2 point) { GameEffectHelper::showThunderBallBlast(point); });
}

SkillComEffectIce::SkillComEffectIce(int arrows, const GameSkillIceInfo& ice)
{
    // The angles are fixed when the node is made, but the arrows leave when the action runs, from
    // where the mage stands then.
    run(call([=, angles = CommonHelper::createDisAngles(spell::defaultAim(), arrows, 0)] {
        for (float angle : angles)
            BattleHelper::createIceArrowAndShoot(current::mage()->getSkillEnergyPoint(), angle, ice, 0);
    }));
}

SkillComEffectPoison::SkillComEffectPoison(int rows, int thornsPerRow, const GameSkillPoisonInfo& poison)
    : m_poison(poison)
{
    for (float angle : CommonHelper::createDisAngles(spell::defaultAim(), rows, 0))
        showThornGroup(createThornPoints(angle, thornsPerRow));
}

// The more thorns, the closer they stand.
std::vector<Vec2> SkillComEffectPoison::createThornPoints(float angle, int count)
{
    // 3 thorns stand 250 apart, 4 stand 220 and 6 stand 160; from 7 on the spacing stays at 150.
    return spell::findThornPoints(angle, count, std::clamp(340 - 30 * float(count), 150.f, 250.f));
}

void SkillComEffectPoison::showThornGroup(const std::vector<Vec2>& points)
{
    // The thorns grow from 0.5 to 0.8 along the row: with 4 of them each is 0.1 larger than the
    // last. A single thorn has no step, and dividing by size minus one would fail.
    const float growth = points.size() > 1 ? 0.3f / float(points.size() - 1) : 0;
    float scale = 0.5f;
    Action row;
    for (Vec2 point : points) {
        // Point and scale are captured by value, since the action runs long after this loop has
        // moved on.
        row += {call([=, this] { SkillCreator::createPoisonThorn(m_poison, point, scale)->checkHurtEnemy(); }),
                wait(thornInterval)};
        scale += growth;
    }
    run(row);
}

SkillComEffectDark::SkillComEffectDark(int hurt, float maxLength)
{
    DarkLaser* laser =
        add(make<DarkLaser>(spell::beamWidth, hurt, true), {.at = current::mage()->getSkillEnergyPoint()});
    laser->setClockWise(true);
    laser->setLengthAndAngle(0, 0); // the wall can be asked for only once it is on the map

    // An unseen node does the turning, and the laser reads its angle each frame. This way the
    // length to the wall is measured anew for every direction, up to maxLength.
    Node* pivot = add(make<Node>());
    pivot->run(rotateBy(beamTurnSeconds, 360));
    // The rotation is in degrees and runs clockwise, the laser's angle in radians and the other
    // way, hence the minus: a quarter turn of 90 becomes -pi/2, straight down.
    laser->everyFrame("updateAngleKey",
                      [=] { laser->setLengthToWallWithAngle(-toRadians(pivot->getRotation()), maxLength); });
    laser->after(beamTurnSeconds, "finishRotate", [=] { laser->runDisappearAction(); });
    // Twice the turn: the second half leaves the beam time to disappear before the node takes its
    // children away.
    removeSelfWithDelay(2 * beamTurnSeconds);
}
