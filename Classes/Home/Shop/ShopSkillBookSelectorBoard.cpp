/*
 * Fills the shop tab with magic books: the board supplies the table's entries and stores the index
 * in use, and the detail panel shows a floating book that swaps its picture on a change. In
 * onItemChagned the base must come first, as the later steps read the item it stores.
 */
#include "Classes/Home/Shop/ShopSkillBookSelectorBoard.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "engine/picture/Sprite.h"

ShopSkillBookSelectorBoard::ShopSkillBookSelectorBoard(const Rect& grid)
{
    initBase(grid, make<ShopSkillBookDetailNode>(CommonData::getInstance()->getCurrentSkillBookInfo()),
             PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfoCount());
}

ShopItemNodeBase* ShopSkillBookSelectorBoard::createShopItemNode(int index)
{
    return make<ShopSkillBookItemNode>(PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfo(index));
}

int ShopSkillBookSelectorBoard::getCurrentSelectingIndex() const
{
    return CommonData::getInstance()->getCurrentSkillBookIndex();
}

void ShopSkillBookSelectorBoard::setSelectingIndex(int index)
{
    ShopSelectorBoardBase::setSelectingIndex(index);
    CommonData::getInstance()->setCurrentSkillBookIndex(index, true);
}

ShopSkillBookItemNode::ShopSkillBookItemNode(PlayerSkillBookInfo* book)
    : ShopItemNodeBase(book, book->getImageFileName(), 0.6f)
{
}

// m_floating is started on m_book, so the class must declare m_book ahead of it.
ShopSkillBookDetailNode::ShopSkillBookDetailNode(PlayerSkillBookInfo* book)
    : ShopDetailNodeBase(book),
      m_book(add(make<Sprite>(book->getImageFileName()), {.at = getShowcasePoint(), .anchor = {0.5f, 0}})),
      m_floating(m_book->run(forever({moveBy(0.75f, {0, 30}), moveBy(0.75f, {0, -30})})))
{
}

void ShopSkillBookDetailNode::onItemChagned(ShopItemInfoBase* item, bool purchased)
{
    ShopDetailNodeBase::onItemChagned(item, purchased);
    runChangeBookTextureAction();
    initOrResetDynamicPart();
    // The book is anchored at the middle of its foot, so half its width is taken off to reach the
    // corner of the area.
    if (purchased)
        showUpgradeEffect({m_book->getPosition() - Vec2(m_book->getWidth() / 2, 0), m_book->getSize()});
    else
        AudioSer::getInstance()->playEffect(EffectType::skillBookChanged);
}

// The next rank's button stands under the finger at once, so it rests meanwhile: a double tap buys one rank.
void ShopSkillBookDetailNode::runChangeBookTextureAction()
{
    const std::string picture = static_cast<PlayerSkillBookInfo*>(m_item.get())->getImageFileName();
    m_active = false;
    m_floating.pause();
    // An earlier change still running would otherwise reach its last step and free the button
    // before this one is done. The scales are absolute, so the book ends at 1 wherever the earlier
    // run was cut off.
    m_changing.stop();
    m_changing = m_book->run({
        scaleTo(0.1f, 0.7f),
        scaleTo(0.1f, 1.35f),
        call([this, picture] { m_book->setPicture(picture); }),
        scaleTo(0.1f, 1),
        call([this] {
            m_floating.resume();
            m_active = true;
        }),
    });
}
