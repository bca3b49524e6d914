#pragma once
#include "engine/core/Object.h"
#include <map>

class BaseEnemy;

// Counts the elves' attacks that aim at each enemy. One artifact pays when mage and elf go for the same.
class AimEnemyCounter : public Object {
public:
    void addAimEnemy(BaseEnemy* enemy, float seconds);
    int getEnemyAimedCount(const BaseEnemy* enemy) const;
    bool isPlayerElfAttackingSameEnemy() const; // never while the mage walks

private:
    std::map<const BaseEnemy*, int> m_counts;
};
