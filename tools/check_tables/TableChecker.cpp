/*
 * Checks the game's tables against one another, the built assets and the ids in the code, and
 * returns the complaints as lines of text. checkTables opens a test stage, reads the assets, loads
 * the tables as the game does, and then lets a Checker go through them row by row. The Checker
 * builds the game's own record from a row and hands single cells to a Reference, which logs a
 * fault if the target is missing. Everything goes through the stage's log, so one fault does not
 * hide the next. Last, the tables are loaded in each language to draw out further complaints.
 */
#include "tools/check_tables/TableChecker.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/RCodeConfig.h"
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
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Home/Endless/BwMailManager.h"
#include "Classes/Main/GameConfig.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/PathDefine.h"
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/test/SilentMachine.h"
#include "engine/test/TestStage.h"
#include "tools/check_tables/BuiltAssets.h"
#include <algorithm>
#include <set>

namespace {

// The ids that the code asks for by number.
constexpr int enemiesOfCode[] = {1,   10,  20,  30,  40,  50,  60,  70,  80,  90,  100,
                                 101, 110, 120, 130, 150, 170, 180, 190, 501, 1000};
constexpr int barragesOfCode[] = {101, 102, 103, 157, 158, 193};
constexpr int mysteryEnemyId = 1000; // stands in for an enemy of any rank
constexpr int roomCount = 900;
// The maps 1 to 7 each need a normal and an elite room in each difficulty from 1 to 3, which makes
// 42 combinations to look for.
constexpr int deckMapCount = 7;
constexpr int difficultyCount = 3;

// The pictures that each element needs, with its word in them.
constexpr const char* elementPictures[] = {
    "skill_energy_%s.png",      "skill_ready_%s_1.png",   "rune_%s.png",   "rune_shadow_%s.png",
    "logo_rune_%s.png",         "skill_frame_%s_1_1.png", "%s_mist_1.png", "bomb_blast_ring_%s.png",
    "bomb_blast_circle_%s.png", "skill_buff_%s.png",
};

// The name of a translated column in each of the languages.
std::vector<std::string> languageColumns(const std::string& column)
{
    // Chinese stands in the column with the plain name, and other languages add their code:
    // "price" with the code "en" gives "price_en".
    std::vector<std::string> columns;
    for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos())
        columns.push_back(language.type == LanguageType::chinese ? column : column + "_" + language.code);
    return columns;
}

// Its words in square brackets, in any order.
std::set<std::string> placeholdersOf(const std::string& text)
{
    // The brackets stay part of the word: "[n] of [max]" gives "[n]" and "[max]". A word used
    // twice counts once, and a bracket that is never closed is ignored.
    std::set<std::string> placeholders;
    for (std::size_t open = text.find('['); open != text.npos; open = text.find('[', open + 1))
        if (const std::size_t close = text.find(']', open); close != text.npos)
            placeholders.insert(text.substr(open, close - open + 1));
    return placeholders;
}

// A cell that refers to something. Each function logs a fault unless that something is there.
class Reference {
public:
    // Keeps a reference to the row and a view of the column name, so it must not outlive either of
    // them.
    Reference(const BuiltAssets& assets, const TableRow& row, std::string_view column)
        : m_assets(assets), m_row(row), m_column(column)
    {
    }

    void toPicture(const std::string& name) const { to(m_assets.hasPicture(name), "picture", name); }
    // An empty name passes, since a row may go without a sound. Pictures and skeletons have no
    // such exception.
    void toSound(const std::string& name) const { to(name.empty() || m_assets.hasSound(name), "sound", name); }
    void toSkeleton(const std::string& name) const { to(m_assets.hasSkeleton(name), "skeleton", name); }
    // The state `none` asks for no animation. A skeleton that is missing passes here, because
    // toSkeleton reports it once and a further fault for each animation would only repeat it.
    void toAnimation(const std::string& skeleton, CharacterState state) const
    {
        const std::string name(ResConfigSer::getAnimName(state));
        if (state != CharacterState::none && m_assets.hasSkeleton(skeleton))
            to(m_assets.hasAnimation(skeleton, name), "animation", name + " in the skeleton " + skeleton);
    }
    // The lookups here return pointers, and a null pointer becomes the `false` that logs the
    // fault.
    void toEnemy(int id) const { to(m_config.getEnemyConfig(id), "enemy", id); }
    void toStep(int id) const { to(m_config.getEnemyLoopConfig(id), "step", id); }
    void toBarrage(int id) const { to(m_config.getEnemyBarrageConfig(id), "barrage", id); }
    void toBullet(int id) const { to(m_config.getBulletConfig(id), "bullet", id); }
    void toElement(SkillAttribute attribute) const
    {
        to(m_config.getAttributeConfig(attribute), "row for the element",
           std::string(attributeNames.nameOf(attribute)));
    }
    void toGroups(const std::vector<StrategyType>& groups) const
    {
        for (StrategyType group : groups)
            to(m_config.getStrategyConfig(group), "row for the group", std::string(strategyTypeNames.nameOf(group)));
    }

