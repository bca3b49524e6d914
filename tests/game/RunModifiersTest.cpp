/*
 * Checks what a run gathers and what is left of it at the next room, run or restart: plain player
 * values, curses and gemstones. Each test builds a stage before it touches the shared singletons,
 * and the fixtures write small config tables, from which the expected numbers follow. Curses come
 * in by id or by draw, change the modifiers in the run's data and are stored on a save notice;
 * clearDataOnNewGame then starts afresh or resumes from that record. Gemstones are stored at each
 * upgrade instead, so a newly made system can be compared at once.
 */
#include "Classes/Game/Game/NegativeArtifact/NegaArtiTestData.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Service/StoredRecord.h"
#include "engine/node/Events.h"
#include "tests/support/GameStage.h"
#include "tests/support/TableStage.h"
#include <climits>
#include <gmock/gmock.h>

using namespace testing;

namespace {

TEST(PlayerValues, WhatARoomAddsEndsWithIt)
{
    TestStage test;
    PlayerDataRe& values = *PlayerDataRe::getInstance();
    values.addBaseStrategyHurtUpRatio(StrategyType::poison, 0.25f);
    EXPECT_EQ(values.getProgressPDTypeValue(PDType(7)), 0);

    // A room reset copies the run's base values into the room's. Poison's 0.25 shows up as value 7
    // from here on, so adding 0.5 returns 0.75.
    values.resetDataOnNewGuankia();
    EXPECT_EQ(values.addProgressPDTypeValue(PDType(7), 0.5f), 0.75f);
    values.addProgressStrategyHurtUpRatio(StrategyType::gold, 1);
    EXPECT_EQ(values.getProgressStrategyHurtUpRatio(StrategyType::life), 0) << "groups without a ratio share nothing";

    // The order matters: the room reset drops the 0.5 but takes the base 0.25 again, then the game
    // reset clears the base and leaves the room's copy standing.
    values.resetDataOnNewGuankia();
    values.resetDataOnNewGame();
    EXPECT_EQ(values.getProgressStrategyHurtUpRatio(StrategyType::poison), 0.25f);
    EXPECT_EQ(values.getBasePDTypeValue(PDTypePoisonHurtUp), 0);
}

using Holding = NegaArtiPlayerHolding;
constexpr const char* endlessKey = "NegaArtiPlayerHoldingKey_2_2";

struct Curses : Test {
    Curses()
    {
        // Curse 1 is worth 20 at rank 1 and 10 more for each further rank. Its rank texts are
        // split at '#', so rank 3 has none.
        test.writeTable("nega_artifact_config.xml", {"id='1' display_name='弹丸大小增加' display_name_en='Jumbo' "
                                                     "init='20' upgrade='10' max_rank='3' appear_turn='1'"
                                                     " description='[n]/[n] [s]' rank_text='甲#乙'",
                                                     "id='6' display_name='无法获得金币' max_rank='1' appear_turn='1'",
                                                     "id='8' display_name='死亡爆弹' max_rank='3' appear_turn='3'"});
        CommonData::getInstance()->setGameDifficulty(GameDifficulty::endless);
    }

    static NegativeArtifactSystem& curses() { return *NegativeArtifactSystem::getInstance(); }
    static const NegaArtiPlayerData& run() { return *curses().getPlayerData(); }
    static const std::vector<Holding>& held() { return curses().getPlayerHoldingMgr()->getVecNegaArtiPlayerHolding(); }

