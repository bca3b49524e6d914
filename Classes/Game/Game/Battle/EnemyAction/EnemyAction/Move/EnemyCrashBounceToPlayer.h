#pragma once
#include "engine/core/Function.h"

class BaseEnemy;

// The parasol's charge: it aims at the mage, dashes into the wall behind him and bounces back a little.
// From the dash on nothing can freeze or change it.
struct EnemyCrashBounceToPlayer {
    // A barrage above 0 is fired from the wall.
    static void show(BaseEnemy* enemy, float speed, Function<void()> onComplete, int barrageId);
};
