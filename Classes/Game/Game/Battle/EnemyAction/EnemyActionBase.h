#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;

// A piece of an enemy's behaviour that outlives the call which starts it: a walk, an aim, a beam.
// It follows its enemy's pauses, at most a frame late, and hears when the enemy is about to die.
class EnemyActionBase : public BaseNode {
public:
    virtual void stopAction() {} // its time is up; whoever calls this removes it afterwards

    void setTargetEnemyAsParent(); // it then goes when the enemy dies
    void setTargetEnemyAsParentAndStayTime(float seconds);

protected:
    explicit EnemyActionBase(BaseEnemy* enemy);

    virtual void pauseAction();
    virtual void resumeAction();
    virtual void onEnemyWillDead() {}

    // An action that hangs on its enemy always has it. One that lies on the map must look first.
    BaseEnemy* enemy() const;
    bool isActionPaused() const { return m_paused; }

    // Runs the motion on the enemy, held by its pauses.
    void createSpeedActionForTargetEnemy(Action action, bool removeWhenDone);

private:
    void checkPause();

    Weak<BaseEnemy> m_enemy;
    RunningAction m_speedAction;
    bool m_paused = false;
};
