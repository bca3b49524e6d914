#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// The growth fund: bought once, it pays diamonds as the player's rank rises.
class GrowthFuncBoard : public BaseVariableBoard {
public:
    GrowthFuncBoard();
};
