#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"
#include <functional>

// A function that tells where a point of something is now, and where it was last once that thing has gone:
//   followPointOf(enemy, &BaseEnemy::getAimedPoint)
template <class Thing, class Read>
Function<Vec2()> followPointOf(Thing* thing, Read read)
{
    return [watched = Weak<Thing>(thing), read, last = std::invoke(read, thing)]() mutable {
        if (Thing* present = watched)
            last = std::invoke(read, present);
        return last;
    };
}