    void to(bool exists, const char* what, int id) const { to(exists, what, std::to_string(id)); }
    void to(bool exists, const char* what, const std::string& name) const
    {
        if (!exists)
            m_row.report(m_column, "there is no %s %s", what, name.c_str());
    }
    // The text is passed as an argument and not as the format, so a percent sign from a table cell
    // cannot be taken for a directive.
    void report(const std::string& fault) const { m_row.report(m_column, "%s", fault.c_str()); }

private:
    const ResConfigSer& m_config = *ResConfigSer::getInstance();
    const BuiltAssets& m_assets;
    const TableRow& m_row;
    std::string_view m_column;
};

// Whatever is wrong goes to the log, where the loaders' own complaints are too.
class Checker {
public:
    explicit Checker(const BuiltAssets& assets) : m_assets(assets) {}

    void checkReferences()
    {
        // Must be filled before the rows are checked, because checkTranslated looks the Chinese
        // texts up here.
        for (const TableRow& row : Table("language.xml"))
            m_translatedTexts.insert(row.text("cn"));

        // The column names the key that must be unique in the file, and a null pointer leaves that
        // test out. Where the last argument is null, the key is all that is tested.
        checkRows("enemy_config.xml", "monster_id", &Checker::checkEnemy);
        checkRows("enemy_chapter_config.xml", "chapter_id", &Checker::checkChapter);
        checkRows("enemy_loop_config.xml", "loop_id", &Checker::checkStep);
        checkRows("enemy_barrage_config.xml", "barrage_id", &Checker::checkBarrage);
        checkRows("bullet_config.xml", "bullet_id", &Checker::checkBullet);
        checkRows("skill_config.xml", "name", &Checker::checkSkill);
        checkRows("artifact_config.xml", "desc_name", &Checker::checkArtifact);
        checkRows("attribute_config.xml", "type", &Checker::checkElement);
        checkRows("strategy_config.xml", "name", &Checker::checkGroup);
        checkRows("exp_config.xml", "rank", &Checker::checkExpRank);
        checkRows("dc_guankia_infos.xml", nullptr, &Checker::checkDayChallenge);
        checkRows("player_mission.xml", nullptr, &Checker::checkMission);
        checkRows("player_skin_config.xml", "tag", &Checker::checkSkin);
        checkRows("skill_book_config.xml", "tag", &Checker::checkSkillBook);
        checkRows("nega_artifact_config.xml", "display_name", &Checker::checkCurse);
        checkRows("gemstone_config.xml", "id", &Checker::checkGemstone);
        checkRows("player_rank_config.xml", "rank", nullptr);
        checkRows("game_config.xml", "key", nullptr);
        checkRows("rcode_config.xml", "id", nullptr);
        // Read by its own loop because this table takes a second argument, which checkRows does
        // not pass on. Its rows get no test for repeated keys.
        for (const TableRow& row : Table(PathDefine::s_guankiaFile, "guankia"))
            checkRoom(row);
        checkPrices();
        checkSensitiveWords();

        // The rows have been compared up to here. What follows goes the other way and asks whether
        // the rows that the code counts on are there.
        checkRecordsOfCode();
        checkRoomsOfCode();
    }

private:
    Reference from(const TableRow& row, std::string_view column) const { return {m_assets, row, column}; }

    void checkRows(const char* file, const char* keyColumn, void (Checker::*check)(const TableRow&) const) const
    {
        std::set<std::string> keys;
        for (const TableRow& row : Table(file)) {
            // The insertion fails if the key is in the set already, so the later of two equal rows
            // is the one reported. The row is still checked below.
            if (keyColumn && !keys.insert(row.text(keyColumn)).second)
                row.report(keyColumn, "an earlier row has %s too", row.text(keyColumn).c_str());
            if (check)
                (this->*check)(row);
        }
    }

    void checkTranslated(const TableRow& row, std::string_view column) const
    {
        // The Chinese text itself is the key, so it must match a "cn" cell character for
        // character. One blank more or less makes it untranslated.
        from(row, column).to(m_translatedTexts.contains(row.text(column)), "row in language.xml for", row.text(column));
    }

