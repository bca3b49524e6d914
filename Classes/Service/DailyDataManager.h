#pragma once
#include "engine/core/Object.h"
#include <string>

// What counts for one calendar day only: the daily challenge's attempts and best score, and the store's
// daily offers. The first start of a day resets them. "Today" is the day on which the program started,
// however long it runs.
class DailyDataManager : public Object {
public:
    static DailyDataManager* getInstance() { return service<DailyDataManager>(); }
    DailyDataManager();

    static constexpr const char* videoDiamondCountKey = "dLDKeyTodayWathcADForDiamondCount";

    const std::string& getCurrentDayString() const { return m_today; }

    int getCurrentDayChallengeTimes() const;
    void addCurrentDayChallengeTime();
    int getCurrentDayBestScore() const;
    void setCurrentDayBestScore(int score); // the caller compares with the old one

    void setNewDateData();

private:
    std::string m_today;
};
