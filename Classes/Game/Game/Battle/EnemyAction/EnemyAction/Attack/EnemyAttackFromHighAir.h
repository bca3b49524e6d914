#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"

// Where an enemy comes down. Any other number means `nearCorner`.
enum class HighAirTargetType : int { nearPlayer = 0, farCorner = 1, center = 2, nearCorner = 3 };

// An enemy leaps out of the screen, its shadow slides to a marked cell, and there it crashes down.
// Nothing can hit it while it is in the air.
class EnemyAttackFromHighAir : public EnemyActionBase {
public:
    EnemyAttackFromHighAir(BaseEnemy* enemy, HighAirTargetType target, Function<void()> onComplete);

private:
    void takeOff();
    void land();

    Function<void()> m_onComplete;
    MapPos m_cell;
    Vec2 m_point;
};
