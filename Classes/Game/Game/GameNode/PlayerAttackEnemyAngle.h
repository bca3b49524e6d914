#pragma once
#include "engine/math/Vec2.h"

class BaseEnemy;

// Leads a shot: the angle at which it meets an enemy that keeps to its present move.
struct PlayerAttackEnemyAngle {
    static float find(Vec2 from, float speed, const BaseEnemy* enemy);
};
