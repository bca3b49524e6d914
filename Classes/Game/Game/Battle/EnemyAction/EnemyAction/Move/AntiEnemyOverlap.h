#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/core/Object.h"
#include <set>

// The cells that enemies have just chosen to jump onto, so that the next one chooses another. The battle room has one.
class AntiEnemyOverlap : public Object {
public:
    void coverPos(MapPos cell); // for a second
    bool isPosCovered(MapPos cell) const { return m_covered.contains(cell); }

private:
    std::set<MapPos> m_covered;
};
