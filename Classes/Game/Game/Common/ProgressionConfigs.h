#pragma once
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;

// What one more slot of the skill bag costs, a row of "player_rank_config.xml".
struct PlayerRankConfig : Object {
    explicit PlayerRankConfig(const TableRow& row);

    int rank;
    int upgradeCost; // coins
    std::vector<int> costs;
};

enum class ExpRankRewardType : int { skill = 0, artifact = 1, diamond = 2 };

// One experience rank and the reward for reaching it, a row of "exp_config.xml".
struct ExpRankConfig : Object {
    ExpRankConfig(const TableRow& row, int scoreBefore);

    int rank;
    int score;      // what this rank takes
    int totalScore; // with all ranks before it
    ExpRankRewardType rewardType;
    SkillType rewardSkillType{};
    ArtifactType rewardArtifactType = ArtifactType::none;
    int rewardDiamond = 0;
};

// The damage a second that a room expects of the mage, a row of "guankia_enemy_hp.xml".
struct GuankiaEnemyHP : Object {
    explicit GuankiaEnemyHP(const TableRow& row);

    int realTotalDpsNormal;
    int realTotalDpsElite;
};

// The bosses of one daily challenge and the map of each, a row of "dc_guankia_infos.xml".
struct DayChallengeDateInfo : Object {
    explicit DayChallengeDateInfo(const TableRow& row);

    std::vector<int> enemyIds;
    std::vector<int> maps; // as many as enemyIds
};

// A mission that the lobby sells, a row of "player_mission.xml".
struct MissionConfig : Object {
    explicit MissionConfig(const TableRow& row);

    std::string getDescription() const;

    std::string name; // in the language that the game was started in
    std::string icon; // the same in every language, so it tells the kind of mission
    std::string iconFrameName;
    int rarity; // 1 green, 2 blue, 3 purple
    int priceDiamond;
    int rewardDiamond;
    int rewardScore;
    std::string description; // simplified Chinese; "value" stands for the target
    int targetValue;
};

// The odds of the artifact levels 1 to 3 in one room of a run, a row of "artifact_rule.xml".
struct ArtifactRule : Object {
    explicit ArtifactRule(const TableRow& row);

    std::vector<int> levelWeights;
};
