/*
 * Draws a shop cell from the state of its item and two flags of its own, selected and used.
 * refresh() reads the rank and the lock anew, so it must run after the item changes, which is what
 * onRankChanged() is for. The used flag is simply the visibility of its tag and needs no refresh.
 */
#include "Classes/Home/Shop/ShopItemNodeBase.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Service/Tables/ShopItemInfoBase.h"
#include <algorithm>

ShopItemRankStarNode::ShopItemRankStarNode()
    : m_mask(add(make<Sprite>(), {.anchor = {0.5f, 0}})), m_stars(add(make<Node>()))
{
    setSelected(false);
}

void ShopItemRankStarNode::setRank(int rank)
{
    constexpr int mostStars = 3;
    constexpr float spacing = 85;
    const int count = std::min(rank, mostStars);
    m_stars->removeChildren();
    // Ranks past three fill the stars from the left: rank 5 gives a count of 3 and 5 - 3 = 2
    // filled ones. The row is centred, with offsets of -42.5 and 42.5 for two stars.
    for (int star = 0; star < count; ++star)
        m_stars->add(make<Sprite>(star < rank - count ? "shop_rank_star.png" : "shop_rank_star_hollow.png"),
                     {.at = {spacing * (star - (count - 1) / 2.f), m_mask->getHeight() / 2 + 15}});
}

void ShopItemRankStarNode::setSelected(bool selected)
{
    m_mask->setPicture(selected ? "shop_item_mask_selected.png" : "shop_item_mask_normal.png");
}

ShopItemNodeBase::ShopItemNodeBase(ShopItemInfoBase* item, const std::string& logo, float logoScale)
    : m_item(item), m_frame(add(make<BaseSprite>()))
{
    m_light = m_frame->add(make<Sprite>("shop_item_frame_selected_light.png"), {.z = -1});
    m_logo = m_frame->add(make<Sprite>(logo), {.scale = logoScale});
    m_stars = m_frame->add(make<ShopItemRankStarNode>());
    m_usedTag = m_frame->add(make<Sprite>("shop_item_used_tag.png"), {.z = 1, .anchor = {0, 1}});
    setUsed(false);
    refresh();
}

ShopItemInfoBase* ShopItemNodeBase::getShopItemInfoBase() const { return m_item; }

void ShopItemNodeBase::createTouch(Function<void()> onTap, const Rect& within)
{
    TouchSpriteNode* touch = m_frame->add(TouchSpriteNode::create(m_frame, [onTap] { onTap(); }));
    touch->setTouchRect(within);
    touch->showTouchAction();
}

void ShopItemNodeBase::setSelected(bool selected)
{
    // The board calls this on all its cells at each change, so only those whose state differs are
    // redrawn.
    if (std::exchange(m_selected, selected) != selected)
        refresh();
}

// The two frames differ in size, so all that stands on them is placed anew.
void ShopItemNodeBase::refresh()
{
    m_frame->setPicture(m_selected ? "shop_item_frame_selected.png" : "shop_item_frame_normal.png");
    const Size frame = m_frame->getSize();
    m_light->setVisible(m_selected);
    m_light->setPosition(frame / 2);
    m_logo->setPosition(frame / 2);
    m_usedTag->setPosition({20, frame.height - 20});

    m_stars->setVisible(m_item->isUnlocked() && !m_item->getDefault());
    m_stars->setPosition({frame.width / 2, m_selected ? 20.f : 43.f});
    // The mask gets its picture before setRank, which places the stars by the mask's height.
    m_stars->setSelected(m_selected);
    m_stars->setRank(m_item->getRank());
}
