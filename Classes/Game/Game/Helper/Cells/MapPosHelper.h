#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/node/Node.h"

// Counts in each frame what stands on each cell of a battle room: an obstacle, the mage, living enemies, and a boss
// on the cells around it too. New enemies look here for a place of their own.
class MapPosHelper : public Node {
public:
    MapPosHelper();

    const CellGrid<int>& getMapObstacleAndCharacterPos() const { return m_counts; }
    bool isMapPos(MapPos cell) const { return m_counts.contains(cell); }
    bool isActiveEmptyPos(MapPos cell, bool byOccupancy) const; // not by occupancy: only obstacles count
    static CellFlags createEmptyMapPosGroup();

    void update(float) override { countAll(); }

private:
    void countAll();
    void count(MapPos cell) { m_counts.set(cell, m_counts[cell] + 1); }

    CellGrid<int> m_obstacles;
    CellGrid<int> m_counts;
};
