/*
 * Answers questions about placed shapes: how deep two overlap, where and along which normal they
 * meet, whether one holds a point, where a ray enters it. Shapes are split into simple pieces, and
 * the public functions join the answers for the pieces: the greatest depth, the nearest entry, or
 * whether one of them hits. Pieces are measured along the outward normals of their sides, so the
 * corners of a polygon must run counterclockwise, as hull() returns them. A positive depth is an
 * overlap, a negative one a gap.
 */
#include "engine/physics/Overlap.h"
#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace {

using Form = PlacedShape::Form;

constexpr float infinity = std::numeric_limits<float>::infinity();
constexpr float border = 1;      // to each side of a hollow shape's lines
constexpr float rayLead = 0.01f; // a ray does not find the wall that it starts on

// What all shapes are made of: a point, a line or a convex polygon, thickened by a radius.
struct Piece {
    // Not owned: a piece is good only as long as the points it looks at.
    std::span<const Vec2> points;
    float radius = 0;

    // Wraps round at the end. A line thus has two sides, there and back, with opposite normals.
    Vec2 after(std::size_t i) const { return points[i + 1 < points.size() ? i + 1 : 0]; }
};

template <class Visit>
void forEachPiece(const PlacedShape& shape, Visit visit)
{
    const std::span<const Vec2> points = shape.points;
    if (shape.form == Form::none)
        return;
    if (shape.form == Form::circle || shape.form == Form::polygon)
        return visit(Piece{points, shape.radius});
    // Four points in a row give three lines; a loop adds the fourth, from the last point back to
    // the first.
    for (std::size_t i = 0; i + 1 < points.size(); ++i)
        visit(Piece{points.subspan(i, 2), border});
    if (shape.form == Form::loop) {
        const Vec2 closing[] = {points.back(), points.front()};
        visit(Piece{closing, border});
    }
}

// The right-hand side of the way, which is outside when corners run counterclockwise: from (0, 0)
// to (1, 0) it is (0, -1).
Vec2 outward(Vec2 from, Vec2 to) { return Vec2(to.y - from.y, from.x - to.x).normalized(); }

// The axis must have length 1, or the radius would be out of scale. The highest reach is found as
// -lowestAlong(piece, -axis).
float lowestAlong(const Piece& piece, Vec2 axis)
{
    float lowest = infinity;
    for (const Vec2 point : piece.points)
        lowest = std::min(lowest, point.dot(axis));
    return lowest - piece.radius;
}

// Measures to the bare lines between the points; the radius is left to the caller.
Vec2 nearestOnBorder(const Piece& piece, Vec2 point)
{
    Vec2 nearest = piece.points[0];
    for (std::size_t i = 0; i < piece.points.size(); ++i) {
        const Vec2 from = piece.points[i];
        const Vec2 way = piece.after(i) - from;
        // The clamp keeps the foot of the perpendicular between both ends. A side without length
        // would divide by zero, so its start is taken.
        const float share = way == Vec2() ? 0 : std::clamp((point - from).dot(way) / way.dot(way), 0.f, 1.f);
        if (point.distance(from + way * share) < point.distance(nearest))
            nearest = from + way * share;
    }
    return nearest;
}

struct Face {
    float depth = infinity;
    Vec2 normal = {0, 1};
};

// The face of the wall that the other piece has crossed least.
Face shallowestFace(const Piece& wall, const Piece& other)
{
    Face best;
    const auto tryFace = [&](Vec2 point, Vec2 normal) {
        // How far the other piece reaches in behind this face: with the face at height 10 and the
        // other's lowest point at 8 the depth is 2, with that point at 13 it is -3.
        const float depth = point.dot(normal) + wall.radius - lowestAlong(other, normal);
        if (normal != Vec2() && depth < best.depth)
            best = {depth, normal};
    };
    // A circle has no sides, so the direction to the nearest border of the other piece serves as
    // its one normal; up, when its middle lies right on that border.
    if (wall.points.size() == 1) {
        const Vec2 middle = wall.points[0];
        const Vec2 toBorder = (nearestOnBorder(other, middle) - middle).normalized();
        tryFace(middle, toBorder == Vec2() ? Vec2(0, 1) : toBorder);
        return best;
    }
    // One face with a gap of 1 or more settles that the two are apart, so the search stops. Depths
    // of -1 and below are therefore not exact distances.
    for (std::size_t i = 0; i < wall.points.size() && best.depth > -1; ++i)
        tryFace(wall.points[i], outward(wall.points[i], wall.after(i)));
    return best;
}

