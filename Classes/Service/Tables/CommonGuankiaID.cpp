/*
 * Draws the boss rooms and special rooms of a run. Bosses are listed by enemy id, and
 * GuankiaInfoSer picks a random room for each, so the rooms come in the order of the boss
 * constants. Special rooms come from one list that all draws share.
 */
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <numeric>
#include <span>

namespace {

// Each draw shuffles on from the order that the last one left.
struct SpecialRooms : Object {
    // Fills in 551 to 560.
    SpecialRooms() { std::iota(ids.begin(), ids.end(), CommonGuankiaID::s_firstSpecialGuankiaID); }

    std::array<int, CommonGuankiaID::s_specialGuankiaCount> ids;
};

std::vector<int> drawRoomsOf(std::span<const int> bossIds)
{
    std::vector<int> roomIds;
    for (int bossId : bossIds)
        roomIds.push_back(GuankiaInfoSer::getInstance()->getRandGuankiaIDWithBossID(bossId));
    return roomIds;
}

} // namespace

std::vector<int> CommonGuankiaID::createAllBossIDs()
{
    std::vector<int> ids;
    std::ranges::copy(s_commonBossEnemyIDs, std::back_inserter(ids));
    std::ranges::copy(s_sceneBossEnemyIDs, std::back_inserter(ids));
    return ids;
}

int CommonGuankiaID::createCakeBossGuankiaID()
{
    return GuankiaInfoSer::getInstance()->getRandGuankiaIDWithBossID(s_cakeBossEnemyID);
}

std::vector<int> CommonGuankiaID::createCommonBossGuankiaIDs() { return drawRoomsOf(s_commonBossEnemyIDs); }

// The order is that of the maps: the first room is for boss 82, the fifth for boss 132.
std::vector<int> CommonGuankiaID::createSceneBossGuankiaIDs() { return drawRoomsOf(s_sceneBossEnemyIDs); }

std::vector<int> CommonGuankiaID::createRandSpecialGuankiaIDs(int count)
{
    auto& ids = service<SpecialRooms>()->ids;
    RandUtil::shuffle(ids);
    // The clamp keeps the end inside the list: a count of 12 gives all ten rooms, a negative one
    // gives none. The list holds each id once, so no room comes twice in a draw.
    return {ids.begin(), ids.begin() + std::clamp(count, 0, s_specialGuankiaCount)};
}
