/*
 * Pairs enemies in range with orbs that are seated and rested, and sends each chosen orb out on a
 * flight that brings it back to its seat. Orbs are known by their index in the ring's list, which
 * m_cooling shares, so that list must be complete before this node is made and must not change
 * while it lives.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PRCAttackSystem.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationBall.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/EjectionEnemys.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include <algorithm>
#include <optional>

namespace {

constexpr float attackRange = 400;
constexpr float speedOverSeats = 1.2f; // or it would never catch up with its seat
constexpr float leastSpeed = 1500;

} // namespace

void PRCAttackSystem::checkToAttack()
{
    const std::vector<PlayerRotationCircle::Orb>& orbs = m_ring->getOrbs();
    for (const BaseEnemy* enemy : current::room()->getLiveEnemyies()) {
        if (!enemy->isEnableHurt())
            continue;
        const Vec2 target = enemy->getBodyCenterPoint();
        std::optional<std::size_t> nearest;
        // Starting from the range makes it the limit as well: an orb 400 or more away is not
        // chosen.
        float nearestDistance = attackRange;
        for (std::size_t orb = 0; orb < orbs.size(); ++orb) {
            const float distance = orbs[orb].ball->getPosition().distance(target);
            // Both tests are needed, as a flight may last longer or shorter than the cooldown.
            // attack() sets both flags at once, so the next enemy in this loop gets another orb.
            if (distance < nearestDistance && !m_cooling[orb] && !orbs[orb].ball->getAttacking()) {
                nearest = orb;
                nearestDistance = distance;
            }
        }
        if (nearest)
            attack(*nearest);
    }
}

void PRCAttackSystem::attack(std::size_t orb)
{
    PlayerRotationBall* ball = m_ring->getOrbs()[orb].ball;
    ball->setAttacking(true);
    const EjectionEnemys::Plan strike = {
        .speed = std::max(speedOverSeats * m_ring->getMaxTrackSpeed(), leastSpeed),
        .range = attackRange,
        .onFinish = [ball] { ball->setAttacking(false); },
        .returnNode = m_ring->getOrbs()[orb].seat,
    };
    add(make<EjectionEnemys>(ball, strike))->start(ball->getAngle());

    m_cooling[orb] = true;
    runFuncActionWithDelay([this, orb] { m_cooling[orb] = false; },
                           current::player()->getRotationBallCircleCycle(true) / 2);
}
