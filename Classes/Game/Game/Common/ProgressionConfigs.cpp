/*
 * Builds the records of the player's progress from table rows: ranks and their rewards, room
 * strength, daily challenges, missions and artifact odds. Each constructor reads its row once and
 * leaves plain fields behind. Diamond amounts take a detour through ProxyDataMgr, and experience
 * ranks build on one another through a running total.
 */
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Util/QzStringUtil.h"
#include <cmath>
#include <limits>

namespace {

// These words are matched against the cells of the table, so they must stay as the table spells
// them and are not for translation.
constexpr Word<ExpRankRewardType> rewardTypes[] = {
    {"法术", ExpRankRewardType::skill}, {"神器", ExpRankRewardType::artifact}, {"钻石", ExpRankRewardType::diamond}};

constexpr Word<int> rarities[] = {{"绿色", 1}, {"蓝色", 2}, {"紫色", 3}};

int readDiamonds(const TableRow& row, std::string_view column)
{
    return ProxyDataMgr::getInstance()->adjustDiamondValue(row.integer(column));
}

} // namespace

PlayerRankConfig::PlayerRankConfig(const TableRow& row)
{
    rank = row.integer("rank");
    upgradeCost = row.integer("upgrade_cost");
    for (const char* column : {"cost_1", "cost_2", "cost_3", "cost_4"})
        costs.push_back(row.integer(column));
}

ExpRankConfig::ExpRankConfig(const TableRow& row, int scoreBefore)
{
    rank = row.integer("rank");
    // The upper bound leaves room for the scores before this one, so that the sum below cannot
    // overflow. With 100 before and 50 here the total is 150, which is what the next rank needs as
    // its scoreBefore.
    score = row.within("score", row.integer("score"), 0, std::numeric_limits<int>::max() - scoreBefore);
    totalScore = scoreBefore + score;
    rewardType = row.word("reward_type", Vocabulary<ExpRankRewardType>{"reward", rewardTypes});
    // One column, reward_name, holds a skill, an artifact or a number of diamonds, so the type
    // must be known before it is read. The fields of the other two kinds keep their defaults.
    switch (rewardType) {
    case ExpRankRewardType::skill:
        rewardSkillType = row.word("reward_name", skillTypeNames);
        break;
    case ExpRankRewardType::artifact:
        rewardArtifactType = row.word("reward_name", artifactTypeNames);
        break;
    case ExpRankRewardType::diamond:
        rewardDiamond = readDiamonds(row, "reward_name");
        break;
    }
}

GuankiaEnemyHP::GuankiaEnemyHP(const TableRow& row)
{
    realTotalDpsNormal = row.integer("real_total_dps_normal");
    realTotalDpsElite = row.integer("real_total_dps_elite");
}

DayChallengeDateInfo::DayChallengeDateInfo(const TableRow& row)
{
    enemyIds = row.integers("enemy_ids", ",");
    // The number of enemies is the count expected here, so enemyIds must be read first.
    maps = row.integers("maps", ",", enemyIds.size());
}

MissionConfig::MissionConfig(const TableRow& row)
{
    name = row.translated("name");
    icon = row.text("icon");
    iconFrameName = "任务_" + icon + ".png";
    rarity = row.word("rarity", Vocabulary<int>{"rarity", rarities});
    priceDiamond = readDiamonds(row, "price_diamond");
    rewardDiamond = readDiamonds(row, "reward_diamond");
    rewardScore = row.integer("reward_score");
    description = row.text("description");
    targetValue = row.integer("target_value");
}

std::string MissionConfig::getDescription() const
{
    // The text is translated before the number goes in, because the lookup needs the description
    // exactly as the table has it.
    return QzStringUtil::replaceString(LanguageService::getText(description), "value", std::to_string(targetValue));
}

ArtifactRule::ArtifactRule(const TableRow& row)
{
    // Weights are kept as whole tenths: 12.5 becomes 125. Rounding, not cutting, keeps a product
    // that falls just below a whole number from losing one.
    for (const char* column : {"level_1", "level_2", "level_3"})
        levelWeights.push_back(int(std::lround(row.number(column) * 10)));
}
