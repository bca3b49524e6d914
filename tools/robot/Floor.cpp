/*
 * Turns the physics shapes of a room into boxes and answers from them where the feet fit, what a
 * shot would cross and which way is cheapest. look() has to come first: it sizes the grid of
 * cells, fills it and empties the avoided areas, so avoid() belongs after it. Walls and thorns are
 * grown by the size of the feet, so that a single point can stand for the feet in every later
 * test. findRoute() lists its points from the goal back, and follow() takes them off the end as
 * the mage comes along.
 */
#include "tools/robot/Floor.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Physics/PhysicsHelper.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"
#include "tools/robot/Sight.h"
#include <algorithm>
#include <cmath>
#include <queue>

namespace robot {
namespace {

constexpr float cell = MapPos::cellSize;
constexpr int stepsInCell = 4; // of a route; one of them runs along the middle, where a narrow passage is
constexpr float stride = cell / stepsInCell;
constexpr float detourWorthIt = 40; // strides, for each one in thorns or in an avoided area
constexpr Size shotBox = {30, 30};

// The growth is for both sides together: 30 more in width moves each side out by 15.
Rect grown(const Rect& rect, Size by)
{
    return Rect::around(rect.center(), {rect.size.width + by.width, rect.size.height + by.height});
}

Rect boxOnMap(const PhysicsShape* shape)
{
    const Vec2 middle = current::mapParent()->toLocal(shape->getBody()->getWorldPosition());
    Rect box = {middle, {}};
    for (const Vec2 corner : shape->getCorners())
        box = box.united({middle + corner, {}});
    return box;
}

// Looks for a line that parts the box from the way: upright, level, or along the way itself. Take
// a box of 30 by 30 around (0, 0) and a way from (0, 40) to (40, 0): the first two tests pass with
// 20 < 35, but the third finds 800 against 600, so the way misses the corner. Mere touching does
// not count.
bool crosses(const Rect& box, Vec2 from, Vec2 to)
{
    const Vec2 half = (to - from) / 2;
    const Vec2 offset = from + half - box.center();
    const Vec2 reach = box.size / 2;
    return std::abs(offset.x) < reach.x + std::abs(half.x) && std::abs(offset.y) < reach.y + std::abs(half.y) &&
           std::abs(half.cross(offset)) < reach.x * std::abs(half.y) + reach.y * std::abs(half.x);
}

} // namespace

void Floor::look()
{
    // One cell more on each side.
    m_bounds = grown(current::map()->getMapBrickNodeBoundBox(), Size(2, 2) * cell);
    m_rows = int(std::ceil(m_bounds.size.height / cell));
    m_columns = int(std::ceil(m_bounds.size.width / cell));
    for (Areas* areas : {&m_walls, &m_thorns, &m_avoided})
        areas->assign(std::size_t(m_rows * m_columns), {});
    m_shotStoppers.clear();

    const Size feet = current::mage()->getGroundBoundBox().size;
    const Rect inWorld = {current::mapParent()->toWorld(m_bounds.origin), m_bounds.size};
    for (const PhysicsShape* shape : stage::scene()->getPhysics().shapesIn(inWorld)) {
        if (PhysicsHelper::isBlockWalkingTag(shape->getTag(), true))
            insert(m_walls, grown(boxOnMap(shape), feet));
        else if (shape->getTag() == PhysicsKind::bulletBlocker)
            m_shotStoppers.push_back(grown(boxOnMap(shape), shotBox));
    }
    for (const Thorn& thorn : findThorns())
        insert(m_thorns, grown(thorn.box, feet));
}

void Floor::avoid(const Rect& area) { insert(m_avoided, grown(area, {stride, stride})); }

// Points outside count to the nearest cell at the rim, so the index fits once look() has made the
// grid.
MapPos Floor::cellAt(Vec2 point) const
{
    const Vec2 place = (point - m_bounds.origin) / cell;
    return {std::clamp(int(place.y), 0, m_rows - 1), std::clamp(int(place.x), 0, m_columns - 1)};
}

// The area goes into each cell that it reaches into, so that isIn() has to read only one.
void Floor::insert(Areas& areas, const Rect& area)
{
    const MapPos first = cellAt(area.origin);
    const MapPos last = cellAt(area.origin + area.size);
    for (int row = first.row; row <= last.row; ++row)
        for (int column = first.column; column <= last.column; ++column)
            areas[std::size_t(row * m_columns + column)].push_back(area);
}

// The edge itself is outside, so feet that just touch a wall are still free.
bool Floor::isIn(const Areas& areas, Vec2 point) const
{
    const MapPos place = cellAt(point);
    return std::ranges::any_of(areas[std::size_t(place.row * m_columns + place.column)], [point](const Rect& area) {
        return point.x > area.minX() && point.x < area.maxX() && point.y > area.minY() && point.y < area.maxY();
    });
}

bool Floor::hasLineOfFire(Vec2 from, Vec2 to) const
{
    return std::ranges::none_of(m_shotStoppers, [=](const Rect& box) { return crosses(box, from, to); });
}

// Tries the whole step, then its longer part, then the shorter: for (6, -2) that is (6, 0) and
// then (0, -2). Only the end of a step is tested, not what lies between.
Vec2 Floor::walk(Vec2 from, Vec2 step) const
{
    const Vec2 across = {step.x, 0};
    const Vec2 up = {0, step.y};
    const bool flat = std::abs(step.x) >= std::abs(step.y);
    for (const Vec2 way : {step, flat ? across : up, flat ? up : across})
        if (isFree(from + way))
            return from + way;
    return from;
}

// The cheapest way over a net of points that lie a stride apart.
Floor::Route Floor::findRoute(Vec2 from, const std::function<bool(Vec2)>& isGoal) const
{
    const int width = m_columns * stepsInCell;
    const int height = m_rows * stepsInCell;
    const auto pointOf = [&](int knot) {
        return m_bounds.origin + Vec2(float(knot % width), float(knot / width)) * stride;
    };

    struct Step {
        float cost;
        int knot;
        int before;
        // Turned round, because the queue hands out the greatest first and the cheapest is wanted.
        bool operator<(const Step& other) const { return cost > other.cost; }
    };
    constexpr int start = -1;
    std::vector<int> before(std::size_t(width * height));
    std::vector<float> least(before.size(), INFINITY);
    std::priority_queue<Step> open;
    const auto reach = [&](int x, int y, Vec2 origin, const Step& last) {
        const int knot = y * width + x;
        // From one knot to another it is a stride at least, so one that is already this cheap
        // cannot gain. This also drops the knot from which the step starts.
        if (x < 0 || x >= width || y < 0 || y >= height || least[knot] <= last.cost + stride)
            return;
        const Vec2 point = pointOf(knot);
        // The point halfway is tested as well, or a step could cut a corner or cross something
        // thin.
        if (!isFree(point) || !isFree((point + origin) / 2))
            return;
        const bool unwelcome = isThorny(point) || isIn(m_avoided, point);
        // Three thorny points in a straight line cost 3 + 120 strides, so a way around that is
        // less than 120 strides longer wins.
        const float cost = last.cost + point.distance(origin) + (unwelcome ? detourWorthIt * stride : 0);
        if (cost < least[knot])
            open.push({least[knot] = cost, knot, last.knot});
    };
    const auto reachAround = [&](Vec2 origin, const Step& last) {
        const Vec2 place = (origin - m_bounds.origin) / stride + Vec2(0.5f, 0.5f);
        for (int y = int(place.y) - 1; y <= int(place.y) + 1; ++y)
            for (int x = int(place.x) - 1; x <= int(place.x) + 1; ++x)
                reach(x, y, origin, last);
    };

    for (reachAround(from, {0, start, start}); !open.empty();) {
        const Step step = open.top();
        open.pop();
        // A knot is pushed again when a cheaper way to it turns up; the dearer entry is dropped
        // here.
        if (step.cost > least[step.knot])
            continue;
        before[step.knot] = step.before;
        // Asked only when a knot leaves the queue, as only then is its way known to be the
        // cheapest.
        if (isGoal(pointOf(step.knot))) {
            Route route;
            for (int knot = step.knot; knot != start; knot = before[knot])
                route.push_back(pointOf(knot));
            return route;
        }
        reachAround(pointOf(step.knot), step);
    }
    return {};
}

std::optional<float> Floor::follow(Route& route, Vec2 from) const
{
    constexpr float there = 0.4f * stride;
    const auto canSkip = [&] {
        // The last point has to be reached itself, and there is no next one to look up.
        if (route.size() == 1)
            return from.distance(route[0]) < there;
        // He may cut to the point after the next when it is within two strides and the way is free
        // at a quarter and at half of it. This smooths the corners of the net.
        const Vec2 next = route[route.size() - 2];
        return from.distance(route.back()) < there ||
               (from.distance(next) < 2 * stride && isFree((from + next) / 2) && isFree((3 * from + next) / 4));
    };
    while (!route.empty() && canSkip())
        route.pop_back();
    return route.empty() ? std::nullopt : std::optional((route.back() - from).heading());
}

} // namespace robot
