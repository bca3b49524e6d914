#pragma once
#include "Classes/Common/Store/IAPButtonNodeBase.h"

// Offers to buy the advertisements away, until the player has done so.
class RemoveADButtonNode : public IAPButtonNodeBase {
public:
    RemoveADButtonNode();

    bool isActive() const final;
};
