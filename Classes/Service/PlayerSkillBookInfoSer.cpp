/*
 * Loads the skill books from their table, and again when the language changes, since each book
 * takes its translated description from the row while it is being made.
 */
#include "Classes/Service/PlayerSkillBookInfoSer.h"
#include "Classes/Common/VelmoraTypes.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Table.h"
#include "Classes/Service/TableWords.h"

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
    // The cast holds because the lambda in load() makes nothing but PlayerSkillBookInfo; a row of
    // another class there would break it.
    return static_cast<PlayerSkillBookInfo*>(m_books.at(index));
}
