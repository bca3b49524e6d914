#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;

// A condition that an enemy can be in. The enemy makes it when it is first needed, and keeps it as a child.
class EnemyStatusBase : public BaseNode {
protected:
    explicit EnemyStatusBase(BaseEnemy* enemy);

    virtual void onEnemyWillDead() {} // before its die animation
    BaseEnemy* const m_enemy;
};
