/*
 * Draws the missions on offer, holds those bought for the run and checks them against its
 * progress. Both lists are row numbers of the mission table, turned into configs when needed. The
 * start of a run rebuilds the bought list from the saved progress and leaves an existing offer
 * alone. Indices are range-checked on their way into the bought list, so later lookups use them
 * without a check.
 */
#include "Classes/Game/Main/MissionSystem/MissionSystem.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

int countMissions() { return ResConfigSer::getInstance()->getMissionCount(); }
bool isMission(int index) { return index >= 0 && index < countMissions(); }
const MissionConfig* missionAt(int index) { return ResConfigSer::getInstance()->getMissionConfig(index); }

} // namespace

void PlayerMission::pushMission(int index)
{
    if (isMission(index)) // an update may have shortened the table since the run was saved
        m_indices.push_back(index);
}

void PlayerMission::printMission() const
{
    LogUtil::log("---------------------------------------");
    for (const int index : m_indices)
        LogUtil::log("player__mission:%s", missionAt(index)->name.c_str());
    LogUtil::log("---------------------------------------");
}

std::vector<int> MissionSelector::createMissionIndexList(int count, const std::vector<int>& excluded)
{
    // A weight of 0 takes a mission out of the draw. With 10 missions and {2, 5, 7} excluded, the
    // first draw is among 7 and the second among 6.
    std::vector<int> weights(countMissions(), 1);
    for (const int index : excluded)
        if (expect(isMission(index)))
            weights[index] = 0;

    std::vector<int> drawn;
    // An empty table gives an empty list instead of a draw from nothing.
    while (!weights.empty() && int(drawn.size()) < count) {
        drawn.push_back(KprCommon::getIndexFromVecWeight(weights));
        weights[drawn.back()] = 0;
    }
    return drawn;
}

void MissionSystem::onGameBattleStart()
{
    // Without this, the missions of the run before would be counted along with the saved ones.
    m_bought.clear();
    if (m_offer.empty())
        refreshMissionSelector();
    createMissionFromGameProgressData();
}

void MissionSystem::createMissionFromGameProgressData()
{
    for (const int index : GameRoot::getInstance()->getGameProgressDataManager()->getGameProgressData().missions)
        m_bought.pushMission(index);
    m_bought.printMission();
}

void MissionSystem::refreshMissionSelector()
{
    // The new list is complete before it replaces the old one, which serves as the exclusions.
    m_offer = MissionSelector::createMissionIndexList(s_offerSize, m_offer);
}

std::vector<PlayerMissionStatus> MissionSystem::getPlayerMissionStatus() const
{
    std::vector<PlayerMissionStatus> all;
    for (const int index : m_bought.getMissionIndexList()) {
        const MissionConfig* mission = missionAt(index);
        all.push_back({QzStringUtil::removeBrackets(mission->getDescription()), mission,
                       MissionCheckFunctions::getMissionCompleteStatus(*mission)});
    }
    return all;
}

std::vector<const MissionConfig*> MissionSystem::checkCompleteMissions() const
{
    std::vector<const MissionConfig*> completed;
    for (const int index : m_bought.getMissionIndexList()) {
        if (const MissionConfig* mission = missionAt(index); MissionCheckFunctions::check(*mission)) {
            // Sent on each call, so asking twice reports a completed mission twice.
            PlatformHelper::getInstance()->event("任务_完成_" + mission->name);
            completed.push_back(mission);
        }
    }
    return completed;
}
