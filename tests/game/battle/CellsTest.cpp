/*
 * Checks the grid side of a battle: shortest ways, marks on cells and nodes, turning points into
 * cells, the search for free cells, and rules on damage and skills. The path tests work on small
 * grids drawn as text, while later ones enter a room through BattleStage before they ask the
 * helpers, which answer for the current room. A cell is written row first with row 0 at the
 * bottom, but a point x first, so the orders cross when one becomes the other. Where an answer is
 * random, the call is repeated and the collected results are judged together.
 */
#include "Classes/Game/Game/Common/Battle/AStarSearch.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/EnemyFollowPosHelper.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Game/Helper/Cells/MapPosHelper.h"
#include "Classes/Game/Game/Helper/Cells/MarkNodeMgr.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>
#include <set>

namespace {

using testing::ElementsAre;
using Order = AStarSearch::DirOrderType;
using Cells = std::vector<MapPos>;

// The top row first; # is blocked.
CellFlags drawn(const std::vector<std::string>& rows)
{
    CellFlags grid(int(rows.size()), int(rows[0].size()));
    // Row 0 is the bottom one, so with three strings it reads rows[2]. The width comes from the
    // first string, so there must be one and the others must not be shorter.
    for (int row = 0; row < grid.getRowCount(); ++row)
        for (int column = 0; column < grid.getColumnCount(); ++column)
            grid.set({row, column}, rows[rows.size() - 1 - row][column] == '#');
    return grid;
}

std::vector<GuankiaEntry> bricksOn(const Cells& cells, ObstacleType type = ObstacleType::normal)
{
    std::vector<GuankiaEntry> entries;
    for (const MapPos cell : cells)
        entries.push_back({cell.row, cell.column, int(type), 1});
    return entries;
}

// The order is left, bottom, width, height. ElementsAre compares with ==, so the expected numbers
// must be ones a float holds exactly, such as 35.75.
std::array<float, 4> numbersOf(const Rect& rect)
{
    return {rect.minX(), rect.minY(), rect.size.width, rect.size.height};
}

TEST(PathSearch, TakesTheOnlyGapAndAmongEqualWaysFollowsItsOrder)
{
    // The gap at column 4 forces a single shortest way of seven cells, so the order of trying
    // directions must make no difference here.
    const CellFlags wall = drawn({".....", //
                                  "####.", //
                                  "....."});
    for (const Order order : {Order::fixed, Order::reversed, Order::shuffled})
        EXPECT_EQ(AStarSearch::startSearch(wall, {0, 2}, {2, 2}, order),
                  (Cells{{0, 2}, {0, 3}, {0, 4}, {1, 4}, {2, 4}, {2, 3}, {2, 2}}));

    // Of equal steps the one that was tried last goes first.
    const CellFlags open(3, 3);
    EXPECT_EQ(AStarSearch::startSearch(open, {0, 0}, {2, 2}, Order::fixed),
              (Cells{{0, 0}, {0, 1}, {0, 2}, {1, 2}, {2, 2}}));
    EXPECT_EQ(AStarSearch::startSearch(open, {0, 0}, {2, 2}, Order::reversed),
              (Cells{{0, 0}, {1, 0}, {2, 0}, {2, 1}, {2, 2}}));
    // Two of the four steps go up, which gives 4 * 3 / 2 = 6 ways. With 200 searches it is very
    // unlikely that one of them fails to turn up.
    std::set<Cells> ways;
    for (int i = 0; i < 200; ++i)
        ways.insert(AStarSearch::startSearch(open, {0, 0}, {2, 2}));
    EXPECT_EQ(ways.size(), 6u) << "all shortest ones, and no other";
}

TEST(PathSearch, KnowsWhereThereIsNoWay)
{
    const CellFlags grid = drawn({".#...", //
                                  "##.#.", //
                                  "....."});
    // The length counts both ends, so 0 means no way and 1 means start and goal are the same cell.
    // From (1, 3) to (0, 0) it is one step down and three to the left, five cells in all.
    const struct {
        MapPos from, to;
        std::size_t length;
    } cases[] = {
        {{0, 0}, {2, 0}, 0},   // walled in; corners do not let through
        {{0, 0}, {1, 3}, 0},   // the goal is blocked
        {{0, 0}, {3, 0}, 0},   // or off the grid
        {{1, 3}, {1, 3}, 1},   // who is there already needs no way
        {{1, 3}, {0, 0}, 5},   // one can step off an obstacle
        {{-1, 2}, {2, 2}, 4},  // and onto the grid
        {{-1, -1}, {0, 0}, 0}, // but not from nowhere
    };
    for (const auto& [from, to, length] : cases)
        EXPECT_EQ(AStarSearch::startSearch(grid, from, to).size(), length) << from.row << ' ' << to.row;
    // Straight up through (1, 2) would take three cells. Refusing that cell leaves the detour
    // through column 4, which takes seven.
    const auto refuse = [](MapPos cell) { return cell == MapPos{1, 2}; };
    EXPECT_EQ(AStarSearch::startSearch(grid, {0, 2}, {2, 2}, Order::fixed, refuse).size(), 7u);
}

TEST(Marks, FollowersShareACellAndNeverFreeAnObstacle)
{
    TestStage test;
    auto* follow = make<EnemyFollowPosHelper>();
    follow->init(drawn({"#."}));
    // This is a reference to the helper's own grid, so the checks below see later marks without
    // asking again.
    const CellFlags& blocked = follow->getMapBlockEnemyFollowPos();
    // The first cell is an obstacle already, the second gets two marks, and (5, 5) lies off the
    // grid of one row and two columns and must change nothing.
    for (const MapPos cell : {MapPos{0, 0}, {0, 1}, {0, 1}, {5, 5}})
        follow->markPos(cell);
    follow->unmarkPos({0, 0});
    follow->unmarkPos({0, 1});
    // One of the two marks on (0, 1) is still there, and (0, 0) stays blocked because the drawing
    // blocked it.
    EXPECT_EQ(blocked.getCells(), (Cells{{0, 0}, {0, 1}}));
    follow->unmarkPos({0, 1});
    follow->unmarkPos({0, 1}); // one too many must not cancel the next mark
    EXPECT_EQ(blocked.getCells(), (Cells{{0, 0}}));
    follow->markPos({0, 1});
    EXPECT_TRUE((blocked[{0, 1}]));
}

TEST(Marks, CountUpToTheirLimitAndLinkEitherWay)
{
    TestStage test;
    const Node *a = make<Node>(), *b = make<Node>();
    // The limit is 2, counted for each node by itself: two marks fill a and leave b untouched.
    auto* bursts = make<MarkNodeCountMgr>(2);
    EXPECT_EQ(bursts->unmarkNode(a), 0);
    bursts->markNode(a);
    EXPECT_FALSE(bursts->isFullMarkNode(a));
    bursts->markNode(a);
    EXPECT_TRUE(bursts->isFullMarkNode(a));
    EXPECT_FALSE(bursts->isFullMarkNode(b));

    auto* links = make<MarkLinkNodeMgr>();
    // Both calls make the same link, and links are not counted, so a single unmark in either
    // direction removes it.
    links->markNode(a, b);
    links->markNode(b, a);
    EXPECT_TRUE(links->isMarkedNode(b, a));
    links->unmarkNode(b, a);
    EXPECT_FALSE(links->isMarkedNode(a, b));
}

TEST(Cells, PointsBoxesAndCornersOfARoom)
{
    BattleStage test;
    test.enter({.rows = 11});
    const GameMap* map = current::map();
    // Cells are 100 wide and high and pointOf gives their middle, so the lower left corner of the
    // room is (71, 17).
    EXPECT_AT(test.pointOf({0, 0}), 121, 67);
    EXPECT_AT(test.pointOf({10, 10}), 1121, 1067);
    // The room spans 71 to 1171 and 17 to 1117. The box is 37.5 narrower at either side and 18.75
    // lower at top and bottom: 71 + 37.5 = 108.5 and 1100 - 75 = 1025.
    EXPECT_THAT(numbersOf(map->getMapCharacterBoundBox(false)), ElementsAre(108.5, 35.75, 1025, 1062.5));
    EXPECT_THAT(numbersOf(map->getMapBulletWorldBoundBox()), ElementsAre(71, 1054, 1100, 1210)) << "the mage at 1104";
    EXPECT_EQ(GameHelper::getMapPosWithMapPoint({71, 17}), (MapPos{0, 0}));
    // (16.99 - 17) / 100 lies just below zero and must be rounded down to -1. Cutting off the
    // fraction would wrongly give row 0.
    EXPECT_EQ(GameHelper::getMapPosWithMapPoint({370.9f, 16.99f}), (MapPos{-1, 2}));
    EXPECT_TRUE(GameHelper::isWallPointInHorSide(map->getMapCenter()));
    EXPECT_FALSE(GameHelper::isWallPointInHorSide(map->getMapCenter() + Vec2(0, 1)));

    test.enter({.rows = 14});
    // Fourteen rows split evenly between 6 and 7, while column 5, the middle of eleven, counts as
    // right. The angle is the plain diagonal of the quarter and not the direction to the cell:
    // from (6, 4) to (10, 7) that would be about 53 degrees.
    const struct {
        MapPos mage, across;
        float degrees;
    } quarters[] = {{{6, 4}, {10, 7}, 45}, {{6, 5}, {10, 3}, 135}, {{7, 5}, {3, 3}, 225}, {{7, 4}, {3, 7}, 315}};
    for (const auto& [mage, across, degrees] : quarters) {
        test.place(mage);
        EXPECT_EQ(GameHelper::getPlayerDiagonalCornerPos(), across);
        EXPECT_NEAR(toDegrees(GameHelper::getDefaultSkillAttackAngle(true, 1000)), degrees, 0.01) << "no enemy";
    }
    BaseEnemy* lowerLeft = test.spawnDummy({1, 1});
    // The enemy is in the quarter of (3, 3), so the answer is one of the two corners next to it,
    // chosen at random. Thirty draws make it all but sure that both appear.
    std::set<MapPos> beside;
    for (int i = 0; i < 30; ++i)
        beside.insert(GameHelper::getEnemyNearCornerPos(lowerLeft));
    EXPECT_THAT(beside, ElementsAre(MapPos{3, 7}, MapPos{10, 3}));
}

TEST(Cells, ObstaclesMergeIntoFewRectangles)
{
    BattleStage test;
    // The entries are out of order on purpose for the check: the rectangles come out from the
    // lowest row up, whatever the order of the input.
    test.enter({.obstacles = bricksOn({{9, 1}, {8, 2}, {8, 1}, {3, 6}, {3, 7}, {3, 8}, {4, 6}, {4, 7}, {4, 8}})});
    std::vector<std::array<float, 4>> rects;
    for (const Rect& rect : GameHelper::computeObstacleRects(ObstacleType::normal))
        rects.push_back(numbersOf(rect));
    // The six cells of rows 3 and 4 make one rectangle of 300 by 200. The corner of three could be
    // cut in two ways; the upright pair in column 1 is joined first, which leaves (8, 2) alone.
    EXPECT_THAT(rects, ElementsAre(ElementsAre(671, 317, 300, 200), ElementsAre(171, 817, 100, 200),
                                   ElementsAre(271, 817, 100, 100)));
    EXPECT_THAT(GameHelper::computeObstacleRects(ObstacleType::sunken), testing::IsEmpty());
}

TEST(Cells, TheRoomCountsWhoStandsWhere)
{
    BattleStage test;
    test.holdFire();
    test.enter({.obstacles = bricksOn({{6, 6}}, ObstacleType::thorn)});
    const CellGrid<int>& counts = test.battle()->getMapPosHelper()->getMapObstacleAndCharacterPos();
    BaseEnemy* boss = test.spawnDummy({5, 5}, 100, 12);
    test.spawnDummy({12, 0}, 100, 12);
    // The rest depends on where the mage stands, so the test stops here if he does not arrive.
    ASSERT_TRUE(test.walkTo(MapPos{1, 5}));
    test.frames(1);
    // The enemy at (5, 5) covers the nine cells around it. The one at (12, 0) stands at the edge,
    // and the part of its block that falls on column -1 is dropped.
    EXPECT_EQ(counts.getCells(), (Cells{{1, 5},
                                        {4, 4},
                                        {4, 5},
                                        {4, 6},
                                        {5, 4},
                                        {5, 5},
                                        {5, 6},
                                        {6, 4},
                                        {6, 5},
                                        {6, 6},
                                        {11, 0},
                                        {11, 1},
                                        {12, 0},
                                        {12, 1}}));
    // The enemy's own cell is counted once for its place and once more as part of its block.
    EXPECT_EQ((counts[{5, 5}]), 2);
    EXPECT_EQ((counts[{6, 6}]), 1) << "the thorn alone";

    boss->deadWithType(BaseEnemy::DeadType::killed);
    test.frames(1);
    // The eight cells that the dead enemy alone had filled are empty again, while (6, 6) stays
    // because of the thorn.
    EXPECT_EQ(counts.getCells(), (Cells{{1, 5}, {6, 6}, {11, 0}, {11, 1}, {12, 0}, {12, 1}}));
}

TEST(FreeCells, LieAtTheDistanceAndPassEveryTestThatIsAskedFor)
{
    BattleStage test;
    test.holdFire();
    // A pocket around (6, 5) and (6, 6), and an enemy in it.
    test.enter(
        {.obstacles = bricksOn({{5, 4}, {5, 5}, {5, 6}, {5, 7}, {6, 4}, {6, 7}, {7, 4}, {7, 5}, {7, 6}, {7, 7}})});
    test.spawnDummy({6, 6});
    test.frames(1);
    const MapPos center = {6, 5};
    // Collects the different cells of 40 draws, sorted by row and then column. A search without
    // success must hand back the centre, so callers have to look at found and not at the cell.
    const auto found = [&](MinMaxInt range, const MapPosFinderData& data) {
        std::set<MapPos> cells;
        for (int i = 0; i < 40; ++i) {
            const MapPosFinderResult result = MapPosFinder::createEmptyPos(center, range, data);
            if (result.found)
                cells.insert(result.cell);
            else
                EXPECT_EQ(result.cell, center);
        }
        return Cells(cells.begin(), cells.end());
    };
    EXPECT_EQ(found({0, 0}, {}), (Cells{center}));
    // The other neighbours of (6, 5) are bricks. The enemy on (6, 6) does not count as an obstacle
    // until byOccupancy is asked for.
    EXPECT_EQ(found({1, 1}, {}), (Cells{{6, 6}}));
    EXPECT_EQ(found({1, 1}, {.byOccupancy = true}), Cells{});
    EXPECT_EQ(found({1, 1}, {.refuse = [](MapPos cell) { return cell.column == 6; }}), Cells{});
    // Many cells outside the pocket are within 4, but checkPath drops them because the bricks
    // close every way out.
    EXPECT_EQ(found({1, 4}, {.checkPath = true}), (Cells{{6, 6}}));
    // Straight up from row 6, distances 3 and 4 give rows 9 and 10. A cell one column aside at
    // distance 4 is about 0.24 off, more than the 0.1 allowed.
    EXPECT_EQ(found({3, 4}, {.minAngle = pi / 2, .maxAngle = pi / 2 + 0.1f}), (Cells{{9, 5}, {10, 5}}));
    EXPECT_EQ(found({7, 7}, {.minAngle = 0, .maxAngle = 0.1f}), Cells{}) << "off the map";

    EXPECT_EQ(MapPosFinder::createMultEmptyPos(center, 5, {0, 1}).cells.size(), 5u);
    const Cells two = MapPosFinder::createMultEmptyPos(center, 5, {0, 1}).cells;
    // Five cells are wanted and two exist, so the pair is repeated in the same order: a, b, a, b,
    // a.
    EXPECT_THAT(two, ElementsAre(testing::Ne(two[1]), two[1], two[0], two[1], two[0]));
    // With nothing to repeat, the list stays empty instead of being filled with the centre, and
    // the search still counts as complete.
    const MultMapPosFinderResult none = MapPosFinder::createMultEmptyPos(center, 3, {1, 1}, {.byOccupancy = true});
    EXPECT_TRUE(none.cells.empty() && none.complete);

    // A minimum above the maximum raises an assertion and gives a default cell, not the centre
    // that an ordinary failed search returns.
    EXPECT_EQ(MapPosFinder::createEmptyPos(center, MinMaxInt{3, 1}).cell, MapPos{});
    test.expectAssertion("createEmptyPos");
}

TEST(FreeCells, SurroundTheirCentreAndAreaSkillsStrikeEnemiesFirst)
{
    BattleStage test;
    test.holdFire();
    test.enter();
    for (int round = 0; round < 20; ++round) {
        Vec2 sum;
        const Cells cells = MapPosFinder::createMultEmptyPos({6, 5}, 8, {4, 4}).cells;
        for (const MapPos cell : cells)
            sum += Vec2(float(cell.column - 5), float(cell.row - 6));
        EXPECT_EQ(std::set(cells.begin(), cells.end()).size(), 8u);
        // The sum of the offsets divided by 8 is how far the middle of the cells lies from the
        // centre. Eight independent directions at distance 4 would typically give about 4 /
        // sqrt(8) = 1.4, so the cells have to be spread deliberately to stay below 1.2.
        EXPECT_LT(sum.length() / 8, 1.2f) << "they pull to no side";
    }

    for (const MapPos cell : {MapPos{1, 5}, {2, 4}, {4, 5}}) // the last is too far
        test.spawnDummy(cell);
    for (int round = 0; round < 20; ++round) {
        const Cells cells = MapPosFinder::createMultEmptyPosAttackEnemy(2, true, 3).cells;
        const auto free = testing::Not(testing::AnyOf(MapPos{1, 5}, MapPos{2, 4}, MapPos{4, 5}));
        // The cells of the two near enemies lead, in an order that is not the order of spawning,
        // and the two that follow must avoid all three enemies.
        EXPECT_THAT(cells, ElementsAre(MapPos{2, 4}, MapPos{1, 5}, free, free));
    }
}

TEST(RoomRules, DamageBonusesAddUpAndASkillMultipliesThem)
{
    BattleStage test;
    test.enter();
    const auto set = [](PDType type, float value) { PlayerDataRe::getInstance()->setProgressPDTypeValue(type, value); };
    // The helper changes its argument in place, so the lambda works on its own copy and returns
    // that after the comma.
    const auto hurtOf = [](int hurt) { return GameHelper::adjustEnemyBodyHurtHP(hurt), hurt; };
    EXPECT_EQ(hurtOf(101), 101);
    set(PDTypeHurtUp, 0.25f);
    set(PDTypeFullHPHurtUp, 0.5f);
    set(PDTypeLowHPHurtUp, 1);
    set(PDTypeSameTargetHurtUp, 4); // there is no elf
    // At full health the bonus for low health brings nothing: 101 * (1 + 0.25 + 0.5) = 176.75, cut
    // to 176.
    EXPECT_EQ(hurtOf(101), 176);
    test.player->subCurrentHP(100); // a quarter
    // The bonus for full health is gone and the one for low health counts with the lost share: 101
    // * (1 + 0.25 + 1 * 0.25) = 151.5, cut to 151.
    EXPECT_EQ(hurtOf(101), 151);
    set(PDTypeCoinHurtUp, 0.01f);
    test.player->addCoin(50);
    // Fifty coins at 0.01 would give 0.5, but the cap makes it 101 * (1 + 0.25 + 0.25 + 0.3) =
    // 181.8, cut to 181.
    EXPECT_EQ(hurtOf(101), 181) << "coins bring 0.3 at most";
    current::roomData()->setTempHurtEnemyRatioBySkill(2);
    // The fraction is cut before the skill multiplies: 181 * 2 = 362, whereas 181.8 * 2 would have
    // given 363.
    EXPECT_EQ(hurtOf(101), 362);
}

TEST(RoomRules, RaisedSkillsAreToldOneASecond)
{
    BattleStage test;
    test.player->setLevel(3);
    test.hold({{SkillType::attackUp, 1}, {SkillType::armorUp, 3}, {SkillType::frontArrow, 2}});
    test.enter();
    GameHelper::upgradeRandSkill(0.5f, 3);
    std::vector<int> ranks;
    for (const HoldingSkillInfo* skill : test.player->getHoldingSkillInfos())
        ranks.push_back(skill->rank);
    // The ranks change at once, before a frame has passed, and the one that was already 3 stays.
    // The messages follow later.
    EXPECT_THAT(ranks, ElementsAre(2, 3, 3));

    std::set<std::string> told;
    // Looks at 0.6 and at 1.6 seconds. The set keeps the first text even if its label is gone by
    // the second look, and does not count it twice if it is still there.
    for (const float seconds : {0.6f, 1.f}) {
        test.wait(seconds);
        for (const Label* label : findAll<Label>(test.scene()))
            if (label->getText().starts_with('['))
                told.insert(label->getText());
    }
    EXPECT_EQ(told.size(), 2u);
}

} // namespace
