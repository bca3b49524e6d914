#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"

struct BDCircleInfo {
    float time; // seconds of homing, after which the attack is complete
    float radius;
    int bulletCount;
};

// One of the donut's spinning rings of bullets. It chases the mage for a while, then flies on until the
// walls have taken its last bullet, whether the donut lives or not.
class BossDonutFollowRotateCircle : public EnemyUniqueAttackBase {
public:
    // With a start angle below 0 it heads for the mage at once.
    static void show(BaseEnemy* enemy, const BDCircleInfo& info, Function<void()> onComplete, float startAngle);

    BossDonutFollowRotateCircle(BaseEnemy* enemy, Function<void()> onComplete)
        : EnemyUniqueAttackBase(enemy, onComplete)
    {
    }
};
