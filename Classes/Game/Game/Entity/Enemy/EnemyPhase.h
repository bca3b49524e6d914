#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;

// The base for a stage of an enemy's fight that needs a node of its own. It hangs on that enemy.
class EnemyPhase : public BaseNode {
public:
    explicit EnemyPhase(BaseEnemy* enemy) : m_enemy(enemy) {}

protected:
    BaseEnemy* m_enemy;
};
