#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

class Node;

using HeadingFunc = Function<void(Node* node, float heading)>;

// Finds the way that a motion's node faces, step by step. A motion's first and last step, and those of a
// pause, can be so short that their direction is nothing but rounding; such steps are added up until they
// amount to a way.
class HeadingTracker {
public:
    void restart() { m_way = {}; }
    float getHeading() const { return m_heading; }

    // True when there is a new heading.
    bool follow(Vec2 step)
    {
        m_way += step;
        if (m_way.length() < shortestWay)
            return false;
        m_heading = std::exchange(m_way, {}).heading();
        return true;
    }

private:
    static constexpr float shortestWay = 0.05f; // a hundred times what a place at the far end of a room is rounded by

    Vec2 m_way;
    float m_heading = 0;
};
