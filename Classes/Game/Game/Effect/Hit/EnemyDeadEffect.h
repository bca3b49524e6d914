#pragma once

class BaseEnemy;

// The end of a killed enemy: it bursts into crumbs, stains the floor, and leaves a column of mist and some dust.
// The enemy shows it just before it hides.
struct EnemyDeadEffect {
    static void show(BaseEnemy* enemy);
};
