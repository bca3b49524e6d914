/*
 * Compares the saved date with today's when the object is made, and on a difference zeroes the
 * day's counts and adds a day played. The getters and setters then work directly on LocalDataSer,
 * so this class holds nothing but the date string.
 */
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/GiftPackManager.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/data/Store.h"

namespace {

constexpr const char* dateKey = "RecordCurrentDateKey";
constexpr const char* attemptsKey = "ChallengeTimeKey";
constexpr const char* bestScoreKey = "DayChallengeBestScore";

constexpr const char* zeroedEachDay[] = {
    attemptsKey,
    bestScoreKey,
    DailyDataManager::videoDiamondCountKey,
    "hiimd674211038emxxy7743", // the store's flags 11 and 12
    "hiimd674212038emxxy7743",
};

LocalDataSer& saved() { return *LocalDataSer::getInstance(); }

} // namespace

DailyDataManager::DailyDataManager() : m_today(QzTimeUtil::getTodayString())
{
    // Any difference counts as a new day, so a device clock set back resets the counts as well.
    if (saved().getStringValue(dateKey) != m_today) {
        setNewDateData();
        BwEventMgr::getInstance()->event("act_login_first");
    } else {
        GlobalData::getInstance()->setFirstLoginToday(false);
        // Today's date can be saved while the count is still 0; today is then counted as the first
        // day.
        if (saved().getValue(LocalDataType::daysPlayed) == 0)
            saved().setValue(LocalDataType::daysPlayed, 1);
    }
}

int DailyDataManager::getCurrentDayChallengeTimes() const { return saved().getValue(attemptsKey); }
void DailyDataManager::addCurrentDayChallengeTime() { saved().addValue(attemptsKey, 1); }
int DailyDataManager::getCurrentDayBestScore() const { return saved().getValue(bestScoreKey); }
void DailyDataManager::setCurrentDayBestScore(int score) { saved().setValue(bestScoreKey, score); }

void DailyDataManager::setNewDateData()
{
    const store::Transaction allOrNothing; // else a kill could leave today's date with yesterday's counts
    saved().setStringValue(dateKey, m_today);
    // A new daily count saved by key has to join this list, or it carries over into the next day.
    for (const char* key : zeroedEachDay)
        saved().setValue(key, 0);
    saved().addValue(LocalDataType::daysPlayed, 1);
    GiftPackManager::getInstance()->clearLDDataForNewDay();
    GlobalData::getInstance()->setFirstLoginToday(true);
}
