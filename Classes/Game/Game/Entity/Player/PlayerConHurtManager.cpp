/*
 * Gives each source a repeating timer under a key of its own, by which the timer is stopped later.
 */
#include "Classes/Game/Game/Entity/Player/PlayerConHurtManager.h"
#include "Classes/Util/LogUtil.h"

void PlayerConHurtManager::addContinusHurt(Node* source, Function<void(float)> hurt, float interval)
{
    if (m_timerKeys.contains(source))
        return LogUtil::log("##addContinusHurt已经在碰撞中了...");
    every(interval, m_timerKeys[source] = getScheduleKey(), hurt);
    // Comes after the key is stored, so a removal during this first hurt finds the timer.
    hurt(0);
}

void PlayerConHurtManager::removeContinusHurtIfNeed(Node* source)
{
    if (const auto entry = m_timerKeys.extract(source))
        stopTimer(entry.mapped());
}

std::string PlayerConHurtManager::getScheduleKey() { return "hurtFunc" + std::to_string(++m_keyCount); }
