#pragma once
#include "Classes/Game/Main/GameProgressData.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "engine/core/Object.h"

// The saved run of the current difficulty, with its statistics. Rooms save it once they are cleared, and the home
// scene offers to resume it, three times at most. Outside isRecordGameMode() it leaves the store alone.
class GameProgressDataManager : public Object {
public:
    static constexpr int firstSavedRoom = 2; // over all laps; the ones before it are soon played again

    GameProgressData& getGameProgressData() { return m_record; }
    void setGameProgressData(const GameProgressData& record) { m_record = record; }
    GameStatistics& getGameStatistics() { return m_statistics; }
    void setGameStatistics(const GameStatistics& statistics) { m_statistics = statistics; }

    // All or nothing, with the room list and with what is stored by those who observe GameEvent::SAVE_GAME_PROGRESS.
    void recordGameProgress();
    void loadGameProgress();
    void clearGameProgress();

    void addActiveExistedGameProgressDataTime(); // one more resume
    int getActiveExistedGameProgressDataTime() const;
    bool enableUseGameProgressData() const;           // there is a saved run, and it may be resumed
    bool hasGameProgressDataAndDisableRecord() const; // there is one, but its resumes are used up
    bool isLostOnLeaving() const;                     // the run that is being played cannot be resumed

private:
    GameProgressData m_record;
    GameStatistics m_statistics;
};

bool isRecordGameMode(); // a normal or endless run, but not the very first
int getUseGameProgressDataTimeMax();
std::string getGameProgressDataExistedKey();
std::string getActiveExistedGameProgressDataTimeKey();
