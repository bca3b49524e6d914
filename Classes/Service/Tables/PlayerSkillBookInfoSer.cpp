/*
 * Builds the shop's skill books from their table and rebuilds them when the language changes,
 * because each record takes its translated text while it is being made.
 */
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Service/Types/VelmoraTypes.h"

PlayerSkillBookInfo::PlayerSkillBookInfo(const TableRow& row)
    : ShopItemInfoBase("skillbook", row, VqCostDiamondMethod::SkillBook),
      m_strategy(row.word("strategy", strategyTypeNames))
{
    readValueInfo(row.translated("descritpion"), row, "value");
}

PlayerSkillBookInfoSer::PlayerSkillBookInfoSer()
{
    load();
    LanguageService::getInstance()->pushLanguageChangeFunc({this, &PlayerSkillBookInfoSer::load});
}

void PlayerSkillBookInfoSer::load()
{
    m_books.load("skill_book_config.xml",
                 [](const TableRow& row) -> ShopItemInfoBase* { return make<PlayerSkillBookInfo>(row); });
}

PlayerSkillBookInfo* PlayerSkillBookInfoSer::getPlayerSkillBookInfo(int index) const
{
    // The cast holds because load() puts only PlayerSkillBookInfo objects into the list, and a
    // null passes through it unchanged.
    return static_cast<PlayerSkillBookInfo*>(m_books.at(index));
}
