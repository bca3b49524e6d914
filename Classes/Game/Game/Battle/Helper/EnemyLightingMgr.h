#pragma once
#include "engine/core/Object.h"
#include <vector>

class BaseEnemy;

// Chain lightning: from an enemy that thunder has struck it jumps to those nearby. The battle room has one, which
// keeps a pair from being linked again for half a second.
class EnemyLightingMgr : public Object {
public:
    void scatterLightingFromEnmey(BaseEnemy* enemy, int hurt);

private:
    struct Link;
    void markEnemy(BaseEnemy* enemy, BaseEnemy* other);
};