    // `filled` is the Chinese text as the player gets it.
    static void checkPlaceholders(const TableRow& row, const std::string& column, const std::string& filled)
    {
        // Brackets still left in the filled text are those that no code replaces, and the player
        // would see them.
        for (const std::string& placeholder : placeholdersOf(filled))
            row.report(column, "nothing fills %s", placeholder.c_str());
        // Compares the raw cells, not the filled text, since the translations have not been
        // filled. If the Chinese text has "[n]" and a translation has "[N]", the translation is
        // reported. The Chinese column is compared with itself and passes.
        for (const std::string& translated : languageColumns(column))
            if (placeholdersOf(row.text(translated)) != placeholdersOf(row.text(column)))
                row.report(translated, "has other placeholders than the Chinese text");
    }

    void checkEnemy(const TableRow& row) const
    {
        // The record is made anew from the row by the game's own class, so the checks see the
        // values that the game would get and not just the text of the cells.
        const EnemyConfig& enemy = *make<EnemyConfig>(row);
        from(row, "anim_name").toSkeleton(enemy.animName);
        from(row, "default_anim").toAnimation(enemy.animName, enemy.defaultAnim);
        // Only the animation that follows is looked up, not the state it follows on.
        for (const auto& [state, next] : enemy.appendAnims)
            from(row, "anim_append").toAnimation(enemy.animName, next);
        for (const std::string& particle : enemy.particles)
            from(row, "particle").toPicture("enemy_particle_" + particle + ".png");
        from(row, "attack_sound").toSound(enemy.attackSoundFile);
        // The sound's file name is built from the display name, so renaming such an enemy means
        // renaming its sound as well.
        if (enemy.defaultAnim == CharacterState::pose)
            from(row, "display_name").toSound("pose_" + enemy.displayName + ".mp3");
        checkTranslated(row, "display_name");
        checkFamilyFitsSkeleton(row, enemy);

        // An enemy needs a row in the chapter table for each chapter from 1 to the last, even for
        // chapters in which no room uses it.
        for (int chapter = 1; chapter <= EnemyChapterConfig::s_chapterCount; ++chapter) {
            const int id = EnemyChapterConfig::idOf(enemy.monsterId, chapter);
            from(row, "monster_id").to(m_config.getEnemyChapterConfig(id), "chapter row", id);
        }
    }

    // A row that is copied under a new name keeps the skeleton, but not what the old family knew about it.
    void checkFamilyFitsSkeleton(const TableRow& row, const EnemyConfig& enemy) const
    {
        // These traits depend on how a skeleton is drawn, so enemies that share one must agree on
        // them. The view makes the bone's name compare by its text.
        const auto makeOf = [](const EnemyTraits& traits) {
            return std::tuple(traits.drawnLookingRight, traits.turnsOnlyToRush, std::string_view(traits.breedBone));
        };
        // Plain traits claim nothing about a skeleton, so only enemies with special ones set a
        // demand. If A is drawn looking right and B shares its skeleton with plain traits, B is
        // reported and A is not. An enemy compared with itself always agrees.
        for (int id : m_config.getAllEnemyIds()) {
            const EnemyConfig& other = *m_config.getEnemyConfig(id);
            if (other.animName == enemy.animName && makeOf(other.traits) != makeOf({}) &&
                makeOf(other.traits) != makeOf(enemy.traits))
                row.report("name", "the skeleton %s needs the traits of the family %s (see EnemyConfig.cpp)",
                           enemy.animName.c_str(), other.name.c_str());
        }
    }

