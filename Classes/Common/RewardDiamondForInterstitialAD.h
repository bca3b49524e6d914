#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// The developers' thanks after an interstitial between two rooms: a few diamonds, and a hint that
// advertisements can be bought away. It enters itself; the run goes on when the gift is taken.
class RewardDiamondForInterstitialAD : public BaseVariableBoard {
public:
    void show(Function<void()> onTaken);
};
