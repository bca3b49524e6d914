#pragma once
#include "Classes/Home/Shared/DayChallengeSer.h"

// What has been fetched of each leaderboard, for as long as the process runs. The views read it, and have it fetched
// when it is not ready. The results mark a board as stale, so that its next view fetches it anew.
class DCDataManager : public Object {
public:
    static DCDataManager* getInstance() { return service<DCDataManager>(); }

    bool getDataReady(DCLBType type) { return m_boards[type].ready; }
    void setDataReady(DCLBType type, bool ready) { m_boards[type].ready = ready; }

    const DCUserLBData& getPlayerLBData(DCLBType type) { return m_boards[type].player; }
    void setPlayerLBData(DCLBType type, const DCUserLBData& entry) { m_boards[type].player = entry; }
    const std::vector<DCUserLBData>& getTop100LBDatas(DCLBType type) { return m_boards[type].top; } // best first

    // The answers are in when DayChallengeSer no longer calls the board locked.
    void requirePlayerLBData(DCLBType type);
    void requireTop100LBDatas(DCLBType type);

private:
    struct DCLBData {
        bool ready = false;
        DCUserLBData player;
        std::vector<DCUserLBData> top;
    };

    std::map<DCLBType, DCLBData> m_boards; // never erased: requests under way write into them
};
