/*
 * Joins a base and a suffix with an underscore and sends the result through the event method with
 * one argument, which also logs it. Level events take their base from the first run or the game
 * mode, plus the level's number. Advertisement events are sent twice, once under a common total
 * and once under the position held in m_position or m_intlPosition, which therefore has to be
 * right before the call.
 */
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/ADPositionInfoMgr.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Types/GuankiaType.h"
#include "Classes/Util/LogUtil.h"

void BwEventMgr::event(const std::string& name)
{
    PlatformHelper::getInstance()->eventBw(name);
    LogUtil::log("bw_eventStr:%s", name.c_str());
}

void BwEventMgr::event(const std::string& name, const std::string& parameter) { event(name + "_" + parameter); }

void BwEventMgr::eventGuankia(const std::string& baseName, const std::string& suffix)
{
    const CommonData* game = CommonData::getInstance();
    // For brastow each level is reported, otherwise only the one with index 0 and the boss levels.
    if (GameDefineData::s_currentProoxyVersion == GameDefineData::brastow || game->getTurnGuankiaIndex() == 0 ||
        game->getGuankiaType() == GuankiaType::boss)
        event(baseName, suffix);
}

void BwEventMgr::eventGuankiaEnter() { eventGuankia(getEventGuankiaBaseName(), "enter"); }

void BwEventMgr::eventGuankiaPass() { eventGuankia(getEventGuankiaBaseName(), "pass"); }

void BwEventMgr::eventGuankiaGiveup() { eventGuankia(getEventGuankiaBaseName(), "giveup"); }

void BwEventMgr::eventGuankiaFail() { eventGuankia(getEventGuankiaBaseName(), "fail"); }

void BwEventMgr::eventVideoAD(const std::string& suffix)
{
    event("iaa_rwdall", suffix);
    // For Revive in endless mode, a suffix "show" gives iaa_replay_stage_endless_show.
    event(getADBaseEventName(m_position) + (CommonData::getInstance()->isEndlessMode() ? "_endless" : ""), suffix);
}

void BwEventMgr::eventIntlAD(const std::string& suffix)
{
    event("iaa_intlall", suffix);
    event(getADIntlBaseEventName(m_intlPosition), suffix);
}

std::string getEventGuankiaBaseName()
{
    const bool firstRun = LocalDataSer::getInstance()->getValue(LocalDataType::firstRun) != 0;
    // The index counts from 0 but the name from 1, so the first level of a first run is
    // act_guide_1.
    const std::string base = firstRun ? "act_guide" : current::mode()->getEventGuankiaBaseName();
    return base + "_" + std::to_string(CommonData::getInstance()->getTurnGuankiaIndex() + 1);
}

std::string getADBaseEventName(ADPositionType position) { return ADPositionInfoMgr::getInfo(position).eventBase; }

std::string getADIntlBaseEventName(ADIntlPositionType position)
{
    // The endless mode has a position of its own here, whereas eventVideoAD appends it to the
    // base.
    switch (position) {
    case ADIntlPositionType::Room:
        return "iaa_intl_stage";
    case ADIntlPositionType::Boss:
        return "iaa_intl_boss";
    case ADIntlPositionType::EndlessBoss:
        return "iaa_intl_boss_endless";
    default:
        return "iaa_intl_???";
    }
}
