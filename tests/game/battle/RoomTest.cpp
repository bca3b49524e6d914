/*
 * Builds battle rooms on a test stage and checks what they contain, how they draw and how the mage
 * moves in them. A typical test describes a room or names a record id, enters it through
 * BattleStage, steers or places the mage, lets frames pass and reads the live nodes through the
 * current:: accessors. The stage's log grows from room to room, so a test either expects it to
 * stay empty or looks only at what was added. Expected positions rest on one grid: with 11 columns
 * and 13 rows, cells measure 100 by 100, column 0 begins at x 71 and row 0 at y 17.
 */
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Hud/MapFloorNumber.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/GameModifier.h"
#include "Classes/Game/Game/GameNode/Map/GameStarGroup.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/PassDoor.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/Picture.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

// Obstacle kinds, the third field of an entry, which reads row, column, kind, id.
constexpr int brick = 0, pit = 2;
// Enemy ids, the fourth field of an entry. A record may ask for 1000, but the enemy built for it
// must then carry a different id.
constexpr int cherry = 10, pudding = 12, cakeTower = 51, mystery = 1000;

// Matches by frame pointer, not by name or content, so it relies on sprites sharing the very frame
// that pictures::get() returns.
std::vector<Sprite*> findPictures(Node* root, std::string_view picture)
{
    std::vector<Sprite*> sprites = findAll<Sprite>(root);
    const SpriteFrame* frame = pictures::get(picture);
    std::erase_if(sprites, [&](const Sprite* sprite) { return sprite->getFrame() != frame; });
    return sprites;
}

// The parameter picks a block of 300 record ids: 0 covers 1 to 300, 1 covers 301 to 600 and 2
// covers 601 to 900.
class ShippedRooms : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(, ShippedRooms, testing::Range(0, 3));

// Map by map, as loading a map's pictures costs more than building a room.
TEST_P(ShippedRooms, BuildWithAllOnItsCellAndWithoutALogLine)
{
    BattleStage test;
    std::vector<const GuankiaInfo*> records;
    for (int id = GetParam() * 300 + 1; id <= GetParam() * 300 + 300; ++id)
        records.push_back(GuankiaInfoSer::getInstance()->getGuankiaInfo(id));
    std::ranges::stable_sort(records, {}, &GuankiaInfo::mapId);

    for (const GuankiaInfo* record : records) {
        test.build(record->id, 2);
        const GameLayerBattleBase* room = current::mageRoom();
        ASSERT_TRUE(room && room->isInScene()) << record->id;
        // Fatal on purpose: the log keeps its lines, so one warning would otherwise fail all the
        // records after it too.
        ASSERT_EQ(test.log(), "") << record->id;
        EXPECT_EQ(room->getMapObstaclePos().getCells().size(), record->obstacles.size()) << record->id;
        // The cell under an obstacle must not be open to others.
        for (const GuankiaEntry& entry : record->obstacles)
            EXPECT_FALSE(GameHelper::isActivePos({entry.row, entry.column})) << record->id;
        // The loop below pairs enemies with entries by index, so the sizes have to agree first; it
        // also requires that enemies are created in the record's order.
        ASSERT_EQ(room->getEnemyies().size(), record->enemies.size()) << record->id;
        for (std::size_t i = 0; i < record->enemies.size(); ++i) {
            const GuankiaEntry& entry = record->enemies[i];
            const BaseEnemy* enemy = room->getEnemyies()[i];
            EXPECT_EQ(enemy->getPosition(), test.pointOf({entry.row, entry.column})) << record->id;
            // Both sides are booleans: an ordinary entry must yield exactly its id, while a
            // mystery entry must yield some other one.
            EXPECT_EQ(enemy->getEnemyId() == entry.id, entry.id != mystery) << record->id;
        }
    }
}

