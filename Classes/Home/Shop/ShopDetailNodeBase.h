#pragma once
#include "Classes/Base/BaseNode.h"

class ShopItemInfoBase;

// The upper half of a shop tab: a spotlight, in which the derived panels show the item, and beside it a board with
// its name, what it gives, and the button that buys or upgrades it.
class ShopDetailNodeBase : public BaseNode {
public:
    using ItemFunc = Function<void(ShopItemInfoBase*)>;

    // Shows another item, or the same one after a purchase. Who overrides it calls it on, and rebuilds the board.
    virtual void onItemChagned(ShopItemInfoBase* item, bool purchased);

    ItemFunc getOnSelectFunc() const { return m_onSelect; } // for a panel with a "use" button; these have none
    void setOnSelectFunc(ItemFunc function) { m_onSelect = std::move(function); }
    ItemFunc getOnPurchaseOrUpgradeFunc() const { return m_onPurchaseOrUpgrade; }
    void setOnPurchaseOrUpgradeFunc(ItemFunc function) { m_onPurchaseOrUpgrade = std::move(function); }

    static void addBuyItemTimes(); // the third purchase of a visit brings the offer of a gift pack

protected:
    explicit ShopDetailNodeBase(ShopItemInfoBase* item);

    static Vec2 getShowcasePoint();
    void initOrResetDynamicPart();
    void showUpgradeEffect(const Rect& area);

    Strong<ShopItemInfoBase> m_item;
    bool m_active = true; // off while the showcase changes: then the button does nothing

private:
    void initStaticPart();
    void createSkinDetailBoard();
    void createMenu();
    void onPaid();

    Node* m_dynamicPart;
    ItemFunc m_onSelect;
    ItemFunc m_onPurchaseOrUpgrade;
};
