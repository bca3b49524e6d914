/*
 * Makes new arrays from a PointArray, whole, reversed or cut short, and leaves the source as it
 * was.
 */
#include "engine/math/PointArray.h"
#include <algorithm>

PointArray* PointArray::copy() const { return first(getCount()); }

PointArray* PointArray::reversed() const
{
    PointArray* points = copy();
    std::ranges::reverse(points->m_points);
    return points;
}

PointArray* PointArray::first(int count) const
{
    auto* points = make<PointArray>(0);
    // A negative count gives an empty array, one beyond the end the whole.
    points->m_points.assign(m_points.begin(), m_points.begin() + std::clamp(count, 0, getCount()));
    return points;
}
