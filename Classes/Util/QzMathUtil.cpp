/*
 * Computes angles, reflections within a rectangle, curves and random splits. Angles are in radians
 * and are brought into the range from 0 to a full turn before they are compared. A shot's path is
 * built in layers: getRectIntersectResult() finds the nearest wall, getRectReflect() derives the
 * new direction from it, and getShootPathPoints() repeats this until the length is used up.
 */
#include "Classes/Util/QzMathUtil.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include "engine/math/PointArray.h"
#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

// Compare with the float, compute with the double: the float is the greater, and must count as a full turn.
constexpr float fullTurn = 2 * pi;
constexpr double exactFullTurn = 2 * std::numbers::pi;

// Walls farther away than this are not hit.
constexpr float rayLength = 10000;

// Walls overlap by this much at the corners, or rounding would let a ray slip out between two.
constexpr float cornerSlack = 0.01f;

float normalized(float angle)
{
    QzMathUtil::adjustAngleToMPI2(angle);
    return angle;
}

float headingOf(Vec2 from, Vec2 to) { return normalized((to - from).heading()); }

} // namespace

void QzMathUtil::adjustAngleToMPI2(float& angle)
{
    // Infinity would never get out of the loops below.
    if (!std::isfinite(angle))
        angle = 0;
    // Saves many rounds, and for a huge angle the loop would not even end: taking off one turn is
    // lost in the float's rounding. The remainder keeps its sign, so the last loop is still
    // needed.
    if (std::abs(angle) > 100 * fullTurn)
        angle = float(std::fmod(angle, exactFullTurn));
    while (angle > fullTurn)
        angle = float(angle - exactFullTurn);
    while (angle < 0)
        angle = float(angle + exactFullTurn);
}

float QzMathUtil::getMinAbsAngleDistance(float a, float b) { return std::abs(getChangeAngle(a, b)); }

// The shorter way round, with its sign: from 6.0 to 0.2 the plain difference is -5.8, which
// becomes about +0.48.
float QzMathUtil::getChangeAngle(float from, float to)
{
    const float turn = normalized(to) - normalized(from);
    return std::abs(turn) > pi ? turn - std::copysign(fullTurn, turn) : turn;
}

Vec2 QzMathUtil::rotateCenterWithAngle(Vec2 point, Vec2 center, float angle)
{
    const Vec2 arm = point - center;
    const double cos = std::cos(double(angle));
    const double sin = std::sin(double(angle));
    return {float(center.x + arm.x * cos - arm.y * sin), float(center.y + arm.x * sin + arm.y * cos)};
}

RectIntersectResult QzMathUtil::getRectIntersectResult(const Rect& rect, Vec2 origin, float angle)
{
    // Edge 0 lies at minY, 1 at maxX, 2 at maxY and 3 at minX, so the even ones are horizontal.
    const Vec2 corners[] = {
        rect.origin, {rect.maxX(), rect.minY()}, {rect.maxX(), rect.maxY()}, {rect.minX(), rect.maxY()}};
    const Vec2 rayEnd = origin + Vec2::polar(angle, rayLength);
    const float heading = normalized(angle);

    RectIntersectResult nearest;
    for (int edge = 0; edge < 4; ++edge) {
        Vec2 start = corners[edge];
        Vec2 end = corners[(edge + 1) % 4];
        // Exact comparison is right: a hit is computed along its wall, so the next ray starts exactly on it.
        const bool startsOnEdge = edge % 2 == 0 ? origin.y == start.y : origin.x == start.x;
        const Vec2 overhang = (end - start).normalized() * cornerSlack;
        Vec2 point;
        if (startsOnEdge || !segmentsMeet(start - overhang, end + overhang, origin, rayEnd, &point))
            continue;
        // A hit this close to a corner is moved exactly onto it. getRectReflect() recognises
        // corners by exact comparison, and the next ray must start exactly on both walls.
        for (const Vec2 corner : {start, end})
            if (point.distance(corner) < 2 * cornerSlack)
                point = corner;
        // At equal distance the earlier edge stays, as when both walls of a corner are hit.
        if (nearest.hit && point.distance(origin) >= nearest.point.distance(origin))
            continue;
        // Orders the ends so that the edge's heading is the one numerically closer to the ray's.
        if (std::abs(headingOf(start, end) - heading) >= std::abs(headingOf(end, start) - heading))
            std::swap(start, end);
        nearest = {true, start, end, point, edge};
    }
    return nearest;
}

