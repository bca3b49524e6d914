/*
 * Builds the game's room lists from many random seeds and checks them against rules written out
 * here independently of the generator. A Shape says what a mode's list should look like, and
 * findFault walks a finished list and names the first rule it breaks. The seeded test runs that
 * for every shape; the remaining tests look at single parts such as decks, lap rotation, indexes
 * out of range and the day challenge. The managers keep state between lists, for instance the last
 * first map, so later results can depend on earlier calls.
 */
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Main/DayChallengeGuankiaManager.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaIDClassifyManager.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Service/Tables/GuankiaInfo.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/RandUtil.h"
#include "engine/core/Clock.h"
#include "tests/support/RunStage.h"
#include <gmock/gmock.h>
#include <set>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using enum GuankiaType;

// Looks the mode up on every call, so a test that wants another mode sets the difficulty first.
GameModeFeatureBase* mode() { return GameModeFeatureMgr::getCurrentGameModeFeature(); }
const GuankiaInfo* level(int id) { return GuankiaInfoSer::getInstance()->getGuankiaInfo(id); }

// What one kind of list must look like. The number of entries in elites is also the number of
// chapters, while bars is the count for each chapter. The guided flag has an effect only together
// with novice.
struct Shape {
    std::string name;
    GameDifficulty difficulty;
    int lap;
    int roomsPerChapter;
    int bars;
    std::vector<int> elites; // by chapter
    bool novice = false;
    bool guided = false;

    bool isEndless() const { return difficulty == GameDifficulty::endless; }
    // The test framework uses this for the names of the parameterized tests, so names must be
    // unique and contain only characters allowed in a test name.
    friend void PrintTo(const Shape& shape, std::ostream* out) { *out << shape.name; }
};

std::vector<Shape> allShapes()
{
    std::vector<Shape> shapes = {{"guided", GameDifficulty::easy, 0, 15, 2, {2, 3, 4}, true, true},
                                 {"novice", GameDifficulty::easy, 0, 15, 2, {2, 3, 4}, true},
                                 {"easy", GameDifficulty::easy, 0, 15, 2, {2, 3, 4}},
                                 {"hard", GameDifficulty::hard, 0, 13, 2, {2, 2, 3, 3, 3}}};
    int lap = 0;
    for (const int elites : {3, 3, 3, 4, 4, 5, 5, 6, 6, 7, 7, 8, 8, 9, 9, 10, 10, 10}) { // later laps are like the last
        // An endless list is a single chapter, hence one elite count. Laps 0 to 5 have two bars,
        // and from lap 6 on there are none.
        shapes.push_back({"lap" + std::to_string(lap), GameDifficulty::endless, lap, 15, lap <= 5 ? 2 : 0, {elites}});
        ++lap;
    }
    return shapes;
}

