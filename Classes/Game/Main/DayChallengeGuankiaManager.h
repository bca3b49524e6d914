#pragma once
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "engine/core/Object.h"
#include <vector>

struct DayChallengeGuankiaData {
    int mapId = 1;
    int guankiaId = CommonGuankiaID::s_firstBossGuankiaID;
    int chapter = 1;
};

// The rooms of today's challenge: the day's bosses, the same for all players, in a random order, then the queen.
// The challenge page makes the list, and the game root walks it.
class DayChallengeGuankiaManager : public Object {
public:
    void createNewDayChallengeGuankiaDatas();
    DayChallengeGuankiaData getDayChallengeGuankiaData(int index) const; // the nearest one when there is none
    int getGuankiaCount() const { return int(m_rooms.size()); }

private:
    std::vector<DayChallengeGuankiaData> m_rooms;
};
