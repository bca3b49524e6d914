/*
 * Keeps two saved flags for each pack, shown and bought. Nothing here looks at the date: a flag
 * holds until clearLDDataForNewDay is called from outside.
 */
#include "Classes/Common/GiftPackManager.h"
#include "Classes/Service/LocalDataSer.h"

namespace {

struct DailyFlags {
    const char* shown;
    const char* bought;
};

// Rows stand in the order of GiftPackType, so endlessPage, which is 1, uses the keys ending in
// "_1". flagsOf indexes without a range check; a new type needs its row here.
constexpr DailyFlags flagsByType[] = {
    {"dLDKeyGiftPackShown_0", "dLDKeyGiftPackBought_0"},
    {"dLDKeyGiftPackShown_1", "dLDKeyGiftPackBought_1"},
};

const DailyFlags& flagsOf(GiftPackType type) { return flagsByType[int(type)]; }
bool isSet(const char* flag) { return LocalDataSer::getInstance()->getValue(flag) != 0; }
void set(const char* flag, bool value) { LocalDataSer::getInstance()->setValue(flag, value); }

} // namespace

bool GiftPackManager::canShowGiftPackView(GiftPackType type) const
{
    return !isSet(flagsOf(type).shown) && !isBoughtToday(type);
}

void GiftPackManager::markShownToday(GiftPackType type) { set(flagsOf(type).shown, true); }
bool GiftPackManager::isBoughtToday(GiftPackType type) const { return isSet(flagsOf(type).bought); }
void GiftPackManager::markBoughtToday(GiftPackType type) { set(flagsOf(type).bought, true); }

void GiftPackManager::clearLDDataForNewDay()
{
    // Runs over the table, so an added row is cleared as well.
    for (const DailyFlags& flags : flagsByType) {
        set(flags.shown, false);
        set(flags.bought, false);
    }
}
