#include "Classes/Game/Game/Entity/CharacterMoveInfo.h"
#include "Classes/Game/Game/Entity/CharacterEntity.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzTimeUtil.h"
#include <algorithm>

namespace {

constexpr float shortestRest = 0.2f; // seconds: with less left, an interrupted move is not taken up again

} // namespace

void CharacterMoveInfo::startRecord(Vec2 way, float seconds)
{
    m_way = way;
    m_duration = std::max(seconds, 0.f);
    m_startTime = QzTimeUtil::getCurrentMilliSecond();
    m_shareLeft = 0;
}

void CharacterMoveInfo::clear()
{
    m_way = {};
    m_duration = 0;
    m_shareLeft = 0;
}

void CharacterMoveInfo::pause()
{
    m_paused = true;
    m_character->stopMoveAction(false);
    const float left = getSecondsLeft();
    m_shareLeft = left >= shortestRest ? left / m_duration : 0;
}

void CharacterMoveInfo::resume()
{
    expect(m_paused);
    m_paused = false;
    if (m_shareLeft > 0)
        m_character->runMoveActionWithRecord(m_way * m_shareLeft, m_duration * m_shareLeft);
}

Vec2 CharacterMoveInfo::prejudgeMovePointWithTime(float seconds) const
{
    const float walked = std::min(seconds, getSecondsLeft());
    return walked > 0 ? m_way * (walked / m_duration) : Vec2();
}

float CharacterMoveInfo::getSecondsLeft() const
{
    const float elapsed = float(QzTimeUtil::getCurrentMilliSecond() - m_startTime) / 1000;
    return m_duration - std::clamp(elapsed, 0.f, m_duration); // the clock may have been set back
}
