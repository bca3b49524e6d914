#pragma once
#include "Classes/Base/BaseNode.h"

// The row of beads that shows how far the mage is from the next rank. A battle room makes it when it is built, and
// lets it light the new beads when it is cleared.
class GameBeedNode : public BaseNode {
public:
    GameBeedNode() { refreshBeeds(); }
    void refreshBeeds();          // as PlayerRankManager has them now
    void addNewOnBeed(int beads); // after PlayerRankManager has got them

private:
    Vec2 getSlotPoint(int slot) const;
    void createOnBeed(int slot, float seconds);

    int m_targetCount = 0;
    int m_litCount = 0;
};
