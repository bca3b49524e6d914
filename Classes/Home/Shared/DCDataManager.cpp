/*
 * Hands the cached entry and list to DayChallengeSer, which fills them when the answers arrive.
 */
#include "Classes/Home/Shared/DCDataManager.h"

void DCDataManager::requirePlayerLBData(DCLBType type)
{
    DayChallengeSer::getInstance()->getPlayerLBData(m_boards[type].player, type);
}

void DCDataManager::requireTop100LBDatas(DCLBType type)
{
    DayChallengeSer::getInstance()->getTop100Leaderboard(m_boards[type].top, type);
}
