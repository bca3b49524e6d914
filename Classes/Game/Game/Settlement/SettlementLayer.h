#pragma once
#include "Classes/Game/Game/Settlement/SettlementLayerBase.h"

// The results of a normal or endless run, which can no longer be resumed. The first won one ends the novice rules.
class SettlementLayer : public SettlementLayerBase {
public:
    SettlementLayer();
};
