#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"

class EnemyActionSplitToMultEnemy;

// The heart's trick: it blinks to the middle of the room and splits into three small hearts for a while,
// which string bullets between them. A heart that is nearly beaten leaves it out.
class EnemyHeartSplit : public EnemyUniqueAttackBase {
public:
    static void show(BaseEnemy* enemy, Function<void()> onComplete);

    EnemyHeartSplit(BaseEnemy* enemy, Function<void()> onComplete) : EnemyUniqueAttackBase(enemy, onComplete) {}

private:
    void showSplitAction();
    void startManualLoops();
    void showComboBarrage();

    Weak<EnemyActionSplitToMultEnemy> m_split;
};
