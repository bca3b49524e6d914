/*
 * Shifts the whole map against the mage's steps, so that he keeps his place on the screen, and
 * gathers skeletons of one name under a shared holder. Call start() before adjustMapPosition(),
 * which measures from the two positions recorded there.
 */
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>

void MapParent::addChildWithSkeletonAnimFactor(std::string_view name, Node* node, int z)
{
    auto holder = m_skeletonHolders.find(name);
    if (holder == m_skeletonHolders.end()) {
        holder = m_skeletonHolders.emplace(name, add(make<Node>(), {.z = z})).first;
        LogUtil::log("##创建新skanim map子节点:%s", holder->first.c_str());
    }
    holder->second->add(node);
}

void MapParent::start()
{
    m_playerStart = current::mage()->getPosition();
    m_start = getPosition();
    // Four columns more than the standard give a reach of two cells to each side. In the lobby the
    // reach stays 0, so the map never slides sideways.
    const int hiddenColumns = current::map()->getColumnCount() - GameMap::standardColumnCount;
    if (hiddenColumns > 0 && !current::record().isLobby())
        m_sidewaysReach = hiddenColumns * MapPos::cellSize / 2;
}

void MapParent::adjustMapPosition()
{
    const Vec2 way = current::mage()->getPosition() - m_playerStart;
    setPosition(m_start - Vec2(std::clamp(way.x, -m_sidewaysReach, m_sidewaysReach), way.y));
}