    void checkChapter(const TableRow& row) const
    {
        const EnemyChapterConfig& chapter = *make<EnemyChapterConfig>(row);
        // The last digit is dropped to get the enemy: chapter row 1203 belongs to enemy 120.
        const int enemyId = chapter.chapterId / 10;
        from(row, "chapter_id").toEnemy(enemyId);

        checkSteps(from(row, "once_loop"), chapter.onceLoopIds, enemyId);
        // The columns in this list are cut into groups of alternative step lists, and each list is
        // checked by itself. "once_loop" is one plain list, so it is handled above and is not
        // asked for endless movers.
        std::vector<const char*> loopColumns = {"manual_loop", "dead_loop"};
        std::ranges::copy(EnemyChapterConfig::s_normalLoopColumns, std::back_inserter(loopColumns));
        for (const char* column : loopColumns)
            for (const EnemyChapterLoop& group : cutChapterLoops(row, column))
                for (const std::vector<int>& steps : group.alternatives) {
                    checkSteps(from(row, column), steps, enemyId);
                    checkMoversEnd(row, column, steps);
                }

        // "1_<loops>..." draws among them; "2_<distance>_<near loops>_<far loops>" goes by the mage's distance.
        const std::vector<std::string> transition = row.texts("normal_loop_transition", "_");
        // Both forms end up as one list of loop numbers joined by commas: "2_300_1,2_3" gives
        // "1,2,3". An unknown form is reported and leaves the list empty.
        std::string loops;
        if (transition.size() >= 2 && transition[0] == "1")
            loops = transition[1];
        else if (transition.size() == 4 && transition[0] == "2")
            loops = transition[2] + "," + transition[3];
        else if (!transition.empty())
            row.report("normal_loop_transition", "is of no known form");
        // Loop numbers count from 1, so with three normal loops 3 is the last good one and 0 is a
        // fault.
        for (int loop : QzStringUtil::cutStringToVectorInt(loops, ","))
            from(row, "normal_loop_transition").to(loop >= 1 && loop <= std::ssize(chapter.normalLoops), "loop", loop);

        // The same id means an enemy or a barrage depending on the trigger's type, so the type
        // must be asked first.
        if (chapter.dieTriggerType == DieTriggerType::enemies)
            from(row, "trigger_on_die").toEnemy(chapter.dieTriggerId);
        if (chapter.dieTriggerType == DieTriggerType::barrage)
            from(row, "trigger_on_die").toBarrage(chapter.dieTriggerId);
    }

    void checkSteps(const Reference& cell, const std::vector<int>& stepIds, int enemyId) const
    {
        const EnemyConfig* enemy = m_config.getEnemyConfig(enemyId);
        for (int id : stepIds) {
            cell.toStep(id);
            const EnemyLoopConfig* step = m_config.getEnemyLoopConfig(id);
            // Neither case needs a second fault: toStep has just reported a missing step, and
            // checkChapter reports the missing enemy.
            if (!step || !enemy)
                continue;
            // An animation belongs to the skeleton of the enemy and not to the step. The same step
            // can therefore be right for one enemy and a fault for another, and has to be checked
            // for each enemy that uses it.
            cell.toAnimation(enemy->animName, step->actionAnim);
            cell.toAnimation(enemy->animName, step->appendAnim);
            for (CharacterState state : step->actionSpecAnims)
                cell.toAnimation(enemy->animName, state);
            if (!canDo(*enemy, *step))
                cell.report("enemy " + std::to_string(enemyId) + " of the family " + enemy->name + " cannot do step " +
                            std::to_string(id) + " (see EnemyConfig.cpp)");
        }
    }

    // Two kinds of step need support from the enemy's family: an attack from high in the air needs
    // its high jump, and a unique attack must be known to BaseEnemy under that sub-type. Other
    // kinds pass for each enemy.
    static bool canDo(const EnemyConfig& enemy, const EnemyLoopConfig& step)
    {
        if (step.actionType == EnemyActionType::attackFromHighAir)
            return enemy.traits.highJump.has_value();
        return step.actionType != EnemyActionType::uniqueAttack ||
               BaseEnemy::hasUniqueAttack(enemy, step.actionSubType);
    }

    // A mover that nothing stops would be added again by each pass, and the enemy would get faster and faster.
    void checkMoversEnd(const TableRow& row, std::string_view column, const std::vector<int>& stepIds) const
    {
        using enum EnemyActionType;
        // These moves are a fault in each column that is checked. Those of the second list are
        // ended by the normal loops, so they are a fault only in "manual_loop".
        static constexpr EnemyActionType endless[] = {postWall, move45, horAndVer};
        static constexpr EnemyActionType stoppedByNormalLoops[] = {faceMoveToPlayer, followPlayer, wander,
                                                                   jumpFollowPlayer};
        for (int id : stepIds) {
            const EnemyLoopConfig* step = m_config.getEnemyLoopConfig(id);
            // A step that does not exist is passed over, as checkSteps has reported it already.
            if (step && (std::ranges::count(endless, step->actionType) ||
                         (column == "manual_loop" && std::ranges::count(stoppedByNormalLoops, step->actionType))))
                row.report(column, "nothing here ends the move of step %d", id);
        }
    }

