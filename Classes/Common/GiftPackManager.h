#pragma once
#include "engine/core/Object.h"

enum class GiftPackType { battlePage = 0, endlessPage = 1 }; // by where its button stands

// Remembers which gift packs were offered and bought today, so that the store thrusts each on the
// player once a day at most. DailyDataManager has it forget both when a new day begins.
class GiftPackManager : public Object {
public:
    static GiftPackManager* getInstance() { return service<GiftPackManager>(); }

    bool canShowGiftPackView(GiftPackType type) const; // neither offered nor bought today
    void markShownToday(GiftPackType type);

    bool isBoughtToday(GiftPackType type) const;
    void markBoughtToday(GiftPackType type);

    void clearLDDataForNewDay();
};

using GiftPackInfoManager = GiftPackManager;
