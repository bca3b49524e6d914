#pragma once
#include <vector>

class BaseEnemy;

// The small hearts string lines of bullets from each to its living neighbour. The figure then spins, shrinks to half
// its size and chases the mage.
struct EnemyHeartComboBarrage {
    static void show(const std::vector<BaseEnemy*>& hearts);
};
