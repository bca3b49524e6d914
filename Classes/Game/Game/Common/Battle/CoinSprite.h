#pragma once
#include "Classes/Base/BaseSprite.h"

// One coin, wherever coins flip up or fly to the counter.
class CoinSprite : public BaseSprite {
public:
    CoinSprite() : BaseSprite("coin.png") {}
};
