#pragma once
#include "engine/node/Node.h"
#include <vector>

class IAPButtonNodeBase;

// The column of purchase buttons on the left of a home page. When an offer ends, those below it move up.
class IAPButtonGroup : public Node {
public:
    IAPButtonGroup();

    void addButton(IAPButtonNodeBase* button); // below the others

private:
    void adjustPosition();

    std::vector<IAPButtonNodeBase*> m_buttons;
};
