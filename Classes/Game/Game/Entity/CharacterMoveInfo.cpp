#include "Classes/Game/Game/Entity/CharacterMoveInfo.h"
#include "Classes/Game/Game/Entity/CharacterEntity.h"
#include "Classes/Util/Assertion.h"
#include <algorithm>

namespace {

constexpr float shortestRest = 0.2f; // seconds: with less left, an interrupted move is not taken up again

} // namespace

void CharacterMoveInfo::startRecord(Vec2 way, float seconds)
{
    m_way = way;
    m_secondsLeft = m_duration = std::max(seconds, 0.f);
    m_shareLeft = 0;
    // By the character's own time, as the move itself: that stands still while the room is paused.
    m_character->everyFrame("moveRecord", [this](float dt) { m_secondsLeft = std::max(m_secondsLeft - dt, 0.f); });
}

void CharacterMoveInfo::clear()
{
    m_way = {};
    m_secondsLeft = m_duration = 0;
    m_shareLeft = 0;
}

void CharacterMoveInfo::pause()
{
    m_paused = true;
    m_character->stopMoveAction(false);
    m_shareLeft = m_secondsLeft >= shortestRest ? m_secondsLeft / m_duration : 0;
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
    const float walked = std::min(seconds, m_secondsLeft);
    return walked > 0 ? m_way * (walked / m_duration) : Vec2();
}
