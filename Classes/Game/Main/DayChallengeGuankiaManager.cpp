/*
 * Builds the list of rooms for the day's challenge: one for each boss in the day's table row, in
 * random order, and the queen's room at the end. The list must be created before rooms are read
 * from it by index.
 */
#include "Classes/Game/Main/DayChallengeGuankiaManager.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/DateDistance.h"
#include <algorithm>

namespace {

constexpr const char* firstDay = "2020-07-29"; // of the table's first row
constexpr int lastChapter = 5;
constexpr int queenChapter = 3;

} // namespace

void DayChallengeGuankiaManager::createNewDayChallengeGuankiaDatas()
{
    m_rooms.clear();
    const int day = DateDistance::get(firstDay, DailyDataManager::getInstance()->getCurrentDayString());
    // A day without a row adds no boss rooms, which leaves the queen's room alone. The map and the
    // enemy of a room share one index, so both lists of a row must match; chapters rise with each
    // room up to lastChapter.
    if (const DayChallengeDateInfo* today = ResConfigSer::getInstance()->getControllDayChallengeDateInfo(day))
        for (const int boss : CommonHelper::createRandNumberSequence(int(today->enemyIds.size())))
            m_rooms.push_back({today->maps[boss],
                               GuankiaInfoSer::getInstance()->getRandGuankiaIDWithBossID(today->enemyIds[boss]),
                               std::min(getGuankiaCount() + 1, lastChapter)});
    m_rooms.push_back({GuankiaProgressManager::s_queenMapID, CommonGuankiaID::s_finalBossGuankiaID, queenChapter});
}

DayChallengeGuankiaData DayChallengeGuankiaManager::getDayChallengeGuankiaData(int index) const
{
    expect(index >= 0 && index < getGuankiaCount());
    // An index out of range gets the nearest room, and an empty list gives a default record.
    return m_rooms.empty() ? DayChallengeGuankiaData() : m_rooms[std::clamp(index, 0, getGuankiaCount() - 1)];
}