TEST(Room, ABadRecordIsLoggedAndCanStillBeLeft)
{
    BattleStage test;
    // No case leaves a usable enemy: the id is unknown, the kind is 9, the row is off the grid, or
    // a first-chapter boss room lists only a cherry. That is why the battle can end by itself. The
    // obstacle cases add an enemy of kind 9 for this purpose, so their log may hold more than the
    // line looked for.
    const struct {
        TestRoom room;
        const char* line;
    } cases[] = {
        {{.enemies = {{8, 5, 1, 4711}}}, "4711"},
        {{.enemies = {{8, 5, 9, cherry}}}, "9 is no kind of enemy"},
        {{.enemies = {{40, 5, 1, cherry}, {-3, 5, 1, cherry}}}, "row 40, column 5 is off its grid"},
        {{.obstacles = {{4, 4, 7, 1}}, .enemies = {{8, 5, 9, cherry}}}, "7 is no kind of obstacle"},
        {{.obstacles = {{-2, 4, brick, 1}, {13, 0, pit, 1}}, .enemies = {{8, 5, 9, cherry}}}, "row 13, column 0"},
        {{.obstacles = {{4, 4, 1, 77}}, .enemies = {{8, 5, 9, cherry}}}, "thorn_77"},
        {{.type = GuankiaType::boss, .enemies = {{8, 5, 1, cherry}}}, "has no enemies"}, // in the first chapter
        {{.rows = 1, .map = 2, .enemies = {{0, 0, 9, cherry}}}, "has no enemies"},
    };
    for (const auto& [room, line] : cases) {
        // Remembers where this case's lines begin, so that a message from an earlier case cannot
        // satisfy the check.
        const std::size_t before = test.log().size();
        test.enter(room);
        EXPECT_TRUE(test.until([&] { return test.battle()->isEndBattle(); }, 5)) << line;
        EXPECT_THAT(test.log().substr(before), HasSubstr(line));
        test.leaveByDoor();
        EXPECT_EQ(test.room.index, 3) << line;
        // Each case expects to arrive at index 3, so the run has to start over before the next
        // one.
        test.newRun();
    }
}

TEST(Room, EnemiesLookInwardAndTheFirstChaptersBossFightsAlone)
{
    BattleStage test;
    // Only the pudding may remain of these four, as the count of 1 and the boss id below require.
    const std::vector<GuankiaEntry> cast = {
        {7, 6, 0, pudding}, {10, 6, 0, cherry}, {10, 7, 0, cherry}, {12, 9, 0, cakeTower}};
    test.enter({.type = GuankiaType::boss, .columns = 13, .enemies = cast});
    EXPECT_EQ(current::roomData()->getEnemyCount(), 1);
    EXPECT_EQ(GameHelper::getBossEnemyID(), pudding);

    // Changes the service's own record in place, so the build by id that follows picks up these
    // enemies.
    GuankiaInfoSer::getInstance()->getGuankiaInfo(501)->enemies = {
        {10, 6, 1, cherry}, {10, 7, 1, cherry}, {12, 2, 2, cakeTower}};
    test.build(501, 2);
    std::vector<bool> lookRight; // they are drawn looking left
    for (const BaseEnemy* enemy : current::room()->getEnemyies())
        lookRight.push_back(enemy->isFlippedX());
    // A flipped enemy looks right. The cherry in column 6 turns, the one in column 7 does not, and
    // the cake tower stays unflipped although it stands further left than both.
    EXPECT_THAT(lookRight, testing::ElementsAre(true, false, false));
}

TEST(Room, TheFloorShowsItsNumberWhichCountsOnThroughTheLaps)
{
    BattleStage test({.difficulty = GameDifficulty::endless});
    test.statistics.setGameTurn(2);
    test.enter({.index = 7});
    MapFloorNumber* floor = test.find<MapFloorNumber>();
    ASSERT_TRUE(floor);
    EXPECT_EQ(findAll<DigitLabel>(floor).at(0)->getText(), "38"); // the eighth after two laps of 15
}

