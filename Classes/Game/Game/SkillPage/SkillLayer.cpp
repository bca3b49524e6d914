#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/LanguageService.h"

SkillLayer::SkillLayer()
{
    addHatBackground();
    createTitle(LanguageService::getText("已得法术"));
    m_childCreator.createTextButton(
        LanguageService::getText("继续"), [] { AppRoot::getInstance()->gotoScene(SceneType::game); },
        screen::bandPoint(0, 400));
}
