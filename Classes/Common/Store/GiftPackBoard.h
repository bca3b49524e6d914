#pragma once
#include "Classes/Base/BaseVariableBoard.h"
#include "Classes/Common/GiftPackManager.h"

// The offer of one gift pack. Its button opens it, and once a day so does a lack of diamonds.
class GiftPackBoard : public BaseVariableBoard {
public:
    explicit GiftPackBoard(GiftPackType type);
    static GiftPackBoard* create(GiftPackType type) { return make<GiftPackBoard>(type); }
};
