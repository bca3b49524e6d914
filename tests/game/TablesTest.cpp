/*
 * Checks how the game's tables turn into records: units, defaults, separators, bad cells, and what
 * a change of language does to records that are already loaded. A typical test sets up a
 * TableStage, writes small tables into it, and only then asks ResConfigSer or another service,
 * because the first request loads them. The records are compared with the cells, and the stage's
 * log with the complaints expected for bad ones. Tests of the language and the shop load a second
 * time, and fetch their records again afterwards. The tests of plain functions need no stage.
 */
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
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Numerical/EnemyNumericalManager.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "tests/support/GameStage.h"
#include "tests/support/TableStage.h"
#include <gmock/gmock.h>
#include <numbers>

using namespace testing;

namespace {

// Has float precision, since laserAngle is compared with pi / 2 exactly and not within a
// tolerance.
constexpr float pi = std::numbers::pi_v<float>;

// The first call in a test also loads the tables, so files have to be written before it. Some
// tests call it for that effect alone.
ResConfigSer& config() { return *ResConfigSer::getInstance(); }

// Writes no table at all. A look-up of a record then gives nullptr, a text is empty and a list has
// no elements, so callers must be ready for each of these.
TEST(Tables, MissingTablesAreNamedAndEveryLookUpFindsNothing)
{
    TableStage test;
    EXPECT_EQ(config().getEnemyConfig(10), nullptr);
    EXPECT_EQ(config().getAttributeConfig(SkillType::fireOrb), nullptr);
    EXPECT_EQ(config().getArtifactRule(0), nullptr);
    EXPECT_EQ(config().getControllDayChallengeDateInfo(3), nullptr);
    EXPECT_EQ(config().getMissionConfig(0), nullptr);
    EXPECT_EQ(config().getRandLoadingTips(), "");
    EXPECT_THAT(config().getSkillTypesWithStragety(StrategyType::ring), IsEmpty());
    EXPECT_EQ(PlayerSkinInfoSer::getInstance()->getXmasSkinInfo(), nullptr);
    EXPECT_THAT(test.log(), HasSubstr("enemy_config.xml: the table is missing"));
}

TEST(Tables, ACutOffTableKeepsTheRowsBeforeTheCut)
{
    TableStage test;
    test.writeFile("bullet_config.xml", "<root>\n<row bullet_id='1' hurt='50'/>\n<row bullet_id='2' hu");
    EXPECT_EQ(config().getBulletConfig(1)->hurt, 50);
    EXPECT_THAT(test.log(), HasSubstr("bullet_config.xml, line 3"));
}

// Guards against look-ups that create an entry for a missing key, as operator[] of a std::map
// does. Such a look-up would make the tables grow with each unknown id.
TEST(Tables, LookUpsOfWhatIsAbsentStoreNothing)
{
    GameStage test;
    // Loads the tables now, so that their allocations do not fall into the counted part.
    config();
    // The result is dropped: this call only starts the count that the second call reads.
    test.countAllocations();
    // The absent ids and levels differ in each round, so an entry stored for a missing key would
    // show up as a new allocation each time. ASSERT stops at the first failure instead of
    // repeating it a thousand times.
    for (int i = 0; i < 1000; ++i) {
        ASSERT_TRUE(config().getEnemyConfig(10) && config().getSkillConfig(SkillType::blizzard));
        ASSERT_FALSE(config().getBulletConfig(100000 + i));
        ASSERT_TRUE(config().getArtifactTypesWithLevel(5 + i).empty());
    }
    EXPECT_EQ(test.countAllocations(), 0);
}

TEST(Tables, WordsAndTheirValues)
{
    TableStage test;
    using enum StrategyType;
    EXPECT_EQ(ResConfigSer::getSkillAttributeByName("木"), SkillAttribute::poison);
    // Words must match exactly; the space at the end is enough to miss.
    EXPECT_EQ(ResConfigSer::getSkillAttributeByName("fire "), SkillAttribute::none);
    EXPECT_EQ(ResConfigSer::getAnimName(CharacterState::none), "-");
    EXPECT_EQ(ResConfigSer::getAnimName(CharacterState(14)), "attack-ing");
    EXPECT_EQ(ResConfigSer::getAnimName(CharacterState(32)), "");
    // An empty piece and an unknown one both count as general instead of being dropped, so four
    // pieces give four entries.
    EXPECT_THAT(ResConfigSer::getStrategyTypeList("飞弹||环|?"), ElementsAre(missile, general, ring, general));
    EXPECT_EQ(ResConfigSer::getStrategyName(general), "通用");
    EXPECT_EQ(ResConfigSer::getStrategyName(element), "元素");
    EXPECT_EQ(ResConfigSer::getStrategyName(SkillAttribute::thunder), "雷元素");
    // Wind has no strategy name of its own here and gets the general one, unlike thunder.
    EXPECT_EQ(ResConfigSer::getStrategyName(SkillAttribute::wind), "通用");
}

TEST(EnemyTable, ReadsCellsWithAllTheirCorners)
{
    TableStage test;
    test.writeTable(
        "enemy_config.xml",
        {"monster_id='7' name='replaced' edit_able='0'",
         "monster_id='07' type='2' name='egg' anim_name='egg-2' hp='0.3' pose_sound_delay='12.9' ground='' "
         "shoot_able='false'"
         " soft='0_1' color='256,257,0,9' rere_anim='stay,run' anim_append='appear-stay' anim_delay='attack-0.3#jump-2'"
         " attack_sound='boss' normal_repel='2' physics_width_ratio='0.8' physics_height_ratio='0.5' edit_able=''",
         "monster_id='8' type='3' anim_name='egg-2' color='1,2' soft='' default_anim='dance'"});

    const EnemyConfig& egg = *config().getEnemyConfig(7);
    EXPECT_EQ(egg.name, "egg");
    EXPECT_EQ(egg.hp, 15);
    // The fraction of 12.9 is dropped before the division: 12 / 60 is 0.2, while 12.9 / 60 would
    // be 0.215.
    EXPECT_FLOAT_EQ(egg.poseSoundDelay, 0.2f);
    // An empty ground cell means yes, and so does a number other than 0 or 1, such as
    // normal_repel='2'.
    EXPECT_TRUE(egg.ground && egg.repelEnabled && egg.isSkeletonExisted());
    // Neither 'false' nor '0_1' counts as yes.
    EXPECT_FALSE(egg.shootAble || egg.soft);
    // The parts are cut to a byte, so 256 becomes 0 and 257 becomes 1, and the fourth number is
    // ignored.
    EXPECT_EQ(egg.getRandColor(), (Color3B{0, 1, 0}));
    EXPECT_THAT(egg.rereAnims, ElementsAre(CharacterState::stay, CharacterState::run));
    EXPECT_THAT(egg.appendAnims, ElementsAre(Pair(CharacterState::appear, CharacterState::stay)));
    EXPECT_THAT(egg.animDelays, ElementsAre(Pair(CharacterState::attack, 0.3f), Pair(CharacterState::jump, 2)));
    EXPECT_EQ(egg.attackSoundFile, "普攻_boss.mp3");
    EXPECT_EQ(egg.physicsSizeRatio, Size(0.8f, 0.5f));
    // Two records are left from three rows, but the list of all ids keeps one entry per row, hence
    // the 7 twice. The editable list has 7 once, because the first row says edit_able='0'; an
    // empty or absent cell leaves an enemy editable.
    EXPECT_EQ(config().getEnemyCount(), 2);
    EXPECT_THAT(config().getAllEnemyIds(), ElementsAre(7, 7, 8));
    EXPECT_THAT(config().getEditableEnemyIds(), ElementsAre(7, 8));

    const EnemyConfig& broken = *config().getEnemyConfig(8);
    // The anim_name is the same as that of enemy 7, which has a skeleton, so this column alone
    // does not decide the answer.
    EXPECT_FALSE(broken.isSkeletonExisted());
    // Two numbers do not make a colour, so it falls back to white.
    EXPECT_EQ(broken.getRandColor(), (Color3B{255, 255, 255}));
    // An unknown animation gives none and a line in the log; the rest of the row is still read.
    EXPECT_EQ(broken.defaultAnim, CharacterState::none);
    EXPECT_THAT(test.log(),
                HasSubstr(R"(enemy_config.xml, row 3 (line 4), "default_anim": no animation is called "dance")"));
}

TEST(EnemyTable, OnlyThePlainCherryOfTwoStoresTurnsPurple)
{
    TableStage test;
    // The traits must be set before the adjustment, which has only this record and the channel to
    // go by. The list is returned as a copy.
    const auto particlesOf = [](EnemyType type, const char* channel) {
        EnemyConfig& cherry = *make<EnemyConfig>();
        cherry.traits = EnemyTraits::of("cherry", type);
        checkAdjustEnemyParticle(cherry, channel);
        return cherry.particles;
    };
    EXPECT_THAT(particlesOf(EnemyType::normal, "hask"), ElementsAre("purple3"));
    EXPECT_THAT(particlesOf(EnemyType::elite, "hask"), IsEmpty());
    EXPECT_THAT(particlesOf(EnemyType::normal, ""), IsEmpty());
}

TEST(ChapterTable, ReadsLoopsTriggersAndRates)
{
    // In a loop cell "_" separates loops, "|" groups and "#" steps, and "(2~3)" gives the range of
    // repeats. In the dead_loop of chapter 103 the piece "(1~2)" and the empty one have no steps
    // and are dropped, "4(" keeps the default repeats, and "5(7)" means 7 to 7.
    TableStage test;
    test.writeTable(
        "enemy_chapter_config.xml",
        {"chapter_id='101' once_loop='8#9' normal_loop01='1#2#3|4#5(2~3)_6#7' normal_loop02='' normal_loop03='9'"
         " trigger_on_die='M_31_2' hp_rate='5' speed_rate=''",
         "chapter_id='102' trigger_on_die='B_5'", "chapter_id='103' trigger_on_die='M' dead_loop='(1~2)_4(__5(7)'"});

    const EnemyChapterConfig& first = *config().getEnemyChapterConfig(101);
    EXPECT_THAT(first.onceLoopIds, ElementsAre(8, 9));
    // The empty normal_loop02 is skipped and leaves no gap, so normal_loop03 becomes the second
    // loop. ASSERT protects the index below.
    ASSERT_EQ(first.normalLoops.size(), 2u);
    EXPECT_THAT(first.normalLoops[0],
                ElementsAre(EnemyChapterLoop{{{1, 2, 3}, {4, 5}}, 2, 3}, EnemyChapterLoop{{{6, 7}}}));
    EXPECT_EQ(std::tuple(first.dieTriggerType, first.dieTriggerId, first.dieTriggerCount),
              std::tuple(DieTriggerType::enemies, 31, 2));
    // The rate of 5 is not taken over as it stands but becomes 2, and an empty cell means 1.
    EXPECT_EQ(first.hpRate, 2);
    EXPECT_EQ(first.speedRate, 1);

    const EnemyChapterConfig& second = *config().getEnemyChapterConfig(102);
    EXPECT_FALSE(second.hasNormalLoops);
    EXPECT_EQ(std::tuple(second.dieTriggerType, second.dieTriggerId), std::tuple(DieTriggerType::barrage, 5));

    // A group without steps would leave the enemy nothing to draw from.
    EXPECT_THAT(config().getEnemyChapterConfig(103)->deadLoops,
                ElementsAre(EnemyChapterLoop{{{4}}}, EnemyChapterLoop{{{5}}, 7, 7}));
}

TEST(LoopTable, NamesTheActionDataByKind)
{
    TableStage test;
    test.writeTable(
        "enemy_loop_config.xml",
        {"loop_id='1' action_type='2_3' action_data='150' action_time='1500' action_ratio='2~4' action_extent='8~12'"
         " anim_time_scale='2' complete_condition='1_300_2'",
         "loop_id='2' action_type='18' action_data='1_2_90' action_ratio='3'",
         "loop_id='3' action_type='18' action_data='1_2_90_700_1500'",
         "loop_id='4' action_type='8' action_data='1_250'", "loop_id='5' action_type='7' action_data='3_200_600'",
         "loop_id='6' action_type='25' action_data='100_400'",
         "loop_id='7' action_type='11' action_data='80' anim_time_scale='0' action_ratio='~~~'"});
    // Follows the pointer without a check, so the id must be one of the seven rows above.
    const auto step = [](int id) -> const EnemyLoopConfig& { return *config().getEnemyLoopConfig(id); };

    // The action type '2_3' holds the kind and the sub type.
    EXPECT_EQ(std::tuple(step(1).actionType, step(1).actionSubType, step(1).isMove),
              std::tuple(EnemyActionType::wander, 3, true));
    // Times in the table are in milliseconds, so 1500 becomes 1.5 seconds. The time scale is
    // turned over: 2 becomes 1 / 2.
    EXPECT_EQ(std::tuple(step(1).firstDataValue, step(1).actionTime, step(1).animTimeScale),
              std::tuple(150, 1.5f, 0.5f));
    // The extent is given in tenths, the ratio in whole numbers: '8~12' becomes 0.8 to 1.2, while
    // '2~4' stays as it is.
    EXPECT_EQ(std::tuple(step(1).ratioMin, step(1).ratioMax, step(1).extentMin, step(1).extentMax),
              std::tuple(2, 4, 0.8f, 1.2f));
    EXPECT_EQ(std::tuple(step(1).completeDistance, step(1).completeOffset), std::tuple(300, 2));
    // The angle of 90 degrees is kept in radians. A missing fourth number gives 2500, and a ratio
    // without "~", here '3', is no range and leaves 1.
    EXPECT_EQ(std::tuple(step(2).laserAngle, step(2).laserValue4, step(2).ratioMax), std::tuple(pi / 2, 2500, 1));
    EXPECT_EQ(std::tuple(step(3).laserValue4, step(3).laserTime), std::tuple(700, 1.5f));
    EXPECT_EQ(std::tuple(step(4).barrageFlag, step(4).barrageDelay, step(4).isMove), std::tuple(true, 0.25f, false));
    EXPECT_EQ(std::tuple(step(5).jumpCells, step(5).jumpTime1, step(5).jumpTime2), std::tuple(3, 0.2f, 0.6f));
    // Kind 25 has no cell count in front, so its first number is already a time, unlike in kind 7
    // above.
    EXPECT_EQ(std::tuple(step(6).jumpTime1, step(6).jumpTime2), std::tuple(0.1f, 0.4f));

    // A time scale of 0 becomes 1, as it could not be turned over. The missing second number gives
    // a count of 0 and a complaint in the log, and '~~~' leaves the ratio at 1.
    EXPECT_EQ(std::tuple(step(7).createEnemyId, step(7).createEnemyCount, step(7).animTimeScale, step(7).ratioMin),
              std::tuple(80, 0, 1, 1));
    EXPECT_THAT(test.log(), HasSubstr(R"(row 7 (line 8), "action_data": has 1 numbers where it needs 2)"));
}

TEST(BulletTables, ReadPatternsAndMotions)
{
    TableStage test;
    // The scatter cell has four entries parted by "#", one for each way of leaving numbers out.
    test.writeTable("enemy_barrage_config.xml",
                    {"barrage_id='1' bullet_id='2' type='2_500_200_3' scatter_count='5_0#3_20_1_1#1_0#4_30_2' "
                     "row_count='2_40' toward_type='1_90'",
                     "barrage_id='2' type='1'"});
    test.writeTable("bullet_config.xml", {"bullet_id='2' frames='6' physics='0.2,0.6,0.7' anim_name='no' "
                                          "split='3_502_1500' move_type='1_1_360' attribute='冰'",
                                          "bullet_id='3' frames='3_20' physics='0.2' anim_name='yes' move_type='1'"});

    const EnemyBarrageConfig& barrage = *config().getEnemyBarrageConfig(1);
    EXPECT_EQ(std::tuple(barrage.startDelay, barrage.waveInterval, barrage.waveCount), std::tuple(0.5f, 0.2f, 3));
    EXPECT_EQ(std::tuple(barrage.rowCount, barrage.rowSpacing, barrage.towardAngle), std::tuple(2, 40, 90));
    // An angle of 0 spreads several bullets over the full circle, so 5 get 2 * pi / 5 each, while
    // a single bullet keeps 0. Otherwise degrees become radians: 20 is pi / 9. The last two fields
    // are -1 unless both are given, so '4_30_2' loses its 2. FieldsAre goes by the order of the
    // members in the struct.
    EXPECT_THAT(barrage.scatters,
                ElementsAre(FieldsAre(5, FloatEq(2 * pi / 5), -1, -1), FieldsAre(3, FloatEq(pi / 9), 1, 1),
                            FieldsAre(1, 0, -1, -1), FieldsAre(4, FloatEq(pi / 6), -1, -1)));
    EXPECT_EQ(config().getEnemyBarrageConfig(2)->waveCount, 1);

    const BulletConfig& bullet = *barrage.getBulletConfig();
    // A lone frame count gets the rate 10, and the animation name 'no' is read as no name.
    EXPECT_EQ(std::tuple(bullet.frameCount, bullet.frameRate, bullet.animName), std::tuple(6, 10, ""));
    EXPECT_EQ(std::tuple(bullet.anchorY, bullet.bodyWidthRatio, bullet.bodyHeightRatio), std::tuple(0.2f, 0.6f, 0.7f));
    EXPECT_EQ(std::tuple(bullet.splitBarrageId, bullet.splitArgSeconds), std::tuple(502, 1.5f));
    EXPECT_EQ(std::tuple(bullet.moveFlag, bullet.moveArg2, bullet.attribute),
              std::tuple(true, 360, SkillAttribute::ice));
    const BulletConfig& other = *config().getBulletConfig(3);
    // The move type '1' alone does not set the flag, whereas '1_1_360' does.
    EXPECT_EQ(std::tuple(other.frameRate, other.animName, other.moveFlag), std::tuple(20, "yes", false));
    // With only one number in physics the body must still have a height.
    EXPECT_GT(other.bodyHeightRatio, 0);
}

// The rule goes by the length in bytes: the wide dash takes three bytes in UTF-8, as do "1|2" and
// "500". Only the part before the first "#" counts, so "#1|2|3" is empty too. An empty piece
// between two bars is dropped and does not become 0.
TEST(SkillTable, RankListsOfThreeBytesAreEmpty)
{
    for (const char* empty : {"－", "1|2", "500", "#1|2|3"})
        EXPECT_THAT(cutStarValues(empty), IsEmpty()) << empty;
    EXPECT_THAT(cutStarValues("1||3"), ElementsAre(1, 3));
    EXPECT_THAT(cutStarValues("10|20#30|40"), ElementsAre(10, 20));
}

TEST(SkillTable, ReadsRanksAndSortsSkillsIntoLists)
{
    TableStage test;
    test.writeTable("skill_config.xml",
                    {"name='火球术' attribute='火' strategy='通用|符文' type='tc' class='符文' cost='0|50|100' "
                     "type_star_arg='1500|900'"
                     " star_hurt='3|6|9' star_chance='10|25' hit_rate='50'",
                     "name='火项链' attribute='火' strategy='火' priority='-1' cost='10|20' hit_rate='0'"});

    // Not const, because the test puts its own detailed description into the record further down.
    SkillConfig& spell = *config().getSkillConfig(SkillType(6));
    // Ranks count from 1. Rank 0 and a rank past the end of the list give 0 and do not read
    // outside it.
    EXPECT_EQ(std::tuple(spell.getRankHurt(0), spell.getRankHurt(3), spell.getRankHurt(4)), std::tuple(0, 9, 0));
    // The sum includes the rank itself: 0 + 50 + 100 is 150.
    EXPECT_EQ(std::tuple(spell.getRankCost(2), spell.getSumCostWithRank(3)), std::tuple(50, 150));
    // Percentages become fractions and milliseconds become seconds: 25 is 0.25 and 1500 is 1.5.
    EXPECT_EQ(std::tuple(spell.getRankChance(2), spell.getRankTimeCount(1), spell.hitRate),
              std::tuple(0.25f, 1.5f, 0.5f));
    // The general strategy is left out of the text, and the element of the skill is added at the
    // end.
    EXPECT_EQ(spell.getStrategyText(), "符文 | 火元素");
    // The names of columns in the text are replaced by the values of the asked rank, times with
    // two decimals. For rank 1 these are 1500 ms, 3 and 10.
    spell.detailedDescription = "type_star_arg s: star_hurt, star_chance%";
    EXPECT_EQ(spell.getDetailedDescription(1), "1.50 s: 3, 10%");

    const SkillConfig& necklace = *config().getSkillConfig(SkillType(51));
    EXPECT_EQ(necklace.getSumCostWithRank(2), 0);
    EXPECT_EQ(necklace.hitRate, 1) << "hurts are divided by it";
    // The strategy cell and the attribute both say fire, but the list has it once.
    EXPECT_THAT(necklace.strategies, ElementsAre(StrategyType::fire));

    // The necklace, with a priority of -1, is in the list of all skills but in none of the three
    // lists below.
    EXPECT_THAT(config().getAllSkillTypes(), ElementsAre(SkillType::fireballSpell, SkillType::fireNecklace));
    for (const auto& offered :
         {config().getAllNormalSkillTypes(), config().getSkillTypesWithStragety(StrategyType::fire),
          config().getSkillTypesWithAttribute(SkillAttribute::fire)})
        EXPECT_THAT(offered, ElementsAre(SkillType::fireballSpell));
}

TEST(ArtifactTable, PricesGiveLevelsTextsAndLists)
{
    TableStage test;
    // The prices 20 and 19 stand on either side of the limit between level 3 and level 2. The last
    // row has a name that belongs to no artifact.
    test.writeTable(
        "artifact_config.xml",
        {"desc_name='增加伤害01' pot='common' value_price='20' sell_price='4' price_mult='1.5' value1='3' value2='7' "
         "strategy='环|护甲'"
         " description='[N] [N] [M] [HP] [AR] [F] [A] [AS] [CR] [CT] [S] [FC] [VB] [RT] [X]' day_challenge='0'",
         "desc_name='增加伤害02' pot='common' value_price='19' sell_price='3' day_challenge='1'",
         "desc_name='攻击宝石' pot='-' value_price='12' visible='0' strategy='环'",
         "desc_name='没有' pot='bar' value_price='3'"});

    using enum ArtifactType;
    const ArtifactConfig& chili = *config().getArtifactConfig(ArtifactType(9));
    // Both [N] are filled from value1, and the unknown [X] stays in the text as it is.
    EXPECT_EQ(chili.getDescription(), "3 3 7 300 180 12 90 20 18 90 16 30 14 2 [X]");
    // The bar price is the sell price times price_mult, 4 * 1.5 = 6.
    EXPECT_EQ(std::tuple(chili.level, chili.getLevelName(), chili.barPrice), std::tuple(3, "史诗", 6));
    EXPECT_EQ(chili.getLevelColor(), (Color3B{197, 31, 232}));
    // Without a price_mult the sell price of 3 still does not pass through unchanged.
    EXPECT_EQ(config().getArtifactConfig(damageUp2)->barPrice, 4);

    EXPECT_THAT(config().getArtifactTypesWithLevel(2), ElementsAre(damageUp2));
    EXPECT_THAT(config().getVecLotteryArtifactTypes(), ElementsAre(ArtifactType(154)));
    EXPECT_THAT(config().getArtifactTypesWithOccasion(ArtifactOccasion::common, false),
                ElementsAre(damageUp1, damageUp2));
    EXPECT_THAT(config().getArtifactTypesWithOccasion(ArtifactOccasion::common, true), ElementsAre(damageUp2));
    // The lists of the asked strategies are joined in the order asked. The first artifact has both
    // strategies and so appears twice, and callers must expect duplicates.
    EXPECT_THAT(config().getArtifactTypesWithStragety({StrategyType::armor, StrategyType::ring}),
                ElementsAre(damageUp1, damageUp1, attackGem));

    // There is a record for none, so its pointer may be followed; it just has no level name.
    EXPECT_EQ(config().getArtifactConfig(none)->getLevelName(), "");
    EXPECT_THAT(test.log(), HasSubstr(R"(row 4 (line 5), "desc_name": ##can't find shortName:没有)"));
}

// Needs no stage, since these functions work on their arguments alone. The numbers pin the
// rounding, so a change of type or of the order of operations may show up here.
TEST(Formulas, KeepTheirSinglePrecisionResults)
{
    EXPECT_EQ(NumericalHelper::getHPWithPrice(0), 0);
    EXPECT_EQ(NumericalHelper::getHPWithPrice(2.5f), 40);
    EXPECT_EQ(NumericalHelper::getArmorWithPrice(100), 620);
    EXPECT_EQ(NumericalHelper::getMainBarrageUpValue(1), 6);
    EXPECT_EQ(NumericalHelper::getMainBarrageUpValue(2), 15);
    EXPECT_FLOAT_EQ(NumericalHelper::getCritChanceUpRatio(18), 0.1f);
    // Three times the input of the line above gives 0.32 and not 0.3, so the growth is not linear.
    EXPECT_FLOAT_EQ(NumericalHelper::getCritChanceUpRatio(54), 0.32f);
    // Level 0 gives nothing, and a negative level still gets an answer.
    for (const auto& [level, dps] : {std::pair{0, 0}, {1, 240}, {2, 304}, {3, 376}, {5, 544}, {-1, 133}})
        EXPECT_EQ(EnemyNumericalManager::computeGuankiaDPSIncrement(level), dps) << level;
}

// The texts become format strings for one number, so 【N%】 turns into %d%%. A text with another
// conversion, such as "Ice %s", is refused in favour of the Chinese one. With two placeholders the
// percent signs are only doubled, so that the text asks for no number at all.
TEST(ElementTable, ADescriptionNeverReadsMoreThanOneNumber)
{
    TableStage test;
    test.writeTable("attribute_config.xml",
                    {"type='火' buff_description='火+【N%】' buff_description_en='Fire +【N%】'",
                     "type='冰' buff_description='冰+【N%】' buff_description_en='Ice %s'",
                     "type='风' buff_description='【N%】【N%】' buff_description_en='【N%】【N%】'"});
    EXPECT_EQ(config().getAttributeConfig(SkillAttribute::fire)->name, "火元素");

    test.changeLanguage(LanguageType::english);
    // Fetched again after the change, because the texts belong to the language that was loaded.
    // The word 元素 is added to the name in Chinese only.
    const AttributeConfig& fire = *config().getAttributeConfig(SkillAttribute::fire);
    EXPECT_EQ(std::tuple(fire.name, fire.buffDescription, int(fire.soundTypes.hitSound)),
              std::tuple("火", "Fire +%d%%", 41));
    EXPECT_EQ(config().getAttributeConfig(SkillAttribute::ice)->buffDescription, "冰+%d%%");
    EXPECT_EQ(config().getAttributeConfig(SkillAttribute::wind)->buffDescription, "【N%%】【N%%】");
}

TEST(ProgressionTables, SumRoundAndRepeat)
{
    TableStage test;
    test.writeTable("exp_config.xml", {"rank='1' score='100' reward_type='钻石' reward_name='25'",
                                       "rank='2' score='200' reward_type='神器' reward_name='龟壳'"});
    test.writeTable("artifact_rule.xml", {"level_1='1'", "level_1='2.25' level_2='0.04' level_3='3'"});
    test.writeTable("dc_guankia_infos.xml",
                    {"enemy_ids='12' maps='1'", "enemy_ids='22' maps='2'", "enemy_ids='52' maps='3'"});
    test.writeTable("player_mission.xml",
                    {"icon='金币' rarity='蓝色' price_diamond='24' description='value/value' target_value='9'"});
    test.writeTable("strategy_config.xml",
                    {"name='环' buff_rank_skillcount='2|4' buff_rank_value='10|20' buff_description='+[n]%'"});

    // Diamonds are a tenth of the number in the table, rounded: 25 gives 3 here, and the mission's
    // 24 gives 2.
    EXPECT_EQ(config().getExpRankConfig(1)->rewardDiamond, 3);
    // The total adds up the scores of the ranks so far, 100 + 200.
    EXPECT_EQ(config().getExpRankConfig(2)->totalScore, 300);
    EXPECT_EQ(config().getExpRankConfig(2)->rewardArtifactType, ArtifactType(126));
    // An index past the end gets the last row. The weights are tenths, rounded: 2.25 becomes 23,
    // 0.04 becomes 0 and 3 becomes 30.
    EXPECT_THAT(config().getArtifactRule(40)->levelWeights, ElementsAre(23, 0, 30));
    // The days repeat after the three rows, so 4 leads to index 1. The remainder of -1 is negative
    // in C++, so it has to be brought back into range, which gives index 2.
    EXPECT_THAT(config().getControllDayChallengeDateInfo(4)->enemyIds, ElementsAre(22));
    EXPECT_THAT(config().getControllDayChallengeDateInfo(-1)->enemyIds, ElementsAre(52));
    const MissionConfig& mission = *config().getMissionConfig(0);
    EXPECT_EQ(std::tuple(mission.rarity, mission.priceDiamond, mission.getDescription()), std::tuple(2, 2, "9/9"));
    EXPECT_EQ(config().getStrategyConfig(StrategyType::ring)->getBuffDescription(2), "+20%");
    // Rank 3 is past the two values in the cell and gives 0.
    EXPECT_EQ(config().getStrategyConfig(StrategyType::ring)->getBuffSkillValue(3), 0);
}

TEST(RedeemCodeTable, OnlyASoundRowPays)
{
    TableStage test;
    test.writeTable("rcode_config.xml", {"id='3' diamond='200'", "id='' diamond='50'", "id='4' diamond='-5'"});

    EXPECT_EQ(RCodeConfig::getInstance()->getDiamond(3), 200);
    // Code 0 is what an empty id could be read as, 4 has a negative amount and 5 is not in the
    // table. Each gives nullopt, which callers can tell apart from an amount.
    for (int refused : {0, 4, 5})
        EXPECT_EQ(RCodeConfig::getInstance()->getDiamond(refused), std::nullopt) << refused;
    EXPECT_THAT(test.log(), HasSubstr("rcode_config.xml, row 3 (line 4), \"diamond\""));
}

TEST(LanguageChange, BringsNewTextsWhileTheOldRecordsStayReadable)
{
    TableStage test;
    test.writeTable("skill_config.xml",
                    {"name='火球' display_name='火球' display_name_en='Fire Orb' base_description='转'"});
    test.writeTable("player_mission.xml", {"name='任务' name_en='Mission'"});
    test.writeTable("loading_tips.xml", {"loading_tips='跑' loading_tips_en='Run'"});
    test.writeTable("skill_book_config.xml", {"tag='a' name='书' name_en='Book'"});
    // Weak references let the test see whether the old records are still there without keeping
    // them alive itself.
    const Weak<SkillConfig> oldSkill = config().getSkillConfig(SkillType::fireOrb);
    const Weak<PlayerSkillBookInfo> oldBook = PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfo(0);

    test.changeLanguage(LanguageType::english);
    // Lets frames pass, so that a record released with a delay would be gone by the check below.
    test.frames(2);
    const SkillConfig& skill = *config().getSkillConfig(SkillType::fireOrb);
    EXPECT_EQ(std::tuple(skill.displayName, skill.displayNameCn), std::tuple("Fire Orb", "火球"));
    EXPECT_EQ(skill.baseDescription, "转") << "no English column";
    // The list is built anew, and the skill is not added to it a second time.
    EXPECT_EQ(config().getAllSkillTypes().size(), 1u);
    EXPECT_EQ(config().getRandLoadingTips(), "Run");
    // The mission keeps its Chinese name although the row has an English one.
    EXPECT_EQ(config().getMissionConfig(0)->name, "任务");
    EXPECT_EQ(PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfo(0)->getName(), "Book");
    // Old records outlive one change of language, so a pointer held across it can still be read.
    // They are gone after the next change, which the end of this test checks.
    EXPECT_TRUE(oldSkill.get() && oldBook.get());

    test.changeLanguage(LanguageType::chinese);
    test.frames(2);
    EXPECT_FALSE(oldSkill.get() || oldBook.get());
}

TEST(LanguageChange, ATableThatHasBrokenMeanwhileLosesNothing)
{
    TableStage test;
    test.writeTable("skill_config.xml", {"name='火球'"});
    test.writeTable("skill_book_config.xml", {"tag='a'"});
    // Loads the good tables first; the broken files below are met only when the language changes.
    config();
    PlayerSkillBookInfoSer::getInstance();

    test.writeFile("skill_config.xml", "<root>");
    test.writeFile("skill_book_config.xml", "");
    test.changeLanguage(LanguageType::english);
    // The reload finds no rows, so the records from the first load must stay in use.
    EXPECT_TRUE(config().getSkillConfig(SkillType::fireOrb));
    EXPECT_EQ(PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfoCount(), 1);
}

TEST(Shop, ABookIsBoughtUpgradedAndRemembered)
{
    TableStage test;
    // Starts with a space because it is joined to the attributes of each row. There is one price
    // and one value per rank, six in all.
    const std::string columns =
        " price='200|300|400|500|600|805' value='10%|15%|20%|25%|30%|40%' descritpion_en='Odds'";
    test.writeTable("skill_book_config.xml",
                    {"tag='first'" + columns, "tag='ring' strategy='环'" + columns, "tag='odd'" + columns});
    // Must be stored before the first use of the service, which reads the ranks. The key is
    // "skillbook" and the tag of the book.
    LocalDataSer::getInstance()->setValue("skillbookodd", -2);
    test.changeLanguage(LanguageType::english);
    PlayerSkillBookInfoSer& books = *PlayerSkillBookInfoSer::getInstance();
    EXPECT_TRUE(books.getPlayerSkillBookInfo(0)->getDefault() && books.getPlayerSkillBookInfo(0)->isFullRank());
    // The stored rank of -2 is read as a full rank.
    EXPECT_TRUE(books.getPlayerSkillBookInfo(2)->isFullRank());
    EXPECT_EQ(books.getPlayerSkillBookInfo(3), nullptr);

    PlayerSkillBookInfo* book = books.getPlayerSkillBookInfo(1);
    EXPECT_EQ(std::tuple(book->getIndex(), book->getStrategyType(), book->isUnlocked()),
              std::tuple(1, StrategyType::ring, false));
    // At rank 0 there is no present value, only the gain of the next rank in the coloured part.
    // The price is a tenth of 200.
    EXPECT_EQ(std::tuple(book->getUpgradePrice(), book->getDetailDescriptiton()),
              std::tuple(20, "Odds([+10%]#41cc23)"));
    book->addRank();
    book->addRank();

    // Reads the table and the stored ranks again, so the two ranks survive only if addRank has
    // saved them. The pointer to the book is fetched anew afterwards.
    books.load();
    book = books.getPlayerSkillBookInfo(1);
    // Rank 2 has the value 15%, and the gain is the difference to the next one, 20 - 15.
    EXPECT_EQ(std::tuple(book->getUpgradePrice(), book->getDetailDescriptiton()),
              std::tuple(40, "Odds 15%([+5%]#41cc23)"));
    EXPECT_FLOAT_EQ(book->getCurrentValueRatio(0), 0.15f);
    // Nine more calls on top of rank 2 must stop at the sixth and last rank, as the stored value
    // below shows.
    for (int i = 0; i < 9; ++i)
        book->addRank();
    // With no rank left to buy the text has no gain, and the price stays at the last one: 805
    // gives 80.5, rounded to 81.
    EXPECT_EQ(std::tuple(book->getUpgradePrice(), book->getDetailDescriptiton()), std::tuple(81, "Odds 40%"));
    EXPECT_EQ(LocalDataSer::getInstance()->getValue("skillbookring"), 6);
}

TEST(Shop, ASkinGivesTheSameInEveryLanguage)
{
    TableStage test;
    test.writeTable("player_skin_config.xml",
                    {"tag='normal'",
                     "tag='xmas' iap='1' name='圣诞' name_en='Xmas' descritpion='血#甲' descritpion_en='HP and armor'"
                     " value1='1|2|3|4|5|6' value2='10|20|30|40|50|60' value3=''"});
    PlayerSkinInfo* skin = PlayerSkinInfoSer::getInstance()->getXmasSkinInfo();
    // The word 斗篷 is added to the Chinese name; the English name below stays as it is in the
    // table.
    EXPECT_EQ(skin->getName(), "圣诞斗篷");
    EXPECT_TRUE(skin->usingIAPToUpgrade());
    // Leads straight to the last rank, so the sixth value of each list holds: 6 and 60.
    skin->useIAPToUpgradeComplete();
    EXPECT_FALSE(skin->usingIAPToUpgrade());
    // The description is split at "#", and each part gets the value with the same position on a
    // line of its own.
    EXPECT_EQ(skin->getDetailDescriptiton(), "血 6\n甲 60");

    test.changeLanguage(LanguageType::english);
    // The record is fetched anew, and the rank that was paid for must still be there in the other
    // language.
    skin = PlayerSkinInfoSer::getInstance()->getXmasSkinInfo();
    EXPECT_EQ(skin->getName(), "Xmas");
    EXPECT_EQ(skin->getCurrentValue(1), 60);
    // The index counts from 0, so this is value3, whose empty cell gives 0.
    EXPECT_EQ(skin->getCurrentValue(2), 0);
}

} // namespace
