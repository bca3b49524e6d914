/*
 * Lays out the rooms of a run, or of one endless lap, and stores and restores that list. Maps and
 * bosses are drawn first, then the type manager sets the doors, and a room id is picked for each
 * door. A normal run draws its maps and bosses by chapter, while an endless one shuffles both once
 * and takes the next of each with every lap. On a resume nothing is drawn: the stored list is
 * taken whole or not at all.
 */
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaIDClassifyManager.h"
#include "Classes/Game/Main/SavedRunKey.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/StoredRecord.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr std::array<int, 7> mapsInOrder = {1, 2, 3, 4, 5, 6, 7};
constexpr int neverFirstMap = 6;
constexpr int noviceMapCount = 3;
constexpr int noviceEasyRooms = 8; // of each chapter
constexpr float noviceCakeBossChance = 0.33f;

// A record of fixed size, whatever the length of the run: 4 bytes for the count and 85 entries of
// 24 bytes make 2044. Changing an entry's fields or s_mostRooms changes the saved format, which
// the assertion below catches if the size differs.
struct StoredRooms {
    std::int32_t count = 0;
    GuankiaProgressData rooms[GuankiaProgressManager::s_mostRooms];
};
static_assert(sizeof(StoredRooms) == 2044 && sizeof(EndLessModeMapBossData) == 68);

std::string lapOrderKey() { return savedRunKey("EndLessModeMapBossData_1_"); }

bool isFirstRun() { return LocalDataSer::getInstance()->getValue(LocalDataType::firstRun); }

// An index outside the list is reported, and gets the nearest entry.
template <class List>
typename List::value_type nearest(const List& list, int index)
{
    expect(index >= 0 && index < int(list.size()));
    return list.empty() ? typename List::value_type{} : list[std::clamp(index, 0, int(list.size()) - 1)];
}

// Maps from position count on keep their places, so a draw over the first 3 leaves 4 to 7 in
// order. The count may not exceed the 7 maps.
void shuffleFirst(std::array<int, 7>& maps, int count)
{
    std::span<int> first = std::span(maps).first(count);
    RandUtil::shuffle(first);
}

// Checks an entry read from a save. The second door is looked at only when the count is 2; a count
// other than 1 or 2 fails the entry.
bool leadsToKnownRooms(const GuankiaProgressData& entry)
{
    const auto isKnown = [&](int door) {
        return isKnownRoom(entry.doors.types[door], entry.guankiaIds[door], entry.mapId);
    };
    return isKnown(0) && (entry.doors.count == 1 || (entry.doors.count == 2 && isKnown(1)));
}

} // namespace

bool isKnownRoom(GuankiaType type, int id, int mapId)
{
    // The type is compared as a range, so this depends on the order of the enumerators from normal
    // to lobby.
    return type >= GuankiaType::normal && type <= GuankiaType::lobby &&
           GuankiaInfoSer::getInstance()->getGuankiaInfo(id) && MapInfoSer::hasMap(mapId);
}

std::string getGuankiaProgressManagerKey() { return savedRunKey("GuankiaProgressManagerkey_1_"); }

int GuankiaProgressData::getGuankiaIDWithGKType(GuankiaType type) const
{
    // When the door is offered and is not the first, it must be the second, so one comparison is
    // enough.
    return expect(doors.offers(type)) ? guankiaIds[doors.types[0] == type ? 0 : 1] : -1;
}

std::vector<GuankiaType> GuankiaProgressData::getGuankiaTypes() const
{
    return {doors.types, doors.types + std::clamp(doors.count, 0, 2)}; // the count may come from a save
}

EndLessModeMapBossData::EndLessModeMapBossData() : maps(mapsInOrder)
{
    // The copy below has to fill bossEnemyIds exactly, as the array has no initial values of its
    // own.
    static_assert(CommonGuankiaID::s_commonBossEnemyIDs.size() + CommonGuankiaID::s_sceneBossEnemyIDs.size() == 10);
    std::ranges::copy(CommonGuankiaID::createAllBossIDs(), bossEnemyIds.begin());
}

