#include "Classes/Common/Store/DiamondShopBoard.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Service/LanguageService.h"

DiamondShopBoard::DiamondShopBoard()
{
    initWithDefault(LanguageService::getText("钻石"), 1400, true, 1100);
    createBottomStrips();
    BwEventMgr::getInstance()->event("act_open_diamond");
}
