/*
 * Opens the online address if it has more than five characters, and otherwise leaves it to the
 * platform's comment().
 */
#include "Classes/Main/VersionCheckHelper.h"
#include "Classes/Platform/PlatformHelper.h"

void VersionCheckHelper::download()
{
    PlatformHelper* platform = PlatformHelper::getInstance();
    if (const std::string address = platform->getOnlineValue("update_url", ""); address.size() > 5)
        platform->openURL(address);
    else
        platform->comment();
}
