#include "Classes/Home/Endless/HomePageEndless.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Test/TestData.h"
#include <cmath>

HomePageEndless::HomePageEndless()
{
    if (!LocalDataSer::getInstance()->getValue(LocalDataType::endlessUnlocked) && !TestData::s_openEndlessMode)
        return;
    addHatBackground();
    m_childCreator.createChildSprite("home_endless_title.png", {172, screen::topBarY() + 16});
    if (GameDefineData::isBrastow())
        addDiamondUI(true);

    const auto start = [] {
        if (HomeLayer* home = HomeLayer::instanceHomeLayer)
            home->startNormalGame(GameDifficulty::endless);
    };
    m_childCreator.createTextButton(LanguageService::getText("开始"), start,
                                    {screen::center().x, std::trunc(screen::designBottom() / 2 + 600)});
}
