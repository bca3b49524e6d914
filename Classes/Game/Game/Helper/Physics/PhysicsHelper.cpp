/*
 * Answers which tags block walking, flying, bullets and weapons, and finds shapes at a point, in a
 * rectangle or along a ray. The ray queries build on each other: the bullet version picks a
 * filter, the angle version turns a direction into an end point, and the target version casts and
 * judges the hit. All of them read the running scene's physics, so a scene must be running.
 */
#include "Classes/Game/Game/Helper/Physics/PhysicsHelper.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"

namespace {

constexpr float rayLength = 5000;
constexpr float reachInWindowHeights = 2;

PhysicsWorld& world() { return stage::scene()->getPhysics(); }

} // namespace

bool PhysicsHelper::isBlockWalkingTag(int tag, bool withSunken)
{
    return tag == PhysicsKind::obstacle || tag == PhysicsKind::innerWall || (withSunken && tag == PhysicsKind::sunken);
}

bool PhysicsHelper::isBlockFlyingTag(int tag) { return tag == PhysicsKind::innerWall; }

bool PhysicsHelper::isBlockingTag(int tag, bool flying, bool withSunken)
{
    return flying ? isBlockFlyingTag(tag) : isBlockWalkingTag(tag, withSunken);
}

bool PhysicsHelper::isBlockBulletTag(int tag, bool withObstacle)
{
    return tag == PhysicsKind::outerWall || (withObstacle && tag == PhysicsKind::bulletBlocker);
}

bool PhysicsHelper::isBlockWeaponTag(int tag, bool withObstacle)
{
    return tag == PhysicsKind::innerWall || (withObstacle && tag == PhysicsKind::bulletBlocker);
}

PhysicsShape* PhysicsHelper::queryPoint(Vec2 point, const Filter& filter, NodeChoice nodes)
{
    // Where several shapes match, the last one listed wins, as in quertRect.
    PhysicsShape* found = nullptr;
    for (PhysicsShape* shape : world().shapesAt(point, filter))
        if (shape->getNode() != nodes.ignored && (!nodes.only || shape->getNode() == nodes.only))
            found = shape;
    return found;
}

PhysicsShape* PhysicsHelper::quertRect(const Rect& rect, const Filter& filter)
{
    const auto shapes = world().shapesIn(rect, filter);
    return shapes.empty() ? nullptr : shapes.back();
}

IntersectResult PhysicsHelper::getIntersectPointWithTarget(Vec2 from, Vec2 to, const Filter& filter, bool failInside)
{
    // Without this test, the caller could be given a hit for a ray that begins inside a wall.
    if (failInside && queryPoint(from, filter))
        return {};
    const float angle = (to - from).heading();
    const auto hits = world().cast(from, to, filter);
    // The ray may be longer than the reach, so a far hit is dropped here: in a window 600 high,
    // one beyond 1200 counts as none. Taking hits[0] relies on cast() listing the nearest first.
    if (hits.empty() || from.distance(hits[0].point) > reachInWindowHeights * stage::size().height)
        return {.reflectAngle = getReflectAngle(angle, {})};
    return {hits[0].point, getReflectAngle(angle, hits[0].normal), true, hits[0].shape->getTag()};
}

IntersectResult PhysicsHelper::getIntersectPointWithAngle(Vec2 from, float angle, const Filter& filter, bool failInside)
{
    return getIntersectPointWithTarget(from, from + Vec2::polar(angle, rayLength), filter, failInside);
}

IntersectResult PhysicsHelper::getBulletIntersectPoint(Vec2 from, float angle, bool failInside, bool withObstacle)
{
    const auto stopsBullets = [withObstacle](int tag) { return isBlockBulletTag(tag, withObstacle); };
    return getIntersectPointWithAngle(from, angle, stopsBullets, failInside);
}

// Turns the flight round and mirrors it about the normal. Falling at -pi / 4 on a floor whose
// normal points to pi / 2 gives pi - 3 * pi / 4, which is pi / 4. The result is not wrapped into
// one turn.
float PhysicsHelper::getReflectAngle(float angle, Vec2 normal) { return 2 * normal.heading() - (angle + pi); }
