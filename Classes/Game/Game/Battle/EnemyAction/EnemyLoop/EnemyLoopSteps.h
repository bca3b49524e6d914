#pragma once
#include "engine/core/Function.h"

class BaseEnemy;
struct EnemyLoopConfig;

// What the loop that a step belongs to asks of it.
struct EnemyStepMode {
    bool once = false;  // the loop is played once: a mover that the step starts is not stopped by the next step
    bool halve = false; // half as many repeats, rounded up
};

// Plays one row of the step table on the enemy: its animation, its action and its sound, all held by the enemy's
// pauses. `next` is called once, when the step is over, and never before the next frame.
void runEnemyStep(BaseEnemy* enemy, const EnemyLoopConfig& config, EnemyStepMode mode, const Function<void()>& next);
