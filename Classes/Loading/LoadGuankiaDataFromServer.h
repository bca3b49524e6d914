#pragma once
#include "engine/core/Function.h"

// Fetches the level table from the game's server, for developers who try rooms without a new build. After
// either function GuankiaInfoSer::load() reads a table that can be played: the new one or the shipped one.
struct LoadGuankiaDataFromServer {
    static void load(Function<void()> onComplete, Function<void()> onFail);
};
