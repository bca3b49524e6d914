#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Service/LanguageService.h"

GiftPackBoard::GiftPackBoard(GiftPackType type)
{
    initWithDefault(LanguageService::getText("一份小礼物"), 1100, true, 1050);
    createBottomStrips();
    GiftPackManager::getInstance()->markShownToday(type);
}
