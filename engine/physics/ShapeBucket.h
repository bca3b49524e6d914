#pragma once
#include "engine/physics/PhysicsBody.h"

// The shapes of one tag in a world. Their bounds lie in blocks of small integers, so that one vector
// instruction compares many; the exact test follows for the few that are near.
class ShapeBucket {
public:
    // Rounded outward. The default meets nothing.
    struct Bounds {
        std::int16_t left = INT16_MAX, bottom = INT16_MAX, right = INT16_MIN, top = INT16_MIN;
        static Bounds around(Vec2 low, Vec2 high);
    };

    ShapeBucket(int tag, std::uint32_t bit) : tag(tag), bit(bit) {}

    void add(PhysicsShape* shape);
    void remove(PhysicsShape* shape);
    void noteMasks(PhysicsMasks masks);
    bool mayMeet(const ShapeBucket& other) const;

    void markStale() { m_stale = true; }
    void refresh(); // if stale

    const std::vector<PhysicsShape*>& getShapes() const { return m_shapes; }
    Bounds getBounds(int seat) const;

    template <class Visit>
    void forEachNear(Bounds bounds, Visit visit) const
    {
        for (std::size_t block = 0; block < m_blocks.size(); ++block) {
            const Block& b = m_blocks[block];
            const Lanes near = (b.left <= bounds.right) & (b.right >= bounds.left) & (b.bottom <= bounds.top) &
                               (b.top >= bounds.bottom);
            // One byte for each lane, so that the near ones are found without a loop over all.
            auto bytes = __builtin_bit_cast(std::uint64_t, __builtin_convertvector(near, Bytes)) & 0x0101010101010101;
            for (; bytes; bytes &= bytes - 1)
                visit(*m_shapes[block * lanes + __builtin_ctzll(bytes) / 8]);
        }
    }

    const int tag;
    const std::uint32_t bit; // by which nodes tell that they carry such shapes; more than 32 tags share bits

private:
    static constexpr int lanes = 8;
    using Lanes [[gnu::vector_size(2 * lanes)]] = std::int16_t;
    using Bytes [[gnu::vector_size(lanes)]] = std::int8_t;
    struct Block {
        Lanes left, bottom, right, top;
    };
    void setBounds(int seat, Bounds bounds);

    std::vector<PhysicsShape*> m_shapes;
    std::vector<Block> m_blocks;
    PhysicsMasks m_masks; // of all that it has held
    bool m_stale = false;
};
