#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// The two gemstone packs, side by side. The endless page opens it. A pack is on sale while the magic array has
// room for all its ranks.
class IAPGemstoneGiftBoard : public BaseVariableBoard {
public:
    IAPGemstoneGiftBoard();
};
