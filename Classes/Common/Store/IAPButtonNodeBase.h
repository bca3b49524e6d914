#pragma once
#include "Classes/Base/BaseNode.h"

// A home page's button for an offer of the store. When the offer ends it hides, and stays in its parent.
class IAPButtonNodeBase : public BaseNode {
public:
    virtual bool isActive() const = 0; // the offer stands

protected:
    void hideIfEnded(); // and lets the other buttons close ranks
};
