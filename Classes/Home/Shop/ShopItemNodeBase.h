#pragma once
#include "Classes/Base/BaseNode.h"

class ShopItemInfoBase;
class Sprite;

// The strip of stars at the foot of a shop cell. Ranks 1 to 3 add a hollow star each, 4 to 6 fill them.
class ShopItemRankStarNode : public BaseNode {
public:
    ShopItemRankStarNode();

    void setRank(int rank);
    void setSelected(bool selected);

private:
    Sprite* m_mask;
    Node* m_stars;
};

// One cell of a shop's grid: the item's picture in a frame, with its stars. It shines while it is the one looked at,
// and wears a tag while it is the one in use.
class ShopItemNodeBase : public BaseNode {
public:
    static constexpr Size s_size = {294, 318};

    ShopItemInfoBase* getShopItemInfoBase() const;
    void createTouch(Function<void()> onTap, const Rect& within);

    bool isSelected() const { return m_selected; }
    void setSelected(bool selected);
    bool isUsed() const { return m_usedTag->isVisible(); }
    void setUsed(bool used) { m_usedTag->setVisible(used); }
    void onRankChanged() { refresh(); }

protected:
    ShopItemNodeBase(ShopItemInfoBase* item, const std::string& logo, float logoScale);

private:
    void refresh();

    Strong<ShopItemInfoBase> m_item;
    BaseSprite* m_frame;
    Node* m_light;
    Node* m_logo;
    ShopItemRankStarNode* m_stars;
    Node* m_usedTag;
    bool m_selected = false;
};
