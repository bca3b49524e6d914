#pragma once
#include "engine/core/Object.h"
#include <vector>

class EnemyActionBase;

// The actions of an enemy that go on until its present step is over, and are then stopped together.
class EnemyLimitedTimeAction : public Object {
public:
    void pushLimitedEnemyAction(EnemyActionBase* action);
    void stopAllLimitedEnemyActions(); // and removes them; those that have left already are passed over
    void forgetAll() { m_actions.clear(); }

private:
    std::vector<Weak<EnemyActionBase>> m_actions;
};
