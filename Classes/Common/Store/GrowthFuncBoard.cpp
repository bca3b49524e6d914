#include "Classes/Common/Store/GrowthFuncBoard.h"
#include "Classes/Service/LanguageService.h"

GrowthFuncBoard::GrowthFuncBoard()
{
    initWithDefault(LanguageService::getText("基金"), 1400, true, 1100);
    createBottomStrips();
}
