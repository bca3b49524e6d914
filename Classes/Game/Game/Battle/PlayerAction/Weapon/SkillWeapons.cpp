/*
 * Builds the three weapons on one pattern: the base class gets the damage of the hit, then come
 * the picture, a physics shape and a hit function that lays the element on the enemy.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Service/AnimationSer.h"

namespace {

constexpr float fireBallRadius = 50;

void playForever(Sprite* sprite, AnimType animation)
{
    sprite->setFrame(AnimationSer::getInstance()->getAnimationFrame(animation, 1));
    sprite->run(AnimationSer::getInstance()->getRepeatForever(animation));
}

} // namespace

FireBall::FireBall(const GameSkillFireInfo& info) : PlayerWeapon(info.hurt, true)
{
    playForever(this, AnimType::fireBall);
    tiePhysicsCircle(fireBallRadius);
    // The info is captured by value, since the caller's own may be gone when the ball hits.
    setOnHitEnemyFunc([info](BaseEnemy* enemy) { info.applyTo(enemy); });
}

IceArrow::IceArrow(const GameSkillIceInfo& info) : PlayerWeapon(info.hurt, true)
{
    setPicture("ice_arrow.png");
    setAnchor({0.5f, 0.75f});
    // Measured from the picture, which therefore has to be set first.
    tiePhysicsBox({getWidth() * 0.5f, getHeight() * 0.7f});
    setOnHitEnemyFunc([info](BaseEnemy* enemy) { info.applyTo(enemy); });
}

ThunderBall::ThunderBall(const GameSkillThunderInfo& info) : PlayerWeapon(info.hurt, true)
{
    playForever(this, AnimType::thunderBall);
    tiePhysicsCircle(getWidth() / 4); // the rest of the picture is glow
    setOnHitEnemyFunc([info](BaseEnemy* enemy) { info.applyTo(enemy); });
}
