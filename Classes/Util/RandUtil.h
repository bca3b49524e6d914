#pragma once
#include <cstdint>
#include <cstdlib>
#include <utility>

// The game's random numbers. Integers come from the engine's generator, all else from the C library's.
class RandUtil {
public:
    static void setSrand(); // from the clock, once; every draw sees to it

    // Both generators from a fixed seed: for tests and repeatable runs.
    static void seed(unsigned value);

    static float randFloat(float a, float b);          // both ends can come
    static bool rand0_1();                             // heads or tails
    static int rand();                                 // 0 to 2147483647
    static std::int64_t randBelow(std::int64_t count); // from 0; the count is at least 1
    static int randInt(int a, int b);                  // both ends can come; a when b is below it

    template <class List>
    static void shuffle(List& list)
    {
        setSrand();
        for (std::size_t i = 1; i < list.size(); ++i)
            std::swap(list[i], list[std::rand() % (i + 1)]);
    }
};