TEST(Room, WallsAndBricksStopTheMageAndHeSlidesAlongThem)
{
    BattleStage test;
    // Row 3 begins at y 17 + 3 * 100 = 317, and the row runs without a gap from column 4 to column
    // 7, with a pit among the bricks.
    test.enter({.obstacles = {{3, 4, brick, 1}, {3, 5, brick, 1}, {3, 6, pit, 1}, {3, 7, brick, 1}}});
    const PlayerEntity* mage = test.mage();
    test.steer(pi / 2);
    test.frames(1);
    // He starts in the middle of row 0, at y 67, and covers 580 units a second, which is about
    // 9.67 in one frame of 1/60 s.
    EXPECT_AT(mage->getPosition(), 621, 67 + 580 / 60.f) << "the stick answers at once";
    test.wait(1);
    // Half the depth of his feet is 20. The extra 5 with a tolerance of 5 allows a gap of 0 to 10
    // between feet and bricks, but no overlap.
    EXPECT_NEAR(mage->getY(), 317 - 20 - 5, 5) << "his feet are 40 deep";

    test.steer(pi / 4); // along the joints of bricks and pit, round their end, and up the right wall into the corner
    test.wait(4);
    // The right wall stands at 71 + 11 * 100 = 1171, and he keeps half a width of 40 from it.
    EXPECT_NEAR(mage->getX(), 1171 - 40 - 5, 5);
    EXPECT_NEAR(mage->getY(), 1317 - 26.25f - 20 - 5, 5);
}

TEST(Room, BricksStopBulletsAboveTheirCellsAndLeaveNoSlitAtTheWalls)
{
    BattleStage test;
    test.enter({.obstacles = {{0, 0, brick, 1}, {5, 1, brick, 1}, {12, 2, brick, 1}}});
    // Takes only x from the cell, while y is a height on the map. The bricks stand in different
    // columns, so a query finds the blocker of one brick and not its neighbour's.
    const auto stopsAt = [&](int column, float y) {
        const Vec2 point = current::mapParent()->toWorld({test.pointOf({0, column}).x, y});
        return !test.scene()
                    ->getPhysics()
                    .shapesAt(point, [](int tag) { return tag == PhysicsKind::bulletBlocker; })
                    .empty();
    };
    // A blocker lies 30 above its cell: row 5 spans 517 to 617 and its box 547 to 647. In the
    // bottom row the box reaches down to -83 instead of 47, and in the top row up to 1747 instead
    // of 1347, so no bullet slips between brick and wall.
    const struct {
        int column;
        float from, to;
    } boxes[] = {{0, -83, 147}, {1, 547, 647}, {2, 1247, 1747}};
    for (const auto& [column, from, to] : boxes) {
        EXPECT_TRUE(stopsAt(column, from + 1) && stopsAt(column, to - 1)) << column;
        EXPECT_FALSE(stopsAt(column, from - 1) || stopsAt(column, to + 1)) << column;
    }
}

TEST(Room, WhoStandsLowerIsInFrontAndAPondHasOneRim)
{
    BattleStage test;
    test.holdFire();
    test.enter({.obstacles = {{3, 3, brick, 1}, {4, 3, brick, 1}, {5, 3, brick, 1}, {8, 0, pit, 1}, {8, 1, pit, 1}}});
    const auto& wall = current::room()->getNormalObstacles();
    // A larger z is drawn in front. Row 4 lies one row below row 5 and is therefore exactly one
    // higher in z.
    EXPECT_EQ(wall[1]->getZ(), wall[2]->getZ() + 1);
    EXPECT_GT(test.mage()->getZ(), wall[0]->getZ());
    ASSERT_TRUE(test.walkTo(MapPos{6, 3}));
    EXPECT_LT(test.mage()->getZ(), wall[2]->getZ());

    BaseEnemy* pushed = test.spawnDummy({8, 2});
    // The dummy is moved onto the pit without walking, yet it must go on reporting the last cell
    // it could stand on.
    pushed->setPosition(test.pointOf({8, 1}));
    test.frames(1);
    EXPECT_EQ(pushed->getMapPos(), (MapPos{8, 2})) << "a pit is nobody's cell";
    // Two single pits would show 4 edges each. The two sides where they touch are left out, so 8 -
    // 2 = 6 remain, the side at the left wall included.
    EXPECT_EQ(findPictures(current::map(), "map3_brick_sunken_edge_1.png").size() +
                  findPictures(current::map(), "map3_brick_sunken_edge_2.png").size(),
              6u);
}

