/*
 * Seeds one shared generator at its first use.
 */
#include "engine/core/Random.h"

std::mt19937& sharedRandom()
{
    static std::mt19937 generator{std::random_device()()};
    return generator;
}

// Dropping one of 32 bits keeps the result from being negative.
int nextRandom() { return int(sharedRandom()() >> 1); }
