#pragma once
#include "Classes/Game/Game/Settlement/SettlementLayerBase.h"

// The results of a daily challenge.
class DayChallengeSettlementLayer : public SettlementLayerBase {
public:
    DayChallengeSettlementLayer();
};
