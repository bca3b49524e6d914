/*
 * Counts the waits of timed actions frame by frame and runs each action when its wait is over.
 * Starting copies the pushed actions into running counters, and each update advances them unless
 * the clock is paused. The limit is worked out anew in each frame.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerTimeCountSkillMgr.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include <algorithm>
#include <cmath>

namespace {

float secondsOffRunes()
{
    if (current::player()->isFullHP())
        return roomValue(PDTypeTimeCountCut) + roomValue(PDTypeFullHPTimeCountCut);
    // Whole steps only, and never negative: 2.7 counts as 2, and -1 as 0.
    const float whenNearlyDead = std::max(std::trunc(roomValue(PDTypeLowHPTimeCountCut)), 0.f);
    return roomValue(PDTypeTimeCountCut) + whenNearlyDead * GameHelper::getPlayerRemindHPRate();
}

} // namespace

float TimeCountActionExcuter::adjustFullTime(float seconds) const
{
    if (countType == TimeCountType::rune)
        return seconds - secondsOffRunes();
    if (const float divisor = roomValue(PDTypeSkillTimeDivisor); countType == TimeCountType::bomb && divisor > 0)
        return seconds / divisor;
    return seconds;
}

void TimeCountActionExcuter::advance(float dt)
{
    elapsed += dt;
    if (elapsed <= adjustFullTime(runs == 0 ? firstDelay : period))
        return;
    ++runs;
    // The excess is dropped: 5.1 seconds on a wait of 5 start again at 0.
    elapsed = 0;
    action();
}

void PlayerTimeCountSkillMgr::start()
{
    for (const TimeCountAction& action : m_actions)
        m_excuters.push_back({action});
    startUpdates();
}

void PlayerTimeCountSkillMgr::update(float dt)
{
    if (m_paused)
        return;
    // An action may push further actions meanwhile, as they go into the other list.
    for (TimeCountActionExcuter& excuter : m_excuters)
        excuter.advance(dt);
}
