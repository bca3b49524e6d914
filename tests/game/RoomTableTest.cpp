/*
 * Checks how guankias.xml becomes rooms, how room ids are drawn from them, how the editor's
 * changes are saved and which downloaded tables are accepted. room() writes the attributes of one
 * row, levelTable() numbers the rows and fills the gaps, and load() stores the text as a file for
 * the GuankiaInfoSer singleton to read. The tests share that one instance, so a test that looks at
 * rooms first puts its own table in place.
 */
#include "Classes/Service/PathDefine.h"
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/GuankiaTypeInfoSer.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "engine/data/Files.h"
#include "tests/support/TableStage.h"
#include <gmock/gmock.h>
#include <set>

using namespace testing;

namespace {

GuankiaInfoSer& rooms() { return *GuankiaInfoSer::getInstance(); }

// Entries are split by '_' and their fields by ',', in the order type, id, row, column.
// GuankiaEntry has row and column first, so "1,3,2,5" becomes {2, 5, 1, 3}. Values go in unescaped
// and must not hold a single quote.
std::string room(int type, const std::string& enemies, const std::string& obstacles = "", int map = 1, int novice = 0)
{
    return "row='13' difficulty_id='1' guankia_type='" + std::to_string(type) + "' map_id='" + std::to_string(map) +
           "' novice_mode='" + std::to_string(novice) + "' enemies='" + enemies + "' obstacles='" + obstacles + "'";
}

// Rooms that are not given are empty.
std::string levelTable(int count, std::map<int, std::string> given = {})
{
    std::vector<std::string> rows;
    for (int id = 1; id <= count; ++id)
        rows.push_back("guankia='" + std::to_string(id) + "' " + (given.contains(id) ? given[id] : room(0, "")));
    return tableText(rows, "guankia");
}

struct RoomTable : Test {
    RoomTable()
    {
        test.writeTable("enemy_config.xml",
                        {"monster_id='10' type='1'", "monster_id='12' type='3'", "monster_id='52' type='3'"});
    }

    void load(const std::string& text)
    {
        test.writeFile("guankias.xml", text);
        rooms().load();
    }

