#pragma once
#include "Classes/Base/BaseLayer.h"

// What the results pages of all modes share: the heading and the way home.
class SettlementLayerBase : public BaseLayer {
protected:
    explicit SettlementLayerBase(const char* title); // not translated yet
};