// The first rule that the list breaks, or "".
std::string findFault(const GuankiaProgressManager& list, const Shape& shape)
{
    // For easy this is 15 rooms times 3 chapters, 45, and four closing rooms make 49. An endless
    // lap has just its 15.
    const int inChapters = shape.roomsPerChapter * int(shape.elites.size());
    if (list.getTotalGuankiaCount() != inChapters + (shape.isEndless() ? 0 : 4))
        return "length";

    int bars = 0;
    int elites = 0;
    // Still empty for the first room; each rule that reads it first excludes index 0.
    GuankiaProgressData before;
    for (int index = 0; index < inChapters; ++index) {
        const GuankiaProgressData room = list.getGuankiaProgressData(index);
        const int place = index % shape.roomsPerChapter;
        const int wantedElites = shape.elites[index / shape.roomsPerChapter];
        const bool last = place == shape.roomsPerChapter - 1;
        const bool beforeBoss = place == shape.roomsPerChapter - 2;
        const bool bar = room.doors.hasBonfire();
        const bool elite = room.doors.hasElite();
        bars += bar;
        elites += elite;

        // The boss is in the last room of a chapter and in no other. The room before it has a bar
        // exactly when the shape has bars at all.
        if (room.doors.offers(boss) != last || (beforeBoss && bar != (shape.bars > 0)))
            return "end of a chapter";
        // A bar or an elite is normally a choice next to a second door. The bar before a boss
        // stands alone, and so does an elite in laps without bars.
        if (room.doors.count != ((bar && !beforeBoss) || (elite && shape.bars > 0) ? 2 : 1))
            return "number of doors";
        // The first room of each chapter has neither, and the guide keeps its first five rooms
        // free of them.
        if ((bar || elite) && (place == 0 || (shape.guided && index < 5)))
            return "opening rooms";
        // The index runs over the whole list, so the limit of 5 concerns only the first chapter,
        // while the ban on neighbouring bars holds across chapters too.
        if (bar && (index < 5 || before.doors.hasBonfire()))
            return "place of a bar";
        // With more than four elites the spacing rule is dropped: ten in a lap of 15 rooms cannot
        // avoid being neighbours.
        if (elite && wantedElites <= 4 && (index < 3 || before.doors.hasElite()))
            return "place of an elite";
        // Compares the chapter's totals and sets both counters back to 0 for the next chapter. If
        // the first comparison fails, the second reset is skipped, which does no harm because the
        // function returns.
        if (last && (std::exchange(bars, 0) != shape.bars || std::exchange(elites, 0) != wantedElites))
            return "count of bars or elites";
        if (place > 0 && room.mapId != before.mapId)
            return "map of a chapter";
        for (int door = 0; door < room.doors.count; ++door) {
            const GuankiaInfo* behind = level(room.guankiaIds[door]);
            if (!behind || behind->type != room.doors.types[door])
                return "type of the room behind a door";
            // Types up to elite, in the order of the enum, must match the map and the difficulty
            // of their place, and for novices be marked for them. Bosses and bars are exempt.
            if (behind->type <= GuankiaType::elite &&
                (behind->mapId != room.mapId || behind->difficultyId != list.getDifficultyWithGuankiaIndex(index) ||
                 (shape.novice && !behind->noviceMode)))
                return "deck of room " + std::to_string(index);
        }
        before = room;
    }
    if (shape.isEndless())
        return "";

    // The three rooms after the chapters must be different ones from 551 to 560. The set removes
    // duplicates and is sorted, so its size and its two ends are enough to check. A missing normal
    // door would give -1 and fail the range.
    std::set<int> special;
    for (int index = inChapters; index < inChapters + 3; ++index)
        special.insert(list.getGuankiaProgressData(index).getGuankiaIDWithGKType(normal));
    if (special.size() != 3 || *special.begin() < 551 || *special.rbegin() > 560)
        return "special rooms";
    // The list closes with a single boss door to room 550 on map 100.
    return list.getGuankiaProgressData(inChapters + 3) == GuankiaProgressData{{1, {boss}}, {550}, 100} ? "" : "queen";
}

class EveryRoomList : public testing::TestWithParam<Shape> {};

TEST_P(EveryRoomList, EndsAndKeepsTheRulesForTenThousandSeeds)
{
    const Shape& shape = GetParam();
    RunStage test;
    if (shape.novice)
        test.beNovice(shape.guided);
    test.game->setGameDifficulty(shape.difficulty);
    // Taken once and read after every rebuild, so the test relies on the manager being refilled
    // and not replaced.
    const GuankiaProgressManager& list = *mode()->getGuankiaProgressManager();
    // A generator that gives up writes to the log, so an unchanged log at the end shows that no
    // seed needed a fallback.
    const std::string logBefore = test.log();

    int lastFirstMap = 0;
    for (unsigned seed = 1; seed <= 10000; ++seed) {
        // Each list gets its own seed, named on failure. To reproduce a failure of the map rule,
        // the list before it is needed as well.
        RandUtil::seed(seed);
        mode()->createGuankiaProgressData(shape.lap, false);
        ASSERT_EQ(findFault(list, shape), "") << "seed " << seed;
        const int firstMap = list.getGuankiaProgressData(0).mapId;
        if (shape.novice) {
            ASSERT_LE(firstMap, shape.guided ? 1 : 3);
        } else if (!shape.isEndless()) {
            // Outside novice and endless play, a list may not begin on map 6 or on the map the
            // previous list began on. The exchange compares with the old value and stores the new
            // one in one step.
            ASSERT_TRUE(firstMap != 6 && firstMap != std::exchange(lastFirstMap, firstMap)) << "seed " << seed;
        }
    }
    EXPECT_EQ(test.log(), logBefore);
}