// The face that the other piece crossed last on its way in. Near a corner, or in a thin wall, that is
// not the one it is nearest to. Without a way, or with one too short to explain the overlap, it is.
Vec2 enteredFace(const Piece& wall, const Piece& other, Vec2 way)
{
    Vec2 entered = shallowestFace(wall, other).normal;
    float leastStepsAgo = 1.5f; // the rocking of a map blurs the way
    for (std::size_t i = 0; i < wall.points.size(); ++i) {
        const Vec2 normal = outward(wall.points[i], wall.after(i));
        const float depth = wall.points[i].dot(normal) + wall.radius - lowestAlong(other, normal);
        // Depth divided by the inward part of the way tells how many steps ago a face was crossed.
        // Moving by (-1, -4), a depth of 2 below the top is half a step, a depth of 3 behind the
        // right side three steps, so the top was entered. Faces that the way runs along or out of
        // do not count.
        if (const float inward = -way.dot(normal); inward > 0 && depth < leastStepsAgo * inward) {
            leastStepsAgo = depth / inward;
            entered = normal;
        }
    }
    return entered;
}

float depthOf(const Piece& a, const Piece& b)
{
    float depth = shallowestFace(a, b).depth;
    // The faces of both pieces have to be tried, as a gap may show only along a normal of the
    // second.
    if (depth > -1)
        depth = std::min(depth, shallowestFace(b, a).depth);
    if (a.points.size() == 2 && b.points.size() == 2) { // lines in one row have no face between them
        const Vec2 along = (a.points[1] - a.points[0]).normalized();
        // Lines from 0 to 10 and from 20 to 30 on one axis, both with radius 1, overlap by 2 along
        // their normals. Along the row it is 11 - 19 = -8, which shows the gap.
        depth = std::min(
            {depth, -lowestAlong(a, -along) - lowestAlong(b, along), -lowestAlong(b, -along) - lowestAlong(a, along)});
    }
    return depth;
}

// What walkers ask all the time: no roots, and of the box only the corner that counts for each face.
bool polygonReaches(const Piece& polygon, Vec2 low, Vec2 high)
{
    bool left = false, right = false, below = false, above = false;
    for (std::size_t i = 0; i < polygon.points.size(); ++i) {
        const Vec2 point = polygon.points[i];
        const Vec2 side = polygon.after(i) - point;
        // The box corner that lies farthest to the inner, left side of this edge. If even that one
        // is not inside, the whole box is outside. Mere touching counts as outside too.
        const Vec2 innermost(side.y > 0 ? low.x : high.x, side.x > 0 ? high.y : low.y);
        if (side.cross(innermost - point) <= 0)
            return false;
        // The box's own four sides: a flag that stays false means that all corners of the polygon
        // lie beyond that side.
        left |= point.x < high.x;
        right |= point.x > low.x;
        below |= point.y < high.y;
        above |= point.y > low.y;
    }
    return left && right && below && above;
}

// What is left of a polygon or line inside a convex polygon.
std::vector<Vec2> cut(const Piece& piece, const Piece& by)
{
    std::vector<Vec2> kept(piece.points.begin(), piece.points.end());
    for (std::size_t side = 0; side < by.points.size(); ++side) {
        const auto inside = [&](Vec2 p) { return (by.after(side) - by.points[side]).cross(p - by.points[side]); };
        // Each side of the cutting polygon trims what the sides before it have left.
        const std::vector<Vec2> before = std::exchange(kept, {});
        for (std::size_t i = 0; i < before.size(); ++i) {
            const Vec2 p = before[i];
            const Vec2 q = Piece{before}.after(i);
            if (inside(p) >= 0)
                kept.push_back(p);
            // The edge crosses the side here: with values of 3 at p and -1 at q, the new point
            // lies three quarters of the way to q. A line is walked there and back, so its
            // crossing is added twice; meet() picks only the two extremes.
            if ((inside(p) >= 0) != (inside(q) >= 0))
                kept.push_back(p + (q - p) * (inside(p) / (inside(p) - inside(q))));
        }
    }
    return kept;
}

