/*
 * Loads the configuration tables at construction into one Tables object and answers lookups from
 * it by key, row index or group. Tables with translated text also register their loader with
 * LanguageService, and their content passes through Translated, which swaps in the new records and
 * holds on to the previous ones. The skill and artifact loaders build records and index lists in a
 * local object and hand them over together, so both come from the same read. A key without a
 * record gives null, and a group without members gives an empty list. The static functions at the
 * end turn table words into enum values and back.
 */
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/EnemyBarrageConfig.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Common/StrategyConfig.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

template <class Key, class Record>
using RecordMap = std::unordered_map<Key, Strong<Record>>;
template <class Record>
using RecordList = std::vector<Strong<Record>>;
// Groups hold keys and not records, in table order; the record itself is fetched from the matching
// map.
template <class Key, class Item>
using Groups = std::unordered_map<Key, std::vector<Item>>;

// What a table with translated texts gives. The scene that changes the language still stands and shows the old
// records, so they are kept for one more change.
template <class Content>
class Translated {
public:
    const Content& operator*() const { return m_current; }
    const Content* operator->() const { return &m_current; }

    // The first content is taken even from an incomplete table, since there is nothing else to
    // show. Later an incomplete table is ignored and the current records stay.
    void replace(Content content, const Table& source)
    {
        // After whole loads A, B and C, C is current, B is previous and A is let go. A record
        // pointer therefore outlasts one change of language but must not be relied on after two.
        if (source.isWhole() || !m_loaded)
            m_previous = std::exchange(m_current, std::move(content));
        m_loaded = true;
    }

private:
    Content m_current;
    Content m_previous;
    bool m_loaded = false;
};

// Every skill is in configs and all. The other lists leave out skills with a negative priority.
struct Skills {
    RecordMap<SkillType, SkillConfig> configs;
    std::vector<SkillType> all;
    std::vector<SkillType> normal;
    Groups<StrategyType, SkillType> byStrategy;
    Groups<SkillAttribute, SkillType> byAttribute;
};

// Each artifact is either in visible or in lottery. The level and occasion groups hold visible
// ones only, while byStrategy holds both kinds.
struct Artifacts {
    RecordMap<ArtifactType, ArtifactConfig> configs;
    std::vector<ArtifactType> visible;
    std::vector<ArtifactType> lottery;
    Groups<StrategyType, ArtifactType> byStrategy;
    Groups<int, ArtifactType> byLevel;
    Groups<ArtifactOccasion, ArtifactType> byOccasion;
    // The part of byOccasion that is also marked for the day challenge.
    Groups<ArtifactOccasion, ArtifactType> dayChallengeByOccasion;
};

// Of two rows with one key the later wins.
template <class Key, class Record>
RecordMap<Key, Record> readMap(const Table& table, Key Record::*key)
{
    RecordMap<Key, Record> records;
    for (const TableRow& row : table) {
        Record* record = make<Record>(row);
        // The key is read back from the finished record, so the constructor of Record has to set
        // that member.
        records[record->*key] = record;
    }
    return records;
}

// Keeps every row in table order, so the position in the list is the index that the getters take.
template <class Record>
RecordList<Record> readList(const Table& table)
{
    RecordList<Record> records;
    for (const TableRow& row : table)
        records.push_back(make<Record>(row));
    return records;
}

template <class Key, class Record>
Record* lookUp(const RecordMap<Key, Record>& records, Key key)
{
    const auto found = records.find(key);
    return found != records.end() ? found->second.get() : nullptr;
}

template <class Record>
Record* lookUp(const RecordList<Record>& records, int index)
{
    // Refuses negative and too large indexes, so an empty list gives null for any index.
    return index >= 0 && index < std::ssize(records) ? records[index].get() : nullptr;
}

template <class Key, class Item>
const std::vector<Item>& membersOf(const Groups<Key, Item>& groups, Key key)
{
    // The result is a reference, so the empty answer has to outlive the call. Callers can loop
    // over it without a test.
    static const std::vector<Item> none;
    const auto found = groups.find(key);
    return found != groups.end() ? found->second : none;
}

// Read in both directions: from an attribute to its strategy, and to tell whether a strategy is
// one of the elements.
constexpr std::pair<SkillAttribute, StrategyType> elementGroups[] = {
    {SkillAttribute::ice, StrategyType::ice},         {SkillAttribute::poison, StrategyType::poison},
    {SkillAttribute::fire, StrategyType::fire},       {SkillAttribute::dark, StrategyType::dark},
    {SkillAttribute::thunder, StrategyType::thunder},
};

} // namespace