INSTANTIATE_TEST_SUITE_P(RoomList, EveryRoomList, testing::ValuesIn(allShapes()), testing::PrintToStringParamName());

TEST(RoomList, AShapeThatCannotFitStillEnds)
{
    RunStage test;
    test.expectAssertion("createDataForNewGame");
    // Nine elites cannot fit into five rooms. The layout has to stop trying, report it, and still
    // keep the boss in the last room.
    GuankiaTypeManager layout({.chapterCount = 1, .roomsPerChapter = 5, .barCounts = {0}, .eliteCounts = {9}});
    layout.createDataForNewGame();
    EXPECT_TRUE(layout.getGuankiaTypeChoice(3).hasElite());
    EXPECT_TRUE(layout.getGuankiaTypeChoice(4).offers(boss));
    EXPECT_THAT(test.log(), HasSubstr("GuankiaTypeManager"));
}

TEST(RoomList, ChaptersAndDifficulties)
{
    RunStage test;
    test.start();
    const GuankiaProgressManager& list = *test.root->getGuankiaProgressManager();
    std::string difficulties;
    for (int index = 0; index < list.getTotalGuankiaCount(); ++index)
        difficulties += std::to_string(list.getDifficultyWithGuankiaIndex(index));
    // One digit per room and one line per chapter; the third line is longer because the four
    // closing rooms count with the last chapter.
    EXPECT_EQ(difficulties, "111112222233333"
                            "112222223333333"
                            "2222233333333333333");
    EXPECT_TRUE(test.root->isNewChapter(15));
    // Index 45 is the first closing room and opens no chapter of its own.
    EXPECT_FALSE(test.root->isNewChapter(45));
    EXPECT_EQ(list.getChapterWithGuankiaIndex(46), 3);

    test.beNovice(false);
    // Novices stay longer on the easiest rooms: index 7 has difficulty 2 in the list above but 1
    // here. Index 22 is the same place in the second chapter.
    for (const auto& [index, difficulty] : {std::pair(7, 1), {8, 2}, {22, 1}})
        EXPECT_EQ(list.getDifficultyWithGuankiaIndex(index), difficulty);
}

TEST(RoomList, TheGuideTeachesItsRoomsInTheOrderOfTheTable)
{
    RunStage test;
    test.beNovice(true);
    test.start();
    const std::vector<int> lessons = GuankiaInfoSer::getInstance()->getGunkiaInnfosWithCondition(1, 1, normal, true);
    // These rooms are not shuffled, so the first five must follow the table exactly. Each has one
    // door, so its id is at position 0.
    for (int index = 0; index < 5; ++index)
        EXPECT_EQ(test.root->getGuankiaProgressManager()->getGuankiaProgressData(index).guankiaIds[0], lessons[index]);
}

TEST(RoomList, ADeckDealsEachRoomOnceAndThenRepeatsItsLast)
{
    RunStage test;
    const std::vector<int> all = GuankiaInfoSer::getInstance()->getGunkiaInnfosWithCondition(2, 3, elite, false);
    GuankiaIDClassifyManager decks;
    std::vector<int> dealt;
    // Draws exactly as many rooms as the table holds, so any repeat would leave another room out
    // and fail the comparison.
    while (dealt.size() < all.size())
        dealt.push_back(decks.getGuankiaIDWithMapDiff(elite, 2, 3));
    EXPECT_THAT(dealt, testing::UnorderedElementsAreArray(all));
    // An empty deck is not shuffled again but keeps giving the last room it dealt.
    EXPECT_EQ(decks.getGuankiaIDWithMapDiff(elite, 2, 3), dealt.back());
    // A map without rooms gives id 1.
    EXPECT_EQ(decks.getGuankiaIDWithMapDiff(elite, 99, 3), 1);
}

