/*
 * Keeps a timed action's duration finite and at least `instant`; start() does nothing by default.
 */
#include "engine/action/TimedAction.h"
#include <cmath>

void TimedAction::setDuration(float seconds)
{
    m_duration = std::isfinite(seconds) && seconds > instant ? seconds : instant;
}

void TimedAction::start(Node*) {}
