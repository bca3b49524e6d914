#pragma once
#include <cstdint>

namespace wallclock {

// Milliseconds since 1970. In a test it advances with the frames.
std::int64_t milliseconds();
std::int64_t microseconds();

struct Date {
    int year, month, day, hour, minute, second;
};
Date localDate();

// For tests and off-screen runs: from now on the clock stands at this time and advances with the frames alone.
void followFrames(std::int64_t milliseconds);
void followSystem();
void advance(double seconds); // called by each frame

} // namespace wallclock
