/*
 * Keeps the children of a node sorted by doing the work late. Adding appends a seat, removing
 * empties one and a new z only marks one; tidy() then closes the holes and merges the marked seats
 * in when the next walk begins. Each child knows the index of its seat in m_seat, so whatever
 * moves a seat must update it. Children is the range that opens a walk, and its destructor closes
 * it.
 */
#include "engine/node/ChildList.h"
#include "engine/core/Lasting.h"
#include <algorithm>

namespace {

using Seat = ChildList::Seat;

// Scratch space for the tidy() of all lists, which leaves it empty again.
constinit Lasting<std::vector<Seat>> s_unsettled;

bool comesBefore(const Seat& a, const Seat& b) { return a.z != b.z ? a.z < b.z : a.arrival < b.arrival; }

} // namespace

void ChildList::add(Node* child)
{
    // More than half of the seats are holes: with 5 seats and 3 holes, 3 > 2 tidies.
    if (m_holes > count()) // hidden lists are not walked
        tidy();
    // In an unsettled list the last seat need not have the highest z, so every newcomer is marked
    // as well.
    const bool unsettled = m_unsettled || (!m_seats.empty() && child->m_z < m_seats.back().z);
    m_unsettled |= unsettled;
    child->m_seat = std::uint32_t(m_seats.size());
    m_seats.push_back({child->m_z, unsettled, ++m_arrivals, child});
}

void ChildList::remove(Node* child)
{
    ++m_holes;
    // The seat itself stays, so the indices of the others and of running walks remain right.
    m_seats[child->m_seat].node = nullptr;
}

void ChildList::changeZ(const Node* child)
{
    Seat& seat = m_seats[child->m_seat];
    seat.z = child->m_z;
    // The arrival number is kept, so among equal z the child still goes by when it was added.
    seat.unsettled = m_unsettled = true;
}

// Takes the few unsettled seats out, sorts them and merges them in from the back.
void ChildList::tidy()
{
    if (m_walkers > 0)
        return;
    const auto seatAt = [this](std::size_t index, Seat& seat) {
        seat.unsettled = false;
        seat.node->m_seat = std::uint32_t(index);
        m_seats[index] = std::move(seat);
    };

    std::vector<Seat>& moving = *s_unsettled;
    std::size_t settled = 0;
    // Unmarked seats are in order among themselves and only need to move up over the gaps.
    for (Seat& seat : m_seats) {
        if (!seat.node)
            continue;
        if (seat.unsettled)
            moving.push_back(std::move(seat));
        else if (&seat == &m_seats[settled])
            ++settled;
        else
            seatAt(settled++, seat);
    }
    std::ranges::sort(moving, comesBefore);

    m_seats.resize(settled + moving.size());
    while (!moving.empty()) {
        const std::size_t last = settled + moving.size() - 1;
        // Filling from the back never overwrites a settled seat that is still to be read. With
        // settled z 0, 5, 7 and moving z 3, first 7 and 5 go one place back, then 3 lands between
        // 0 and 5.
        if (settled > 0 && comesBefore(moving.back(), m_seats[settled - 1])) {
            seatAt(last, m_seats[--settled]);
        } else {
            seatAt(last, moving.back());
            moving.pop_back();
        }
    }
    m_holes = 0;
    m_unsettled = false;
}

Children::Children(const Node* parent) : m_parent(const_cast<Node*>(parent)), m_list(parent->m_children.get())
{
    if (!m_list)
        return;
    m_list->beginWalk();
    // Read after beginWalk(), which may shrink the list. Children added during the walk lie beyond
    // this end and are not visited.
    m_end = int(m_list->seats().size());
}

Children::~Children()
{
    if (m_list)
        m_list->endWalk();
}

int Children::size() const { return m_list ? m_list->count() : 0; }
// Starts before the first seat so that ++ skips leading holes.
Children::Iterator Children::begin() const { return ++Iterator(m_list, -1, m_end); }
Children::Iterator Children::end() const { return {m_list, m_end, m_end}; }

Children::Iterator::Iterator(ChildList* list, int index, int end) : m_list(list), m_index(index), m_end(end) {}
Node* Children::Iterator::operator*() const { return m_list->seats()[m_index].node; }

Children::Iterator& Children::Iterator::operator++()
{
    while (++m_index < m_end && !**this) {
    }
    return *this;
}
