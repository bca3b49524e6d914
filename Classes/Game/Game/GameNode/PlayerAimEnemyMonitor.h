#pragma once
#include "engine/node/Node.h"

class BaseEnemy;

// Decides in each frame at which enemy the mage aims. While he runs it is always the best target; while he stands he
// keeps to his enemy until that dies or another is much nearer.
class PlayerAimEnemyMonitor : public Node {
public:
    PlayerAimEnemyMonitor() { startUpdates(); }

    BaseEnemy* getAimEnemy() const; // null: none
    void setAimEnemy(BaseEnemy* enemy);

    void update(float dt) override;

private:
    Weak<BaseEnemy> m_enemy;
};
