#pragma once
#include "engine/math/Vec2.h"

class BaseEnemy;

// Several new enemies jump out of their maker onto free cells around it. Without a free cell there are none.
struct EnemyActionCreateEnemy {
    static void show(BaseEnemy* maker, int enemyId, int count);
};

// One new enemy is set down beside its maker; the offset is mirrored with the maker.
struct BreedEnemyWithPoint {
    static void show(BaseEnemy* maker, int enemyId, Vec2 offset);
};
