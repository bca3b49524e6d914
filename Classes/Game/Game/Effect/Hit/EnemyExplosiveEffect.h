#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"

class BaseEnemy;
class Sprite;

// Crumbs that burst out of an enemy's body, fly in an arc and land in an area of the floor. Hits, a boss's dying and
// every death show them, each with an area and a count of its own.
class EnemyExplosiveEffect : public BaseGameEffect {
public:
    struct AreaInfo {
        Rect area;       // of the map
        float angle = 0; // of the hit; crumbs that are knocked upward fly higher
    };

    EnemyExplosiveEffect* show(const AreaInfo& info, BaseEnemy* enemy, int count, bool instant, int z);
    EnemyExplosiveEffect* show(const AreaInfo& info, BaseEnemy* enemy, float seconds, int z); // one after another

private:
    void throwPiece(int index);

    AreaInfo m_info;
    Weak<BaseEnemy> m_enemy;
};

// Where the remains of an enemy come down. The width follows its body, within the bounds of its rank.
float getEnemyDeadAreaWidth(BaseEnemy* enemy);
Rect getEnemyDeadArea(BaseEnemy* enemy);
// A point of the area: in its left half for an even index, else in the right one.
Vec2 drawLandingPoint(const Rect& area, int index);
