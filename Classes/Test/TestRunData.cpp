#include "Classes/Test/TestRunData.h"
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "Classes/Service/Tables/GuankiaInfo.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"

void TestGuankiaData::dealNextGuankiaData(PlayerGuankiaData& room) const
{
    constexpr int lastGuankiaID = 900;
    if (!room.isLobby())
        ++room.index;
    room.id = m_ids.empty() ? std::min(room.id + 1, lastGuankiaID) : m_ids[room.index % m_ids.size()];
    const GuankiaInfo* level = GuankiaInfoSer::getInstance()->getGuankiaInfo(room.id);
    room.type = level ? level->type : GuankiaType::normal;
    room.mapId = level ? level->mapId : 1;
    room.setNextGuankiaTypes({GuankiaType::normal});
}