bool polygonHolds(const Piece& polygon, Vec2 point)
{
    // Strict, so a point on the border is not held. Lines and single points hold nothing, since no
    // point is left of both directions.
    for (std::size_t i = 0; i < polygon.points.size(); ++i)
        if (!((polygon.after(i) - polygon.points[i]).cross(point - polygon.points[i]) > 0))
            return false;
    return true;
}

Vec2 nearestWithin(const Piece& piece, Vec2 point)
{
    if (polygonHolds(piece, point))
        return point;
    const Vec2 nearest = nearestOnBorder(piece, point);
    // From the border towards the point, but by no more than the radius: for a circle of radius 5
    // around (0, 0), the point (20, 0) gives (5, 0), while (3, 0) stays itself.
    return nearest + (point - nearest).normalized() * std::min(piece.radius, point.distance(nearest));
}

overlap::Meeting meet(const Piece& wall, const Piece& other, Vec2 way)
{
    const Vec2 normal = enteredFace(wall, other, way);
    if (wall.points.size() == 1)
        return {{nearestWithin(other, wall.points[0])}, 1, normal};

    std::vector<Vec2> shared;
    if (other.points.size() > 2)
        shared = cut(wall, other);
    else if (other.points.size() == 2 && wall.points.size() > 2)
        shared = cut(other, wall);
    // Two lines, a round other piece, or pieces that overlap only by their radius have no common
    // stretch to cut out, so one point has to do.
    if (shared.empty())
        return {{nearestWithin(wall, other.points[0])}, 1, normal};

    // The two ends of what they share, along the face; of two that lie level, the one on the face.
    const auto [first, last] =
        std::pair(std::ranges::min(shared, {}, [&](Vec2 p) { return normal.cross(p) - 0.001f * normal.dot(p); }),
                  std::ranges::max(shared, {}, [&](Vec2 p) { return normal.cross(p) + 0.001f * normal.dot(p); }));
    return {{first, last}, first == last ? 1 : 2, normal};
}

std::optional<overlap::Entry> enterCircle(Vec2 middle, float radius, Vec2 from, Vec2 direction)
{
    const float aside = direction.cross(middle - from);
    // Passing at exactly the radius is a miss.
    if (std::abs(aside) >= radius)
        return {};
    // Takes a direction of length 1. For a middle at (10, 3), radius 5 and a ray from (0, 0) along
    // x, aside is 3, half the chord 4 and the distance 6. It is negative when the entry lies
    // behind the start; overlap::enter() drops those.
    const float distance = direction.dot(middle - from) - std::sqrt(radius * radius - aside * aside);
    return overlap::Entry{distance, (from + direction * distance - middle).normalized()};
}

// Of a polygon, or of a line, which is entered from either side.
std::optional<overlap::Entry> enterFace(const Piece& piece, Vec2 from, Vec2 direction)
{
    for (std::size_t i = 0; i < piece.points.size(); ++i) {
        const Vec2 p = piece.points[i];
        const Vec2 q = piece.after(i);
        const float pAside = direction.cross(p - from);
        const float qAside = direction.cross(q - from);
        // Only a side that runs from the left of the ray to its right is an entry; the way out
        // runs the other way. Sides parallel to the ray are skipped, which also keeps the division
        // below from zero.
        if (pAside < 0 || qAside > 0 || pAside == qAside)
            continue;
        const Vec2 point = p + (q - p) * (pAside / (pAside - qAside));
        return overlap::Entry{direction.dot(point - from), outward(p, q)};
    }
    return {};
}

} // namespace

