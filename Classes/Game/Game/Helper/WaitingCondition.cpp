/*
 * Polls its condition on each update; the first time it holds, the action runs and the node then
 * removes itself.
 */
#include "Classes/Game/Game/Helper/WaitingCondition.h"
#include "Classes/Util/Assertion.h"

WaitingCondition::WaitingCondition(Function<bool()> condition, Function<void()> action)
    : m_condition(std::move(condition)), m_action(std::move(action))
{
    expect(m_condition && m_action);
    startUpdates();
}

void WaitingCondition::update(float)
{
    if (m_condition()) {
        m_action();
        removeSelf();
    }
}
