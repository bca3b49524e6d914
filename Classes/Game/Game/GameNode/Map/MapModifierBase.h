#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"

// The pieces that a map is dressed in: sky, edges, and what grows on the floor and beside it. Each theme in
// GameModifier.h picks its own. Nothing here takes part in play.
//
// All is placed while the room is built, when the window's points are still the map's.
class MapModifierBase : public BaseNode {
protected:
    MapModifierBase();

    void createClouds();
    void createStars();
    void createBrickEdges();
    void createWallClouds(float wallFoot); // which they hide, as the drifting ones pass behind the wall
    void createFloorModifiers(const std::string& picture, int count); // on free cells, apart from each other
    void createFloorBlocks() { createFloorModifiers("map2_floor_modifier.png", 1); }

    // These would float on a tablet, whose screen is wider than the scenery.
    void createBGBuildings();
    void createSideLeafs();
    void createSideRocks(int kinds);

    float getPannedWidth() const; // all that a phone shows as the mage walks from wall to wall

    const int m_mapId;
    const Rect m_mapBox;
    const float m_upperSkyY; // the highest that the camera shows
    const float m_topUIY;    // of the wall with the doors

private:
    struct SideRow;
    void createSideRow(const SideRow& row);
    bool isPosVisitedForModifier(MapPos cell) const;
    void setPosVisitedForModifier(MapPos cell);

    CellFlags m_usedCells;
};
