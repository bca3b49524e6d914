#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// The store's diamond offers. The counter's plus button opens it, and so does a price that the player
// cannot pay. The results show that counter too, so its pictures lie in the atlases that are always loaded.
class DiamondShopBoard : public BaseVariableBoard {
public:
    DiamondShopBoard();
};
