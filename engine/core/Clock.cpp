/*
 * Gives the time from one of two sources. While a start is set, the time is that start plus the
 * frame seconds added since; otherwise the system's clock is read. The coarser units and the local
 * date all derive from the microseconds, so they switch source together.
 */
#include "engine/core/Clock.h"
#include <chrono>
#include <ctime>
#include <optional>

namespace {

std::optional<std::int64_t> s_framesBegan; // microseconds; none: the system's clock counts
// Summed as a double and cut to whole microseconds on reading, so steps such as 1/60 s don't lose
// a fraction each frame.
double s_secondsSince = 0;

} // namespace

std::int64_t wallclock::microseconds()
{
    if (s_framesBegan)
        return *s_framesBegan + std::int64_t(s_secondsSince * 1e6);
    using namespace std::chrono;
    return duration_cast<std::chrono::microseconds>(system_clock::now().time_since_epoch()).count();
}

std::int64_t wallclock::milliseconds() { return microseconds() / 1000; }

wallclock::Date wallclock::localDate()
{
    const std::time_t now = milliseconds() / 1000;
    std::tm local{};
    localtime_r(&now, &local);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
}

void wallclock::followFrames(std::int64_t milliseconds)
{
    s_framesBegan = milliseconds * 1000;
    s_secondsSince = 0;
}

void wallclock::followSystem() { s_framesBegan.reset(); }
void wallclock::advance(double seconds) { s_secondsSince += seconds; }
