/*
 * Plays a skeleton's animations by character state. setCharacterState looks up the animation of a
 * state, starts it and hands over a callback; when an animation that plays once is over,
 * onCharacterStateComplete picks the next state and calls setCharacterState again, so the chain
 * goes on by itself. A looping state is remembered as the one to come back to. A subclass steers
 * the choice through the time factors, follow-ups and return states, and can react in the hooks.
 */
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>

namespace {

constexpr float crossFadeSeconds = 0.5f;

// They rest on their last frame: the whole figure would flash up before it is hidden.
constexpr CharacterState vanishings[] = {CharacterState::die, CharacterState::blink, CharacterState::split};

} // namespace

void BaseAnimController::initWithAnimFilename(const std::string& file, float scale)
{
    initSkeleton(file, scale);
    m_file = file;
    m_animScale = scale;
    m_centerBone = nullptr;
}

// A loop that is already running is left alone, with the next state that was set for it, so asking
// for it again does not start it over. A state that plays once does start over.
float BaseAnimController::setCharacterState(CharacterState state, CharacterState next, float speed)
{
    if (!isStateExisted(state))
        return 0;
    const CharacterStateInfo info = getCharacterStateInfo(state);
    if (info.loop) {
        if (state == m_current)
            return 0;
        m_lastLoop = state;
    }
    m_next = next;

    // A time factor of 2 gives a scale of 0.5, so 1 second of animation takes 2; with a speed of 2
    // the scale is 1 again. A speed of 0 or less counts as 1, which keeps the divisor below above
    // 0.
    const float scale = getStateTimeScale(state) * (speed > 0 ? speed : 1);
    const auto onComplete = [this, state] { onCharacterStateComplete(state); };
    const float seconds = play(info.name, {.loop = info.loop, .speed = scale, .onComplete = onComplete}) / scale;
    // The hook runs while m_current still holds the old state.
    onCharacterStateChanged(m_current, state, seconds);
    m_current = state;
    return seconds;
}

CharacterStateInfo BaseAnimController::getCharacterStateInfo(CharacterState state) const
{
    return {ResConfigSer::getAnimName(state), m_loops.contains(state)};
}

bool BaseAnimController::isStateExisted(CharacterState state) const
{
    return state != CharacterState::none && getSkeleton() &&
           getSkeleton()->hasAnimation(ResConfigSer::getAnimName(state));
}

float BaseAnimController::getStateAnimDuration(CharacterState state) const
{
    if (!isStateExisted(state))
        return 0;
    return getSkeleton()->getDuration(ResConfigSer::getAnimName(state)) / getStateTimeScale(state);
}

float BaseAnimController::getStateTimeScale(CharacterState state) const
{
    const auto factor = m_timeFactors.find(state);
    return factor != m_timeFactors.end() && factor->second > 0 ? 1 / factor->second : 1;
}

void BaseAnimController::setStateForever(CharacterState state, bool loop)
{
    if (loop)
        m_loops.insert(state);
    else
        m_loops.erase(state);
}

void BaseAnimController::setStateMix(CharacterState from, CharacterState to)
{
    setCrossFade(ResConfigSer::getAnimName(from), ResConfigSer::getAnimName(to), crossFadeSeconds);
}

void BaseAnimController::pauseAnimation()
{
    if (m_current == CharacterState::none)
        return;
    m_pausedIn = m_current;
    setSpeed(0);
}

// Without a pause before it this does nothing, and the exchange makes a second call do nothing
// either.
void BaseAnimController::resumeAnimation()
{
    if (m_pausedIn == CharacterState::none)
        return;
    setSpeed(1);
    if (std::exchange(m_pausedIn, CharacterState::none) != m_current)
        LogUtil::log("##resumeAnimation:%d", int(m_current));
}

void BaseAnimController::onCharacterStateComplete(CharacterState state)
{
    if (std::ranges::count(vanishings, state) || m_loops.contains(state))
        return;
    onOneTimeCharacterStateComplete(state);
    const CharacterState next = findStateAfter(state);
    if (isStateExisted(next))
        setCharacterState(next);
    else
        m_current = CharacterState::none; // else a hurt that leads to a missing animation would never be over
}

// The next state given to setCharacterState wins over a follow-up, and that wins over the last
// loop. A hurt that interrupts run leads back to run only if m_returnStates holds run.
CharacterState BaseAnimController::findStateAfter(CharacterState ended) const
{
    if (m_next != CharacterState::none)
        return m_next;
    if (const auto followUp = m_followUps.find(ended); followUp != m_followUps.end())
        return followUp->second;
    return std::ranges::count(m_returnStates, m_lastLoop) ? m_lastLoop : CharacterState::none;
}
