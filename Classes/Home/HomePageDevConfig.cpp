#include "Classes/Home/HomePageDevConfig.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Service/LanguageService.h"

namespace {

void startTestRun()
{
    if (HomeLayer* home = HomeLayer::instanceHomeLayer; !home || !home->acceptStart())
        return;
    CommonData::getInstance()->setGameType(GameType::test);
    GameRoot::getInstance()->startGameForTest();
}

} // namespace

HomePageDevConfig::HomePageDevConfig()
{
    addCommonBackground();
    createTestInfo("Test run");
    m_childCreator.createTextButton(
        LanguageService::getText("开始"), [] { startTestRun(); }, screen::bandPoint(0, 600));
}
