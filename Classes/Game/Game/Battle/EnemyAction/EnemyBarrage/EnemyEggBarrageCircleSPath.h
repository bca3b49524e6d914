#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"

// One of the egg's spinning rings of bullets, which snakes away along an angle. It heeds neither the egg's
// pauses nor its death.
class EnemyEggBarrageCircleSPath : public EnemyActionBase {
public:
    static void show(BaseEnemy* enemy, Function<void()> onComplete, float angle);

    explicit EnemyEggBarrageCircleSPath(BaseEnemy* enemy) : EnemyActionBase(enemy) {}
};
