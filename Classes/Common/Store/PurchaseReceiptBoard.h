#pragma once
#include "Classes/Base/BaseBoard.h"
#include <map>

struct IAPGoods;

// Shows what a purchase has brought, on whatever screen is open. The diamonds are in the saved data as soon as it is
// shown, and fly into the counter after its button. It enters itself.
class PurchaseReceiptBoard : public BaseBoard {
public:
    void show(const IAPGoods& goods, const std::map<int, int>& ranksByHole); // the gemstones are raised already

private:
    void addGemstones(const std::map<int, int>& ranksByHole, float top);
};