// The fields wrapped in Translated are replaced when the language changes; the others are filled
// once by the constructor.
struct ResConfigSer::Tables {
    RecordMap<int, EnemyConfig> enemies;
    std::vector<int> allEnemyIds;
    std::vector<int> editableEnemyIds;
    RecordMap<int, EnemyChapterConfig> enemyChapters;
    RecordMap<int, EnemyLoopConfig> enemyLoops;
    RecordMap<int, EnemyBarrageConfig> enemyBarrages;
    RecordMap<int, BulletConfig> bullets;
    std::vector<int> allBulletIds;

    Translated<Skills> skills;
    Translated<Artifacts> artifacts;
    Translated<RecordMap<SkillAttribute, AttributeConfig>> attributes;
    Translated<RecordMap<StrategyType, StrategyConfig>> strategies;
    Translated<std::vector<std::string>> loadingTips;

    RecordList<ArtifactRule> artifactRules;
    RecordMap<int, PlayerRankConfig> playerRanks;
    RecordMap<int, ExpRankConfig> expRanks;
    RecordList<GuankiaEnemyHP> guankiaEnemyHPs;
    RecordList<DayChallengeDateInfo> dayChallenges;
    RecordList<MissionConfig> missions;
};

// Each table is read here, and only those passed to loadForEveryLanguage() are read again later.
ResConfigSer::ResConfigSer() : m_tables(std::make_unique<Tables>())
{
    loadEnemyConfigs();
    loadEnemyChapterConfigs();
    loadEnemyLoopConfigs();
    loadEnemyBarrageConfig();
    loadBulletConfig();
    loadForEveryLanguage(&ResConfigSer::loadSkillConfig);
    loadForEveryLanguage(&ResConfigSer::loadArtifactConfig);
    loadArtifactRule();
    loadPlayerRankConfig();
    loadForEveryLanguage(&ResConfigSer::loadAttributeConfig);
    loadForEveryLanguage(&ResConfigSer::loadStrategyConfig);
    loadExpRankConfig();
    loadGuankiaEnemyHP();
    loadDayChallengeDateInfo();
    loadForEveryLanguage(&ResConfigSer::loadLoadingTips);
    loadMissionConfig();
}

// Has to be defined here, where Tables is a complete type that can be deleted.
ResConfigSer::~ResConfigSer() = default;

// Loads at once, so the getters have content before any change of language, and then registers the
// same loader for later changes.
void ResConfigSer::loadForEveryLanguage(void (ResConfigSer::*load)())
{
    (this->*load)();
    LanguageService::getInstance()->pushLanguageChangeFunc({this, load});
}

// Appends to the id lists without clearing them, so it may run only once.
void ResConfigSer::loadEnemyConfigs()
{
    const std::string channel = PlatformHelper::getInstance()->getChannelName();
    for (const TableRow& row : Table("enemy_config.xml")) {
        auto* enemy = make<EnemyConfig>(row);
        checkAdjustEnemyParticle(*enemy, channel);
        // A repeated id replaces the earlier record, but its id is listed again, as the lists
        // follow the rows and not the map.
        m_tables->enemies[enemy->monsterId] = enemy;
        m_tables->allEnemyIds.push_back(enemy->monsterId);
        if (row.flag("edit_able"))
            m_tables->editableEnemyIds.push_back(enemy->monsterId);
    }
}

void ResConfigSer::loadEnemyChapterConfigs()
{
    m_tables->enemyChapters = readMap(Table("enemy_chapter_config.xml"), &EnemyChapterConfig::chapterId);
}

void ResConfigSer::loadEnemyLoopConfigs()
{
    m_tables->enemyLoops = readMap(Table("enemy_loop_config.xml"), &EnemyLoopConfig::loopId);
}

void ResConfigSer::loadEnemyBarrageConfig()
{
    m_tables->enemyBarrages = readMap(Table("enemy_barrage_config.xml"), &EnemyBarrageConfig::barrageId);
}

void ResConfigSer::loadBulletConfig()
{
    for (const TableRow& row : Table("bullet_config.xml")) {
        auto* bullet = make<BulletConfig>(row);
        // Works as for the enemies: the map keeps the last record of an id, the list has one entry
        // per row.
        m_tables->bullets[bullet->bulletId] = bullet;
        m_tables->allBulletIds.push_back(bullet->bulletId);
    }
}

