#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// Sells the growth fund, and pays out its steps as the player's rank rises. The jar below the diamond counter opens it.
class GrowthFuncBoard : public BaseVariableBoard {
public:
    GrowthFuncBoard();

private:
    void showState();

    Node* m_state = nullptr; // all that a purchase or a claim changes
};