    TableStage test;
};

TEST_F(Curses, DescriptionsFollowRankAndLanguage)
{
    // Rank 2 gives 20 + 10 = 30 for both [n] and the second rank text for [s]. Rank 3 gives 40
    // and, for lack of a third text, keeps [s] as it is.
    EXPECT_EQ(curses().getNegativeArtifactConfig(1)->getDescription(2), "30/30 乙");
    EXPECT_EQ(curses().getNegativeArtifactConfig(1)->getDescription(3), "40/40 [s]");
    test.changeLanguage(LanguageType::english);
    // The Chinese name stays the lookup key after the language changes; the name shown is the
    // English one.
    EXPECT_EQ(curses().getConfigMgr()->getNegativeArtifactConfig("弹丸大小增加")->name, "Jumbo");
    EXPECT_THAT(curses().getConfigMgr()->getAllNegaArtiIDs(), ElementsAre(1, 6, 8));
}

TEST_F(Curses, EachEffectSetsItsOwnModifier)
{
    // The effect goes by the name, not the id: id 6 here is another curse than in the fixture's
    // table. Each init is ten times the id, so a modifier wired to the wrong name shows a wrong
    // number. The last name has no effect and must still be accepted.
    const char* names[] = {"弹丸大小增加", "弹丸速度增加", "怪物移动速度增加", "怪物狂暴", "反弹弹增加",
                           "空爆弹增加",   "分裂弹增加",   "精英关增加",       "投弹强化", "没有效果"};
    std::vector<std::string> rows;
    for (int id = 1; const std::string name : names) {
        rows.push_back("display_name='" + name + "' id='" + std::to_string(id) + "' init='" + std::to_string(id * 10) +
                       "'");
        ++id;
    }
    test.writeTable("nega_artifact_config.xml", rows);
    for (int id : curses().getConfigMgr()->getAllNegaArtiIDs())
        curses().addNegaArtifactWithID(id);

    EXPECT_THAT((std::array{run().getEnemyBulletSizeChangeRatio(), run().getEnemyBulletSpeedUpRatio(),
                            run().getEnemyMoveSpeedUpRatio(), run().getEnemyLoopFrequenceUpRatio()}),
                ElementsAre(0.1f, 0.2f, 0.3f, 0.4f));
    EXPECT_THAT((std::array{run().getFantandanAppearPercent(), run().getKongbaodanAppearPercent(),
                            run().getFenliedanAppearPercent(), run().getEliteGuankiaCountPlusValue(),
                            run().getEnemyParabolaBulletPlusValue()}),
                ElementsAre(50, 60, 70, 80, 90));
}

TEST_F(Curses, RanksRiseToTheirCapAndEndWithTheRun)
{
    // Each rank has its own barrage id. The fourth add finds curse 8 at its max_rank of 3 and
    // changes nothing.
    for (int barrage : {193, 157, 158, 158}) {
        curses().addNegaArtifactWithID(8);
        EXPECT_EQ(run().getBlastBarrageIDOnEnemyDead(), barrage);
    }
    curses().addNegaArtifactWithID(6);
    EXPECT_TRUE(run().getPlayerCanNotGetCoinForever());
    EXPECT_EQ(curses().addNegaArtifactWithID(77), nullptr);
    // Three ranks of curse 8 and one of curse 6; the unknown 77 adds none.
    EXPECT_EQ(curses().getHoldingRankTotal(), 4);

    // The first argument says whether a saved run is resumed, the second whether the mode has
    // curses.
    curses().clearDataOnNewGame(false, false);
    EXPECT_THAT(held(), IsEmpty());
    EXPECT_FALSE(run().getPlayerCanNotGetCoinForever() || run().getBlastBarrageIDOnEnemyDead());
    EXPECT_FALSE(store::getBytes(endlessKey)) << "a mode without curses writes no record";
}

TEST_F(Curses, TheDrawGoesByWeightLapAndRoomToRise)
{
    // On lap 2 curse 8 is still out, as its appear_turn is 3. Curses 1 and 6 weigh 3 to 1 by the
    // ranks they can still rise, so about 1500 of 2000 draws give curse 1; the bounds lie some
    // five standard deviations away.
    std::map<int, int> drawn;
    for (int i = 0; i < 2000; ++i)
        ++drawn[curses().createRandNegaArtifact(2)];
    EXPECT_THAT(drawn, ElementsAre(Pair(1, AllOf(Gt(1400), Lt(1600))), Key(6)));
    EXPECT_EQ(curses().addRandNegaArtifact(0), nullptr);

    curses().addNegaArtifactWithID(1);
    // Nine are asked for on lap 1, but only three ranks are left: two of curse 1 and one of curse
    // 6. A curse can come up once for each rank it has left.
    EXPECT_THAT(curses().getSelector()->drawNegaArtifacts(9, 1), UnorderedElementsAre(1, 1, 6));
    // On lap 3 six ranks remain, 2 + 1 + 3, so the seventh draw has nothing to give.
    for (int i = 0; i < 6; ++i)
        ASSERT_TRUE(curses().addRandNegaArtifact(3));
    EXPECT_EQ(curses().addRandNegaArtifact(3), nullptr);
    EXPECT_THAT(held(), UnorderedElementsAre(Holding{1, 3}, Holding{6, 1}, Holding{8, 3}));
}

TEST_F(Curses, AResumedRunHasThoseOfItsLastSaveAndANewOneNone)
{
    curses().addNegaArtifactWithID(1);
    curses().addNegaArtifactWithID(1);
    notices::post("SAVE_GAME_PROGRESS");
    curses().addNegaArtifactWithID(6);
    // The record is 20 pairs of id and rank followed by the number of pairs in use. Curse 6 came
    // after the save and is not in it.
    std::array<int, 41> record{1, 2};
    record.back() = 1;
    EXPECT_EQ(readStoredRecord<decltype(record)>(endlessKey), record);

    curses().clearDataOnNewGame(true, true);
    EXPECT_THAT(held(), ElementsAre(Holding{1, 2}));
    EXPECT_EQ(run().getEnemyBulletSizeChangeRatio(), 0.3f);

    // Starting a new run also empties the record, so the resume after it finds nothing.
    curses().clearDataOnNewGame(false, true);
    curses().clearDataOnNewGame(true, true);
    EXPECT_THAT(held(), IsEmpty());
}

TEST_F(Curses, ATestRunTakesItsOwnAndLeavesTheEndlessRunsRecord)
{
    curses().addNegaArtifactWithID(6);
    notices::post("SAVE_GAME_PROGRESS");
    // Curse 1 at rank 0 counts as not chosen, so the test run starts with curse 8 alone.
    NegaArtiTestData::getInstance()->setVecPlayerHolding({{1, 0}, {8, 2}});
    NegaArtiTestData::getInstance()->saveData();
    NegaArtiTestData::getInstance()->loadData();

    CommonData::getInstance()->setGameType(GameType::test);
    curses().clearDataOnNewGame(false, true);
    EXPECT_THAT(held(), ElementsAre(Holding{8, 2}));
    // Neither the start of a test run nor a save in it may touch the endless record, which still
    // holds curse 6 below.
    notices::post("SAVE_GAME_PROGRESS");

    CommonData::getInstance()->setGameType(GameType::normal);
    curses().clearDataOnNewGame(true, true);
    EXPECT_THAT(held(), ElementsAre(Holding{6, 1}));
}

TEST_F(Curses, ADamagedRecordGivesOnlyWhatIsSound)
{
    // The return type is deduced as a value, so each call gives a copy that the next resume can't
    // change.
    const auto resumedFrom = [](const auto& record) {
        writeStoredRecord(endlessKey, record);
        curses().clearDataOnNewGame(true, true);
        return held();
    };
    // The unknown id 77 and the rank of 0 are dropped, and the sound pair after them is kept.
    std::array<int, 41> record{77, 1, 1, 0, 8, 2};
    record.back() = 3;
    EXPECT_THAT(resumedFrom(record), ElementsAre(Holding{8, 2}));
    // A count outside the 20 pairs that fit makes the whole record void, as does a record of
    // another size.
    for (int count : {-1, 21}) {
        record.back() = count;
        EXPECT_THAT(resumedFrom(record), IsEmpty());
    }
    EXPECT_THAT(resumedFrom(std::array{8, 2, 1}), IsEmpty());

    // Ranks are cut to max_rank, and the two entries for curse 6 become one holding. Adding their
    // ranks before the cut would overflow an int.
    record = {8, 1000, 6, INT_MAX, 6, INT_MAX};
    record.back() = 3;
    EXPECT_THAT(resumedFrom(record), ElementsAre(Holding{8, 3}, Holding{6, 1}));
}

constexpr const char* gemstoneKey = "GSGemstonePlayerHoldingKey_4";

std::vector<int> ranksOf(const GemstoneSystem& gemstones)
{
    std::vector<int> ranks;
    for (const auto& hole : gemstones.getUsingFAMatrixGemstoneInfo()->getHoles())
        ranks.push_back(hole.rank);
    return ranks;
}

TEST(Gemstones, EachDrawRaisesOneUntilTheArrayIsFullAndARestartKeepsThem)
{
    GameStage test;
    GemstoneSystem& gemstones = *GemstoneSystem::getInstance();
    // 13 holes of six ranks each make exactly 78 draws. The new system in each round reads the
    // store, so every upgrade has to be saved at once.
    std::vector<int> expected(13);
    for (int draw = 0; draw < 78; ++draw) {
        ASSERT_FALSE(gemstones.getUsingFAMatrixGemstoneInfo()->isFAMatrixFull());
        ++expected.at(gemstones.upgradeRandomGemstone().value());
        ASSERT_EQ(ranksOf(*make<GemstoneSystem>()), expected);
    }
    EXPECT_TRUE(gemstones.getUsingFAMatrixGemstoneInfo()->isFAMatrixFull());
    EXPECT_FALSE(gemstones.upgradeRandomGemstone());
    EXPECT_THAT(ranksOf(gemstones), Each(6));

    gemstones.clearAll();
    EXPECT_THAT(ranksOf(*make<GemstoneSystem>()), Each(0));
}

struct FewGemstones : Test {
    FewGemstones()
    {
        // The six values belong to ranks 1 to 6; a full stone of type 8 gives 30 percent, one of
        // type 13 gives 120.
        test.writeTable("gemstone_config.xml",
                        {"id='1' pd_type='8' value='5|10|15|20|25|30' name='火' name_en='Fire'",
                         "id='2' pd_type='13' value='20|40|60|80|100|120'", "id='3' pd_type='14' value='1|1|1|1|1|1'"});
    }

