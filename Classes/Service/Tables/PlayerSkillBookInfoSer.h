#pragma once
#include "Classes/Service/Tables/ShopItemInfoBase.h"
#include "Classes/Service/Types/StrategyType.h"

// A skill book of the shop. While the mage carries it, the skills of its group are offered more often.
class PlayerSkillBookInfo : public ShopItemInfoBase {
public:
    explicit PlayerSkillBookInfo(const TableRow& row);

    std::string getImageFileName() const { return "skillbook_" + getTag() + ".png"; }
    StrategyType getStrategyType() const { return m_strategy; }

private:
    StrategyType m_strategy;
};

// The skill books of "skill_book_config.xml". A change of language replaces them, so keep an index and not a book.
class PlayerSkillBookInfoSer : public Object {
public:
    static PlayerSkillBookInfoSer* getInstance() { return service<PlayerSkillBookInfoSer>(); }
    PlayerSkillBookInfoSer();

    void load();
    PlayerSkillBookInfo* getPlayerSkillBookInfo(int index) const; // null outside the list
    int getPlayerSkillBookInfoCount() const { return m_books.count(); }

private:
    ShopItemList m_books;
};
