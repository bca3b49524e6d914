#pragma once
#include "Classes/Game/Game/Settlement/SettlementLayerBase.h"

// The results of a normal or endless run.
class SettlementLayer : public SettlementLayerBase {
public:
    SettlementLayer();
};
