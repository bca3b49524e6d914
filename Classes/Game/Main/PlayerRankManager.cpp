/*
 * Counts beads towards the next rank, starting from the saved-run record, and sets a new target as
 * certain ranks are reached.
 */
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"

void PlayerRankManager::clearDataOnNewGame()
{
    const GameProgressData& record = GameRoot::getInstance()->getGameProgressDataManager()->getGameProgressData();
    m_beads = record.beads;
    m_targetBeads = record.targetBeads;
    m_rank = record.rank;
}

bool PlayerRankManager::addBead(int count)
{
    m_beads += count;
    if (m_beads < m_targetBeads)
        return false;
    // Beads over the target are kept: 4 beads and 2 more against a target of 5 leave 1.
    m_beads -= m_targetBeads;
    ++m_rank;
    adjustTargetBeedOnNewRank();
    return true;
}

void PlayerRankManager::adjustTargetBeedOnNewRank()
{
    // A rank that is not listed keeps its target, so ranks 3 to 7 go on with 3 beads.
    constexpr std::pair<int, int> beadsFromRank[] = {{1, 2}, {2, 3}, {8, 4}, {18, s_mostBeads}};
    for (const auto& [rank, beads] : beadsFromRank)
        if (rank == m_rank)
            m_targetBeads = beads;
}
