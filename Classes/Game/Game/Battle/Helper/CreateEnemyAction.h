#pragma once
#include "engine/math/Vec2.h"

struct MapPos;

// The two entrances of an enemy that is born during a battle. It begins to act once it has arrived; an id without a
// row makes nothing.
struct CreateEnemyActionJump {
    static void show(int enemyId, Vec2 from, const MapPos& cell, int chapter); // jumps from its parent onto the cell
};

struct CreateEnemyActionScale {
    static void show(int enemyId, const MapPos& cell, int chapter); // grows out of the cell
};
