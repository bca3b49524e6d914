#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"

// The donut's swirl: six spiral arms of bullets unroll, rest, and are drawn straight back in.
class BossDonutSwirl : public EnemyUniqueAttackBase {
public:
    static void show(BaseEnemy* enemy, Function<void()> onComplete);

    BossDonutSwirl(BaseEnemy* enemy, Function<void()> onComplete) : EnemyUniqueAttackBase(enemy, onComplete) {}
};
