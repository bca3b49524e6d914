#pragma once
#include "Classes/Home/Shop/ShopDetailNodeBase.h"
#include "Classes/Home/Shop/ShopItemNodeBase.h"
#include "Classes/Home/Shop/ShopSelectorBoardBase.h"

class PlayerSkillBookInfo;

// The shop's tab of magic books.
class ShopSkillBookSelectorBoard : public ShopSelectorBoardBase {
public:
    explicit ShopSkillBookSelectorBoard(const Rect& grid);

private:
    ShopItemNodeBase* createShopItemNode(int index) override;
    int getCurrentSelectingIndex() const override;
    void setSelectingIndex(int index) override;
};

class ShopSkillBookItemNode : public ShopItemNodeBase {
public:
    explicit ShopSkillBookItemNode(PlayerSkillBookInfo* book);
};

// The book floats in the spotlight, and turns into the next one with a bounce.
class ShopSkillBookDetailNode : public ShopDetailNodeBase {
public:
    explicit ShopSkillBookDetailNode(PlayerSkillBookInfo* book);

    void onItemChagned(ShopItemInfoBase* item, bool purchased) override;

private:
    void runChangeBookTextureAction();

    Sprite* m_book;
    RunningAction m_floating;
    RunningAction m_changing;
};
