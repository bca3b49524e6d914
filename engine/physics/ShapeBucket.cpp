#include "engine/physics/ShapeBucket.h"
#include <algorithm>

namespace {

// Room for rounding and for the border of hollow shapes.
constexpr float slack = 2;

// Never the very ends of the range, so that empty seats meet nothing; also for a number that is none.
std::int16_t toSmall(float value) { return std::int16_t(std::max(-32000.f, std::min(value, 32000.f))); }

ShapeBucket::Bounds boundsOf(const PlacedShape& shape)
{
    if (shape.form == PlacedShape::Form::none)
        return {};
    Vec2 low = shape.points[0];
    Vec2 high = low;
    for (const Vec2 point : shape.points) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
    }
    const Vec2 radius(shape.radius, shape.radius);
    return ShapeBucket::Bounds::around(low - radius, high + radius);
}

} // namespace

ShapeBucket::Bounds ShapeBucket::Bounds::around(Vec2 low, Vec2 high)
{
    return {toSmall(low.x - slack), toSmall(low.y - slack), toSmall(high.x + slack), toSmall(high.y + slack)};
}

void ShapeBucket::add(PhysicsShape* shape)
{
    shape->m_seat = int(m_shapes.size());
    m_shapes.push_back(shape);
    if (shape->m_seat % lanes == 0) {
        m_blocks.emplace_back();
        for (int lane = 0; lane < lanes; ++lane)
            setBounds(shape->m_seat + lane, {});
    }
    markStale();
}

void ShapeBucket::remove(PhysicsShape* shape)
{
    const int last = int(m_shapes.size()) - 1;
    setBounds(shape->m_seat, getBounds(last));
    setBounds(last, {});
    m_shapes[last]->m_seat = shape->m_seat;
    m_shapes[shape->m_seat] = m_shapes[last];
    m_shapes.pop_back();
    if (last % lanes == 0)
        m_blocks.pop_back();
}

void ShapeBucket::noteMasks(PhysicsMasks masks)
{
    m_masks.category |= masks.category;
    m_masks.contactTest |= masks.contactTest;
}

bool ShapeBucket::mayMeet(const ShapeBucket& other) const { return m_masks.meets(other.m_masks); }

void ShapeBucket::refresh()
{
    if (!std::exchange(m_stale, false))
        return;
    for (PhysicsShape* shape : m_shapes) {
        shape->follow();
        setBounds(shape->m_seat, boundsOf(shape->m_placed));
    }
}

ShapeBucket::Bounds ShapeBucket::getBounds(int seat) const
{
    const Block& block = m_blocks[seat / lanes];
    const int lane = seat % lanes;
    return {block.left[lane], block.bottom[lane], block.right[lane], block.top[lane]};
}

void ShapeBucket::setBounds(int seat, Bounds bounds)
{
    Block& block = m_blocks[seat / lanes];
    const int lane = seat % lanes;
    block.left[lane] = bounds.left;
    block.bottom[lane] = bounds.bottom;
    block.right[lane] = bounds.right;
    block.top[lane] = bounds.top;
}
