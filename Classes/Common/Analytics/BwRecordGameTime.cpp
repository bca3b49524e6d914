/*
 * Keeps a play clock as the distance between now and a movable start time, so that a stay in the
 * background can be cut out by moving the start.
 */
#include "Classes/Common/Analytics/BwRecordGameTime.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/app/Loop.h"
#include "engine/node/Events.h"

BwRecordGameTime::BwRecordGameTime() : m_startTime(QzTimeUtil::getCurrentMilliSecond())
{
    // Other editions return before the listeners are set, so their clock runs on in the background
    // and reports no minutes.
    if (GameDefineData::s_currentProoxyVersion != GameDefineData::brastow)
        return;
    events::listenForever(loop::afterUpdate, {this, &BwRecordGameTime::reportMinutes});
    notices::observe(this, GameEvent::ENTER_BACKGROUND, [this] { onBackground(); });
    notices::observe(this, GameEvent::ENTER_FORGROUND, [this] { onForeground(); });
}

std::int64_t BwRecordGameTime::getCurrentDurationMilliSecond() const
{
    return QzTimeUtil::getCurrentMilliSecond() - m_startTime;
}

void BwRecordGameTime::reportMinutes()
{
    const int minutes = static_cast<int>(getCurrentDurationMilliSecond() / 60000);
    // The check runs after every update; the last reported minute holds back repeats. At 125000 ms
    // the minute is 2, and a jump over several minutes sends a single event.
    if (minutes <= m_reportedMinutes)
        return;
    m_reportedMinutes = minutes;
    BwEventMgr::getInstance()->event("act_gametime");
}

void BwRecordGameTime::onBackground() { m_inBackgroundSince = QzTimeUtil::getCurrentMilliSecond(); }

void BwRecordGameTime::onForeground()
{
    if (!m_inBackgroundSince)
        return;
    const std::int64_t away = QzTimeUtil::getCurrentMilliSecond() - *m_inBackgroundSince;
    LogUtil::log("leaveTime:%ld", static_cast<long>(away / 1000));
    // Started at 1000, left at 5000 and back at 9000: the start becomes 5000 and the clock reads
    // 4000, as it did on leaving.
    m_startTime += away;
    m_inBackgroundSince.reset();
}
