/*
 * Keeps a run's counters in one record that is stored and read back as a whole. The start of a
 * battle sets the clock and restarts the elite count, and passing the room turns the time since
 * then into whole seconds on the total. A pause is left out by moving the start forward, not by
 * counting it separately. Loading trusts no stored number and brings each into range first.
 */
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/SavedRunKey.h"
#include "Classes/Service/StoredRecord.h"
#include "Classes/Service/Types/EnemyType.h"
#include "Classes/Util/QzTimeUtil.h"
#include <algorithm>

std::string getGameStatisticsKey() { return savedRunKey("GameStatisticsKey_1_"); }

void GameStatistics::onGuankiaBattleStart()
{
    m_values.eliteKills = 0;
    m_values.battleStart = QzTimeUtil::getCurrentMilliSecond();
}

void GameStatistics::leaveOutPause(std::int64_t milliseconds) { m_values.battleStart += milliseconds; }

void GameStatistics::onPassGuankia()
{
    const std::int64_t passed = QzTimeUtil::getCurrentMilliSecond() - m_values.battleStart;
    // Each room drops its own fraction: 12,900 ms adds 12 seconds.
    m_values.battleSeconds += int(std::max<std::int64_t>(passed, 0) / 1000); // the clock may have been set back
    ++m_values.rooms;
    if (current::player()->isFullHP())
        ++m_values.fullHPRooms;
}

void GameStatistics::addKillEnemyTime(EnemyType type)
{
    if (type == EnemyType::elite)
        ++m_values.eliteKills;
}

void GameStatistics::setGameTurn(int value) { m_values.lap = std::clamp(value, 0, 9999); }

void GameStatistics::clearData()
{
    // Fields not named here fall back to their zero defaults, so the running battle keeps its
    // clock and elite count.
    m_values = {.eliteKills = m_values.eliteKills, .battleStart = m_values.battleStart};
}

void GameStatistics::saveData() const { writeStoredRecord(getGameStatisticsKey(), m_values); }

void GameStatistics::loadData()
{
    m_values = readStoredRecord<Values>(getGameStatisticsKey()).value_or(Values());
    m_values.unusedHead = m_values.unusedFill = 0;

    // No run gets this far, and what is made of these numbers still fits an int.
    constexpr int most = 1'000'000;
    Values& v = m_values;
    for (std::int32_t* count : {&v.battleSeconds, &v.unhurtRooms, &v.hurtRooms, &v.rooms, &v.coins, &v.fullHPRooms,
                                &v.eliteKills, &v.artifactRefreshes, &v.barHP, &v.ailunArmor, &v.lunaHP, &v.revives})
        *count = std::clamp(*count, 0, most);
    // A NaN fails both comparisons and so becomes 0 as well.
    for (float* price : {&v.dilunPrice, &v.niluPrice})
        *price = *price >= 0 && *price <= most ? *price : 0;
    // A start later than now would give a negative time, so it is moved to now.
    v.battleStart = std::clamp<std::int64_t>(v.battleStart, 0, QzTimeUtil::getCurrentMilliSecond());
    setGameTurn(v.lap);
}
