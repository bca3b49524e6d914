#pragma once
#include <array>
#include <vector>

// The rooms and bosses that have a fixed place in the level table, and the draws among them that a run begins with.
class CommonGuankiaID {
public:
    static constexpr int s_firstBossGuankiaID = 501; // also stands in for a boss without a room
    static constexpr int s_finalBossGuankiaID = 550;
    static constexpr int s_firstSpecialGuankiaID = 551;
    static constexpr int s_specialGuankiaCount = 10;
    static constexpr int s_finishGuankiaID = 598;
    static constexpr int s_bonfireGuankiaID = 599; // the bar
    static constexpr int s_lobbyGuankiaID = 600;

    static constexpr int s_cakeBossEnemyID = 52;
    static constexpr std::array s_commonBossEnemyIDs{12, 22, 52, 62, 72};
    static constexpr std::array s_sceneBossEnemyIDs{82, 92, 102, 122, 132}; // of the maps 1 to 5

    static constexpr bool isBossGuankiaID(int id) { return id >= 500 && id <= s_finalBossGuankiaID; }

    static std::vector<int> createAllBossIDs(); // of enemies; the others are ids of rooms
    static int createCakeBossGuankiaID();
    static std::vector<int> createCommonBossGuankiaIDs();
    static std::vector<int> createSceneBossGuankiaIDs();
    static std::vector<int> createRandSpecialGuankiaIDs(int count);
};
