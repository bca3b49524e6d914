#include "Classes/Common/Store/RemoveADBoard.h"
#include "Classes/Service/LanguageService.h"

RemoveADBoard::RemoveADBoard()
{
    initWithTitle(LanguageService::getText("去广告"), true);
    createBottomStrips();
}
