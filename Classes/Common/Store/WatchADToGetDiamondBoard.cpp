#include "Classes/Common/Store/WatchADToGetDiamondBoard.h"
#include "Classes/Service/LanguageService.h"

WatchADToGetDiamondBoard::WatchADToGetDiamondBoard()
{
    initWithTitle(LanguageService::getText("免费钻石"), true);
    createBottomStrips();
}
