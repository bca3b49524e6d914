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

    // Both append to the list.
    void findNear(Bounds bounds, std::vector<PhysicsShape*>& near) const;
    void findAlong(Vec2 from, Vec2 to, std::vector<PhysicsShape*>& near) const;

    const int tag;
    const std::uint32_t bit; // by which nodes tell that they carry such shapes; more than 32 tags share bits

private:
    static constexpr int lanes = 8;
    using Lanes [[gnu::vector_size(2 * lanes)]] = std::int16_t;
    struct Block {
        Lanes left, bottom, right, top;
        Lanes meet(Bounds bounds) const;
    };
    template <class Test>
    void find(Test test, std::vector<PhysicsShape*>& near) const;
    void setBounds(int seat, Bounds bounds);

    std::vector<PhysicsShape*> m_shapes;
    std::vector<Block> m_blocks;
    PhysicsMasks m_masks; // of all that it has held
    bool m_stale = false;
};
