#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/core/Function.h"

// Finds a shortest walk between two cells, in steps up, down, left and right. Enemies that follow the mage take
// their next step from it.
struct AStarSearch {
    // In which order the neighbours of a cell are tried, which decides between walks of equal length.
    enum class DirOrderType { fixed, reversed, shuffled };

    // From `from` to `to`, both included; empty when there is no way. The start itself may be blocked.
    static std::vector<MapPos> startSearch(const CellFlags& blocked, MapPos from, MapPos to,
                                           DirOrderType order = DirOrderType::shuffled,
                                           const Function<bool(MapPos)>& refuse = {});
    static int computeHValueFromPosToPos(MapPos a, MapPos b); // the steps between them on an empty floor
};

// Whether one can walk from one cell to another.
struct CheckPathExist {
    static bool check(const CellFlags& blocked, MapPos from, MapPos to);
    static bool checkCommon(MapPos from, MapPos to); // in the present room, around obstacles of every kind
};
