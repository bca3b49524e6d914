/*
 * Recomputes a cell's merged flag whenever its marks change, so readers get one finished grid.
 */
#include "Classes/Game/Game/Helper/Cells/EnemyFollowPosHelper.h"
#include <algorithm>

void EnemyFollowPosHelper::init(const CellFlags& obstacles)
{
    m_blocked = m_obstacles = obstacles;
    m_marks = {obstacles.getRowCount(), obstacles.getColumnCount()};
}

void EnemyFollowPosHelper::addMarks(MapPos cell, int count)
{
    // The floor of 0 keeps a surplus unmark from cancelling a later mark.
    m_marks.set(cell, std::max(m_marks[cell] + count, 0));
    m_blocked.set(cell, m_obstacles[cell] || m_marks[cell] > 0);
}
