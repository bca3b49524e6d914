/*
 * Works out angles, lengths, rectangle tests and the crossings of segments and lines, all without
 * shared state.
 */
#include "engine/math/Vec2.h"
#include <algorithm>
#include <cmath>

Vec2 Vec2::polar(float heading, float length) { return {std::cos(heading) * length, std::sin(heading) * length}; }
float Vec2::length() const { return std::sqrt(dot(*this)); }
float Vec2::heading() const { return *this == Vec2() ? 0 : std::atan2(y, x); }

Vec2 Vec2::normalized() const
{
    const float size = length();
    return size > 0 ? *this / size : Vec2();
}

bool Rect::contains(Vec2 point) const
{
    // Edges count as inside here but not in overlaps(): a rect that ends at x = 10 contains a
    // point there, yet does not overlap one that starts there.
    return point.x >= minX() && point.x <= maxX() && point.y >= minY() && point.y <= maxY();
}

bool Rect::overlaps(const Rect& rect) const
{
    return minX() < rect.maxX() && rect.minX() < maxX() && minY() < rect.maxY() && rect.minY() < maxY();
}

Rect Rect::united(const Rect& rect) const
{
    const Vec2 low(std::min(minX(), rect.minX()), std::min(minY(), rect.minY()));
    return {low, {std::max(maxX(), rect.maxX()) - low.x, std::max(maxY(), rect.maxY()) - low.y}};
}

bool segmentsMeet(Vec2 a1, Vec2 a2, Vec2 b1, Vec2 b2, Vec2* point)
{
    const float across = (a2 - a1).cross(b2 - b1);
    // Parallel segments never meet here, even when they lie on each other; `point` stays
    // untouched.
    if (across == 0)
        return false;
    // Shares of the way along each segment. For (0, 0)-(4, 0) and (1, -1)-(1, 1), across is 8,
    // alongA 2 / 8 and alongB 4 / 8, so they meet at (1, 0).
    const float alongA = (b1 - a1).cross(b2 - b1) / across;
    const float alongB = (b1 - a1).cross(a2 - a1) / across;
    // Written as a negation so that NaN fails too.
    if (!(alongA >= 0 && alongA <= 1 && alongB >= 0 && alongB <= 1))
        return false;
    if (point)
        *point = a1 + (a2 - a1) * alongA;
    return true;
}

Vec2 lineIntersection(Vec2 a1, Vec2 a2, Vec2 b1, Vec2 b2)
{
    const float across = (a2 - a1).cross(b2 - b1);
    // The share is not held to 0..1, so the point may lie beyond the segments; parallel lines give
    // Vec2().
    return across == 0 ? Vec2() : a1 + (a2 - a1) * ((b1 - a1).cross(b2 - b1) / across);
}
