#pragma once
#include "Classes/Base/BaseNode.h"

// The number of the storey, painted on the floor of a battle room in the style of its map. It lies at the map's origin
// and needs the room's GameMap to find its brick.
class MapFloorNumber : public BaseNode {
public:
    MapFloorNumber();
};
