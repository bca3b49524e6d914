#pragma once
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/SkillType.h"
#include "Classes/Service/Types/StrategyType.h"
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;

enum class SkillAttackType : int { none = 0, attackCount = 1, timeCount = 2 }; // what sets it off
enum class SkillClass : int { none = 0, magicArrow = 1, rune = 2, timed = 3 };

// One skill, a row of "skill_config.xml": its texts in the current language and its numbers for each rank.
// Ranks count from 1; one that the table does not list gives 0.
struct SkillConfig : Object {
    SkillConfig() = default;
    explicit SkillConfig(const TableRow& row);

    int getRankAttackCount(int rank) const;
    float getRankTimeCount(int rank) const; // seconds
    int getRankHurt(int rank) const;
    int getRanKAdditionHurt(int rank) const;
    int getRankNumber(int rank) const;
    float getRankChance(int rank) const; // 0 to 1
    int getRankChancePercent(int rank) const;
    float getRankTime(int rank) const; // seconds
    int getRankCost(int rank) const;
    int getSumCostWithRank(int rank) const;

    std::string getDetailedDescription(int rank) const;
    std::string getStrategyText() const; // the names of its groups
    bool containsStrategyType(StrategyType strategy) const;

    SkillType skillType{};
    SkillAttribute attribute = SkillAttribute::none;
    std::string name; // also the stem of its pictures
    std::string displayName;
    std::string displayNameCn;
    SkillAttackType attackType = SkillAttackType::none;
    SkillClass skillClass = SkillClass::none;
    int priority = 0; // below 0: never offered
    std::string baseDescription;
    std::string upgradeDescription;
    std::string detailedDescription; // no column fills it

    std::vector<int> costs;
    std::vector<int> typeStarArgs; // shots or milliseconds, by attackType
    std::vector<int> starHurts;
    std::vector<int> starAddHurts;
    std::vector<int> starNumbers;
    std::vector<int> starChances; // percent
    std::vector<int> starTimes;   // milliseconds

    float hitRate = 1;   // divides the hurts; always above 0
    bool novice = false; // offered in the very first run
    std::vector<StrategyType> strategies;
};

// Reads a cell like "10|20|30#remark". Three bytes or fewer are no list: the table writes "－" for none.
std::vector<int> cutStarValues(std::string_view text);

void outputFileMissInfo(const SkillConfig& config); // tells the developer which of its pictures are missing
