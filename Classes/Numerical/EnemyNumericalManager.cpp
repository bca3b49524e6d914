/*
 * Derives time, money and damage from a level, the damage from the other two.
 */
#include "Classes/Numerical/EnemyNumericalManager.h"
#include <cmath>

int EnemyNumericalManager::computeGuankiaTime(int level) { return level == 0 ? 8 : level + 7; }

float EnemyNumericalManager::computeGuankiaMoneyIncrement(int level)
{
    return level == 0 ? 0 : std::fma(float(level - 1), 0.128f, 1.0f);
}

int EnemyNumericalManager::computeGuankiaDPSIncrement(int level)
{
    // Level 2 gives 1.128 * 9 * 30 = 304.56, cut to 304.
    return int(computeGuankiaMoneyIncrement(level) * float(computeGuankiaTime(level)) * 30);
}
