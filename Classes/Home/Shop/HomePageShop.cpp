#include "Classes/Home/Shop/HomePageShop.h"
#include "Classes/Service/LanguageService.h"

HomePageShop::HomePageShop()
{
    addHatBackground();
    createTitle(LanguageService::getText("斗篷"));
    addDiamondUI(false);
}
