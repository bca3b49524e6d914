#include "Classes/Game/Game/Settlement/SettlementLayerBase.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/LanguageService.h"

SettlementLayerBase::SettlementLayerBase(const char* title)
{
    addHatBackground();
    createTitle(LanguageService::getText(title), screen::bandPoint(0, 1800));
    m_childCreator.createTextButton(
        LanguageService::getText("确定"), [] { AppRoot::getInstance()->gotoScene(SceneType::home); },
        screen::bandPoint(0, 400));
}
