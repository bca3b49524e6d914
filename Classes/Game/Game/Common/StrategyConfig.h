#pragma once
#include "Classes/Service/Types/StrategyType.h"
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;

// One strategy group, a row of "strategy_config.xml". The more of its skills the mage holds, the higher the rank of
// its buff, counted from 1.
struct StrategyConfig : Object {
    StrategyConfig() = default;
    explicit StrategyConfig(const TableRow& row);

    int getBuffSkillValue(int rank) const;
    std::string getBuffDescription(int rank) const;

    StrategyType strategyType = StrategyType::general;
    std::string name;
    std::string tag;                      // its word in the names of pictures
    std::string buffDescription;          // "[n]" stands for the value
    std::vector<int> buffRankSkillCounts; // skills needed for each rank
    std::vector<int> buffRankValues;
};
