#pragma once
#include "Classes/Base/BaseNode.h"

class CoinUI;

// A start button that takes coins for each press and shows its price. Once the next price cannot be paid it is
// disabled for good. The turntable is spun with it.
class GameCoinButton : public BaseNode {
public:
    GameCoinButton(Function<void()> onPaid, Function<int(int paidPresses)> priceAfter);

private:
    void onButtonCallback();
    void showPrice();

    Function<void()> m_onPaid;
    Function<int(int)> m_priceAfter;
    int m_paidPresses = 0;
    QzCommonButton* m_button;
    CoinUI* m_priceTag;
};
