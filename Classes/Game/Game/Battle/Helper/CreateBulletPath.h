#pragma once
#include "engine/math/Vec2.h"
#include <vector>

struct BulletPathResult {
    std::vector<Vec2> points; // where it meets the walls, in order; never empty
    bool hasPath = true;      // false: the one point lies 50 ahead of the start
};

// Where a straight shot meets the room's walls, and where it goes after bouncing off them. Bullets, lasers, hint
// lines and the aim all take their way from it. Points are in the world.
class CreateBulletPath {
public:
    // `center` is the shooter's middle and `start` its muzzle, which may reach into a wall.
    static BulletPathResult create(Vec2 center, Vec2 start, float angle, int reflections, bool obstaclesBlock);
};
