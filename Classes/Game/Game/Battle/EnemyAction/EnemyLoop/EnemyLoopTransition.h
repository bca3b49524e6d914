#pragma once
#include "engine/core/Object.h"
#include <string_view>

class BaseEnemy;

// The rule by which an enemy picks its next normal loop. The enemy keeps it, its loop manager asks it.
class EnemyLoopTransitionBase : public Object {
public:
    virtual int generateNextId() = 0; // counted from 1
};

// Reads the "normal_loop_transition" of a chapter row:
//   (empty)        always loop 1
//   1_1,2,3_2_1,3  at random among 1, 2 and 3, never one twice in a row; the second first; after 1 never 3
//   2_600_1,2_3    1 or 2 while the mage is nearer than 600, else 3
class EnemyLoopTransitionFactory {
public:
    // Never null: a text that can't be read is logged and means loop 1. Keep the answer in a Strong.
    static EnemyLoopTransitionBase* createEnemyLoopTransition(BaseEnemy* enemy, std::string_view text);
};
