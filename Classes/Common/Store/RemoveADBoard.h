#pragma once
#include "Classes/Base/BaseBoard.h"

// The offer to buy the advertisements away.
class RemoveADBoard : public BaseBoard {
public:
    RemoveADBoard();
};
