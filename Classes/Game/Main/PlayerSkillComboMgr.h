#pragma once
#include "Classes/Service/Types/StrategyType.h"
#include "engine/core/Object.h"
#include <vector>

struct SkillComboData {
    StrategyType strategy;
    int rank; // from 1
};

// The combos that the bag has earned by holding several skills of one strategy. The skill page has them counted anew
// and shows them; their bonuses are added to the values of each room as it starts.
class PlayerSkillComboMgr : public Object {
public:
    static PlayerSkillComboMgr* getInstance() { return service<PlayerSkillComboMgr>(); }

    void refreshOnSkillChanged();
    void setAllComboData() const; // adds the bonuses: once for each room

    const std::vector<SkillComboData>& getVecSkillComboData() const { return m_combos; } // by strategy
    bool hasCombo(StrategyType strategy) const;

private:
    std::vector<SkillComboData> m_combos;
};

int getComboRank(StrategyType strategy, int skillCount); // 0: no combo
