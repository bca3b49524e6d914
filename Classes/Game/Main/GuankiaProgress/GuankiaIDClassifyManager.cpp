/*
 * Turns a type, map and difficulty into a room id. The first request for a combination fetches and
 * shuffles its ids, and later requests step through them. The bar has one fixed room and needs no
 * deck.
 */
#include "Classes/Game/Main/GuankiaProgress/GuankiaIDClassifyManager.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include <span>

namespace {

constexpr std::size_t guideRoomCount = 5; // they teach one thing after another, in the order of the table

std::vector<int> shuffleRooms(GuankiaType type, int mapId, int difficulty)
{
    LocalDataSer* saved = LocalDataSer::getInstance();
    std::vector<int> ids = GuankiaInfoSer::getInstance()->getGunkiaInnfosWithCondition(
        mapId, difficulty, type, saved->getValue(LocalDataType::firstRun));
    if (ids.empty()) {
        LogUtil::logError("场景:%d 难度:%d gkType:%d 关卡数量为0...", mapId, difficulty, int(type));
        // The list must not be empty, since the dealer falls back on its last entry.
        return {1};
    }
    const bool guided =
        type == GuankiaType::normal && mapId == 1 && difficulty == 1 && saved->getValue(LocalDataType::firstRoomGuide);
    // The span shares storage with ids, so only the part after the guide rooms is reordered. With
    // 3 ids the offset is 3 and nothing is shuffled.
    std::span<int> loose = std::span(ids).subspan(guided ? std::min(guideRoomCount, ids.size()) : 0);
    RandUtil::shuffle(loose);
    return ids;
}

} // namespace

int GuankiaIDClassifyManager::getGuankiaIDWithMapDiff(GuankiaType type, int mapId, int difficulty)
{
    if (type == GuankiaType::bar)
        return CommonGuankiaID::s_bonfireGuankiaID;
    Deck& deck = m_decks[{type, mapId, difficulty}];
    if (deck.ids.empty())
        deck.ids = shuffleRooms(type, mapId, difficulty);
    return deck.next < deck.ids.size() ? deck.ids[deck.next++] : deck.ids.back();
}
