/*
 * Notes the platform's count of shown videos when a room begins; any later difference from it
 * means one was shown.
 */
#include "Classes/Main/GlobalData.h"
#include "Classes/Platform/PlatformADController.h"

int GlobalData::recordShowVideoTimesOnGuankiaBegin()
{
    return m_videosAtRoomBegin = PlatformADController::getInstance()->getShowVideoADTimes();
}

bool GlobalData::checkVideoShownOnGuankia() const
{
    return PlatformADController::getInstance()->getShowVideoADTimes() != m_videosAtRoomBegin;
}
