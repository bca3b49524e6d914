#pragma once

class BaseEnemy;

// A few crumbs that a hit knocks off an enemy, in the direction of the hit. The hurt rules say how often.
struct EnemyHurtEffect {
    static void show(BaseEnemy* enemy, float angle);
};
