#pragma once
#include "Classes/Home/Shared/DayChallengeSer.h"
#include <map>

// What has been fetched of each leaderboard, for as long as the process runs. The results mark a board as stale, so
// that its next view fetches it anew.
class DCDataManager : public Object {
public:
    static DCDataManager* getInstance() { return service<DCDataManager>(); }

    bool getDataReady(DCLBType type) { return m_boards[type].ready; }
    void setDataReady(DCLBType type, bool ready) { m_boards[type].ready = ready; }

private:
    struct DCLBData {
        bool ready = false;
    };

    std::map<DCLBType, DCLBData> m_boards;
};