    void checkStep(const TableRow& row) const
    {
        using enum EnemyActionType;
        const EnemyLoopConfig& step = *make<EnemyLoopConfig>(row);
        // The test is a range, so it relies on `wait` being the first kind in the enum and
        // `jumpFollowPlayer` the last. A kind added after it is reported until this line is
        // changed.
        from(row, "action_type")
            .to(step.actionType >= wait && step.actionType <= jumpFollowPlayer, "kind of step", int(step.actionType));
        // A barrage step must name its barrage, so an id of 0 is looked up there too. For other
        // kinds 0 means that there is none, and an id other than 0 must exist.
        if (step.actionType == barrage || step.barrageId != 0)
            from(row, "barrage_id").toBarrage(step.barrageId);
        // The first number of "action_data" is an enemy only for these two kinds. For others it is
        // not looked up.
        if (step.actionType == createEnemys || step.actionType == createEnemyWithPoint)
            from(row, "action_data").toEnemy(step.firstData);
        from(row, "sound_file").toSound(step.soundFile);
    }

    void checkBarrage(const TableRow& row) const
    {
        const EnemyBarrageConfig& barrage = *make<EnemyBarrageConfig>(row);
        from(row, "bullet_id").toBullet(barrage.bulletId);
        // One group serves all waves, otherwise each wave needs its own. For 3 waves, 1 or 3
        // groups are right and more do no harm, but 2 are a fault.
        if (barrage.scatters.size() != 1 && std::ssize(barrage.scatters) < barrage.waveCount)
            row.report("scatter_count", "needs one group, or one for each wave");
    }

    void checkBullet(const TableRow& row) const
    {
        const BulletConfig& bullet = *make<BulletConfig>(row);
        // A count of 0 still needs the first picture. With image 12 and 3 frames, bullet_12_1.png
        // to bullet_12_3.png are looked up. A missing first picture is blamed on the image id, and
        // a missing later one on the number of frames.
        for (int frame = 1; frame <= std::max(bullet.frameCount, 1); ++frame)
            from(row, frame == 1 ? "image_id" : "frames")
                .toPicture(QzStringUtil::format("bullet_%d_%d.png", bullet.imageId, frame));
        // This name is made from the bullet's id, while the frames above go by its image id.
        // Bullets that share an image do not share this picture.
        if (bullet.shadowEnable)
            from(row, "shadow_enable").toPicture(QzStringUtil::format("bullet_%d_1.png", bullet.bulletId));
        if (bullet.splitType != BulletSplitType::none)
            from(row, "split").toBarrage(bullet.splitBarrageId);
        // Only this blast needs the row of the element, so other bullets may have an attribute
        // without one.
        if (bullet.blastType == BulletBlastType::elementMist)
            from(row, "attribute").toElement(bullet.attribute);
    }

    void checkSkill(const TableRow& row) const
    {
        const SkillConfig& skill = *make<SkillConfig>(row);
        from(row, "name").toPicture(skill.name + ".png");
        from(row, "attribute").toElement(skill.attribute);
        from(row, "strategy").toGroups(skill.strategies);
    }

    void checkArtifact(const TableRow& row) const
    {
        const ArtifactConfig& artifact = *make<ArtifactConfig>(row);
        from(row, "name").toPicture(artifact.name + ".png");
        from(row, "strategy").toGroups(artifact.strategies);
        // The game's own function fills the text, so a placeholder that it does not know stays in
        // and is reported.
        checkPlaceholders(row, "description", adjustArtifactDescription(artifact, row.text("description")));
    }

    void checkElement(const TableRow& row) const
    {
        // The element's word takes the place of "%s": "rune_%s.png" with the word "fire" asks for
        // rune_fire.png.
        for (const char* picture : elementPictures)
            from(row, "file_string").toPicture(QzStringUtil::replaceString(picture, "%s", row.text("file_string")));
    }

    void checkGroup(const TableRow& row) const
    {
        from(row, "tag").toPicture("skillpage_tag_" + row.text("tag") + ".png");
        from(row, "tag").toPicture(row.text("tag") + "_mist_1.png");
        // "[n]" is taken out because the game fills it. Any other placeholder is left and gets
        // reported.
        checkPlaceholders(row, "buff_description",
                          QzStringUtil::replaceString(row.text("buff_description"), "[n]", ""));
    }

