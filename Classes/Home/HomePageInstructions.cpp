#include "Classes/Home/HomePageInstructions.h"
#include "Classes/Service/LanguageService.h"

HomePageInstructions::HomePageInstructions()
{
    addHatBackground();
    createTitle(LanguageService::getText("法术全书"));
}