    TableStage test;
};

TEST_F(FewGemstones, GiveTheirBonusesOnlyInTheirMode)
{
    GemstoneSystem& gemstones = *GemstoneSystem::getInstance();
    gemstones.refreshDataOnNewGame(true);
    EXPECT_THAT(gemstones.getPlayerData(), IsEmpty());

    gemstones.setFullGemstones();
    test.changeLanguage(LanguageType::english);
    EXPECT_EQ(gemstones.getUsingFAMatrixGemstoneInfo()->getHoles()[0].gemstone->name, "Fire");
    // Refreshing twice must not double the bonuses. The third stone is full too, yet adds no entry
    // to the player data.
    gemstones.refreshDataOnNewGame(true);
    gemstones.refreshDataOnNewGame(true);
    EXPECT_THAT(gemstones.getPlayerData(), ElementsAre(Pair(PDTypeFireHurtUp, 0.3f), Pair(PDTypeBaseHPCount, 120)));
    gemstones.refreshDataOnNewGame(false);
    EXPECT_THAT(gemstones.getPlayerData(), IsEmpty());
}

TEST_F(FewGemstones, ADamagedRecordGivesOnlyWhatIsSound)
{
    // The first two numbers are a header, and pairs of id and rank follow. The 9999 does not stop
    // the pairs from being read: 77 is unknown, 99 is cut to 6 and -4 becomes 0.
    writeStoredRecord(gemstoneKey, std::array<int, 66>{1, 9999, 77, 3, 2, 99, 1, -4});
    EXPECT_THAT(ranksOf(*make<GemstoneSystem>()), ElementsAre(0, 6, 0));
    // Stone 1 at rank 3 would be sound here, but a header starting with 2 gives nothing. Nor does
    // the right header in a record that is too short.
    writeStoredRecord(gemstoneKey, std::array<int, 66>{2, 1, 1, 3});
    EXPECT_THAT(ranksOf(*make<GemstoneSystem>()), Each(0));
    writeStoredRecord(gemstoneKey, std::array{1, 1, 1, 3});
    EXPECT_THAT(ranksOf(*make<GemstoneSystem>()), Each(0));
}

} // namespace
