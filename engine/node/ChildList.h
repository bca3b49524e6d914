#pragma once
#include "engine/node/Node.h"
#include <vector>

// The children of one node by (z, order of adding). Changes only leave holes and marks; the next
// walk puts things in order, and while anybody walks, all seats stay put.
class ChildList {
public:
    struct Seat {
        int z;
        bool unsettled; // may stand in the wrong place
        std::uint64_t arrival;
        Strong<Node> node; // null: a hole
    };

    void add(Node* child);
    void remove(Node* child);
    void changeZ(const Node* child);
    int count() const { return int(m_seats.size()) - m_holes; }

    void beginWalk()
    {
        if (m_holes || m_unsettled)
            tidy();
        ++m_walkers;
    }
    void endWalk() { --m_walkers; }
    const std::vector<Seat>& seats() const { return m_seats; }

private:
    void tidy();

    std::vector<Seat> m_seats;
    std::uint64_t m_arrivals = 0;
    int m_holes = 0;
    int m_walkers = 0;
    bool m_unsettled = false;
};
