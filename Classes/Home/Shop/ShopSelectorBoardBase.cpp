/*
 * Ties a grid of cells to the detail panel and keeps two things apart: the item looked at, in
 * m_currentIndex, and the item in use, marked by the tag. A touch on an owned item moves both, on
 * a locked one only the first. Cells are looked up by the item's own index, so that must equal its
 * place in the grid.
 */
#include "Classes/Home/Shop/ShopSelectorBoardBase.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Home/Shop/ShopDetailNodeBase.h"
#include "Classes/Home/Shop/ShopItemNodeBase.h"
#include "Classes/Service/Tables/ShopItemInfoBase.h"

void ShopSelectorBoardBase::initBase(const Rect& grid, ShopDetailNodeBase* detail, int count)
{
    // Read before the cells are made, as they compare their index with it. It is pure virtual,
    // like createShopItemNode, so a constructor of this base could not do this work.
    m_currentIndex = getCurrentSelectingIndex();
    m_detail = add(detail, {.z = 10});
    m_detail->setOnSelectFunc({this, &ShopSelectorBoardBase::onSelectItem});
    m_detail->setOnPurchaseOrUpgradeFunc({this, &ShopSelectorBoardBase::onPurchaseOrUpgradeItem});
    createScrollContents(grid, count);
}

void ShopSelectorBoardBase::createScrollContents(const Rect& grid, int count)
{
    constexpr Size cell = ShopItemNodeBase::s_size;
    constexpr float margin = 50;
    // With a grid 1157 wide and cells of 294 the step is 381.5: the columns centre on 197, 578.5
    // and 960, which leaves 50 on either side.
    const float step = (grid.size.width - cell.width) / 2 - margin;
    const QzScrollView::ScrollArrangeInfo arrangement = {
        .columns = 3,
        .firstColumnX = cell.width / 2 + margin,
        .topMargin = cell.height / 2 + margin,
        .bottomMargin = cell.height / 2 + (screen::isTall() ? 340 : 250), // the last row comes out from behind the bar
        .columnSpacing = step,
        .rowSpacing = step,
    };
    add(make<QzScrollView>(grid.origin, grid.size, count, arrangement, [&](int index) {
        ShopItemNodeBase* node = m_cells.emplace_back(createShopItemNode(index));
        node->createTouch([this, node] { onTouchItem(node->getShopItemInfoBase()); }, grid);
        node->setSelected(index == m_currentIndex);
        node->setUsed(index == m_currentIndex);
        return node;
    }));
}

void ShopSelectorBoardBase::setSelectingIndex(int index)
{
    for (ShopItemNodeBase* cell : m_cells)
        cell->setUsed(cell == m_cells[index]);
}

void ShopSelectorBoardBase::onTouchItem(ShopItemInfoBase* item)
{
    // The new index is stored while the old one is compared, so a second touch on the same cell
    // does nothing.
    if (std::exchange(m_currentIndex, item->getIndex()) == item->getIndex())
        return;
    for (ShopItemNodeBase* cell : m_cells)
        cell->setSelected(cell == m_cells[m_currentIndex]);
    if (item->isUnlocked())
        onSelectItem(item);
    else
        m_detail->onItemChagned(item, false);
}

void ShopSelectorBoardBase::onSelectItem(ShopItemInfoBase* item)
{
    setSelectingIndex(item->getIndex());
    m_detail->onItemChagned(item, false);
}

void ShopSelectorBoardBase::onPurchaseOrUpgradeItem(ShopItemInfoBase* item)
{
    m_cells[item->getIndex()]->onRankChanged();
    setSelectingIndex(item->getIndex());
    m_detail->onItemChagned(item, true);
}
