/*
 * Draws floats from the C library's generator and integers from the engine's, and sees to the
 * clock seed before each draw.
 */
#include "Classes/Util/RandUtil.h"
#include "engine/core/Clock.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"

namespace {

struct Seeding : Object {
    Seeding() { std::srand(unsigned(wallclock::milliseconds())); }
};

} // namespace

void RandUtil::setSrand() { service<Seeding>(); }

void RandUtil::seed(unsigned value)
{
    // The clock seeding has to come first; otherwise the next draw would trigger it and overwrite
    // the fixed value.
    setSrand();
    std::srand(value);
    sharedRandom().seed(value);
}

float RandUtil::randFloat(float a, float b)
{
    setSrand();
    return a + (b - a) * (float(std::rand()) * 0x1p-31f);
}

bool RandUtil::rand0_1() { return randFloat(0, 1) < 0.5f; }

int RandUtil::rand()
{
    setSrand();
    return nextRandom();
}

std::int64_t RandUtil::randBelow(std::int64_t count)
{
    std::int64_t lot = rand();
    if (count > std::int64_t(1) << 31) // more than one draw can tell apart
        lot = lot << 31 | rand();
    return lot % count;
}

int RandUtil::randInt(int a, int b)
{
    if (b < a)
        return a;
    // Widened before subtracting, so that the full int range gives 4294967296 instead of
    // overflowing.
    return int(a + randBelow(std::int64_t(b) - a + 1));
}
