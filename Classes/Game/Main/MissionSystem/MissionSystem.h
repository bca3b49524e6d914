#pragma once
#include "Classes/Game/Main/MissionSystem/MissionCheckFunctions.h"
#include "engine/core/Object.h"
#include <string>
#include <vector>

// The missions that were bought for this run, as rows of their table, in the order of buying.
class PlayerMission {
public:
    const std::vector<int>& getMissionIndexList() const { return m_indices; }
    void pushMission(int index); // one that the table lacks is dropped
    void clear() { m_indices.clear(); }
    void printMission() const;

private:
    std::vector<int> m_indices;
};

struct MissionSelector {
    // Different missions, all equally likely. When they run out, the first of the table fills up.
    static std::vector<int> createMissionIndexList(int count, const std::vector<int>& excluded);
};

struct PlayerMissionStatus {
    std::string description; // without markup
    const MissionConfig* config;
    MissionCompleteStatus status;
};

// Missions are goals for one run, bought with diamonds in the lobby and paid when the run is won. This keeps the
// offer and what was bought, for the mission board, the pause page and the results screen.
class MissionSystem : public Object {
public:
    static MissionSystem* getInstance() { return service<MissionSystem>(); }
    static constexpr int s_offerSize = 3;

    void onGameBattleStart(); // of every run; a resumed one gets its missions back

    const std::vector<int>& getCurrentMissionSelectorIndex() const { return m_offer; } // it outlasts the run
    void refreshMissionSelector();                                                     // all new ones
    PlayerMission* getPlayerMission() { return &m_bought; }

    std::vector<PlayerMissionStatus> getPlayerMissionStatus() const;
    std::vector<const MissionConfig*> checkCompleteMissions() const; // none unless the run is won

private:
    void createMissionFromGameProgressData();

    PlayerMission m_bought;
    std::vector<int> m_offer;
};
