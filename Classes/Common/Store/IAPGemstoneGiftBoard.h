#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// The two gemstone packs, side by side. The endless page opens it. They are on sale until the magic array is full.
class IAPGemstoneGiftBoard : public BaseVariableBoard {
public:
    IAPGemstoneGiftBoard();

private:
    void showOffers();

    Node* m_offers = nullptr;
};
