/*
 * Turns a row of the level table into a GuankiaLayout, and a layout back into a line of the table.
 * The order of reading matters: id and type decide the width, and then width and map decide how
 * obstacles and enemies are corrected. Unusable values are replaced or dropped, so one bad cell
 * does not cost the whole room. Writing puts out the corrected values, so a line that was read and
 * written again can differ from its source.
 */
#include "Classes/Service/Tables/GuankiaInfo.h"
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>

namespace {

constexpr int usualRowCount = 13;
constexpr int maxRowCount = 100; // the map makes a node for every cell
constexpr int defaultEnemyId = 10;

GuankiaType readType(const TableRow& row)
{
    // The cast takes any number, so the range check must follow. It relies on normal being the
    // first type and finish the last.
    const auto type = GuankiaType(row.integer("guankia_type"));
    if (type >= GuankiaType::normal && type <= GuankiaType::finish)
        return type;
    row.report("guankia_type", "%d is no type of room", int(type));
    return GuankiaType::normal;
}

int readRowCount(const TableRow& row, int id)
{
    // The bar and the lobby have a fixed height, whatever their "row" says.
    if (id == CommonGuankiaID::s_bonfireGuankiaID)
        return 20;
    if (id == CommonGuankiaID::s_lobbyGuankiaID)
        return 19;
    const int count = row.integer("row");
    if (count >= 1 && count <= maxRowCount)
        return count;
    row.report("row", "a room cannot have %d rows", count);
    return usualRowCount;
}

// The width follows from id and type alone; the "column" that writeGuankia puts out is not read
// back. The final boss has to be asked for before the other bosses, because 550 is also a boss id
// and would get 13 columns instead of 19.
int columnCountOf(int id, GuankiaType type)
{
    if (id == CommonGuankiaID::s_lobbyGuankiaID)
        return 17;
    if (id == CommonGuankiaID::s_finalBossGuankiaID)
        return 19;
    return CommonGuankiaID::isBossGuankiaID(id) || type == GuankiaType::boss ? 13 : 11;
}

int readMapId(const TableRow& row)
{
    const int mapId = row.integer("map_id");
    if (MapInfoSer::hasMap(mapId))
        return mapId;
    row.report("map_id", "there is no map %d", mapId);
    return 1;
}

std::vector<GuankiaEntry> readEntries(const TableRow& row, std::string_view column)
{
    std::vector<GuankiaEntry> entries;
    for (const std::string& group : row.texts(column, "_")) {
        const std::vector<int> numbers = QzStringUtil::cutStringToVectorInt(group, ",");
        // The text has another order than the struct: "1,10,4,5" is kind 1, id 10, row 4, column
        // 5. Numbers after the fourth are ignored.
        if (numbers.size() >= 4)
            entries.push_back({.row = numbers[2], .column = numbers[3], .kind = numbers[0], .id = numbers[1]});
        else
            row.report(column, "\"%s\" is not kind,id,row,column", group.c_str());
    }
    return entries;
}

std::string writeEntries(const std::vector<GuankiaEntry>& entries)
{
    std::string text;
    // The separator goes before each entry but the first, which gives the form that readEntries
    // takes apart.
    for (const GuankiaEntry& entry : entries)
        text += QzStringUtil::format("%s%d,%d,%d,%d", text.empty() ? "" : "_", entry.kind, entry.id, entry.row,
                                     entry.column);
    return text;
}

} // namespace

bool GuankiaInfo::isOnGrid(const GuankiaEntry& entry) const
{
    return entry.row >= 0 && entry.row < rowCount && entry.column >= 0 && entry.column < columnCount;
}

int GuankiaInfo::getBossEnemyIDIfExisted() const
{
    // With several bosses in the room, the first in the table counts.
    const auto boss = std::ranges::find(enemies, EnemyType::boss, &GuankiaEntry::enemyType);
    return boss != enemies.end() ? boss->id : 1;
}

GuankiaLayout readGuankia(const TableRow& row)
{
    GuankiaLayout room;
    room.id = row.integer("guankia");
    room.type = readType(row);
    room.rowCount = readRowCount(row, room.id);
    room.columnCount = columnCountOf(room.id, room.type);
    room.mapId = readMapId(row);
    room.difficultyId = std::max(row.integer("difficulty_id"), 1);
    room.noviceMode = row.integer("novice_mode") != 0;

    // A copy, as the id may change before the obstacle is kept.
    for (GuankiaEntry obstacle : readEntries(row, "obstacles")) {
        if (obstacle.obstacleType() == ObstacleType::normal)
            obstacle.id = adjustObstacleIDWithMapID(obstacle.id, room.mapId);
        if (obstacle.obstacleType() < ObstacleType::normal || obstacle.obstacleType() > ObstacleType::dynamicThorn)
            row.report("obstacles", "%d is no kind of obstacle", obstacle.kind);
        else if (obstacle.column >= 0 && obstacle.column < room.columnCount)
            room.obstacles.push_back(obstacle);
    }

    room.enemies = readEntries(row, "enemies");
    for (GuankiaEntry& enemy : room.enemies) {
        // An obstacle beside the grid is left out, but an enemy is moved to the nearest column: in
        // a room with 11 columns, 15 becomes 10. Rows stay as the table has them for both.
        enemy.column = std::clamp(enemy.column, 0, room.columnCount - 1);
        if (enemy.id == 0)
            enemy.id = defaultEnemyId;
    }
    return room;
}

std::string writeGuankia(const GuankiaLayout& room)
{
    return QzStringUtil::format("<guankia guankia=\"%d\" row=\"%d\" column=\"%d\" map_id=\"%d\" difficulty_id=\"%d\" "
                                "guankia_type=\"%d\" novice_mode=\"%d\" obstacles=\"%s\" enemies=\"%s\" />\n",
                                room.id, room.rowCount, room.columnCount, room.mapId, room.difficultyId, int(room.type),
                                int(room.noviceMode), writeEntries(room.obstacles).c_str(),
                                writeEntries(room.enemies).c_str());
}

int adjustObstacleIDWithMapID(int id, int mapId)
{
    // Maps 2 and 3 have three bricks, the others two: id 3 stays on map 2 but becomes 1 on map 4.
    const int brickCount = mapId == 2 || mapId == 3 ? 3 : 2;
    return id > brickCount ? 1 : id;
}