// The two outputs are written even on a miss, but mean something only when this is true.
bool QzMathUtil::getRectReflect(const Rect& rect, Vec2 origin, float angle, Vec2& hitPoint, float& reflectedAngle)
{
    const RectIntersectResult result = getRectIntersectResult(rect, origin, angle);
    const float wall = headingOf(result.edgeStart, result.edgeEnd);
    const float normal = wall < normalized(angle) ? wall - pi / 2 : wall + pi / 2;
    hitPoint = result.point;
    // Mirrors the way back about the wall's normal. A heading of 315 degrees onto the bottom edge
    // has its normal at 90 and its way back at 135, so it leaves at 45. The result may lie outside
    // one full turn.
    reflectedAngle = 2 * normal - normalized(angle + pi);

    // In a corner a single wall's normal would send the ray into the other wall, so both parts of
    // the way are pointed inward: (0.6, -0.8) into the lower right corner leaves as (-0.6, 0.8).
    if (result.hit && rect.contains(origin) && (hitPoint == result.edgeStart || hitPoint == result.edgeEnd)) {
        const Vec2 way = Vec2::polar(angle);
        const Vec2 inward = rect.center() - hitPoint; // in a corner: away from both walls
        reflectedAngle = headingOf({}, {std::copysign(way.x, inward.x), std::copysign(way.y, inward.y)});
    }
    return result.hit;
}

// Lists the wall hits and then the end point, but not the origin. A length of 100 with the first
// wall 70 away leaves 30 for the reflected way. An origin outside gives an empty list, and so does
// an infinite length, which would never be used up.
std::vector<Vec2> QzMathUtil::getShootPathPoints(const Rect& rect, Vec2 origin, float angle, float length)
{
    std::vector<Vec2> points;
    if (!rect.contains(origin) || !std::isfinite(length))
        return points;

    Vec2 wall;
    for (float reflected; getRectReflect(rect, origin, angle, wall, reflected); angle = reflected) {
        const float gap = origin.distance(wall);
        if (length <= gap) {
            points.push_back(origin + Vec2::polar(angle, length));
            return points;
        }
        points.push_back(wall);
        origin = wall;
        length -= gap;
    }
    // Reached only when a ray meets no wall; the points found so far are still handed back.
    LogUtil::logError("QzMathUtil_getShootPathPoints CAN NOT FIND :%u", unsigned(points.size()));
    return points;
}

PointArray* QzMathUtil::createEllipsePoints(int radiusX, int radiusY, int count, Vec2 center, float rotation,
                                            float sweep, bool clockwise)
{
    auto* points = make<PointArray>(std::max(count, 0));
    // Both ends of the sweep get a point, hence count - 1 steps: five points over a full turn are
    // a quarter apart, and the last falls on the first. A single point needs no step.
    const float step = count > 1 ? (clockwise ? -sweep : sweep) / (count - 1) : 0;
    for (int i = 0; i < count; ++i) {
        // The curve starts at half a turn, the ellipse's left end before rotation.
        const float angle = float(i * step + std::numbers::pi);
        const Vec2 upright(radiusX * std::cos(angle), radiusY * std::sin(angle));
        points->append(center + rotateCenterWithAngle(upright, {}, rotation));
    }
    return points;
}

// A parabola from (0,0) to the full span, highest in the middle: scale 1, width 100, height 40 and
// three points give (0,0), (50,40) and (100,0). A span of 0 puts every point at the origin.
PointArray* QzMathUtil::getParaTrack(float scale, float width, float height, int count)
{
    auto* points = make<PointArray>(std::max(count, 0));
    const float span = scale * width;
    const float apex = span != 0 ? scale * height : 0;
    for (int i = 0; i < count; ++i) {
        // The first point is set apart so that a count of 1 does not divide by zero.
        const float share = i > 0 ? float(i) / (count - 1) : 0;
        points->append({span * share, apex * 4 * share * (1 - share)});
    }
    return points;
}

float QzMathUtil::getFallingDuration(float gravity, float pace, float height)
{
    return float(pace / std::sqrt(double(gravity / height)));
}

float QzMathUtil::getFallingHeight(float gravity, float pace, float seconds)
{
    const float rate = pace / seconds;
    return gravity / (rate * rate);
}

// Rectangles that lie apart give a negative width or height, which the caller has to check.
Rect QzMathUtil::getTwoRectIntersection(const Rect& a, const Rect& b)
{
    const float x = std::max(a.minX(), b.minX());
    const float y = std::max(a.minY(), b.minY());
    return {x, y, std::min(a.maxX(), b.maxX()) - x, std::min(a.maxY(), b.maxY()) - y};
}

// Each part starts with the minimum, and the rest is dealt out at random in five portions per
// part. For 100 in 4 parts of at least 10, the spare 60 becomes 20 portions of 3. The parts add up
// to the total, apart from rounding.
std::vector<float> QzMathUtil::splitLine(float total, int count, float minimum)
{
    expect(total > count * minimum);
    std::vector<float> parts(std::max(count, 0), minimum);
    const int portions = count * 5;
    for (int i = 0; i < portions; ++i)
        parts[RandUtil::randInt(0, count - 1)] += (total - count * minimum) / portions;
    return parts;
}
