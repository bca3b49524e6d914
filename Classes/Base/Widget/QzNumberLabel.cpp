/*
 * Shows a number as text and counts it towards a target with one timer. A count fixes its step and
 * interval when it starts; tick then moves the number until it arrives and calls the two
 * functions. A change of number, prefix or suffix rebuilds the whole text through refresh.
 */
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/app/Loop.h"
#include <cmath>

namespace {

constexpr std::string_view countTimer = "changeNumber";

} // namespace

QzNumberLabel::QzNumberLabel(int number, int fontSize, bool shadow, bool hundredths)
    : BaseLabel("", {getFontName(NUMBER), float(fontSize)}, shadow), m_number(number), m_hundredths(hundredths)
{
    refresh();
}

QzNumberLabel* QzNumberLabel::create(int number, int fontSize, bool shadow, bool hundredths)
{
    return make<QzNumberLabel>(number, fontSize, shadow, hundredths);
}

void QzNumberLabel::setNumber(int number)
{
    m_number = number;
    refresh();
}

void QzNumberLabel::setPrependString(const std::string& prefix)
{
    m_prefix = prefix;
    refresh();
}

void QzNumberLabel::setAppendString(const std::string& suffix)
{
    m_suffix = suffix;
    refresh();
}

float QzNumberLabel::changeNumberWithDuration(int target, float seconds, float delay)
{
    stopChangeNumber();
    m_target = target;
    const double way = double(target) - m_number;
    const int frames = int(seconds / frameInterval);
    if (way == 0 || frames < 1) {
        setNumber(target);
        m_onStop();
        return 0;
    }

    // Several units in each frame, or one unit every few frames.
    const bool fast = std::abs(way) >= frames;
    // For 250 units in 60 frames, 4.17 is rounded up to a step of 5, so 50 frames are enough.
    // Downwards, ceil makes -4 of -4.17 and the count takes 63 frames, which is why the real
    // length is returned.
    m_step = int(fast ? std::ceil(way / frames) : std::copysign(1, way));
    const float interval = fast ? frameInterval : float(seconds / std::abs(way));
    every(interval, countTimer, [this] { tick(); }, {.firstAfter = delay > 0 ? delay : interval});
    return float(std::ceil(way / m_step)) * interval;
}

float QzNumberLabel::addNumberWithDuration(int amount, float seconds)
{
    return changeNumberWithDuration(m_target + amount, seconds);
}

void QzNumberLabel::stopChangeNumber() { stopTimer(countTimer); }

void QzNumberLabel::tick()
{
    const double left = double(m_target) - m_number;
    // The signs cancel, so this serves both directions. A number that was set beyond the target
    // gives a negative quotient and also ends there.
    const bool arrived = left / m_step <= 1;
    setNumber(arrived ? m_target : m_number + m_step);
    // Comes before the functions run, so that a new count started by one of them is not stopped
    // here.
    if (arrived)
        stopChangeNumber();
    m_onTick();
    if (arrived)
        m_onStop();
}

void QzNumberLabel::refresh()
{
    setText(m_prefix + (m_hundredths ? QzStringUtil::format("%.2f", m_number * 0.01) : std::to_string(m_number)) +
            m_suffix);
}
