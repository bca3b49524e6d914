/*
 * Checks the player's values that live both in memory and in the local store: diamonds, experience
 * rank, chosen cloak and skill book, and the room number across laps. The tests write to the store
 * or a table, let the shared CommonData read it with init() where needed, and compare what it
 * reports. Each test starts with a stage of its own.
 */
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "tests/support/RunStage.h"
#include <climits>
#include <gtest/gtest.h>

namespace {

int savedDiamonds() { return LocalDataSer::getInstance()->getValue(LocalDataType::diamonds); }

TEST(CommonData, DiamondsNeitherGoBelowZeroNorOverflow)
{
    GameStage test;
    CommonData* data = CommonData::getInstance();
    // With false the value changes in memory only, so memory and store can differ until the next
    // saving call.
    data->addDiamondValue(30, false);
    EXPECT_EQ(savedDiamonds(), 0);
    data->addDiamondOnlyForLocalData(100);
    EXPECT_EQ(data->getDiamondValue(), 30);
    EXPECT_EQ(savedDiamonds(), 100);
    data->minusDiamondValue(50, true);
    // Memory holds 30 - 50, stopped at 0, and this replaces the stored 100. Subtracting from the
    // store would have left 50.
    EXPECT_EQ(savedDiamonds(), 0);

    data->setDiamondValue(INT_MAX - 1, true);
    // Both the stored and the remembered amount must stop at INT_MAX, as signed overflow is
    // undefined.
    data->addDiamondOnlyForLocalData(100);
    EXPECT_EQ(savedDiamonds(), INT_MAX);
    data->addDiamondValue(100, true);
    EXPECT_EQ(data->getDiamondValue(), INT_MAX);
}

TEST(CommonData, TheRankComesFromTheSavedExperience)
{
    GameStage test;
    test.writeFile("exp_config.xml", R"(<root>
        <row rank="1" score="100" reward_type="钻石" reward_name="10"/>
        <row rank="2" score="200" reward_type="钻石" reward_name="10"/></root>)");
    const struct {
        int experience;
        int rank;
        int percent;
    } cases[] = {{INT_MIN, 0, 0}, {0, 0, 0}, {99, 0, 99}, {100, 1, 0}, {150, 1, 25}, {300, 2, 0}, {9999, 2, 0}};
    for (const auto& row : cases) {
        LocalDataSer::getInstance()->setValue(LocalDataType::experience, row.experience);
        CommonData::getInstance()->init();
        const ExpRankInfo info = CommonData::getInstance()->getCurrentExpRankInfo();
        EXPECT_EQ(std::pair(info.rank, info.percent), std::pair(row.rank, row.percent)) << row.experience;
    }
}

TEST(CommonData, ASavedCloakOrBookThatTheTablesLackBecomesTheFirst)
{
    GameStage test;
    CommonData* data = CommonData::getInstance();
    const int cloaks = PlayerSkinInfoSer::getInstance()->getPlayerSkinCount();
    const int books = PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfoCount();
    // Saves both choices and has them read again, as a new start of the game would.
    const auto startWith = [&](int cloak, int book) {
        LocalDataSer::getInstance()->setValue(LocalDataType::skinIndex, cloak);
        LocalDataSer::getInstance()->setValue(LocalDataType::skillBookIndex, book);
        data->init();
        return std::pair(data->getCurrentPlayerIndex(), data->getCurrentSkillBookIndex());
    };
    // Indices start at 0, so the count itself is the first invalid one. Each choice falls back on
    // its own and leaves the other alone.
    EXPECT_EQ(startWith(cloaks - 1, books), std::pair(cloaks - 1, 0));
    EXPECT_EQ(startWith(cloaks, books - 1), std::pair(0, books - 1));
    EXPECT_EQ(startWith(-1, -1), std::pair(0, 0));
}

TEST(CommonData, LapsCountOutsideTheDayChallengeOnly)
{
    RunStage test;
    CommonData* data = CommonData::getInstance();
    test.start(GameDifficulty::endless);
    test.statistics.setGameTurn(2);
    data->getRoom().index = 4;
    EXPECT_TRUE(data->isEndlessMode());
    // Two turns put 30 on top of the room index 4. In the day challenge the same turns are
    // ignored, although the run was started as endless.
    EXPECT_EQ(data->getTurnGuankiaIndex(), 34);
    data->setGameType(GameType::dayChallenge);
    EXPECT_FALSE(data->isEndlessMode());
    EXPECT_EQ(data->getTurnGuankiaIndex(), 4);
}

} // namespace
