/*
 * Traces a straight shot from wall to wall and collects the points where it hits. The muzzle is
 * first put right in two steps, out of the outer wall and then out of an obstacle, since the
 * tracing has to begin at a free point. When either step fails or a ray meets nothing, the result
 * is a single point straight ahead, with hasPath false.
 */
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Physics/PhysicsHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzMathUtil.h"

namespace {

constexpr float noPathLength = 50;
constexpr float wallMargin = 20;
constexpr float probeStep = 10;
constexpr int probeCount = 19;

PhysicsHelper::Filter blockers(bool obstaclesBlock)
{
    return [obstaclesBlock](int tag) { return PhysicsHelper::isBlockBulletTag(tag, obstaclesBlock); };
}

// A muzzle in the outer wall moves to where its shot enters the room. False when it never does.
bool adjustFromPointToMapBox(Vec2& start, float angle)
{
    // Obstacles are ignored here; a muzzle inside one is left to adjustFromPointIfOnObstacle.
    if (!PhysicsHelper::queryPoint(start, blockers(false)))
        return true;
    const Rect box = current::map()->getMapBulletWorldBoundBox();
    const Rect inner = Rect::around(box.center(), {box.size.width - 2 * wallMargin, box.size.height - 2 * wallMargin});
    if (inner.contains(start))
        return true;
    const RectIntersectResult entry = QzMathUtil::getRectIntersectResult(inner, start, angle);
    if (entry.hit)
        start = entry.point;
    return entry.hit;
}

enum class Muzzle {
    free,
    drawnBack, // out of an obstacle that it points into: the first thing that it hits is that obstacle's face
    stuck,
};

Muzzle adjustFromPointIfOnObstacle(Vec2 center, Vec2& start, float angle, bool obstaclesBlock, int reflections)
{
    const PhysicsHelper::Filter blocks = blockers(obstaclesBlock);
    if (!PhysicsHelper::queryPoint(start, blocks))
        return Muzzle::free;
    const bool pointsInward = (start - center).dot(Vec2::polar(angle)) > 0;
    // A muzzle at the shooter's middle gives no side to compare the angle with. One that points
    // into the obstacle without reflections has nowhere to go.
    if (start.distance(center) < 0.01f || (pointsInward && reflections == 0))
        return Muzzle::stuck;

    // Searches in steps of 10, up to 190 away: backwards if the shot points away from the shooter,
    // otherwise forwards along the shot.
    const Vec2 step = Vec2::polar(angle, pointsInward ? -probeStep : probeStep);
    for (int probe = 0; probe < probeCount; ++probe) {
        start += step;
        if (PhysicsHelper::queryPoint(start, blocks))
            continue;
        if (PhysicsHelper::getIntersectPointWithTarget(center, start, blocks, false).hit)
            break; // it came out on a side that the shooter cannot see
        return pointsInward ? Muzzle::drawnBack : Muzzle::free;
    }
    return Muzzle::stuck;
}

} // namespace

BulletPathResult CreateBulletPath::create(Vec2 center, Vec2 start, float angle, int reflections, bool obstaclesBlock)
{
    // Captures its end point now, before the steps below move start, so the fallback is measured
    // from the muzzle as it was given.
    const auto noPath = [end = start + Vec2::polar(angle, noPathLength)] { return BulletPathResult{{end}, false}; };
    if (!adjustFromPointToMapBox(start, angle))
        return noPath();
    const Muzzle muzzle = adjustFromPointIfOnObstacle(center, start, angle, obstaclesBlock, reflections);
    if (muzzle == Muzzle::stuck)
        return noPath();

    BulletPathResult path;
    // Each leg starts where the last one hit, with the reflected angle, so 2 reflections give 3
    // points. A miss on a later leg also drops the points found so far.
    do {
        const IntersectResult wall = PhysicsHelper::getBulletIntersectPoint(start, angle, false, obstaclesBlock);
        if (!wall.hit) {
            LogUtil::log("##尴尬 没有找到路径。。");
            return noPath();
        }
        path.points.push_back(wall.point);
        start = wall.point;
        angle = wall.reflectAngle;
        QzMathUtil::adjustAngleToMPI2(angle);
    } while (int(path.points.size()) <= reflections);
    // The face the muzzle was drawn back from is no stop on the way, so the path begins with the
    // next point. The size check keeps it from becoming empty.
    if (muzzle == Muzzle::drawnBack && path.points.size() > 1)
        path.points.erase(path.points.begin());
    return path;
}
