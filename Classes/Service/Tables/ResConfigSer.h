#pragma once
#include "Classes/Service/Types/ArtifactOccasion.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/CharacterState.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/SkillType.h"
#include "Classes/Service/Types/StrategyType.h"
#include "engine/core/Object.h"
#include <memory>
#include <string>
#include <vector>

// Their headers lie in Classes/Game/Game/Common.
struct ArtifactConfig;
struct ArtifactRule;
struct AttributeConfig;
struct BulletConfig;
struct DayChallengeDateInfo;
struct EnemyBarrageConfig;
struct EnemyChapterConfig;
struct EnemyConfig;
struct EnemyLoopConfig;
struct ExpRankConfig;
struct GuankiaEnemyHP;
struct MissionConfig;
struct PlayerRankConfig;
struct SkillConfig;
struct StrategyConfig;

// The game's tables as records. Its first user makes it read them all; after that a look-up touches no file and
// allocates nothing, and answers null for what no row has. Lists are in file order.
//
// A const record lives as long as the process. The others hold translated texts and are replaced when the language
// changes: the old ones last until the change after that, so look them up again or keep them in a Strong.
class ResConfigSer : public Object {
public:
    static ResConfigSer* getInstance() { return service<ResConfigSer>(); }
    ResConfigSer();
    ~ResConfigSer() override;

    const EnemyConfig* getEnemyConfig(int id) const;
    const EnemyChapterConfig* getEnemyChapterConfig(int id) const;
    const EnemyLoopConfig* getEnemyLoopConfig(int id) const;
    const EnemyBarrageConfig* getEnemyBarrageConfig(int id) const;
    const BulletConfig* getBulletConfig(int id) const;
    const std::vector<int>& getAllEnemyIds() const;
    const std::vector<int>& getEditableEnemyIds() const;
    const std::vector<int>& getAllBulletIds() const;
    int getEnemyCount() const;
    int getBulletCount() const;

    SkillConfig* getSkillConfig(SkillType type) const;
    const std::vector<SkillType>& getAllSkillTypes() const;
    // These three leave out the skills that are never offered.
    const std::vector<SkillType>& getAllNormalSkillTypes() const;
    const std::vector<SkillType>& getSkillTypesWithStragety(StrategyType strategy) const;
    const std::vector<SkillType>& getSkillTypesWithAttribute(SkillAttribute attribute) const;

    ArtifactConfig* getArtifactConfig(ArtifactType type) const;
    const std::vector<ArtifactType>& getArtifactTypesWithStragety(StrategyType strategy) const;
    std::vector<ArtifactType> getArtifactTypesWithStragety(const std::vector<StrategyType>& strategies) const;
    const std::vector<ArtifactType>& getVecLotteryArtifactTypes() const;
    // These three leave out the lottery's prizes.
    const std::vector<ArtifactType>& getAllArtifactTypes() const;
    const std::vector<ArtifactType>& getArtifactTypesWithLevel(int level) const;
    const std::vector<ArtifactType>& getArtifactTypesWithOccasion(ArtifactOccasion occasion, bool dayChallenge) const;
    const ArtifactRule* getArtifactRule(int roomIndex) const; // the last row serves all later rooms

    AttributeConfig* getAttributeConfig(SkillAttribute attribute) const;
    AttributeConfig* getAttributeConfig(SkillType skill) const;
    StrategyConfig* getStrategyConfig(StrategyType strategy) const;

    const PlayerRankConfig* getPlayerRankConfig(int rank) const;
    const ExpRankConfig* getExpRankConfig(int rank) const;
    int getExpRankCount() const;
    const GuankiaEnemyHP* getGuankiaEnemyHP(int index) const;
    const DayChallengeDateInfo* getControllDayChallengeDateInfo(int day) const; // the rows repeat in a cycle
    const MissionConfig* getMissionConfig(int index) const;
    int getMissionCount() const;
    const std::vector<std::string>& getAllLoadingTips() const;
    std::string getRandLoadingTips() const;

    // The words of the tables. An unknown one gives the value 0.
    static std::string_view getAnimName(CharacterState state);
    static SkillAttribute getSkillAttributeByName(std::string_view name);
    static StrategyType getStrategyType(std::string_view name);
    static std::vector<StrategyType> getStrategyTypeList(std::string_view names); // joined by "|"
    static StrategyType getStrategyTypeWithAttribute(SkillAttribute attribute);
    static std::string getStrategyName(StrategyType strategy); // in the current language
    static std::string getStrategyName(SkillAttribute attribute);

private:
    void loadEnemyConfigs();
    void loadEnemyChapterConfigs();
    void loadEnemyLoopConfigs();
    void loadEnemyBarrageConfig();
    void loadBulletConfig();
    void loadSkillConfig();
    void loadArtifactConfig();
    void loadArtifactRule();
    void loadPlayerRankConfig();
    void loadAttributeConfig();
    void loadStrategyConfig();
    void loadExpRankConfig();
    void loadGuankiaEnemyHP();
    void loadDayChallengeDateInfo();
    void loadLoadingTips();
    void loadMissionConfig();
    void loadForEveryLanguage(void (ResConfigSer::*load)());

    struct Tables;
    std::unique_ptr<Tables> m_tables;
};