    void checkExpRank(const TableRow& row) const
    {
        const ExpRankConfig& rank = *make<ExpRankConfig>(row, 0);
        // The rank must equal the place of its row: a rank of 4 in the third row is a fault, which
        // finds gaps as well as rows out of order.
        if (rank.rank != row.getNumber())
            row.report("rank", "must be %d: ranks count from 1 without gaps", row.getNumber());
        const Reference reward = from(row, "reward_name");
        // The reward's type decides in which table its name must be found. Other types of reward
        // refer to no row.
        if (rank.rewardType == ExpRankRewardType::skill)
            reward.to(m_config.getSkillConfig(rank.rewardSkillType), "row for the skill", row.text("reward_name"));
        if (rank.rewardType == ExpRankRewardType::artifact)
            reward.to(m_config.getArtifactConfig(rank.rewardArtifactType), "row for the artifact",
                      row.text("reward_name"));
    }

    void checkDayChallenge(const TableRow& row) const
    {
        const DayChallengeDateInfo& day = *make<DayChallengeDateInfo>(row);
        const Reference bosses = from(row, "enemy_ids");
        for (int id : day.enemyIds) {
            bosses.toEnemy(id);
            // The picture's name needs the enemy's record, so this part is left out for an unknown
            // id, which toEnemy has reported. Being an enemy is not enough for the day's
            // challenge: there must also be a room with it as the boss.
            if (const EnemyConfig* boss = m_config.getEnemyConfig(id)) {
                bosses.to(hasBossRoom(id), "room for the boss", id);
                bosses.toPicture("calendar_boss_" + boss->name + ".png");
            }
        }
        for (int mapId : day.maps)
            from(row, "maps").to(MapInfoSer::hasMap(mapId), "map", mapId);
    }

    void checkMission(const TableRow& row) const
    {
        from(row, "icon").toPicture(make<MissionConfig>(row)->iconFrameName);
        checkTranslated(row, "description");
    }

    void checkSkin(const TableRow& row) const
    {
        const PlayerSkinInfo& skin = *make<PlayerSkinInfo>(row);
        from(row, "tag").toPicture(skin.getImageFileName());
        from(row, "tag").toSkeleton(skin.getAtlasName());
    }

    void checkSkillBook(const TableRow& row) const
    {
        const PlayerSkillBookInfo& book = *make<PlayerSkillBookInfo>(row);
        from(row, "tag").toPicture(book.getImageFileName());
        from(row, "strategy").toGroups({book.getStrategyType()});
    }

    void checkCurse(const TableRow& row) const
    {
        const NegativeArtifactConfig& curse = *make<NegativeArtifactConfig>(row);
        // A curse works through code that is found by its display name. A row without such code
        // could be drawn but would do nothing.
        from(row, "display_name")
            .to(NegativeArtifactFunction::hasEffect(curse.displayName), "effect", curse.displayName);
        from(row, "display_name").toPicture(curse.getImageFileName());
        // Filled at the highest rank, which stands for the lower ones too.
        checkPlaceholders(row, "description", curse.getDescription(curse.maxRank));
        // The limit goes by the place of the row in the table, so it is the rows at the end that
        // are reported when there are too many.
        if (row.getNumber() > NegaArtiPlayerHoldingMgr::s_maxSavedKinds)
            row.report("id", "only %d kinds of curse can be saved", NegaArtiPlayerHoldingMgr::s_maxSavedKinds);
    }

    void checkGemstone(const TableRow& row) const
    {
        from(row, "image").toPicture(make<GSGemstoneConfig>(row)->getImageFileName());
    }

    void checkRoom(const TableRow& row) const
    {
        const GuankiaInfo& room = *make<GuankiaInfo>(readGuankia(row));
        for (const GuankiaEntry& entry : room.enemies) {
            from(row, "enemies").to(room.isOnGrid(entry), "row of cells", entry.row);
            const EnemyConfig* enemy = m_config.getEnemyConfig(entry.id);
            // The room states the kind of each enemy beside its id, and the two must agree. The
            // mystery enemy is exempt because it can take the place of any kind.
            if (enemy && entry.id != mysteryEnemyId && enemy->type != entry.enemyType())
                row.report("enemies", "enemy %d is not of kind %d", entry.id, entry.kind);
        }
        for (const GuankiaEntry& entry : room.obstacles) {
            from(row, "obstacles").to(room.isOnGrid(entry), "row of cells", entry.row);
            // The map goes into the picture's name for some obstacles, so the same obstacle can be
            // right on one map and lack its picture on another.
            from(row, "obstacles").toPicture(pictureOfObstacle(entry, room.mapId));
        }
    }