TEST(Camera, HoldsTheMageAtOneHeightInEveryFrameAndPansOnlyInWideRooms)
{
    BattleStage test;
    // The pan is half the width beyond 11 columns: (13 - 11) * 100 / 2 = 100 and (19 - 11) * 100 /
    // 2 = 400.
    for (const auto& [columns, pan] : {std::pair(11, 0.f), {13, 100.f}, {19, 400.f}}) {
        test.enter({.columns = columns});
        // All these headings point to the right to some degree, so he ends up on that side of the
        // room.
        for (const float heading : {1.2f, 0.f, 0.f, -0.3f, 0.5f}) {
            test.steer(heading);
            for (int frame = 0; frame < 40; ++frame) {
                // The last 10 of 40 frames run without the stick, so slowing down and standing are
                // checked as well as walking.
                if (frame == 30)
                    test.letGo();
                test.frames(1);
                ASSERT_NEAR(test.mage()->getWorldPosition().y, 1104, 0.01);
            }
        }
        EXPECT_EQ(current::mapParent()->toWorld({}).x, -pan);
    }
}

TEST(Doors, TellWhatComesAndLetThroughOnlyOnceOpen)
{
    BattleStage test;
    test.enter({.index = 7, .doors = {GuankiaType::normal, GuankiaType::bar}});
    const std::vector<PassDoor*> doors = test.battle()->getPassDoorGroup()->getDoors();
    // Two doors stand 290 to either side of the middle at x 621, in the top wall at 17 + 13 * 100
    // = 1317.
    EXPECT_AT(doors[0]->getPosition(), 331, 1317);
    EXPECT_AT(doors[1]->getPosition(), 911, 1317);
    // Index 7 is the eighth room, so the door announces the ninth. A bar door is recognised by its
    // picture instead.
    EXPECT_EQ(findAll<DigitLabel>(doors[0]).at(0)->getText(), "9");
    EXPECT_EQ(findPictures(doors[1], "door_logo_bonfire.png").size(), 1u);

    // Column 2 has its middle at x 321, nearly below the door at 331, so only the closed door can
    // keep him in the room.
    test.place({12, 2});
    test.steer(pi / 2);
    test.wait(2);
    EXPECT_EQ(test.room.index, 7);
    test.letGo();

    // Index 14 is the last of 15 rooms, so the door leads to the next chapter.
    test.enter({.index = 14, .doors = {GuankiaType::normal}});
    EXPECT_EQ(findPictures(test.scene(), "door_logo_chapter_2.png").size(), 1u);
    EXPECT_EQ(findPictures(test.scene(), "map1_big_door_open.png").size(), 1u);
}

TEST(Doors, OfEveryMapCanBeWalkedThroughAndNoFrameIsEmpty)
{
    BattleStage test;
    for (int map = 1; map <= 7; ++map) {
        for (const std::size_t doorCount : {1, 2}) {
            test.enter({.map = map, .index = 0, .doors = std::vector(doorCount, GuankiaType::normal)});
            test.battle()->openPassDoors(false);
            // Column 5 lies at x 621 below a single door, and column 8 at 921 close to the right
            // one of two.
            test.place({11, doorCount == 1 ? 5 : 8});
            test.steer(pi / 2);
            // Runs again and again while until() waits, so the change of rooms is watched
            // throughout and not just its result.
            const auto hasLeft = [&] {
                EXPECT_TRUE(current::room()->isInScene() && current::room()->isShown());
                return test.room.index == 1 && current::room()->isAwake();
            };
            EXPECT_TRUE(test.until(hasLeft, 2)) << map;
        }
    }
    EXPECT_EQ(test.log(), "");
}

TEST(Themes, GrassKeepsItsDistanceAndGivesUpWhereThereIsNoRoom)
{
    BattleStage test;
    for (int round = 0; round < 5; ++round) {
        test.enter({.map = 2, .obstacles = {{6, 5, brick, 1}}});
        // Holds the brick and three cells that must stay bare. Tufts join the list once checked,
        // which also tests their distance from one another.
        std::vector<Vec2> taken = {test.pointOf({6, 5}), test.pointOf({1, 5}), test.pointOf({2, 4}),
                                   test.pointOf({2, 6})};
        const std::vector<Sprite*> grass = findPictures(test.scene(), "map2_grass_1.png");
        EXPECT_EQ(grass.size(), 4u);
        for (const Sprite* tuft : grass) {
            // Even the middle of the next cell, 100 away, would be too near.
            for (const Vec2 point : taken)
                EXPECT_GT(tuft->getPosition().distance(point), 101);
            taken.push_back(tuft->getPosition());
        }
    }
    // With so little space the search for places has to end empty-handed instead of going on
    // forever.
    test.enter({.rows = 3, .columns = 3, .map = 2});
    EXPECT_THAT(findPictures(test.scene(), "map2_grass_1.png"), testing::IsEmpty());
}

