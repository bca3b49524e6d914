/*
 * Turns the level table into room records and answers which rooms a run may draw. load() reads the
 * table at m_path into plain layouts, keeps them in m_asLoaded, builds the shared GuankiaInfo
 * objects from them and then indexes the boss rooms. A downloaded text is first tried in memory
 * against the shipped table; if it passes, it is written out and m_path points to it, so it takes
 * effect with the next load(). Lookups treat a room's position as its id, so row order matters
 * throughout.
 */
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Service/PathDefine.h"
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Test/DefineClass.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Window.h"
#include "engine/data/Files.h"
#include <algorithm>
#include <set>

namespace {

constexpr const char* roomElement = "guankia";
constexpr const char* downloadedFile = "guankias_downloaded.xml";
// The XML reader recurses into nested tags, so a text with very many could overflow the stack.
constexpr int maxDownloadedTags = 2000;

// The rest are boss rooms, fixed rooms and empty ones.
bool isInDecks(int id) { return id <= 500 || (id > 600 && id <= 700) || (id > 800 && id <= 900); }

// A misplaced id or an unknown enemy is reported against its row, but the room is kept, so the
// list has one entry per row.
std::vector<GuankiaLayout> readRooms(const Table& table)
{
    std::vector<GuankiaLayout> rooms;
    for (const TableRow& row : table) {
        const GuankiaLayout& room = rooms.emplace_back(readGuankia(row));
        // getGuankiaInfo(7) takes the seventh entry, so a room out of place would be handed out
        // under another room's id.
        if (room.id != row.getNumber())
            row.report("guankia", "room %d stands where room %d belongs", room.id, row.getNumber());
        for (const GuankiaEntry& enemy : room.enemies)
            if (!ResConfigSer::getInstance()->getEnemyConfig(enemy.id))
                row.report("enemies", "there is no enemy %d", enemy.id);
    }
    return rooms;
}

bool holdsKnownThings(const GuankiaLayout& room)
{
    const auto isKnownEnemy = [](const GuankiaEntry& enemy) {
        return enemy.enemyType() >= EnemyType::none && enemy.enemyType() <= EnemyType::boss;
    };
    // A normal obstacle needs an id of at least 1 and a thorn an id of 1 or 2; other types pass
    // with any id. Thus id 3 is fine for a normal obstacle but not for a thorn.
    const auto isKnownObstacle = [](const GuankiaEntry& obstacle) {
        const ObstacleType type = obstacle.obstacleType();
        return type == ObstacleType::normal ? obstacle.id >= 1
                                            : type != ObstacleType::thorn || obstacle.id == 1 || obstacle.id == 2;
    };
    return std::ranges::all_of(room.enemies, isKnownEnemy) && std::ranges::all_of(room.obstacles, isKnownObstacle);
}

// All that runs may ask a table for: each deck that has a room, and each boss that has one.
std::set<std::vector<int>> listSupplies(const std::vector<GuankiaLayout>& rooms)
{
    // Decks are keyed by four numbers and bosses by two, so they cannot collide. The set also
    // keeps them sorted, which std::ranges::includes() needs.
    std::set<std::vector<int>> supplies;
    for (const GuankiaLayout& room : rooms) {
        if (room.enemies.empty())
            continue;
        if (isInDecks(room.id)) {
            // A novice room serves both kinds of request. For other rooms both turns give false,
            // and the set drops the duplicate.
            for (const bool forNovices : {false, room.noviceMode})
                supplies.insert({int(room.type), room.mapId, room.difficultyId, forNovices});
        } else if (room.type == GuankiaType::boss) {
            // The second number is 1 for the final boss room and 0 elsewhere, so a boss found only
            // in an earlier room does not stand in for the final one.
            for (const GuankiaEntry& entry : room.enemies)
                if (const EnemyConfig* enemy = ResConfigSer::getInstance()->getEnemyConfig(entry.id);
                    enemy && enemy->isBoss())
                    supplies.insert({entry.id, room.id == CommonGuankiaID::s_finalBossGuankiaID});
        }
    }
    return supplies;
}

bool isPlayable(std::string_view text)
{
    // Closing tags count too. The test has to come before the parse, which is what the limit
    // protects.
    if (std::ranges::count(text, '<') > maxDownloadedTags)
        return false;
    const Table table(downloadedFile, XMLParser::parseRecords(std::string(text), downloadedFile, roomElement));
    const std::vector<GuankiaLayout> rooms = readRooms(table);
    const std::vector<GuankiaLayout> shipped = readRooms(Table(PathDefine::s_guankiaFile, roomElement));
    // The minimum of 1 refuses an empty download even if the shipped table yields no rooms. Each
    // deck and boss that the shipped table serves must be served here as well.
    return !table.hasProblems() && rooms.size() >= std::max<std::size_t>(shipped.size(), 1) &&
           std::ranges::all_of(rooms, holdsKnownThings) &&
           std::ranges::includes(listSupplies(rooms), listSupplies(shipped));
}

bool writeTable(const std::string& path, std::string_view text)
{
    LogUtil::log("##保存关卡数据:%s", path.c_str());
    return files::write(path, text);
}

} // namespace

// Only chooses the path; there are no rooms until load() is called.
GuankiaInfoSer::GuankiaInfoSer()
    : m_path(TestData::s_testingEnemyData && !DefineClass::s_isEditor ? "guankias_test_enemy.xml"
                                                                      : PathDefine::s_guankiaFile)
{
}

