#pragma once
#include "Classes/Home/Shop/ShopDetailNodeBase.h"
#include "Classes/Home/Shop/ShopItemNodeBase.h"
#include "Classes/Home/Shop/ShopSelectorBoardBase.h"

class BaseSkeletonAnimation;
class PlayerSkinInfo;

// The shop's tab of cloaks.
class ShopSkinSelectorBoard : public ShopSelectorBoardBase {
public:
    explicit ShopSkinSelectorBoard(const Rect& grid);

private:
    ShopItemNodeBase* createShopItemNode(int index) override;
    int getCurrentSelectingIndex() const override;
    void setSelectingIndex(int index) override;
};

class ShopSkinItemNode : public ShopItemNodeBase {
public:
    explicit ShopSkinItemNode(PlayerSkinInfo* cloak);
};

// The mage tries the cloak on: he spins round, and comes out of the spin in the new one.
class ShopSkinDetailNode : public ShopDetailNodeBase {
public:
    explicit ShopSkinDetailNode(PlayerSkinInfo* cloak);

    void onItemChagned(ShopItemInfoBase* item, bool purchased) override;

private:
    void createPlayer();
    void dropOutgoingPlayer();
    void showFlashEffectOnPlayer();

    BaseSkeletonAnimation* m_player = nullptr;
    Weak<Node> m_outgoingPlayer; // seen in the first half of the spin
};