void ResConfigSer::loadSkillConfig()
{
    // Kept under a name because replace() has to ask it afterwards whether it was whole.
    const Table table("skill_config.xml");
    Skills skills;
    for (SkillConfig* skill : readList<SkillConfig>(table)) {
        const SkillType type = skill->skillType;
        // The list from readList() is gone after the loop; this entry is what keeps the record
        // alive.
        skills.configs[type] = skill;
        skills.all.push_back(type);
        // With priority -1 a skill is still found by its type and listed among all skills, but it
        // is in no group. Priority 0 counts as normal.
        if (skill->priority < 0)
            continue;
        skills.normal.push_back(type);
        skills.byAttribute[skill->attribute].push_back(type);
        // A skill with several strategies is listed under each of them.
        for (StrategyType strategy : skill->strategies)
            skills.byStrategy[strategy].push_back(type);
    }
    m_tables->skills.replace(std::move(skills), table);
}

void ResConfigSer::loadArtifactConfig()
{
    const Table table("artifact_config.xml");
    Artifacts artifacts;
    for (ArtifactConfig* artifact : readList<ArtifactConfig>(table)) {
        const ArtifactType type = artifact->artifactType;
        artifacts.configs[type] = artifact;
        // Stands before the test for visibility, so hidden artifacts join their strategy groups
        // too.
        for (StrategyType strategy : artifact->strategies)
            artifacts.byStrategy[strategy].push_back(type);
        // Hidden artifacts go to the lottery list and skip the level and occasion groups.
        if (!artifact->visible) {
            artifacts.lottery.push_back(type);
            continue;
        }
        artifacts.visible.push_back(type);
        artifacts.byLevel[artifact->level].push_back(type);
        artifacts.byOccasion[artifact->occasion].push_back(type);
        if (artifact->dayChallenge)
            artifacts.dayChallengeByOccasion[artifact->occasion].push_back(type);
    }

    // Compares the number of visible artifacts of the top level with the number that bosses offer.
    // A difference is only logged and the load goes on. The count has to be taken before the move
    // below empties the local object.
    const std::size_t legendary = membersOf(artifacts.byLevel, ArtifactConfig::s_topLevel).size();
    const std::size_t ofBosses = membersOf(artifacts.byOccasion, ArtifactOccasion::boss).size();
    if (legendary != ofBosses)
        writeLog("artifact_config.xml: %zu artifacts are of level 4, but bosses offer %zu", legendary, ofBosses);
    m_tables->artifacts.replace(std::move(artifacts), table);
}

void ResConfigSer::loadArtifactRule() { m_tables->artifactRules = readList<ArtifactRule>(Table("artifact_rule.xml")); }

void ResConfigSer::loadPlayerRankConfig()
{
    m_tables->playerRanks = readMap(Table("player_rank_config.xml"), &PlayerRankConfig::rank);
}

void ResConfigSer::loadAttributeConfig()
{
    const Table table("attribute_config.xml");
    m_tables->attributes.replace(readMap(table, &AttributeConfig::attribute), table);
}

void ResConfigSer::loadStrategyConfig()
{
    const Table table("strategy_config.xml");
    m_tables->strategies.replace(readMap(table, &StrategyConfig::strategyType), table);
}

void ResConfigSer::loadExpRankConfig()
{
    // Each rank is built from the totalScore of the row before it, starting at 0, so the order of
    // the rows matters. readMap() does not fit here because it passes the row alone.
    int totalScore = 0;
    for (const TableRow& row : Table("exp_config.xml")) {
        auto* rank = make<ExpRankConfig>(row, totalScore);
        totalScore = rank->totalScore;
        m_tables->expRanks[rank->rank] = rank;
    }
}

void ResConfigSer::loadGuankiaEnemyHP()
{
    m_tables->guankiaEnemyHPs = readList<GuankiaEnemyHP>(Table("guankia_enemy_hp.xml"));
}

void ResConfigSer::loadDayChallengeDateInfo()
{
    m_tables->dayChallenges = readList<DayChallengeDateInfo>(Table("dc_guankia_infos.xml"));
}

void ResConfigSer::loadLoadingTips()
{
    const Table table("loading_tips.xml");
    std::vector<std::string> tips;
    for (const TableRow& row : table)
        tips.push_back(row.translated("loading_tips"));
    m_tables->loadingTips.replace(std::move(tips), table);
}

