#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;
enum class HurtEnemyType : int;

// A condition that an enemy can be in. The enemy makes it when it is first needed, and keeps it as a child.
class EnemyStatusBase : public BaseNode {
protected:
    explicit EnemyStatusBase(BaseEnemy* enemy);

    virtual void onEnemyWillDead() {}              // before its die animation
    void hurtByTick(int hurt, HurtEnemyType type); // without flash, sound or knock-back

    BaseEnemy* const m_enemy;
};