TEST(RoomList, EndlessLapsGoThroughAllMapsAndBossesBeforeOneComesAgain)
{
    RunStage test;
    test.game->setGameDifficulty(GameDifficulty::endless);
    std::vector<int> maps;
    std::vector<int> bosses;
    for (int lap = 0; lap <= 10; ++lap) {
        mode()->createGuankiaProgressData(lap, false);
        // Index 14 is the boss room of a lap of 15, and its map is that of the whole lap.
        const GuankiaProgressData last = mode()->getGuankiaProgressManager()->getGuankiaProgressData(14);
        maps.push_back(last.mapId);
        bosses.push_back(level(last.guankiaIds[0])->getBossEnemyIDIfExisted());
    }
    // Seven maps pass before one returns, so lap 9 has the map of lap 2. Bosses take ten laps, so
    // lap 10 meets the boss of lap 0.
    EXPECT_EQ(std::set(maps.begin(), maps.begin() + 7).size(), 7u);
    EXPECT_EQ(maps[9], maps[2]);
    EXPECT_EQ(std::set(bosses.begin(), bosses.begin() + 10).size(), 10u);
    EXPECT_EQ(bosses[10], bosses[0]);
}

TEST(RoomList, AnIndexOutsideAListIsReportedAndGetsTheNearestEntry)
{
    RunStage test;
    test.expectAssertion("nearest");
    test.expectAssertion("getDayChallengeGuankiaData");
    test.expectAssertion("getGuankiaIDWithGKType");
    // Nothing has been created yet, so there is no nearest entry and an empty one comes back.
    EXPECT_EQ(mode()->getGuankiaProgressManager()->getGuankiaProgressData(0), GuankiaProgressData());
    EXPECT_EQ(test.root->getDayChallengeGuankiaManager()->getDayChallengeGuankiaData(0).guankiaId, 501);
    test.start();
    const GuankiaProgressManager& list = *test.root->getGuankiaProgressManager();
    // An easy list has 49 rooms, so 49 is one past the end and gives the last room, the one with
    // id 550.
    EXPECT_EQ(list.getGuankiaProgressData(49).guankiaIds[0], 550);
    EXPECT_EQ(list.getGuankiaProgressData(-1), list.getGuankiaProgressData(0));
    EXPECT_EQ(list.getDifficultyWithGuankiaIndex(70), 3);
    // The first room has no bar door, which is answered with -1.
    EXPECT_EQ(list.getGuankiaProgressData(0).getGuankiaIDWithGKType(bar), -1);
    EXPECT_THAT(test.log(), HasSubstr("GuankiaProgressManager"));
}

TEST(DayChallenge, TheDaysBossesComeInAnyOrderAndThenTheQueen)
{
    RunStage test;
    wallclock::followFrames(1596196800000); // noon of 2020-07-31, the third day of the table
    const DayChallengeDateInfo& today = *ResConfigSer::getInstance()->getControllDayChallengeDateInfo(2);
    std::set<std::pair<int, int>> wanted;
    // Each boss belongs to the map at the same position in the table. Keeping them as pairs in a
    // set ignores the order but notices a boss on the wrong map.
    for (std::size_t i = 0; i < today.enemyIds.size(); ++i)
        wanted.emplace(today.enemyIds[i], today.maps[i]);

    DayChallengeGuankiaManager* rooms = test.root->getDayChallengeGuankiaManager();
    std::set<int> firstMaps;
    for (unsigned seed = 1; seed <= 10000; ++seed) {
        RandUtil::seed(seed);
        rooms->createNewDayChallengeGuankiaDatas();
        std::set<std::pair<int, int>> met;
        // Leaves out the last room, which belongs to the queen and is checked after the loop.
        for (int index = 0; index + 1 < rooms->getGuankiaCount(); ++index) {
            const DayChallengeGuankiaData room = rooms->getDayChallengeGuankiaData(index);
            // The chapter rises with each room and stays at 5 from the fifth room on.
            ASSERT_EQ(room.chapter, std::min(index + 1, 5));
            met.emplace(level(room.guankiaId)->getBossEnemyIDIfExisted(), room.mapId);
        }
        ASSERT_EQ(met, wanted);
        firstMaps.insert(rooms->getDayChallengeGuankiaData(0).mapId);
    }
    // Over all seeds each of the day's maps must have come first at least once, so a shuffle that
    // favours fixed openings fails.
    EXPECT_EQ(firstMaps, std::set(today.maps.begin(), today.maps.end()));
    // The queen follows directly after the bosses, so their number is her index.
    const DayChallengeGuankiaData queen = rooms->getDayChallengeGuankiaData(int(wanted.size()));
    EXPECT_THAT((std::vector{queen.mapId, queen.guankiaId, queen.chapter}), ElementsAre(100, 550, 3));
}

} // namespace
