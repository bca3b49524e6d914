#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/math/Vec2.h"
#include <functional>
#include <optional>

namespace robot {

// The room as the robot has seen it: where the mage's feet fit, what stops his shots, and the ways from here to there.
// Points are the map's.
class Floor {
public:
    using Route = std::vector<Vec2>; // the goal first, the next step last

    void look();                  // at the room as it is now
    void avoid(const Rect& area); // routes go around it where they can

    bool isFree(Vec2 feet) const { return !isIn(m_walls, feet); }
    bool isThorny(Vec2 feet) const { return isIn(m_thorns, feet); }
    bool hasLineOfFire(Vec2 from, Vec2 to) const;
    Vec2 walk(Vec2 from, Vec2 step) const; // where that ends: he slides along what is in the way

    Route findRoute(Vec2 from, const std::function<bool(Vec2)>& isGoal) const; // to the nearest; empty: there is none
    std::optional<float> follow(Route& route, Vec2 from) const;                // the heading; none at its end

private:
    using Areas = std::vector<std::vector<Rect>>; // for each cell, those that reach into it

    void insert(Areas& areas, const Rect& area);
    bool isIn(const Areas& areas, Vec2 point) const;
    MapPos cellAt(Vec2 point) const;

    Rect m_bounds;
    int m_rows = 0;
    int m_columns = 0;
    Areas m_walls;
    Areas m_thorns;
    Areas m_avoided;
    std::vector<Rect> m_shotStoppers;
};

} // namespace robot