    TableStage test{{.settings = {{"server_host", "levels.test"}}}};
};

TEST_F(RoomTable, TheGridFollowsIdAndType)
{
    load(levelTable(600, {{2, room(2, "")}}));
    // The rows all say row='13', so the 20 and 19 rows of rooms 599 and 600 come from their ids.
    // Room 2 has 13 columns for its type, room 500 for its id.
    const std::array<int, 3> cases[] = {{1, 13, 11},   {2, 13, 13},   {500, 13, 13}, {550, 13, 19},
                                        {551, 13, 11}, {599, 20, 11}, {600, 19, 17}};
    for (const auto& [id, rows, columns] : cases) {
        const GuankiaInfo& info = *rooms().getGuankiaInfo(id);
        EXPECT_EQ(std::tuple(info.id, info.rowCount, info.columnCount), std::tuple(id, rows, columns));
    }
    EXPECT_EQ(rooms().getGuankiaInfo(0)->id, 1);
    EXPECT_EQ(rooms().getGuankiaInfo(-1), nullptr);
    EXPECT_EQ(rooms().getGuankiaInfo(601), nullptr);
}

TEST_F(RoomTable, EntriesAreKeptWithinTheColumnsAndTheMapsBricks)
{
    load(levelTable(
        2, {{1, room(0, "3,0,5,11_1,10,5,-2_1,10,13,0", "0,3,2,4_1,3,2,5_0,1,2,11")}, {2, room(0, "", "0,3,2,4", 2)}}));
    const GuankiaInfo& first = *rooms().getGuankiaInfo(1);
    // An obstacle outside the columns is dropped: 11 is one past the last, 10. Type 0 with id 3
    // becomes id 1 on map 1 but stays 3 on map 2.
    EXPECT_THAT(first.obstacles, ElementsAre(GuankiaEntry{2, 4, 0, 1}, GuankiaEntry{2, 5, 1, 3}));
    // Enemies are moved, not dropped: column 11 becomes 10, -2 becomes 0, and the missing id 0
    // becomes 10. Row 13 stays although the grid ends at 12, so isOnGrid is false for the third.
    ASSERT_THAT(first.enemies,
                ElementsAre(GuankiaEntry{5, 10, 3, 10}, GuankiaEntry{5, 0, 1, 10}, GuankiaEntry{13, 0, 1, 10}));
    EXPECT_TRUE(first.isOnGrid(first.enemies[0]));
    EXPECT_FALSE(first.isOnGrid(first.enemies[2]));
    EXPECT_EQ(first.getBossEnemyIDIfExisted(), 10);
    EXPECT_EQ(rooms().getGuankiaInfo(2)->obstacles[0].id, 3);
    EXPECT_EQ(rooms().getGuankiaInfo(2)->getBossEnemyIDIfExisted(), 1);
}

TEST_F(RoomTable, NonsenseBecomesARoomThatCanBeBuilt)
{
    load(levelTable(
        2,
        {{2,
          "row='2000000000' guankia_type='9' map_id='-4' difficulty_id='-3' enemies='1,10_,' obstacles='7,1,1,1'"}}));
    EXPECT_EQ(*rooms().getGuankiaInfo(2), (GuankiaLayout{.id = 2, .rowCount = 13, .columnCount = 11}));
    EXPECT_THAT(test.log(), HasSubstr(R"(guankias.xml, row 2 (line 3), "row")"));
}

TEST_F(RoomTable, DecksLeaveOutBossRoomsSparesAndEmptyRooms)
{
    // Room 2 has another type, room 3 another map, and room 4 is the only novice one. The ids in
    // the loop are pairs on both sides of a limit, such as 500, which is dealt, and 501, which is
    // not.
    std::map<int, std::string> given{
        {2, room(1, "1,10,1,1")}, {3, room(0, "1,10,1,1", "", 2)}, {4, room(0, "1,10,1,1", "", 1, 1)}};
    for (int id : {500, 501, 600, 601, 700, 701, 800, 801, 900, 901})
        given[id] = room(0, "1,10,1,1");
    load(levelTable(901, given));
    EXPECT_THAT(rooms().getGunkiaInnfosWithCondition(1, 1, GuankiaType::normal, false),
                ElementsAre(4, 500, 601, 700, 801, 900));
    EXPECT_THAT(rooms().getGunkiaInnfosWithCondition(1, 1, GuankiaType::normal, true), ElementsAre(4));
    // The second argument is the difficulty, not the map; otherwise room 3 would be found here.
    EXPECT_THAT(rooms().getGunkiaInnfosWithCondition(1, 2, GuankiaType::normal, false), IsEmpty());
}

TEST_F(RoomTable, ABossRoomBelongsToItsFirstBoss)
{
    // Room 502 holds bosses 52 and 12 but counts for 52, which comes first. Room 503 has a boss
    // but type 0, so it is never drawn.
    load(levelTable(
        550, {{502, room(2, "1,10,1,1_3,52,2,2_3,12,3,3")}, {503, room(0, "3,12,1,1")}, {550, room(2, "3,52,1,1")}}));
    std::set<int> drawn;
    for (int i = 0; i < 40; ++i)
        drawn.insert(CommonGuankiaID::createCakeBossGuankiaID());
    EXPECT_THAT(drawn, ElementsAre(502, 550));
    EXPECT_THAT(CommonGuankiaID::createCommonBossGuankiaIDs(), ElementsAre(501, 501, AnyOf(502, 550), 501, 501));
}

TEST_F(RoomTable, SpecialRoomsAreDrawnWithoutRepeats)
{
    // There are only ten special rooms, so asking for 99 gives ten. The order matters in the next
    // comparison: two fair shuffles of ten agree once in 3,628,800 times.
    const std::vector<int> all = CommonGuankiaID::createRandSpecialGuankiaIDs(99);
    EXPECT_THAT(all, UnorderedElementsAre(551, 552, 553, 554, 555, 556, 557, 558, 559, 560));
    EXPECT_NE(CommonGuankiaID::createRandSpecialGuankiaIDs(10), all);
    EXPECT_THAT(CommonGuankiaID::createRandSpecialGuankiaIDs(-1), IsEmpty());
}

TEST_F(RoomTable, TheEditorUndoesAndSaves)
{
    load(levelTable(2, {{1, room(1, "1,10,9,3_3,12,4,5", "0,3,2,4_2,1,0,0", 3, 1)}}));
    const GuankiaLayout first = *rooms().getGuankiaInfo(1);
    rooms().getGuankiaInfo(1)->enemies.clear();
    rooms().recoverGuankiaInfo(1);
    rooms().getGuankiaInfo(2)->rowCount = 17;

    ASSERT_TRUE(rooms().save());
    rooms().load();
    EXPECT_EQ(*rooms().getGuankiaInfo(1), first);
    EXPECT_EQ(rooms().getGuankiaInfo(2)->rowCount, 17);
}

TEST_F(RoomTable, ACutOffFileLeavesTheLoadedRooms)
{
    const std::string whole = levelTable(3);
    load(whole);
    // The cut falls between two rows, so two complete rooms could still be read. They must not
    // replace the three loaded ones.
    load(whole.substr(0, whole.find("<guankia guankia='3'")));
    EXPECT_EQ(rooms().getGuankiaCount(), 3);
}

TEST_F(RoomTable, ADownloadIsTakenOnlyWhenItIsWholeAndPlayable)
{
    EXPECT_EQ(PathDefine::getDownloadGuankiaDataUrl(), "http://levels.test:8801/download?filename=guankias.xml");
    test.writeFile("guankias.xml", levelTable(3));
    const std::string good = levelTable(4, {{1, room(0, "1,10,1,1")}});
    ASSERT_TRUE(rooms().acceptDownloadedTable(good));

    // A parser that calls itself for each level would run out of stack on this instead of
    // returning false.
    std::string nested;
    for (int i = 0; i < 200000; ++i)
        nested += "<a>";
    // There are still four rooms, but their ids run 1, 9, 3, 4. The 11 is the length of
    // guankia='2'.
    std::string shuffled = good;
    shuffled.replace(shuffled.find("guankia='2'"), 11, "guankia='9'");
    for (const std::string& bad : {std::string(), std::string("<html><body>502</body></html>"), levelTable(2), nested,
                                   shuffled, good.substr(0, good.find("</root>")),
                                   levelTable(3, {{2, room(0, "1,77,1,1")}}), levelTable(3, {{2, room(9, "")}})})
        EXPECT_FALSE(rooms().acceptDownloadedTable(bad)) << bad.substr(0, 300);

    rooms().load();
    EXPECT_EQ(rooms().getGuankiaCount(), 4) << "the good download is still there";
    EXPECT_EQ(files::readText("guankias.xml"), levelTable(3));
}

TEST_F(RoomTable, ADownloadNeedsARoomForEachBossAndOnlyKnownObstacles)
{
    const auto table = [](const std::string& boss, const std::string& obstacle) {
        return levelTable(501, {{1, room(0, "1,10,1,1", obstacle)}, {501, room(2, boss)}});
    };
    test.writeFile("guankias.xml", table("3,12,1,1", ""));
    // Boss 12 has a room in the present table, so a new one must have a room for him too. Obstacle
    // type 0 has an id 1 but no id 0.
    EXPECT_TRUE(rooms().acceptDownloadedTable(table("3,12,5,5", "0,1,2,2")));
    EXPECT_FALSE(rooms().acceptDownloadedTable(table("3,52,1,1", ""))) << "boss 12 would have no room";
    EXPECT_FALSE(rooms().acceptDownloadedTable(table("3,12,1,1", "0,0,2,2")));
}

TEST_F(RoomTable, UnknownTypesAndMapsAreSurvived)
{
    EXPECT_EQ(GuankiaTypeInfoSer::getGuankiaTypeInfo(GuankiaType::bar)->displayName, "酒吧");
    EXPECT_EQ(GuankiaTypeInfoSer::getGuankiaTypeInfo(GuankiaType(6)), nullptr);
    EXPECT_EQ(GuankiaTypeInfoSer::getGuankiaTypeInfo(GuankiaType(-1)), nullptr);
    EXPECT_TRUE(MapInfoSer::getMapInfo(100)->hasBackgroundPicture);
    EXPECT_EQ(MapInfoSer::getMapInfo(8)->mapId, 1);
}

} // namespace
