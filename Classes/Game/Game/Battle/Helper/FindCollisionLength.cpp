#include "Classes/Game/Game/Battle/Helper/FindCollisionLength.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Physics/PhysicsHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzMathUtil.h"
#include "engine/physics/PhysicsBody.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float longestStep = 25;
constexpr int fewestSteps = 9;
constexpr float escapeStep = 5;
constexpr int mostLegs = 64; // of a box that rattles in a gap hardly wider than itself

// A box that is moved along a line, and what it meets there.
struct Sweep {
    struct Block {
        float lastFree;
        float distance;
        PhysicsShape* shape; // null: the whole way is free
    };

    Rect boxAt(float distance) const { return {box.origin + direction * distance, box.size}; }
    PhysicsShape* blockerAt(float distance) const { return PhysicsHelper::quertRect(boxAt(distance), blocks); }

    // `from` is known to be free. The last sample is `to` itself, so that a finer pass meets what the first one met.
    Block findFirstBlock(float from, float to) const
    {
        const int steps = std::max(int(std::ceil((to - from) / longestStep)), fewestSteps);
        float lastFree = from;
        for (int step = 1; step <= steps; ++step) {
            const float distance = step == steps ? to : from + (to - from) * float(step) / float(steps);
            if (PhysicsShape* shape = blockerAt(distance))
                return {lastFree, distance, shape};
            lastFree = distance;
        }
        return {to, to, nullptr};
    }

    Rect box;
    Vec2 direction;
    PhysicsHelper::Filter blocks;
};

// The box has only just entered the blocker: their overlap is a sliver along the face that it has met.
float computeReflectAngle(const Rect& box, float angle, const PhysicsShape* blocker)
{
    const std::span<const Vec2> corners = blocker->getCorners();
    if (corners.empty())
        return angle + pi;
    const Vec2 middle = blocker->getBody()->getWorldPosition();
    Rect bounds = {middle + corners[0], {}};
    for (const Vec2 corner : corners)
        bounds = bounds.united({middle + corner, {}});
    const Size overlap = QzMathUtil::getTwoRectIntersection(box, bounds).size;
    return overlap.width > overlap.height ? -angle : pi - angle;
}

} // namespace

FindCollisionResult FindCollisionLength::find(const Rect& box, float angle, float maxLength, bool flying)
{
    if (!expect(maxLength >= 0 && std::isfinite(maxLength)))
        return {};
    const Sweep sweep = {box, Vec2::polar(angle),
                         [flying](int tag) { return PhysicsHelper::isBlockingTag(tag, flying, true); }};

    // A box that starts inside a blocker looks for its far side, but not for that of the room's own wall.
    float from = 0;
    if (const PhysicsShape* blocker = sweep.blockerAt(0)) {
        do {
            from += escapeStep;
        } while (from < maxLength && sweep.blockerAt(from));
        if (from >= maxLength || !current::map()->isPointInMap(sweep.boxAt(from).center())) {
            LogUtil::log("##FindCollisionLength初始位置碰撞...延长失败... fromLength:%.2f", from);
            return {0, 0, computeReflectAngle(box, angle, blocker), true, true};
        }
        LogUtil::log("##FindCollisionLength初始位置碰撞，调整后通过...fromLength:%.2f", from);
    }

    const Sweep::Block rough = sweep.findFirstBlock(from, maxLength);
    if (!rough.shape)
        return {maxLength, maxLength};
    const Sweep::Block fine = sweep.findFirstBlock(rough.lastFree, rough.distance);
    return {fine.lastFree, fine.distance, computeReflectAngle(sweep.boxAt(fine.distance), angle, fine.shape), true};
}

ReflectPathResult CreateReflectPathPoints::create(const Rect& box, float length, float angle, bool flying)
{
    const Node* map = current::mapParent();
    ReflectPathResult path;
    Vec2 center = map->toWorld(box.center());
    bool turnedOnTheSpot = false;
    while (length > 0 && path.points.size() < mostLegs) {
        const FindCollisionResult way =
            FindCollisionLength::find(Rect::around(center, box.size), angle, length, flying);
        if (way.length > 0) {
            center += Vec2::polar(angle, way.length);
            path.points.push_back(map->toLocal(center));
            path.totalLength += way.length;
            length -= way.length;
        } else if (turnedOnTheSpot) {
            break;
        }
        turnedOnTheSpot = way.length <= 0;
        angle = way.reflectAngle;
    }
    return path;
}