void GuankiaProgressManager::createDataForNewGame(const NormalGameGuankiaConfig& config, int turn, bool recover)
{
    // Set before the branch, because a resumed run too is asked for its chapters, difficulties and
    // final boss. The map order and boss rooms are not restored, since each stored entry already
    // holds its map and room ids.
    m_config = config;
    m_turn = turn;
    if (recover) {
        loadFromCache();
        return;
    }
    // Maps come before bosses, because a chapter's boss depends on its map.
    if (!m_endless) {
        drawMapOrder();
        drawBosses();
    } else if (turn == 0) {
        // Only lap 0 shuffles. Later laps index the same order by their number, so a new shuffle
        // could bring back a map or boss too early.
        RandUtil::shuffle(m_lapOrder.maps);
        RandUtil::shuffle(m_lapOrder.bossEnemyIds);
    }
    createAllGuankiaProgressData();
    if (turn == 0) // until a later lap is saved, the saved run stands in the one before and needs that list
        recordDataToCache();
}

void GuankiaProgressManager::drawMapOrder()
{
    // Kept from the previous draw of this object, so that two runs in a row do not open on the
    // same map. Before the first draw it is 0, which matches no map.
    const int lastFirstMap = m_mapOrder[0];
    m_mapOrder = mapsInOrder;
    if (LocalDataSer::getInstance()->getValue(LocalDataType::firstRoomGuide))
        return;

    if (isFirstRun()) {
        shuffleFirst(m_mapOrder, noviceMapCount);
    } else {
        // If the last run began on map 3, an order starting with 3 or 6 is shuffled again. The
        // loop can end only if the active maps include one that is neither.
        do
            shuffleFirst(m_mapOrder, current::mode()->getActiveMapCount());
        while (m_mapOrder[0] == lastFirstMap || m_mapOrder[0] == neverFirstMap);
    }
    if (TestData::s_testNewMapInNormalProgress)
        std::fill_n(m_mapOrder.begin(), 3, mapsInOrder.back());
}

// A map that has a boss of its own gets it half the time; otherwise the next of the common ones comes.
void GuankiaProgressManager::drawBosses()
{
    std::vector<int> common = CommonGuankiaID::createCommonBossGuankiaIDs();
    RandUtil::shuffle(common);
    const std::vector<int> ofMaps = CommonGuankiaID::createSceneBossGuankiaIDs();

    m_bossRooms.clear();
    std::size_t nextCommon = 0;
    for (int chapter = 1; chapter <= m_config.chapterCount; ++chapter) {
        const int map = nearest(m_mapOrder, chapter - 1);
        // On a first run a map's own boss comes whenever there is one. Map ids count from 1, so
        // map 3 takes ofMaps[2], and a map beyond that list gets a common boss.
        const bool own = (isFirstRun() || RandUtil::rand0_1()) && map <= int(ofMaps.size());
        // nextCommon advances only when a common boss is taken, so none is skipped. Once they run
        // out, the last one repeats.
        m_bossRooms.push_back(own ? ofMaps[map - 1] : common[std::min(nextCommon++, common.size() - 1)]);
    }
    if (isFirstRun() && RandUtil::randFloat(0, 1) <= noviceCakeBossChance)
        m_bossRooms.front() = CommonGuankiaID::createCakeBossGuankiaID();
}

void GuankiaProgressManager::createAllGuankiaProgressData()
{
    GuankiaTypeManager layout(m_config);
    layout.createDataForNewGame();
    // The decks live only as long as this call, so each list starts from fresh ones. Both doors of
    // a choice draw a room, even though the mage will enter only one.
    GuankiaIDClassifyManager decks;
    const std::vector<int> specialRooms = CommonGuankiaID::createRandSpecialGuankiaIDs(m_config.specialRoomCount);

    // The order of the tests matters. The queen's door is also of type boss, and special rooms
    // have normal doors, so both must be caught by position before the type is looked at.
    const auto pickRoom = [&](int index, GuankiaType type) {
        if (isFinalBossWithGuankiaIndex(index))
            return CommonGuankiaID::s_finalBossGuankiaID;
        if (isSpecialGuankia(index))
            return nearest(specialRooms, index - m_config.getChapterRoomCount());
        if (type == GuankiaType::boss)
            return getBossGuankiaIDWithChapter(getChapterWithGuankiaIndex(index));
        return decks.getGuankiaIDWithMapDiff(type, getMapIDWithGuankiaIndex(index),
                                             getDifficultyWithGuankiaIndex(index));
    };

    // No longer than the stored record can hold.
    m_rooms.assign(std::min(m_config.getTotalGuankiaCount(), s_mostRooms), {});
    for (int index = 0; index < getTotalGuankiaCount(); ++index) {
        GuankiaProgressData& room = m_rooms[index];
        room.doors = layout.getGuankiaTypeChoice(index);
        room.mapId = getMapIDWithGuankiaIndex(index);
        for (int door = 0; door < room.doors.count; ++door)
            room.guankiaIds[door] = pickRoom(index, room.doors.types[door]);
    }
}

