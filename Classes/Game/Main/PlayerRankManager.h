#pragma once
#include "engine/core/Object.h"

// The mage's rank within a run. Cleared rooms give beads, and enough of them raise the rank, which the room
// rewards with a drop.
class PlayerRankManager : public Object {
public:
    static constexpr int s_mostBeads = 5; // that a rank takes

    static PlayerRankManager* getInstance() { return service<PlayerRankManager>(); }

    void clearDataOnNewGame(); // from the saved-run record
    bool addBead(int count);   // whether the rank rose; by one at most

    int getCurrentBeadNumber() const { return m_beads; }
    int getTargetBeedCount() const { return m_targetBeads; }
    int getCurrentRank() const { return m_rank; }

private:
    void adjustTargetBeedOnNewRank();

    int m_beads = 0;
    int m_targetBeads = 0;
    int m_rank = 0;
};
