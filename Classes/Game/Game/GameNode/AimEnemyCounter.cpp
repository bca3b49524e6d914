/*
 * Keeps one number for each enemy, which rises when an attack is announced and falls again once
 * its seconds have passed.
 */
#include "Classes/Game/Game/GameNode/AimEnemyCounter.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Room/GameLayerBattle.h"

void AimEnemyCounter::addAimEnemy(BaseEnemy* enemy, float seconds)
{
    ++m_counts[enemy];
    enemy->runFuncActionWithDelay({this, [this, enemy] { --m_counts[enemy]; }}, seconds);
}

int AimEnemyCounter::getEnemyAimedCount(const BaseEnemy* enemy) const
{
    // Looks up without inserting, so an enemy that was never aimed at gives 0.
    const auto count = m_counts.find(enemy);
    return count != m_counts.end() ? count->second : 0;
}

bool AimEnemyCounter::isPlayerElfAttackingSameEnemy() const
{
    const GameLayerBattle* battle = current::battle();
    return battle && !battle->getPlayerMoving() && getEnemyAimedCount(battle->getPlayerAimEnemy()) > 0;
}
