/*
 * Works from two grids: the obstacles, copied once at construction, and the counts, rebuilt from
 * that copy at each recount. A cell passes as empty when its number in the chosen grid is 0.
 */
#include "Classes/Game/Game/Helper/Cells/MapPosHelper.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"

MapPosHelper::MapPosHelper()
{
    const CellFlags& obstacles = current::mageRoom()->getMapObstaclePos();
    m_obstacles = {obstacles.getRowCount(), obstacles.getColumnCount()};
    for (const MapPos cell : obstacles.getCells())
        m_obstacles.set(cell, 1);
    // isMapPos() takes its bounds from m_counts, so the grid has to be filled before anybody asks,
    // not only at the first update.
    countAll();
    startUpdates(); // after the room has given each character its cell
}

bool MapPosHelper::isActiveEmptyPos(MapPos cell, bool byOccupancy) const
{
    return isMapPos(cell) && (byOccupancy ? m_counts : m_obstacles)[cell] == 0;
}

CellFlags MapPosHelper::createEmptyMapPosGroup()
{
    return {current::map()->getRowCount(), current::map()->getColumnCount()};
}

void MapPosHelper::countAll()
{
    m_counts = m_obstacles;
    count(current::mage()->getMapPos());
    for (BaseEnemy* enemy : current::room()->getLiveEnemyies()) {
        const MapPos cell = enemy->getMapPos();
        count(cell);
        if (!enemy->getEnemyConfig()->isBoss() || !isMapPos(cell))
            continue;
        // The block of nine includes the boss's own cell, so a lone boss on free ground gives 2
        // there and 1 around it. Obstacle cells keep their own count.
        for (const int up : {-1, 0, 1})
            for (const int right : {-1, 0, 1})
                if (const MapPos near = cell + MapPos{up, right}; !m_obstacles[near])
                    count(near);
    }
}
