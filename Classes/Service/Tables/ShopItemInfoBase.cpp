/*
 * Builds shop items from table rows, keeps their ranks and words what each rank gives.
 * ShopItemList::load makes one item per row; the item's constructor takes its rank from the local
 * data store, and setRank writes later ranks back. The lines that readValueInfo adds then answer
 * for the current rank, as numbers and as descriptions.
 */
#include "Classes/Service/Tables/ShopItemInfoBase.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

constexpr int fullRank = ShopItemInfoBase::s_fullRank;

int adjustRank(int rank) { return rank >= 0 && rank <= fullRank ? rank : fullRank; }

} // namespace

// Rank 1 is entry 0. Rank 0 asks for entry -1, for which getVecValue gives 0.
int ShopItemValueInfo::getValue(int rank) const { return getVecValue(values, rank - 1); }

int ShopItemValueInfo::getHigherRankPlusValue(int rank) const
{
    // There is no rank 7: getValue would give 0 for it, and the gain over a positive value would
    // come out negative.
    return rank == fullRank ? 0 : getValue(rank + 1) - getValue(rank);
}

std::string ShopItemValueInfo::getRankDescription(int rank) const
{
    const auto ofRank = [rank](const auto& list) { return list[rank <= std::ssize(list) ? rank - 1 : 0]; };
    // The rank is tested first, since rank 0 would index entry -1, and ofRank needs a list with
    // entries.
    if (rank <= 0 || values.empty() || ofRank(values) == 0)
        return caption;
    return caption + ' ' + (rankTexts.empty() ? "" : ofRank(rankTexts));
}

std::string ShopItemValueInfo::getDetailDescriptiton(int rank) const
{
    if (rank == fullRank)
        return getRankDescription(rank);
    // Values 10 and 15 with texts ending in % add "([+5%]#41cc23)" at rank 1.
    const bool inPercent = !rankTexts.empty() && rankTexts.front().ends_with('%');
    return getRankDescription(rank) +
           QzStringUtil::format("([+%d%s]#41cc23)", getHigherRankPlusValue(rank), inPercent ? "%" : "");
}

// Members are initialised in the order the header declares them, which matters here: m_storeKey
// needs m_tag, and m_rank needs m_storeKey.
ShopItemInfoBase::ShopItemInfoBase(std::string_view keyPrefix, const TableRow& row, VqCostDiamondMethod costMethod)
    : m_name(row.translated("name")), m_tag(row.text("tag")), m_storeKey(std::string(keyPrefix) + m_tag),
      m_rank(adjustRank(LocalDataSer::getInstance()->getValue(m_storeKey, 0))), m_remark(row.translated("remark")),
      m_prices(row.integers("price", "|", fullRank)), m_eventName(row.text("base_event_name")), m_costMethod(costMethod)
{
    adjustRankPrice();
}

void ShopItemInfoBase::adjustRankPrice()
{
    for (int& price : m_prices)
        price = ProxyDataMgr::getInstance()->adjustDiamondValue(price);
}

void ShopItemInfoBase::readValueInfo(std::string caption, const TableRow& row, std::string_view column)
{
    m_valueInfos.push_back({.caption = std::move(caption),
                            .values = QzStringUtil::splitStringAndTrimStrToInt(row.text(column), "|"),
                            .rankTexts = row.texts(column, "|")});
    row.expectCount(column, m_valueInfos.back().values.size(), fullRank);
}

void ShopItemInfoBase::setDefaultTrue()
{
    m_default = true;
    if (!isFullRank())
        setRank(fullRank);
}

void ShopItemInfoBase::setRank(int rank)
{
    expect(rank <= fullRank);
    m_rank = adjustRank(rank);
    LocalDataSer::getInstance()->setValue(m_storeKey, m_rank);
}

void ShopItemInfoBase::addRank()
{
    if (!isFullRank())
        setRank(m_rank + 1);
}

// Leaving rank 0 costs entry 0. Rank 6 gets entry 5 again, and the constructor has filled the list
// to at least six entries.
int ShopItemInfoBase::getUpgradePrice() const { return m_prices[std::min(m_rank, fullRank - 1)]; }

int ShopItemInfoBase::getCurrentValue(int line) const
{
    return expect(line >= 0 && line < std::ssize(m_valueInfos)) ? m_valueInfos[line].getValue(m_rank) : 0;
}

float ShopItemInfoBase::getCurrentValueRatio(int line) const { return float(getCurrentValue(line)) / 100; }

std::string ShopItemInfoBase::getDetailDescriptiton() const
{
    std::string text;
    for (const ShopItemValueInfo& line : m_valueInfos) {
        if (&line != &m_valueInfos.front())
            text += '\n';
        text += line.getDetailDescriptiton(m_rank);
    }
    return text;
}

void ShopItemList::load(const char* file, ShopItemInfoBase* (*makeItem)(const TableRow&))
{
    const Table table(file);
    // A file read only in part does not replace items that are already there, but a first load
    // takes what it has.
    if (!table.isWhole() && !m_items.empty())
        return;

    // This also lets go of the items from two loads ago.
    m_previous = std::exchange(m_items, {});
    for (const TableRow& row : table) {
        ShopItemInfoBase* item = makeItem(row);
        // count() does not include the new item yet, so the first one gets index 0.
        item->setIndex(count());
        m_items.push_back(item);
    }
    if (!m_items.empty())
        m_items.front()->setDefaultTrue();
}

ShopItemInfoBase* ShopItemList::at(int index) const
{
    return expect(index >= 0 && index < count()) ? m_items[index].get() : nullptr;
}
