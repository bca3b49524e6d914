#pragma once
#include "Classes/Base/BaseBoard.h"

// Diamonds for a rewarded video: the way to more of them in editions without a store.
class WatchADToGetDiamondBoard : public BaseBoard {
public:
    WatchADToGetDiamondBoard();
};