void ResConfigSer::loadMissionConfig() { m_tables->missions = readList<MissionConfig>(Table("player_mission.xml")); }

const EnemyConfig* ResConfigSer::getEnemyConfig(int id) const { return lookUp(m_tables->enemies, id); }

const EnemyChapterConfig* ResConfigSer::getEnemyChapterConfig(int id) const
{
    return lookUp(m_tables->enemyChapters, id);
}

const EnemyLoopConfig* ResConfigSer::getEnemyLoopConfig(int id) const { return lookUp(m_tables->enemyLoops, id); }

const EnemyBarrageConfig* ResConfigSer::getEnemyBarrageConfig(int id) const
{
    return lookUp(m_tables->enemyBarrages, id);
}

const BulletConfig* ResConfigSer::getBulletConfig(int id) const { return lookUp(m_tables->bullets, id); }

const std::vector<int>& ResConfigSer::getAllEnemyIds() const { return m_tables->allEnemyIds; }

const std::vector<int>& ResConfigSer::getEditableEnemyIds() const { return m_tables->editableEnemyIds; }

const std::vector<int>& ResConfigSer::getAllBulletIds() const { return m_tables->allBulletIds; }

// Counts distinct ids, so it can be smaller than the length of getAllEnemyIds() when a row repeats
// an id.
int ResConfigSer::getEnemyCount() const { return int(m_tables->enemies.size()); }

int ResConfigSer::getBulletCount() const { return int(m_tables->bullets.size()); }

// A change of language replaces the record, and the old one is held for one more change only, so
// fetch it anew rather than store it.
SkillConfig* ResConfigSer::getSkillConfig(SkillType type) const { return lookUp(m_tables->skills->configs, type); }

const std::vector<SkillType>& ResConfigSer::getAllSkillTypes() const { return m_tables->skills->all; }

const std::vector<SkillType>& ResConfigSer::getAllNormalSkillTypes() const { return m_tables->skills->normal; }

const std::vector<SkillType>& ResConfigSer::getSkillTypesWithStragety(StrategyType strategy) const
{
    return membersOf(m_tables->skills->byStrategy, strategy);
}

const std::vector<SkillType>& ResConfigSer::getSkillTypesWithAttribute(SkillAttribute attribute) const
{
    return membersOf(m_tables->skills->byAttribute, attribute);
}

ArtifactConfig* ResConfigSer::getArtifactConfig(ArtifactType type) const
{
    return lookUp(m_tables->artifacts->configs, type);
}

const std::vector<ArtifactType>& ResConfigSer::getArtifactTypesWithStragety(StrategyType strategy) const
{
    return membersOf(m_tables->artifacts->byStrategy, strategy);
}

// Joins the groups in the order of the given strategies without removing duplicates: an artifact
// of both ice and fire comes twice for {ice, fire}.
std::vector<ArtifactType> ResConfigSer::getArtifactTypesWithStragety(const std::vector<StrategyType>& strategies) const
{
    std::vector<ArtifactType> types;
    for (StrategyType strategy : strategies)
        std::ranges::copy(getArtifactTypesWithStragety(strategy), std::back_inserter(types));
    return types;
}

const std::vector<ArtifactType>& ResConfigSer::getVecLotteryArtifactTypes() const
{
    return m_tables->artifacts->lottery;
}

// Gives the visible artifacts only; the hidden ones come from getVecLotteryArtifactTypes().
const std::vector<ArtifactType>& ResConfigSer::getAllArtifactTypes() const { return m_tables->artifacts->visible; }

const std::vector<ArtifactType>& ResConfigSer::getArtifactTypesWithLevel(int level) const
{
    return membersOf(m_tables->artifacts->byLevel, level);
}

// For the day challenge the choice narrows to artifacts marked for it, so an occasion may have
// members in normal play and none here.
const std::vector<ArtifactType>& ResConfigSer::getArtifactTypesWithOccasion(ArtifactOccasion occasion,
                                                                            bool dayChallenge) const
{
    const Artifacts& artifacts = *m_tables->artifacts;
    return membersOf(dayChallenge ? artifacts.dayChallengeByOccasion : artifacts.byOccasion, occasion);
}

const ArtifactRule* ResConfigSer::getArtifactRule(int roomIndex) const
{
    // Rooms past the last rule use the last one: with 10 rules, index 25 becomes 9. Without rules
    // the index becomes -1, which gives null.
    return lookUp(m_tables->artifactRules, std::min(roomIndex, int(m_tables->artifactRules.size()) - 1));
}

