/*
 * Runs the shop's cloak tab. The base board asks for one item node for each row of the cloak
 * table, while the detail node shows the mage wearing the chosen cloak. A selection goes to the
 * base board and then to CommonData, which is also where the board reads its current index. When
 * the shown item changes, the old and the new skeleton play the same spin in the same place, and
 * the swap between them is made halfway.
 */
#include "Classes/Home/Shop/ShopSkinSelectorBoard.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"

ShopSkinSelectorBoard::ShopSkinSelectorBoard(const Rect& grid)
{
    initBase(grid, make<ShopSkinDetailNode>(CommonData::getInstance()->getCurrentPlayerSkinInfo()),
             PlayerSkinInfoSer::getInstance()->getPlayerSkinCount());
}

ShopItemNodeBase* ShopSkinSelectorBoard::createShopItemNode(int index)
{
    return make<ShopSkinItemNode>(PlayerSkinInfoSer::getInstance()->getPlayerSkinInfo(index));
}

int ShopSkinSelectorBoard::getCurrentSelectingIndex() const
{
    return CommonData::getInstance()->getCurrentPlayerIndex();
}

void ShopSkinSelectorBoard::setSelectingIndex(int index)
{
    ShopSelectorBoardBase::setSelectingIndex(index);
    CommonData::getInstance()->setCurrentPlayerIndex(index, true);
}

ShopSkinItemNode::ShopSkinItemNode(PlayerSkinInfo* cloak) : ShopItemNodeBase(cloak, cloak->getImageFileName(), 1) {}

ShopSkinDetailNode::ShopSkinDetailNode(PlayerSkinInfo* cloak) : ShopDetailNodeBase(cloak) { createPlayer(); }

void ShopSkinDetailNode::createPlayer()
{
    constexpr float battleScale = 0.23f; // a skeleton keeps the scale that it was first read at
    constexpr float shownScale = 0.67f;
    const std::string skeleton = static_cast<PlayerSkinInfo*>(m_item.get())->getAtlasName();
    // Read at 0.23 and enlarged by 0.67 / 0.23, about 2.91, the skeleton is seen at 0.67 without
    // changing the scale it was read at.
    m_player = add(BaseSkeletonAnimation::create(skeleton, battleScale),
                   {.at = getShowcasePoint(), .z = 1, .scale = shownScale / battleScale});
    m_player->setRepeatAnimation("stay");
    m_player->setHiddenSlots({"shadow0"});
}

void ShopSkinDetailNode::dropOutgoingPlayer()
{
    // The pointer is emptied before the node is removed, so a second call finds nothing to remove
    // and only shows the current player.
    if (Node* outgoing = std::exchange(m_outgoingPlayer, {}))
        outgoing->removeSelf();
    m_player->setVisible(true);
}

void ShopSkinDetailNode::onItemChagned(ShopItemInfoBase* item, bool purchased)
{
    constexpr const char* halfwayKey = "initOrResetDynamicPart";
    constexpr const char* endKey = "onPlayerActionComplete";
    ShopDetailNodeBase::onItemChagned(item, purchased);
    dropOutgoingPlayer(); // these three end a change that is still going on
    stopTimer(halfwayKey);
    stopTimer(endKey);

    // The old skeleton has to be kept before createPlayer() puts the new one into m_player.
    m_outgoingPlayer = m_player;
    const float seconds = m_player->setOnceAnimation("dressing2");
    createPlayer();
    m_player->setVisible(false);
    // The new one spins unseen, in step with the old one, so that at the swap it is already at the
    // same point of the turn.
    m_player->setOnceAnimation("dressing2", "stay");
    m_active = false;

    after(seconds / 2, halfwayKey, [this, purchased] {
        dropOutgoingPlayer();
        m_active = true;
        initOrResetDynamicPart();
        if (!purchased)
            AudioSer::getInstance()->playEffect(EffectType::skinChanged);
    });
    if (purchased)
        after(seconds, endKey, [this] { showFlashEffectOnPlayer(); });
}

void ShopSkinDetailNode::showFlashEffectOnPlayer()
{
    // The effect covers 70% of the skeleton's shown size, is centred on the player and rises from
    // its position.
    const Size body = m_player->getSkeletonSize() * m_player->getScale() * 0.7f;
    showUpgradeEffect({m_player->getPosition() - Vec2(body.width / 2, 0), body});
}
