#include "engine/physics/ShapeBucket.h"
#include <algorithm>
#include <bit>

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

ShapeBucket::Lanes ShapeBucket::Block::meet(Bounds bounds) const
{
    return (left < bounds.right) & (right > bounds.left) & (bottom < bounds.top) & (top > bounds.bottom);
}

// The answers of up to 64 seats are gathered as bits first: a branch for each block would mostly be guessed wrong.
template <class Test>
void ShapeBucket::find(Test test, std::vector<PhysicsShape*>& near) const
{
    constexpr std::size_t blocksAWord = 64 / lanes;
    for (std::size_t first = 0; first < m_blocks.size(); first += blocksAWord) {
        // Block n leaves bit n in the byte of each lane.
        Lanes found = {};
        for (std::size_t n = std::min(blocksAWord, m_blocks.size() - first); n-- > 0;)
            found = found + found - test(m_blocks[first + n]);
        using Bytes [[gnu::vector_size(lanes)]] = std::uint8_t;
        for (auto bits = std::bit_cast<std::uint64_t>(__builtin_convertvector(found, Bytes)); bits; bits &= bits - 1) {
            const int bit = std::countr_zero(bits);
            near.push_back(m_shapes[(first + bit % 8) * lanes + bit / 8]);
        }
    }
}

void ShapeBucket::findNear(Bounds bounds, std::vector<PhysicsShape*>& near) const
{
    find([bounds](const Block& block) { return block.meet(bounds); }, near);
}

// Of the bounds within the ray's own, those that have a corner on each side of it.
void ShapeBucket::findAlong(Vec2 from, Vec2 to, std::vector<PhysicsShape*>& near) const
{
    const Rect box = Rect(from, {}).united({to, {}});
    const Bounds bounds = Bounds::around(box.origin, box.origin + box.size);

    const Vec2 way = (to - from).normalized();
    const float line = way.cross(from);

    using Floats [[gnu::vector_size(4 * lanes)]] = float;
    using Words [[gnu::vector_size(4 * lanes)]] = std::int32_t;
    const auto leftX = way.y > 0 ? &Block::left : &Block::right, rightX = way.y > 0 ? &Block::right : &Block::left;
    const auto leftY = way.x > 0 ? &Block::top : &Block::bottom, rightY = way.x > 0 ? &Block::bottom : &Block::top;
    const auto straddles = [&](const Block& block) {
        // -1 where the corner lies to the right of the ray. By the sign bit: comparing wide vectors is done lane by
        // lane.
        const auto isRight = [&](Lanes x, Lanes y) {
            const Floats aside = __builtin_convertvector(__builtin_convertvector(y, Words), Floats) * way.x -
                                 __builtin_convertvector(__builtin_convertvector(x, Words), Floats) * way.y - line;
            return __builtin_convertvector(reinterpret_cast<Words>(aside) >> 31, Lanes);
        };
        return block.meet(bounds) & ~isRight(block.*leftX, block.*leftY) & isRight(block.*rightX, block.*rightY);
    };
    find(straddles, near);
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