    static std::string pictureOfObstacle(const GuankiaEntry& obstacle, int mapId)
    {
        // Normal and sunken bricks are drawn for each map, so brick 5 on map 3 needs
        // map3_brick_normal_5.png. Thorns look the same everywhere and carry no map. The last kind
        // leaves the switch, so the function has a return on each path.
        switch (obstacle.obstacleType()) {
        case ObstacleType::normal:
            return QzStringUtil::format("map%d_brick_normal_%d.png", mapId, obstacle.id);
        case ObstacleType::sunken:
            return QzStringUtil::format("map%d_brick_sunken_%d.png", mapId, obstacle.id);
        case ObstacleType::thorn:
            return QzStringUtil::format("map_brick_thorn_%d.png", obstacle.id);
        case ObstacleType::dynamicThorn:
            break;
        }
        return QzStringUtil::format("map_brick_dynamic_thorn_%d.png", obstacle.id);
    }

    // Prices are looked up backwards too, so no text may stand twice in a column.
    static void checkPrices()
    {
        const char* file = "currency_config.xml";
        std::vector<std::string> columns = languageColumns("price");
        columns.push_back("dollar");
        // One set for each column, because the same text may well stand in two currencies. Only a
        // repeat within one column makes the way back from price to row unclear.
        TextMap<std::set<std::string>> prices;
        for (const TableRow& row : Table(file))
            for (const std::string& column : columns) {
                const std::string& price = row.text(column);
                if (price.empty())
                    row.report(column, "has no price");
                else if (!prices[column].insert(price).second)
                    row.report(column, "an earlier row has %s too", price.c_str());
            }
        // Compared as text and not as a number, so the table must write the dollar price exactly
        // as the product list in the code does.
        for (const IAPProduct& product : IAPResultFunctions::getProducts())
            needs(prices["dollar"].contains(product.dollars), file, std::string("the price ") + product.dollars);
    }

    // The list is cut at its commas and nowhere else: a word with a blank or a line end at it would never match.
    static void checkSensitiveWords()
    {
        const char* file = "sensitive_words.txt";
        const std::string words = files::readText(file);
        // The whole text is searched, so a blank inside a word is a fault as well. A byte order
        // mark would become part of the first word. An editor that adds a line end to the file is
        // enough to fail this.
        needs(!words.empty() && words.find_first_of(" \t\r\n") == words.npos && !words.starts_with("\uFEFF"), file,
              "words joined by commas alone");
    }

    bool hasBossRoom(int bossId) const
    {
        // The search gives an id whether or not it found a fitting room, so the room is asked
        // again which boss it has. No room, or one with another boss, counts as none.
        const GuankiaInfo* room = m_rooms.getGuankiaInfo(m_rooms.getRandGuankiaIDWithBossID(bossId));
        return room && room->getBossEnemyIDIfExisted() == bossId;
    }

    // For what is missing altogether there is no row to blame, so the line names the file instead.
    static void needs(bool exists, const char* file, const std::string& what)
    {
        if (!exists)
            writeLog("%s: the game needs %s", file, what.c_str());
    }

    void checkRecordsOfCode() const
    {
        for (int id : enemiesOfCode)
            needs(m_config.getEnemyConfig(id), "enemy_config.xml", "enemy " + std::to_string(id));
        for (int id : barragesOfCode)
            needs(m_config.getEnemyBarrageConfig(id), "enemy_barrage_config.xml", "barrage " + std::to_string(id));
        for (int id : BulletId::all)
            needs(m_config.getBulletConfig(id), "bullet_config.xml", "bullet " + std::to_string(id));
        // Goes through the names in the code, so a skill that was added there but has no row in
        // the table is reported.
        for (const auto& [name, skill] : skillTypeNames.words)
            needs(m_config.getSkillConfig(skill), "skill_config.xml", "the skill " + std::string(name));
        // An artifact is needed on each level from 1 to the top, or a draw on that level would
        // find nothing.
        for (int level = 1; level <= ArtifactConfig::s_topLevel; ++level)
            needs(!m_config.getArtifactTypesWithLevel(level).empty(), "artifact_config.xml",
                  "level " + std::to_string(level));
        // Index 0 is the first row, so these two only ask that the tables are not empty.
        needs(m_config.getArtifactRule(0), "artifact_rule.xml", "a row");
        needs(m_config.getControllDayChallengeDateInfo(0), "dc_guankia_infos.xml", "a row");
        needs(PlayerSkinInfoSer::getInstance()->getXmasSkinInfo(), "player_skin_config.xml", "the skin xmas");
    }