AttributeConfig* ResConfigSer::getAttributeConfig(SkillAttribute attribute) const
{
    return lookUp(*m_tables->attributes, attribute);
}

// Goes by way of the skill's attribute, so null means that either the skill or its attribute has
// no record.
AttributeConfig* ResConfigSer::getAttributeConfig(SkillType skill) const
{
    const SkillConfig* config = getSkillConfig(skill);
    return config ? getAttributeConfig(config->attribute) : nullptr;
}

StrategyConfig* ResConfigSer::getStrategyConfig(StrategyType strategy) const
{
    return lookUp(*m_tables->strategies, strategy);
}

const PlayerRankConfig* ResConfigSer::getPlayerRankConfig(int rank) const
{
    return lookUp(m_tables->playerRanks, rank);
}

const ExpRankConfig* ResConfigSer::getExpRankConfig(int rank) const { return lookUp(m_tables->expRanks, rank); }

int ResConfigSer::getExpRankCount() const { return int(m_tables->expRanks.size()); }

const GuankiaEnemyHP* ResConfigSer::getGuankiaEnemyHP(int index) const
{
    return lookUp(m_tables->guankiaEnemyHPs, index);
}

const DayChallengeDateInfo* ResConfigSer::getControllDayChallengeDateInfo(int day) const
{
    // A clock that stands before the first challenge gives a negative day; the cycle runs backwards too.
    const int count = int(m_tables->dayChallenges.size());
    // With 7 rows, day 9 gives row 2. Day -1 leaves a remainder of -1, which becomes 6, the last
    // row. Day -7 becomes 7, which the second remainder brings back to 0. The test of count avoids
    // a remainder by zero.
    return count > 0 ? lookUp(m_tables->dayChallenges, (day % count + count) % count) : nullptr;
}

const MissionConfig* ResConfigSer::getMissionConfig(int index) const
{
    const MissionConfig* mission = lookUp(m_tables->missions, index);
    // A bad index is flagged here, but null is still returned, so the caller has to be ready for
    // it.
    expect(mission);
    return mission;
}

int ResConfigSer::getMissionCount() const { return int(m_tables->missions.size()); }

const std::vector<std::string>& ResConfigSer::getAllLoadingTips() const { return *m_tables->loadingTips; }

std::string ResConfigSer::getRandLoadingTips() const
{
    const std::vector<std::string>& tips = getAllLoadingTips();
    // Without tips the answer is an empty text, and no random index is drawn from an empty range.
    return tips.empty() ? "" : tips[RandUtil::randInt(0, int(tips.size()) - 1)];
}

std::string_view ResConfigSer::getAnimName(CharacterState state) { return animStateNames.nameOf(state); }

// A word that names no attribute counts as none.
SkillAttribute ResConfigSer::getSkillAttributeByName(std::string_view name)
{
    return attributeNames.find(name).value_or(SkillAttribute::none);
}

StrategyType ResConfigSer::getStrategyType(std::string_view name)
{
    return strategyTypeNames.find(name).value_or(StrategyType::general);
}

std::vector<StrategyType> ResConfigSer::getStrategyTypeList(std::string_view names)
{
    std::vector<StrategyType> strategies;
    // An unknown name is not dropped but becomes general, so a known and an unknown name joined by
    // "|" give two entries.
    for (const std::string& name : QzStringUtil::splitString(names, "|"))
        strategies.push_back(getStrategyType(name));
    return strategies;
}

// An attribute outside the five element pairs, such as none, belongs to the general strategy.
StrategyType ResConfigSer::getStrategyTypeWithAttribute(SkillAttribute attribute)
{
    for (const auto& [element, group] : elementGroups)
        if (element == attribute)
            return group;
    return StrategyType::general;
}

std::string ResConfigSer::getStrategyName(StrategyType strategy)
{
    std::string name(strategyTypeNames.nameOf(strategy));
    // The five element strategies get the Chinese word for element added. This happens before the
    // translation, so the text is looked up by the whole name and not by its parts.
    if (std::ranges::any_of(elementGroups, [&](const auto& entry) { return entry.second == strategy; }))
        name += "元素";
    return LanguageService::getText(name);
}

std::string ResConfigSer::getStrategyName(SkillAttribute attribute)
{
    // An attribute without an element group therefore shows the name of the general strategy.
    return getStrategyName(getStrategyTypeWithAttribute(attribute));
}
