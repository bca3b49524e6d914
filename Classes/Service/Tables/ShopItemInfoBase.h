#pragma once
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;
enum class VqCostDiamondMethod : int;

// One line of what a shop item gives, such as "Fire damage 15%", for the ranks 1 to 6.
struct ShopItemValueInfo {
    std::string caption;
    std::vector<int> values;
    std::vector<std::string> rankTexts; // the values as the table writes them

    int getValue(int rank) const;
    int getHigherRankPlusValue(int rank) const; // what the next rank adds
    std::string getRankDescription(int rank) const;
    std::string getDetailDescriptiton(int rank) const; // with that gain behind it, marked up in green
};

// Something that the home shop sells and upgrades for diamonds: a skin or a skill book.
// Its rank runs from 0, not owned, to 6 and lives in the local data store.
class ShopItemInfoBase : public Object {
public:
    static constexpr int s_fullRank = 6;

    const std::string& getTag() const { return m_tag; }
    int getIndex() const { return m_index; } // its place in the shop
    void setIndex(int index) { m_index = index; }
    const std::string& getName() const { return m_name; }
    const std::string& getRemark() const { return m_remark; }
    const std::string& getEventName() const { return m_eventName; } // for analytics, like the next
    VqCostDiamondMethod getCostMethod() const { return m_costMethod; }

    int getRank() const { return m_rank; }
    bool isUnlocked() const { return m_rank > 0; }
    bool isFullRank() const { return m_rank == s_fullRank; }
    bool getDefault() const { return m_default; } // owned from the start
    void setDefaultTrue();
    void setRank(int rank);
    void addRank();

    int getUpgradePrice() const;                                        // diamonds
    bool usingIAPToUpgrade() const { return m_byIAP && !isUnlocked(); } // it costs money instead
    void useIAPToUpgradeComplete() { setRank(s_fullRank); }

    const std::vector<ShopItemValueInfo>& getValueInfos() const { return m_valueInfos; }
    int getCurrentValue(int line) const;
    float getCurrentValueRatio(int line) const; // of a value in percent
    std::string getDetailDescriptiton() const;

protected:
    ShopItemInfoBase(std::string_view keyPrefix, const TableRow& row, VqCostDiamondMethod costMethod);
    void readValueInfo(std::string caption, const TableRow& row, std::string_view column);

    std::string m_name;
    bool m_byIAP = false;

private:
    void adjustRankPrice();

    std::string m_tag;
    std::string m_storeKey;
    int m_index = 0;
    int m_rank;
    bool m_default = false;
    std::string m_remark;
    std::vector<int> m_prices; // of leaving each rank
    std::vector<ShopItemValueInfo> m_valueInfos;
    std::string m_eventName;
    VqCostDiamondMethod m_costMethod;
};

// The items of one table in the current language. Those of the load before stay alive, because the scene that
// changed the language still shows them.
class ShopItemList {
public:
    void load(const char* file, ShopItemInfoBase* (*makeItem)(const TableRow&));
    int count() const { return static_cast<int>(m_items.size()); }
    ShopItemInfoBase* at(int index) const; // null outside the list

private:
    std::vector<Strong<ShopItemInfoBase>> m_items;
    std::vector<Strong<ShopItemInfoBase>> m_previous;
};
