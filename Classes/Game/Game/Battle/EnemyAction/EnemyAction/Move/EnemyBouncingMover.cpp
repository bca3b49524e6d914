/*
 * Keeps an enemy running by chaining straight legs. move() asks the subclass for an angle, starts
 * the leg and hooks into the enemy's contact with obstacles; a contact calls bounce(), which leads
 * to the next move(). EnemyMove45 keeps its angle in m_angle and turns it, while EnemyWander works
 * out a new one for each leg.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyBouncingMover.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/FindRandMoveAngleForEnemy.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyContactObstacleCallback.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzMathUtil.h"
#include "Classes/Util/RandUtil.h"
#include <cmath>

namespace {

constexpr float legLength = 4416; // longer than any room
constexpr float walkersRoom = 50; // that a new direction must offer
constexpr float flyersRoom = 400;

float folded(float angle)
{
    QzMathUtil::adjustAngleToMPI2(angle);
    return angle;
}

} // namespace

void EnemyBouncingMover::move()
{
    enemy()->runMoveActionWithRecord(Vec2::polar(chooseAngle(), legLength), legLength / m_speed);
    enemy()->getContactObstacleCallback()->setContactObstacleCallback(
        {this, [this](Vec2, float reflected) { bounce(reflected); }});
}

void EnemyBouncingMover::checkEnemyMoveStatus()
{
    every(1, "checkEnemyMoveStatus", [this] {
        if (enemy()->isPaused() || enemy()->isMoving())
            return;
        LogUtil::logError("怪物停止运动，需重新启动");
        move();
    });
}

void EnemyBouncingMover::stopAction()
{
    // Unhooked first, so that a contact cannot start a new leg after the stop.
    enemy()->getContactObstacleCallback()->removeContactObstacleCallback();
    enemy()->stopMoveAction(true);
}

EnemyMove45* EnemyMove45::show(BaseEnemy* enemy, float speed)
{
    const std::optional<int> degrees = enemy->getRefValue(BaseEnemy::RefValueType::moveAngle);
    // Without a stored angle the draw of 0 to 3 gives 45, 135, 225 or 315 degrees.
    auto* mover =
        make<EnemyMove45>(enemy, speed, toRadians(float(degrees ? *degrees : 45 + 90 * RandUtil::randInt(0, 3))));
    mover->setTargetEnemyAsParent();
    mover->checkEnemyMoveStatus();
    return mover;
}

// The first move() is made here and not in the base constructor, because chooseAngle() is virtual
// and needs m_angle to be set.
EnemyMove45::EnemyMove45(BaseEnemy* enemy, float speed, float angle) : EnemyBouncingMover(enemy, speed), m_angle(angle)
{
    move();
}

void EnemyMove45::bounce(float reflectedAngle)
{
    const float reflected = folded(reflectedAngle);
    // Only the two right-angle turns are candidates, and the one nearer to the reflection wins.
    // Running at 45 degrees into a wall on the right reflects to 135, which the left turn meets
    // exactly, while the right turn would lead to -45. m_angle must change before move(), which
    // reads it.
    const float left = folded(m_angle + pi / 2);
    const float right = folded(m_angle - pi / 2);
    m_angle = std::abs(left - reflected) <= std::abs(right - reflected) ? left : right;
    move();
    enemy()->getAnimController()->setCharacterState(CharacterState::hit); // if it has one
    m_onBounce(m_angle);
}

EnemyWander::EnemyWander(BaseEnemy* enemy, float speed, bool towardPlayer)
    : EnemyBouncingMover(enemy, speed), m_towardPlayer(towardPlayer)
{
    move();
}

float EnemyWander::chooseAngle()
{
    if (m_towardPlayer)
        return GameHelper::getEnemyToPlayerAngle(enemy(), false);
    return FindRandMoveAngleForEnemy::find(enemy(), enemy()->isGroundEntity() ? walkersRoom : flyersRoom,
                                           FindRandMoveAngleForEnemy::AngleType::any);
}
