#pragma once
#include "engine/physics/PhysicsBody.h"
#include <string_view>

using GLBitmask = PhysicsMasks; // category, contact test, collision

// Gives characters, bullets, obstacles and walls their bodies, all with the same settings: no gravity,
// no rotation, no bounce. The tag tells contact handlers what kind of thing was hit; what is not solid
// has a border only.
class PhysicsSer {
public:
    // These replace the body that the node has.
    static void setBodyInfo(Node* node, Outline outline, GLBitmask bitmask, int tag);
    static void tiePhysicsBox(Node* node, GLBitmask bitmask, int tag, Size size, bool solid = true);

    // These become one more shape of the body that the node has, which keeps its tag.
    static void tiePhysicsPolygon(Node* node, GLBitmask bitmask, int tag, std::span<const Vec2> points,
                                  bool solid = true);
    static void tiePhysicsPolygon(Node* node, GLBitmask bitmask, int tag,
                                  std::string_view coordinates, // "x1,y1,x2,y2,..."
                                  bool solid = true);
    static void tiePhysicsEdgeChain(Node* node, GLBitmask bitmask, int tag, std::span<const Vec2> points);

    // A solid one replaces the body; a hollow one is a chain, open between its last point and its first.
    static void tiePhysicsCircle(Node* node, GLBitmask bitmask, int tag, float radius, bool solid = true);

    static void setPhysicsMaterial(Node* node, PhysicsMaterial material);
    static void setPhysicsBodyDisable(Node* node);
    static void resetPhysicsBodyBitmask(Node* node, GLBitmask bitmask);
};
