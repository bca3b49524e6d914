#pragma once
#include "Classes/Base/BaseBoard.h"

// Diamonds for a rewarded video, a few times a day: the way to more of them in editions without a store.
class WatchADToGetDiamondBoard : public BaseBoard {
public:
    void show(); // enters itself
};
