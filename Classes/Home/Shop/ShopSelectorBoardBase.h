#pragma once
#include "Classes/Base/BaseLayer.h"
#include <vector>

class ShopDetailNodeBase;
class ShopItemInfoBase;
class ShopItemNodeBase;

// One tab of the shop: the grid of all items of a kind, below the panel that shows the selected one. Touching an
// owned item puts it in use, and so does buying one.
class ShopSelectorBoardBase : public BaseLayer {
protected:
    void initBase(const Rect& grid, ShopDetailNodeBase* detail, int count); // from the derived constructor

    virtual ShopItemNodeBase* createShopItemNode(int index) = 0;
    virtual int getCurrentSelectingIndex() const = 0; // of the item in use
    virtual void setSelectingIndex(int index);        // moves the tag; who overrides it stores the index

private:
    void createScrollContents(const Rect& grid, int count);
    void onTouchItem(ShopItemInfoBase* item);
    void onSelectItem(ShopItemInfoBase* item);
    void onPurchaseOrUpgradeItem(ShopItemInfoBase* item);

    ShopDetailNodeBase* m_detail = nullptr;
    std::vector<ShopItemNodeBase*> m_cells; // by the items' index
    int m_currentIndex = 0;                 // of the item that is looked at
};
