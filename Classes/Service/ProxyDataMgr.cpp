/*
 * Chooses the publisher's object by s_currentProoxyVersion and gives the answers that are more
 * than a constant. Velmora inherits from NoProxyDataMgr and changes two answers, whereas Brastow
 * gives all of its own, so a change to the defaults reaches the first but not the second.
 */
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Test/TestData.h"
#include "engine/app/Window.h"
#include <cmath>

namespace {

std::string packageName(std::string_view usual) { return std::string(window::setting("package_name", usual)); }

} // namespace

ProxyDataMgr* ProxyDataMgr::getInstance()
{
    switch (GameDefineData::s_currentProoxyVersion) {
    case GameDefineData::velmora:
        return service<VelmoraProxyDataMgr>();
    case GameDefineData::brastow:
        return service<BrastowProxyDataMgr>();
    // An edition without a case of its own gets the plain defaults.
    default:
        return service<NoProxyDataMgr>();
    }
}

std::string NoProxyDataMgr::getAndroidPackageName() const { return packageName("com.tolvane.sugarspell"); }

bool NoProxyDataMgr::enableVideoRefreshSkill() const
{
    // On for every value but 0.
    return PlatformHelper::getInstance()->getOnlineIntValue("refresh_skill_with_ad", 1) != 0;
}

int NoProxyDataMgr::getGuankiaArtifactRefreshTimes() const { return TestData::s_whiteVerson ? 99 : 1; }

bool NoProxyDataMgr::isMultLanguageEnable() const { return TestData::s_multLanguageForVelmora; }

std::string VelmoraProxyDataMgr::getAndroidPackageName() const { return packageName("com.tolvane.sugarspell.velmora"); }

bool VelmoraProxyDataMgr::isAntiCheatingEnable() const
{
    return PlatformHelper::getInstance()->getChannelName() != "rilo";
}

// A tenth, rounded to the nearest whole number: 200 becomes 20, 14 becomes 1, and a price of 4 or
// less becomes 0.
int BrastowProxyDataMgr::adjustDiamondValue(int amount) const { return static_cast<int>(std::lround(amount * 0.1)); }

std::string BrastowProxyDataMgr::getAndroidPackageName() const { return packageName("com.tolvane.sugarspell.brastow"); }
