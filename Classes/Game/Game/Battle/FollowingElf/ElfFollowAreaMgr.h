#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include <vector>

// Where the elves stand around the mage: spread over an arc that faces away from the walls near him. It watches
// which corner, edge or inside of the room he is in, and deals out new places when that changes.
class ElfFollowAreaMgr : public BaseNode {
public:
    struct Arc {
        float start; // radians
        float span;
        bool operator==(const Arc&) const = default;
    };

    explicit ElfFollowAreaMgr(int elfCount);

    static Arc getArc(MapPos cell, int rows, int columns);
    Vec2 getElfFollowingOffsetPoint(int index) const; // from the mage's middle

private:
    void checkPlayerArea();
    void refreshElfOffsetPoints();

    Arc m_arc = {0, 0};
    std::vector<Vec2> m_offsets;
};
