#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;

// Something on the map that stays centred on an enemy, drawn above all characters. It hides when the enemy dies.
class EnemyComponentBaseNode : public BaseNode {
public:
    void followEnemy(BaseEnemy* enemy); // puts it on the map; once only

    void update(float dt) override;

protected:
    virtual void onEnemyDead() {}

private:
    Weak<BaseEnemy> m_enemy;
};
