/*
 * Times a run as the difference between two readings of BwRecordGameTime's clock, so
 * recordOnGameStart must come before the duration is asked for.
 */
#include "Classes/Common/Analytics/VelmoraRecord.h"
#include "Classes/Common/Analytics/BwRecordGameTime.h"

void VelmoraRecord::recordOnGameStart()
{
    m_startPlayTime = BwRecordGameTime::getInstance()->getCurrentDurationMilliSecond();
    m_kills = 0;
}

std::int64_t VelmoraRecord::getDurationMilliSecondOnGameStop() const
{
    return BwRecordGameTime::getInstance()->getCurrentDurationMilliSecond() - m_startPlayTime;
}
