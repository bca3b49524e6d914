#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/core/Object.h"

// The cells that an enemy who follows the mage must keep out of: those that block walking, and those that followers
// have marked as their next step. A cell is free again when each of its marks is taken back; an obstacle never is.
class EnemyFollowPosHelper : public Object {
public:
    void init(const CellFlags& obstacles);

    void markPos(MapPos cell) { addMarks(cell, 1); }
    void unmarkPos(MapPos cell) { addMarks(cell, -1); }
    const CellFlags& getMapBlockEnemyFollowPos() const { return m_blocked; }

private:
    void addMarks(MapPos cell, int count);

    CellFlags m_obstacles;
    CellGrid<int> m_marks;
    CellFlags m_blocked;
};
