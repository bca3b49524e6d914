#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;

// A boss's own attack, which no table describes. BaseEnemy::uniqueAttack starts one by its static show().
// As a rule it hangs on the boss and ends with it; its completion is then never called.
class EnemyUniqueAttackBase : public BaseNode {
protected:
    EnemyUniqueAttackBase(BaseEnemy* enemy, Function<void()> onComplete);

    void attachToEnemy();
    BaseEnemy* enemy() const; // an attack that is not attached must look first

    void complete(); // lets the boss's loop go on; only the first call counts
    void finish();   // the same, and the node goes

private:
    Weak<BaseEnemy> m_enemy;
    Function<void()> m_onComplete;
};
