#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"

// The teapot's mortar: shells rise out of the screen and come down on marked cells around the mage.
class BossTeapotBarrageMortar : public EnemyUniqueAttackBase {
public:
    static void show(BaseEnemy* enemy, int count, float interval, Function<void()> onComplete);

    BossTeapotBarrageMortar(BaseEnemy* enemy, Function<void()> onComplete) : EnemyUniqueAttackBase(enemy, onComplete) {}
};