void GuankiaInfoSer::load()
{
    const Table table(m_path, roomElement);
    // The first load has nothing to fall back on, so it goes on with whatever rows could be read.
    if (!table.isWhole() && !m_rooms.empty())
        return;

    m_asLoaded = readRooms(table);
    m_rooms.clear();
    for (const GuankiaLayout& room : m_asLoaded)
        m_rooms.push_back(make<GuankiaInfo>(room));
    // Has to follow the refill, because it finds the rooms through m_rooms.
    initBossGuankiaIDs();
}

bool GuankiaInfoSer::acceptDownloadedTable(std::string_view text)
{
    const std::string path = files::writableFolder() + downloadedFile;
    // The check comes first, so a text that fails it never touches the file on disk.
    if (!isPlayable(text) || !files::write(path, text)) {
        writeLog("%s: not taken; the rooms come from %s", downloadedFile, m_path.c_str());
        return false;
    }
    m_path = path;
    return true;
}

void GuankiaInfoSer::initBossGuankiaIDs()
{
    m_roomIdsByBoss.clear();
    for (int id = CommonGuankiaID::s_firstBossGuankiaID; id <= CommonGuankiaID::s_finalBossGuankiaID; ++id) {
        const GuankiaInfo* room = getGuankiaInfo(id);
        if (!room || room->type != GuankiaType::boss)
            continue;
        // The room is filed under its first boss entry; ordinary enemies listed before it are
        // passed over.
        const auto boss = std::ranges::find_if(room->enemies, [](const GuankiaEntry& entry) {
            const EnemyConfig* enemy = ResConfigSer::getInstance()->getEnemyConfig(entry.id);
            return enemy && enemy->isBoss();
        });
        if (boss != room->enemies.end())
            m_roomIdsByBoss[boss->id].push_back(room->id);
    }
}

GuankiaInfo* GuankiaInfoSer::getGuankiaInfo(int id) const
{
    // Id 0 is logged and answered with room 1. Other ids outside the list give null, as does 0
    // when the list is empty.
    if (id == 0) {
        LogUtil::logError("guankia == 0");
        id = 1;
    }
    return id >= 1 && id <= getGuankiaCount() ? m_rooms[id - 1].get() : nullptr;
}

int GuankiaInfoSer::getGuankiaWithIndex(int index) const
{
    return expect(index >= 0 && index < getGuankiaCount()) ? m_rooms[index]->id : 0;
}

int GuankiaInfoSer::getRandGuankiaIDWithBossID(int bossEnemyId) const
{
    const auto found = m_roomIdsByBoss.find(bossEnemyId);
    if (found == m_roomIdsByBoss.end())
        return CommonGuankiaID::s_firstBossGuankiaID;
    // A list comes into being with its first id, so it is never empty and the upper bound is at
    // least 0.
    return found->second[RandUtil::randInt(0, int(found->second.size()) - 1)];
}

std::vector<int> GuankiaInfoSer::getGunkiaInnfosWithCondition(int mapId, int difficultyId, GuankiaType type,
                                                              bool noviceOnly) const
{
    std::vector<int> ids;
    for (int index = 0; index < getGuankiaCount(); ++index) {
        const GuankiaInfo& room = *m_rooms[index];
        // With noviceOnly false both kinds of room qualify; with true only the novice rooms do.
        if (isInDecks(index + 1) && !room.enemies.empty() && room.mapId == mapId && room.difficultyId == difficultyId &&
            room.type == type && (room.noviceMode || !noviceOnly))
            ids.push_back(room.id);
    }
    return ids;
}

void GuankiaInfoSer::recoverGuankiaInfo(int id)
{
    // Puts a new object in the slot, so a pointer fetched earlier no longer refers to the stored
    // room.
    if (expect(id >= 1 && id <= getGuankiaCount()))
        m_rooms[id - 1] = make<GuankiaInfo>(m_asLoaded[id - 1]);
}

bool GuankiaInfoSer::save() const
{
    std::string text = "<?xml version=\"1.0\" encoding=\"UTF-8\" standalone=\"yes\"?>\n\n<guankias>\n\n";
    for (const GuankiaInfo* room : m_rooms)
        text += writeGuankia(*room);
    return saveFile(text + "\n</guankias>", PathDefine::s_guankiaFile);
}

// The running game reads a built copy of the table; the setting may name a folder with another copy.
bool GuankiaInfoSer::saveFile(std::string_view text, const std::string& fileName)
{
    bool saved = true;
    const std::string_view sourceFolder = window::setting("editor.tables");
    const std::string source = std::string(sourceFolder) + "/" + fileName;
    if (!sourceFolder.empty() && files::exists(source))
        saved = writeTable(source, text);
    else
        LogUtil::log("##文件不存在");

    const std::string built = files::findPath(fileName);
    // The built copy must exist and be written. Since saved is tested last, a failed write to the
    // source folder does not keep the built copy from being updated.
    return !built.empty() && writeTable(built, text) && saved;
}

void GuankiaInfoSer::outputTestData() const
{
    int roomCount = 0;
    int enemyCount = 0;
    for (int index = 0; index < std::min(getGuankiaCount(), 300); ++index) {
        roomCount += !m_rooms[index]->enemies.empty();
        enemyCount += int(m_rooms[index]->enemies.size());
    }
    // Rooms without enemies are not counted, and the minimum of 1 avoids a division by zero. The
    // division drops the fraction: 7 enemies in 2 rooms give 3.
    LogUtil::log("平均每关怪物数量:%d", enemyCount / std::max(roomCount, 1));
}