    void checkRoomsOfCode() const
    {
        const char* file = PathDefine::s_guankiaFile;
        needs(m_rooms.getGuankiaCount() >= roomCount, file, std::to_string(roomCount) + " rooms");
        for (int bossId : CommonGuankiaID::createAllBossIDs())
            needs(hasBossRoom(bossId), file, "a room for the boss " + std::to_string(bossId));

        // The code goes to these rooms by their ids, so each must be there and be of the right
        // type. Moving rows about in the table can break this without any other fault.
        const std::pair<int, GuankiaType> fixedRooms[] = {
            {CommonGuankiaID::s_firstBossGuankiaID, GuankiaType::boss},
            {CommonGuankiaID::s_finalBossGuankiaID, GuankiaType::boss},
            {CommonGuankiaID::s_finishGuankiaID, GuankiaType::finish},
            {CommonGuankiaID::s_bonfireGuankiaID, GuankiaType::bar},
            {CommonGuankiaID::s_lobbyGuankiaID, GuankiaType::lobby},
        };
        for (const auto& [id, type] : fixedRooms) {
            const GuankiaInfo* room = m_rooms.getGuankiaInfo(id);
            // The pointer is tested first, since an id without a room gives null. Both cases are
            // reported by the same line.
            needs(room && room->type == type, file, QzStringUtil::format("room %d to be of type %d", id, int(type)));
        }

        for (int map = 1; map <= deckMapCount; ++map)
            for (int difficulty = 1; difficulty <= difficultyCount; ++difficulty)
                for (GuankiaType type : {GuankiaType::normal, GuankiaType::elite})
                    needs(!m_rooms.getGunkiaInnfosWithCondition(map, difficulty, type, false).empty(), file,
                          QzStringUtil::format("a room of map %d, difficulty %d, type %d", map, difficulty, int(type)));
    }

    // The tables are taken as constant, so no check can change what a later one reads. They must
    // have been loaded before checkReferences runs.
    const ResConfigSer& m_config = *ResConfigSer::getInstance();
    const GuankiaInfoSer& m_rooms = *GuankiaInfoSer::getInstance();
    // Belongs to the caller and must live as long as the Checker.
    const BuiltAssets& m_assets;
    std::set<std::string> m_translatedTexts;
};

void loadAsTheGameDoes()
{
    // Comes first so that the texts loaded after it are the Chinese ones, with which the checks
    // compare.
    LanguageService::getInstance()->setCurrentLanguageType(LanguageType::chinese);
    LanguageService::getInstance()->load();
    // Calls whose answer is dropped, here and below, are made so that the table is read now. Its
    // complaints then reach the log even if no check asks for it.
    ResConfigSer::getInstance();
    GemstoneSystem::init();
    NegativeArtifactSystem::init();
    PlayerSkillBookInfoSer::getInstance();
    PlayerSkinInfoSer::getInstance();
    GuankiaInfoSer::getInstance()->load();
    GameConfig::getInstance()->load();
    BwMailManager::getInstance();
    RCodeConfig::getInstance();
}

void loadInEveryLanguage()
{
    LanguageService& languages = *LanguageService::getInstance();
    for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos()) {
        languages.setCurrentLanguageType(language.type);
        // Makes the texts be read again in the language just set, so faults in a translated column
        // come up too. The last language stays set, so this must run after the checks that fill in
        // Chinese text.
        languages.onLanguageChanged();
        for (const TableRow& row : Table("player_mission.xml")) // the game reads it at its start only
            make<MissionConfig>(row);
    }
}

// A row is read several times, and says the same each time.
std::vector<std::string> distinctLines(std::string_view log)
{
    std::vector<std::string> lines;
    // Starts with the empty line, so that blank lines are dropped like repeated ones. The lines a,
    // b, a come out as a, b, in the order of their first appearance.
    std::set<std::string> seen{""};
    for (const std::string& line : QzStringUtil::splitString(log, "\n"))
        if (seen.insert(line).second)
            lines.push_back(line);
    return lines;
}

} // namespace

std::vector<std::string> checkTables(const std::string& resFolder, const std::string& builtFolder)
{
    // Must come first and live to the end: the assets are loaded on it, and its log collects the
    // faults.
    TestStage stage({.assetFolder = resFolder + "/"});
    // The checks ask for names only, so the pixels of the atlases need not be unpacked.
    stage.silent().graphics.unpacksAtlases = false;
    const BuiltAssets assets(builtFolder);
    // Reading the built assets has left the search path on one of their folders, so it must be set
    // to the tables after that and before they are loaded.
    files::setSearchPaths({"xml"});
    loadAsTheGameDoes();
    Checker(assets).checkReferences();
    loadInEveryLanguage();
    // Copies the lines out of the log before the stage and its log go away. An empty list means
    // that no fault was logged.
    return distinctLines(stage.log());
}
