#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"

// The clock's web: lines of bullets shoot across the room along red warnings, then close up into beads
// with gaps between them and drift back.
class BossClockCobweb : public EnemyUniqueAttackBase {
public:
    static void show(BaseEnemy* enemy, int lineCount, Function<void()> onComplete);

    BossClockCobweb(BaseEnemy* enemy, Function<void()> onComplete) : EnemyUniqueAttackBase(enemy, onComplete) {}
};
