/*
 * Judges the mage's target anew in each update, comparing the finder's best enemy with the one
 * aimed at so far. The choice rests in a weak reference that getAimEnemy hands out; what
 * setAimEnemy stores there holds only until the next update judges it.
 */
#include "Classes/Game/Game/GameNode/PlayerAimEnemyMonitor.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Room/GameLayerBattle.h"

namespace {

constexpr float loyalty = 1.5f; // his enemy may be this many times as far as the best one

} // namespace

BaseEnemy* PlayerAimEnemyMonitor::getAimEnemy() const { return m_enemy; }

void PlayerAimEnemyMonitor::setAimEnemy(BaseEnemy* enemy) { m_enemy = enemy; }

void PlayerAimEnemyMonitor::update(float)
{
    const GameLayerBattle* battle = current::battle();
    BaseEnemy* best = battle->getEnemyTargetFinder()->getMainBulletTargetEnemy();
    const BaseEnemy* aimed = m_enemy;
    const Vec2 mage = battle->getPlayerEntity()->getPosition();
    // With the best enemy 200 away, the old one is kept up to 300. The null checks must come
    // before the distances.
    const bool keepsAim = !battle->getPlayerMoving() && best && aimed && !aimed->isDead() &&
                          mage.distance(aimed->getPosition()) <= loyalty * mage.distance(best->getPosition());
    if (!keepsAim)
        m_enemy = best;
}
