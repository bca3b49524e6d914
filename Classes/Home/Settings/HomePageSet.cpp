#include "Classes/Home/Settings/HomePageSet.h"
#include "Classes/Home/Settings/LanguageBoard.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/ProxyDataMgr.h"

HomePageSet::HomePageSet()
{
    initWithDefault(LanguageService::getText("设置"), 800, true, 1050);
    if (ProxyDataMgr::getInstance()->isMultLanguageEnable())
        createDefaultButton(
            LanguageService::getText("语言"), [] { make<LanguageBoard>()->runEnter(); }, 0, 1);
}
