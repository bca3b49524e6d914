#include "Classes/Home/Challenge/DayChallengeLayer.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/DiamondButton.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/DayChallengeGuankiaManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"

namespace {

// The page can also be a scene of its own.
bool mayStart()
{
    const HomeLayer* home = HomeLayer::instanceHomeLayer;
    return !home || !home->isStartAccepted();
}

void startBattle()
{
    if (HomeLayer* home = HomeLayer::instanceHomeLayer; home && !home->acceptStart())
        return;
    CommonData::getInstance()->setGameType(GameType::dayChallenge);
    GameRoot::getInstance()->startGameForDayChallenge();
    DailyDataManager::getInstance()->addCurrentDayChallengeTime();
}

} // namespace

DayChallengeLayer::DayChallengeLayer()
{
    if (!LocalDataSer::getInstance()->getValue(LocalDataType::dayChallengeUnlocked))
        return;
    GameRoot::getInstance()->getDayChallengeGuankiaManager()->createNewDayChallengeGuankiaDatas();
    addHatBackground();
    createTitle(LanguageService::getText("每日挑战"));
    initMenu();
    addDiamondUI(false);
}

void DayChallengeLayer::initMenu()
{
    const std::string text = LanguageService::getText("开始");
    const Vec2 point = {screen::center().x, screen::isTall() ? 440.f : 350.f};
    if (DailyDataManager::getInstance()->getCurrentDayChallengeTimes() == 0) {
        m_childCreator.createTextButton(
            text, [] { startBattle(); }, point);
        return;
    }
    DiamondButton* button = DiamondButton::create(
        text, ProxyDataMgr::getInstance()->getDayChallengeDiamond(), [] { startBattle(); },
        VqCostDiamondMethod::DayChallenge, 0.9f);
    button->setGuard([] { return mayStart(); });
    m_childCreator.checkCreateMenu()->add(button, {.at = point});
}
