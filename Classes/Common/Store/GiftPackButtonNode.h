#pragma once
#include "Classes/Common/GiftPackManager.h"
#include "Classes/Common/Store/IAPButtonNodeBase.h"

// The button of a gift pack, above the time that is left of today's offer.
class GiftPackButtonNode : public IAPButtonNodeBase {
public:
    explicit GiftPackButtonNode(GiftPackType type);
    static GiftPackButtonNode* create(GiftPackType type) { return make<GiftPackButtonNode>(type); }

    bool isActive() const final; // not bought yet, and the day is not over

private:
    GiftPackType m_type;
};
