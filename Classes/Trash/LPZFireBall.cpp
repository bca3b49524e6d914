/*
 * Sets up a weapon with a round body and a looping flame; setFireInfo gives it its damage and its
 * effect on a hit enemy.
 */
#include "Classes/Trash/LPZFireBall.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"
#include "Classes/Service/AnimationSer.h"

namespace {

constexpr float bodyRadius = 60;

} // namespace

LPZFireBall::LPZFireBall() : PlayerWeapon(0, true)
{
    setFrame(AnimationSer::getInstance()->getAnimationFrame(AnimType::fireBall, 1));
    tiePhysicsCircle(bodyRadius, true);
}

// Leaving the map has ended the flame of its last life.
void LPZFireBall::setLive()
{
    PlayerWeapon::setLive();
    stopActions();
    run(AnimationSer::getInstance()->getRepeatForever(AnimType::fireBall));
}

void LPZFireBall::setFireInfo(const GameSkillFireInfo& fire)
{
    setHurt(fire.hurt);
    // The function keeps its own copy of fire, since hits come after this call has returned.
    setOnHitEnemyFunc([fire](BaseEnemy* enemy) { fire.applyTo(enemy); });
}