TEST(Themes, StarsTwinkleInTurnAndKeepTheirSize)
{
    UiStage test;
    test.addPicture("star.png", {10, 10});
    const GameStarGroup::Stars stars = {"star.png", 0.1f, true, 1, 0}; // quicker than one twinkle
    const Vec2 points[] = {{0, 0}, {100, 0}};
    // A group without any points must be harmless, too.
    test.scene()->add(make<GameStarGroup>(std::span<const Vec2>(), stars));
    Node* group = test.scene()->add(make<GameStarGroup>(points, stars));
    test.wait(5);
    // Stops new twinkles from starting; the wait that follows lets those under way finish, since a
    // star's scale is only back at 1 after that.
    group->stopActions();
    test.wait(0.6f);
    for (const Node* star : group->getChildren()) {
        EXPECT_NEAR(star->getScale(), 1, 0.001);
        // Turns add up, so more than five of them show that both stars had their share of
        // twinkles.
        EXPECT_GT(star->getRotation(), 5 * 360);
    }
}

// With GALLERY_FOLDER set it keeps the pictures, and draws all shapes of screen.
TEST(Themes, EveryKindOfRoomOnEveryMapDraws)
{
    // Null when the variable is unset. The test then covers one screen shape and the plain room of
    // each map, and only checks the log.
    const char* folder = std::getenv("GALLERY_FOLDER");
    for (const auto& [shape, pixels] :
         {std::pair("3x4", Size(720, 960)), {"9x16", {540, 960}}, {"9x21", {540, 1260}}}) {
        BattleStage test({.picture = pixels, .settings = {{"dev.disableEnemyLoop", "1"}}});
        test.holdFire();
        const auto look = [&](const std::string& name) {
            test.frames(2);
            EXPECT_EQ(test.log(), "") << name;
            if (folder)
                test.savePicture(std::string(folder) + "/room_" + shape + "_" + name + ".png");
        };
        const auto lookAtBothEnds = [&](const std::string& name, int topRow) {
            look(name + "_start");
            // Just right of the middle: column 6 of 11, or 7 of 13. The top row passed in differs
            // because the rooms differ in height.
            test.place({topRow, current::map()->getColumnCount() / 2 + 1});
            look(name + "_top");
        };
        for (int map = 1; map <= 7; ++map) {
            // Covers the kinds 0 to 3, some of them side by side and with different picture
            // numbers.
            const std::vector<GuankiaEntry> obstacles = {{3, 1, 0, 1}, {4, 1, 0, 1}, {5, 1, 0, 2},
                                                         {3, 8, 2, 1}, {4, 8, 2, 2}, {4, 9, 2, 1},
                                                         {7, 3, 1, 1}, {7, 4, 1, 2}, {7, 6, 3, 1}};
            test.enter({.map = map,
                        .obstacles = obstacles,
                        .enemies = {{9, 2, 0, cherry}, {9, 8, 0, 41}},
                        .doors = {GuankiaType::normal, GuankiaType::elite}});
            lookAtBothEnds("map" + std::to_string(map), 11);
            if (!folder)
                continue;
            test.enter({.type = GuankiaType::boss,
                        .rows = 16,
                        .columns = 13,
                        .map = map,
                        .enemies = {{7, 6, 0, pudding}},
                        .doors = {GuankiaType::bar}});
            test.battle()->openPassDoors(false);
            test.wait(1);
            lookAtBothEnds("boss" + std::to_string(map), 13);
        }
        for (const auto& [name, id, topRow] :
             {std::tuple("queen", 550, 18), {"finish", 598, 6}, {"bar", 599, 15}, {"lobby", 600, 14}}) {
            test.enter(id);
            lookAtBothEnds(name, topRow);
        }
        if (!folder)
            break;
    }
}

} // namespace