GuankiaProgressData GuankiaProgressManager::getGuankiaProgressData(int index) const { return nearest(m_rooms, index); }

int GuankiaProgressManager::getChapterWithGuankiaIndex(int index) const
{
    // With 3 chapters of 10 rooms, index 9 is in chapter 1 and index 10 in chapter 2. The special
    // rooms and the queen, from index 30 on, would give 4 and are counted to chapter 3. In an
    // endless run the lap is the chapter.
    return m_endless ? m_turn + 1 : std::min(m_config.chapterCount, index / m_config.roomsPerChapter + 1);
}

int GuankiaProgressManager::getDifficultyWithGuankiaIndex(int index) const
{
    // A first run ignores the configured difficulties: positions 0 to 7 of each chapter are 1, the
    // rest 2.
    if (isFirstRun())
        return index % m_config.roomsPerChapter < noviceEasyRooms ? 1 : 2;
    return nearest(m_config.difficulties, index);
}

bool GuankiaProgressManager::isFinalBossWithGuankiaIndex(int index) const
{
    return m_config.endsWithQueen && index + 1 == m_config.getTotalGuankiaCount();
}

bool GuankiaProgressManager::isSpecialGuankia(int index) const
{
    // With 30 chapter rooms and 2 special ones, indexes 30 and 31 are special, and a queen would
    // stand at 32.
    const int afterChapters = index - m_config.getChapterRoomCount();
    return afterChapters >= 0 && afterChapters < m_config.specialRoomCount;
}

bool GuankiaProgressManager::isNewChapter(int index) const
{
    return index < m_config.getChapterRoomCount() && index % m_config.roomsPerChapter == 0;
}

int GuankiaProgressManager::getMapIDWithGuankiaIndex(int index) const
{
    // Maps repeat after 7 laps and bosses after 10, so lap 7 has the first map again but the
    // eighth boss. The same pair returns only after 70 laps.
    if (m_endless)
        return m_lapOrder.maps[m_turn % m_lapOrder.maps.size()];
    if (isFinalBossWithGuankiaIndex(index))
        return s_queenMapID;
    return isSpecialGuankia(index) ? m_mapOrder.back() : nearest(m_mapOrder, getChapterWithGuankiaIndex(index) - 1);
}

int GuankiaProgressManager::getBossGuankiaIDWithChapter(int chapter) const
{
    if (!m_endless)
        return nearest(m_bossRooms, chapter - 1);
    // The lap fixes only the boss enemy; which of its rooms is used is drawn anew for each list.
    const int boss = m_lapOrder.bossEnemyIds[m_turn % m_lapOrder.bossEnemyIds.size()];
    return GuankiaInfoSer::getInstance()->getRandGuankiaIDWithBossID(boss);
}

void GuankiaProgressManager::recordDataToCache() const
{
    LogUtil::log("GuankiaProgressManager recordData");
    StoredRooms stored;
    stored.count = getTotalGuankiaCount();
    // Entries after the count keep their defaults. The list must fit s_mostRooms, or the copy
    // would run past the array.
    std::ranges::copy(m_rooms, stored.rooms);

    // Stays alive to the end of the function, so that both writes fall within it and the rooms are
    // stored along with the lap order they were built from.
    const store::Transaction together;
    writeStoredRecord(getGuankiaProgressManagerKey(), stored);
    if (m_endless)
        writeStoredRecord(lapOrderKey(), m_lapOrder);
}

void GuankiaProgressManager::loadFromCache()
{
    LogUtil::log("GuankiaProgressManager loadFromData");
    if (m_endless)
        m_lapOrder = readStoredRecord<EndLessModeMapBossData>(lapOrderKey()).value_or(EndLessModeMapBossData());
    // A list in which a map is missing or appears twice goes back to the plain order.
    if (!std::ranges::is_permutation(m_lapOrder.maps, mapsInOrder))
        m_lapOrder.maps = mapsInOrder;
    m_rooms.clear();
    const std::optional<StoredRooms> stored = readStoredRecord<StoredRooms>(getGuankiaProgressManagerKey());
    // The count is checked first, because it sets how far the entries are read. A single bad entry
    // rejects the whole list, and the total of 0 tells the caller that there is nothing to resume.
    if (stored && stored->count > 0 && stored->count <= s_mostRooms &&
        std::all_of(stored->rooms, stored->rooms + stored->count, leadsToKnownRooms))
        m_rooms.assign(stored->rooms, stored->rooms + stored->count);
}
