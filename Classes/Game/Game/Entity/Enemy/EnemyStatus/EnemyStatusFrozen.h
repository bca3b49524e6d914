#pragma once
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusBase.h"

// Frozen stiff. A freeze cannot be prolonged, and for a while after the thaw the enemy does not freeze again.
class EnemyStatusFrozen : public EnemyStatusBase {
public:
    explicit EnemyStatusFrozen(BaseEnemy* enemy) : EnemyStatusBase(enemy) {}

    void turnFrozen(float seconds);
    bool getFrozen() const { return m_frozen; }
    bool getFrozenAble() const { return m_frozenAble; }

protected:
    void onEnemyWillDead() override;

private:
    void recover();

    bool m_frozen = false;
    bool m_frozenAble = true;
};
