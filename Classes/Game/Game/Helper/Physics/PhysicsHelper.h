#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

class Node;
class PhysicsShape;

// Where a ray first meets a body. Without a hit the point is (0, 0).
struct IntersectResult {
    Vec2 point = {};
    float reflectAngle = 0; // of a bullet that bounces there
    bool hit = false;
    int tag = 0;
};

// What walking, aiming and shooting ask of the running scene's physics: which kinds of body block whom, and where such
// bodies lie. Points are the world's, tags are PhysicsKinds.
struct PhysicsHelper {
    using Filter = Function<bool(int tag)>;
    struct NodeChoice {
        const Node* only = nullptr;
        const Node* ignored = nullptr;
    };

    static bool isBlockWalkingTag(int tag, bool withSunken);
    static bool isBlockFlyingTag(int tag);
    static bool isBlockingTag(int tag, bool flying, bool withSunken);
    static bool isBlockBulletTag(int tag, bool withObstacle);
    static bool isBlockWeaponTag(int tag, bool withObstacle);

    // One of the wanted shapes there, or null.
    static PhysicsShape* queryPoint(Vec2 point, const Filter& filter) { return queryPoint(point, filter, {}); }
    static PhysicsShape* queryPoint(Vec2 point, const Filter& filter, NodeChoice nodes);
    static PhysicsShape* quertRect(const Rect& rect, const Filter& filter);

    // The nearest hit within two window heights. With `failInside`, a ray that starts in a wanted body has none.
    static IntersectResult getIntersectPointWithTarget(Vec2 from, Vec2 to, const Filter& filter, bool failInside);
    static IntersectResult getIntersectPointWithAngle(Vec2 from, float angle, const Filter& filter, bool failInside);
    static IntersectResult getBulletIntersectPoint(Vec2 from, float angle, bool failInside, bool withObstacle);

    static float getReflectAngle(float angle, Vec2 normal); // of a flight that bounces off a face
};