float overlap::depth(const PlacedShape& a, const PlacedShape& b)
{
    // Stays so when either shape has no pieces.
    float deepest = -infinity;
    forEachPiece(a, [&](const Piece& p) {
        forEachPiece(b, [&](const Piece& q) { deepest = std::max(deepest, depthOf(p, q)); });
    });
    return deepest;
}

bool overlap::reaches(const PlacedShape& shape, const Rect& rect, float depth)
{
    // The rectangle shrinks by the depth on each side, so only what reaches in farther counts: 0
    // to 10 with a depth of 2 becomes 2 to 8.
    const Vec2 low = rect.origin + Vec2(depth, depth);
    const Vec2 high = rect.origin + rect.size - Vec2(depth, depth);
    const Vec2 corners[] = {low, {high.x, low.y}, high, {low.x, high.y}};
    bool reached = false;
    forEachPiece(shape, [&](const Piece& piece) {
        reached |= piece.radius > 0 ? depthOf(piece, {corners}) > 0 : polygonReaches(piece, low, high);
    });
    return reached;
}

float overlap::thickness(const PlacedShape& shape)
{
    if (shape.form == Form::circle)
        return 2 * shape.radius;
    if (shape.form != Form::polygon)
        return infinity;
    const Piece piece{shape.points};
    // Measured against itself, each face gives the width of the polygon along its normal, and the
    // least is kept: 4 for a box of 10 by 4.
    return shallowestFace(piece, piece).depth;
}

overlap::Meeting overlap::describe(const PlacedShape& wall, const PlacedShape& other, Vec2 way)
{
    float deepest = -infinity;
    Meeting meeting{};
    forEachPiece(wall, [&](const Piece& p) {
        forEachPiece(other, [&](const Piece& q) {
            // Points and normal come from the one pair of pieces that overlaps most; the others
            // add nothing.
            if (const float depth = depthOf(p, q); depth > deepest) {
                deepest = depth;
                meeting = meet(p, q, way);
            }
        });
    });
    return meeting;
}

bool overlap::holds(const PlacedShape& shape, Vec2 point)
{
    bool held = false;
    forEachPiece(shape, [&](const Piece& piece) {
        held |= piece.points.size() > 2 ? polygonHolds(piece, point)
                                        : point.distance(nearestOnBorder(piece, point)) < piece.radius;
    });
    return held;
}

std::optional<overlap::Entry> overlap::enter(const PlacedShape& shape, Vec2 from, Vec2 direction, float length)
{
    std::optional<Entry> nearest;
    forEachPiece(shape, [&](const Piece& piece) {
        const auto entry = piece.points.size() == 1 ? enterCircle(piece.points[0], piece.radius, from, direction)
                                                    : enterFace(piece, from, direction);
        // The length is in the units of the direction, which therefore must have length 1.
        if (entry && entry->distance > rayLead && entry->distance <= (nearest ? nearest->distance : length))
            nearest = entry;
    });
    return nearest;
}

std::vector<Vec2> overlap::hull(std::span<const Vec2> points)
{
    std::vector<Vec2> sorted(points.begin(), points.end());
    // A NaN has no place in an order, and sorting with one would be undefined.
    std::erase_if(sorted, [](Vec2 p) { return !std::isfinite(p.x) || !std::isfinite(p.y); });
    std::ranges::sort(sorted, {}, [](Vec2 p) { return std::pair(p.x, p.y); });

    std::vector<Vec2> corners;
    for (int half = 0; half < 2 && !sorted.empty(); ++half) { // the lower one, then the upper one
        const std::size_t begin = corners.size();
        for (const Vec2 point : sorted) {
            // Drops the last corner unless the way turns left there, so points in a row and
            // duplicates vanish. Counting from begin protects the corners of the first half.
            while (corners.size() >= begin + 2 &&
                   (corners.back() - corners.end()[-2]).cross(point - corners.back()) <= 0)
                corners.pop_back();
            corners.push_back(point);
        }
        // The last point of each half is the first of the other. A single point leaves nothing.
        corners.pop_back();
        std::ranges::reverse(sorted);
    }
    return corners;
}
