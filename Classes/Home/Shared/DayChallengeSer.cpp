#include "Classes/Home/Shared/DayChallengeSer.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/QzHttpClient.h"
#include "Classes/Util/QzStringUtil.h"

DayChallengeSer::DayChallengeSer() : m_username(LocalDataSer::getInstance()->getStringValue("UsernameKey3")) {}

// Brastow's players have boards of their own.
std::string DayChallengeSer::getHttpReqBase(DCLBType type)
{
    const int state = (type == DCLBType::endless ? 2 : 0) + (GameDefineData::isBrastow() ? 0 : 1);
    return QzStringUtil::format("%s/leaderboard?date=%s&state=%d", GlobalHelper::getHttpReqBase().c_str(),
                                DailyDataManager::getInstance()->getCurrentDayString().c_str(), state);
}

void DayChallengeSer::uploadScore(int score, DCLBType type)
{
    if (!getUsernameActive())
        return;
    const std::string body =
        QzStringUtil::format("type=2&user=%s&score=%d&code=%d", QzStringUtil::UrlEncode(m_username).c_str(), score,
                             QzStringUtil::createCodeForScore(m_username, score));
    QzHttpClient::getInstance()->HttpPost(getHttpReqBase(type), body, "UploadScore");
}
