#pragma once

class BaseEnemy;

// A boss keeps crumbling for as long as its dying animation plays.
struct EnemyDyingEffect {
    static void show(BaseEnemy* enemy);
};
