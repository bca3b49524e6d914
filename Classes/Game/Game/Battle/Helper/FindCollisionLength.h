#pragma once
#include "engine/math/Vec2.h"
#include <vector>

struct FindCollisionResult {
    float length = 0;        // that is free; all that was asked when nothing blocks
    float blockedLength = 0; // the first distance found blocked
    float reflectAngle = 0;  // off the blocker, when `collided`
    bool collided = false;
    bool startBlocked = false; // it overlaps a blocker all along the way
};

// How far a box can move before a wall or an obstacle stops it. Characters cut their moves by it.
class FindCollisionLength {
public:
    // The box is in the world. One that starts inside a blocker may move out of it, as long as it stays on the map.
    static FindCollisionResult find(const Rect& box, float angle, float maxLength, bool flying);
};

struct ReflectPathResult {
    std::vector<Vec2> points; // of the box's middle, at the end of each leg; empty when it cannot move
    float totalLength = 0;
};

// The way of a box that bounces off what blocks it: the rush of an elf or an enemy. Box and points are on the map.
class CreateReflectPathPoints {
public:
    static ReflectPathResult create(const Rect& box, float length, float angle, bool flying);
};
