/*
 * Holds the five necklace spells, one for each element. The base class calls updateCreateSkill()
 * once for each attack, and each override asks for the shared target, does nothing if there is
 * none, and otherwise shows its weapon and deals the damage. Mostly the damage is dealt by direct
 * strikes on the target, and the weapon is only the picture; the ice arrow instead hurts all
 * enemies around its landing point. The fire spell differs too in that it picks its target in
 * play() and keeps it in m_fireTarget.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillIntermittentAttack/NecklaceEffects.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DarkLaser.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/LightingSprite.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PoisonThorn.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Util/QzMathUtil.h"
#include "engine/node/Stage.h"
#include <cmath>

PlayerSkillHuoxianglian::PlayerSkillHuoxianglian(int count, const GameSkillFireInfo& fire)
    : PlayerSkillIntermittentAttackBase(count, 0), m_fire(fire)
{
}

void PlayerSkillHuoxianglian::play()
{
    // The base comes first, since it removes all children and would take the ball parent with
    // them. Its attacks wait for a frame, so the parent is there before the first ball needs it.
    PlayerSkillIntermittentAttackBase::play();
    m_fireTarget = getTargetEnemy();
    if (BaseEnemy* target = m_fireTarget)
        createFireBallParent(target);
}

void PlayerSkillHuoxianglian::createFireBallParent(BaseEnemy* target)
{
    m_ballParent = add(make<Node>(), {.at = target->getBodyCenterPoint()});
    m_ballParent->everyFrame("updatePosition",
                             {target, [=, this] { m_ballParent->setPosition(target->getBodyCenterPoint()); }});
}

void PlayerSkillHuoxianglian::updateCreateSkill(int index)
{
    // Set only if play() found an enemy, in which case m_ballParent exists as well. Unlike
    // getTargetEnemy(), this does not ask whether the enemy is dead.
    BaseEnemy* target = m_fireTarget;
    if (!target)
        return;
    // The seats divide a full circle evenly: 4 balls sit at 0, 90, 180 and 270 degrees, 100
    // outside half the body's width.
    const float angle = float(index) * 2 * pi / float(getSkillCount());
    const Vec2 seat = Vec2::polar(angle, target->getRealBodySize().width / 2 + 100);
    FireBall* ball = m_ballParent->add(make<FireBall>(m_fire), {.at = seat, .scale = 0.1f});
    ball->setAngle(-pi / 2);
    // The ball must not hit anything by touch: its damage comes from strikeFrom() at the end of
    // the dive.
    ball->setPhysicsEnable(false);
    // With an interval of 0 the balls appear together, and the index alone staggers them: ball 0
    // dives after 0.4 seconds and ball 3 after 0.7. The seat is relative to the parent, so moving
    // to zero ends on the target's middle even while it walks.
    ball->run({
        scaleTo(0.2f, 0.9f),
        scaleTo(0.1f, 0.6f),
        wait(0.1f * float(index + 1)),
        call([=] { ball->setAngle(angle + pi); }),
        moveTo(0.2f, {0, 0}),
        call({target, [=, this] { spell::strikeFrom(m_ballParent->getPosition() + seat, target, m_fire); }}),
        call([=, this] {
            // A step of its own, not bound to the target as the strike is, so that the ball still
            // gets its blast and its end.
            GameEffectHelper::showSuperFireBallBlast(m_ballParent->getPosition(), ball->getScale());
            ball->weaponDead();
        }),
    });
}

PlayerSkillBingxianglian::PlayerSkillBingxianglian(int count, const GameSkillIceInfo& ice)
    : PlayerSkillIntermittentAttackBase(count, 0.1f), m_ice(ice)
{
}

void PlayerSkillBingxianglian::updateCreateSkill(int)
{
    constexpr float speed = 4400;
    BaseEnemy* target = getTargetEnemy();
    if (!target)
        return;
    const Vec2 feet = target->getShadowPoint();
    const Vec2 start = getShootFromPoint(feet);
    // The fall is timed before the lead is known: 880 at a speed of 4400 takes 0.2 seconds, and
    // the lead is how far the enemy should move in that time.
    const float seconds = start.distance(feet) / speed;
    const Vec2 lead = target->prejudgeMovePointWithTime(seconds);
    // Start and landing shift by the same lead, which keeps length, direction and time of the
    // fall. The hit is tested at the landing point, so an enemy that has turned away can escape
    // and others nearby can be hurt.
    spell::dropIceArrow(this, m_ice, start + lead, feet + lead, seconds, [=, this] { checkHurtEnemy(feet + lead); });
}

Vec2 PlayerSkillBingxianglian::getShootFromPoint(Vec2 landing)
{
    constexpr float margin = 100;
    constexpr float backward = spell::fallingIceAngle + pi;
    // The edge is sought in screen coordinates, so the landing point is converted first and the
    // result converted back. If the line meets no edge, the arrow starts at a fixed distance
    // instead.
    const Rect screen = {-margin, -margin, stage::size().width + 2 * margin, stage::size().height + 2 * margin};
    const RectIntersectResult edge =
        QzMathUtil::getRectIntersectResult(screen, GameHelper::convertMapPointToWorldPoint(landing), backward);
    return edge.hit ? GameHelper::convertWorldPointToMapPoint(edge.point)
                    : landing + Vec2::polar(backward, spell::fallingIceDistance);
}

void PlayerSkillBingxianglian::checkHurtEnemy(Vec2 point)
{
    BattleHelper::hurtAreaEnemys(point, spell::fallingIceRadius,
                                 [this](BaseEnemy* enemy) { spell::strike(enemy, m_ice, spell::anyAngle()); });
}

PlayerSkillDuxianglian::PlayerSkillDuxianglian(int count, const GameSkillPoisonInfo& poison)
    : PlayerSkillIntermittentAttackBase(count, 0.25f), m_poison(poison)
{
}

void PlayerSkillDuxianglian::updateCreateSkill(int)
{
    if (BaseEnemy* target = getTargetEnemy()) {
        // Only a picture here: checkHurtEnemy() is not called on the thorn, and the strike below
        // hurts the target alone.
        SkillCreator::createPoisonThorn(m_poison, target->getShadowPoint(), 1.25f);
        spell::strike(target, m_poison, spell::anyAngle());
    }
}

PlayerSkillLeixianglian::PlayerSkillLeixianglian(int count, const GameSkillThunderInfo& thunder)
    : PlayerSkillIntermittentAttackBase(count, 0.25f), m_thunder(thunder)
{
}

void PlayerSkillLeixianglian::updateCreateSkill(int)
{
    BaseEnemy* target = getTargetEnemy();
    if (!target)
        return;
    LightingSprite* bolt = spell::addSkyBolt(target->getAimedPoint()).sprite;
    // The bolt keeps to the enemy for its 0.15 seconds, and is gone before the next attack at
    // 0.25.
    bolt->everyFrame("updatePosition", {target, [=] { bolt->setPosition(target->getAimedPoint()); }});
    bolt->run({wait(0.15f), leave()});
    spell::strike(target, m_thunder, spell::anyAngle());
}

PlayerSkillAnxianglian::PlayerSkillAnxianglian(int count, int hurt)
    : PlayerSkillIntermittentAttackBase(count, 1), m_hurt(hurt)
{
}

void PlayerSkillAnxianglian::updateCreateSkill(int)
{
    constexpr float seconds = 0.5f;
    BaseEnemy* target = getTargetEnemy();
    if (!target)
        return;
    const Vec2 sky = {0, stage::size().height};
    // The laser is made with a damage of 0, since hurtEnemyWidthDuration() deals it. It hangs one
    // screen height above the target and points down by that same length, so its tip rests on the
    // aimed point.
    DarkLaser* laser = add(make<DarkLaser>(spell::beamWidth, 0, true), {.at = target->getAimedPoint() + sky});
    laser->setLengthAndAngle(sky.y, -pi / 2);
    laser->everyFrame("updatePosition", [=, this] {
        // Asked anew each frame: once the target is dead or cannot be hurt, the laser goes, and
        // the remaining hits, which run on it, go too.
        if (BaseEnemy* held = getTargetEnemy())
            laser->setPosition(held->getAimedPoint() + sky);
        else
            laser->removeSelf();
    });
    hurtEnemyWidthDuration(laser, target, seconds);
    laser->run(callAfter(seconds, [=] { laser->runDisappearAction(); }));
}

void PlayerSkillAnxianglian::hurtEnemyWidthDuration(DarkLaser* laser, BaseEnemy* enemy, float seconds)
{
    constexpr int hits = 5; // the first at once, the last at the end
    // Each hit is rounded by itself, so the sum can differ a little: 103 gives 5 hits of 21, which
    // is 105.
    const int hurt = int(std::lround(float(m_hurt) / hits));
    const Action hit =
        call({enemy, [=] { HurtEnemy::hurtEnemyWithAngle(enemy, spell::plainHit(hurt), spell::anyAngle()); }});
    // Five hits have four gaps: over half a second they fall at 0, 0.125, 0.25, 0.375 and 0.5.
    laser->run({hit, repeat(hits - 1, {wait(seconds / (hits - 1)), hit})});
}
