/*
 * Two ways to walk toward the mage, each doing its work in update() and idle while the enemy is
 * paused. The first heads straight for him within a set distance of the enemy's source point; the
 * second moves only along the horizontal and keeps its side for half a second. Without a speed
 * above 0 they do not move but can still turn.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyFaceMoveToPlayer.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include <cmath>

namespace {

constexpr float sideKeptSeconds = 0.5f;
constexpr float straightAboveWithin = toRadians(1);

} // namespace

EnemyFaceMoveToPlayer::EnemyFaceMoveToPlayer(BaseEnemy* enemy, float speed)
    : EnemyActionBase(enemy), m_adjuster(enemy, !enemy->isGroundEntity()), m_speed(speed)
{
    startUpdates();
}

void EnemyFaceMoveToPlayer::update(float dt)
{
    if (enemy()->isPaused())
        return;
    const float toMage = GameHelper::getEnemyToPlayerAngle(enemy(), false);
    if (m_speed > 0) {
        const Vec2 before = enemy()->getPosition();
        m_adjuster.setMoveInfo(toMage, m_speed);
        m_adjuster.tryToMove(dt);
        // The step is taken first and undone if it ends too far out, so the enemy stops at the
        // edge yet goes on facing the mage.
        if (enemy()->getPosition().distance(enemy()->getSourcePoint()) > m_maxDistance)
            enemy()->setPosition(before);
    }
    enemy()->setFlippedXWithAngle(toMage);
}

EnemyMoveHorzitonalToPlayer::EnemyMoveHorzitonalToPlayer(BaseEnemy* enemy, float speed)
    : EnemyActionBase(enemy), m_adjuster(enemy, !enemy->isGroundEntity()), m_speed(speed)
{
    startUpdates();
}

void EnemyMoveHorzitonalToPlayer::update(float dt)
{
    if (enemy()->isPaused())
        return;
    const float toMage = GameHelper::getEnemyToPlayerAngle(enemy(), false);
    if (std::exchange(m_mayChangeSide, false)) {
        m_angle = std::cos(toMage) >= 0 ? 0 : pi;
        after(sideKeptSeconds, "enableChangeAngleFunc", [this] { m_mayChangeSide = true; });
    }
    // Near the vertical the cosine is close to 0: at 89.5 degrees it is 0.009, below the sine of 1
    // degree, 0.017, and the enemy stands; at 88 it is 0.035 and it walks.
    if (std::abs(std::cos(toMage)) <= std::sin(straightAboveWithin)) // or straight below
        return;

    if (m_speed > 0) {
        m_adjuster.setMoveInfo(m_angle, m_speed);
        m_adjuster.tryToMove(dt);
    }
    enemy()->setFlippedXWithAngle(m_angle);
    enemy()->setTowardAngle(toMage);
}
