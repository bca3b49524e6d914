#pragma once
#include "Classes/Base/Widget/QzCommonButton.h"
#include "Classes/Service/Types/VelmoraTypes.h"

// The green button of all that costs diamonds. It shows the price and takes it before its function runs;
// who has too few is shown the ways to more instead.
class DiamondButton : public QzCommonButton {
public:
    DiamondButton(const std::string& text, int price, Function<void(Object*)> onPaid, VqCostDiamondMethod method,
                  float widthFactor);
    static DiamondButton* create(const std::string& text, int price, Function<void(Object*)> onPaid,
                                 VqCostDiamondMethod method, float widthFactor = 1);

    void setGuard(Function<bool()> guard) { m_guard = std::move(guard); } // a press does nothing while it says no
    void setSubDiamondValueOnClick(bool takes) { m_takesPrice = takes; }  // false: the function sees to that

private:
    void pay();

    const int m_price;
    const VqCostDiamondMethod m_method;
    Function<void(Object*)> m_onPaid;
    Function<bool()> m_guard;
    bool m_takesPrice = true;
};
