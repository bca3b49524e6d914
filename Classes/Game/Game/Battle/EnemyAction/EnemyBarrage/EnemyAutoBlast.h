#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"

// The small popcorn's end: it flashes, then bursts and hurts a mage who is near. Killed in time, it never does.
class EnemyAutoBlast : public EnemyUniqueAttackBase {
public:
    static void show(BaseEnemy* enemy);

    explicit EnemyAutoBlast(BaseEnemy* enemy) : EnemyUniqueAttackBase(enemy, {}) {}

private:
    void blast();
};
