#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationCircle.h"

// With the right artifact the orbs hunt: the nearest free one is sent at each enemy close to the ring, strikes it and
// flies back to its seat. It is a child of the ring, and the flights are its own children, so they end with it.
class PRCAttackSystem : public BaseNode {
public:
    explicit PRCAttackSystem(const PlayerRotationCircle* ring) : m_ring(ring), m_cooling(ring->getOrbs().size()) {}

    void checkToAttack(); // each frame, once the orbs are placed

private:
    void attack(std::size_t orb);

    const PlayerRotationCircle* m_ring;
    std::vector<bool> m_cooling; // by orb: it was sent less than half a lap ago
};
