#pragma once
#include "engine/math/Vec2.h"
#include <vector>

// Pays coins in a room and lets them fly to its counter. They are the player's at once; the flight is for the eye.
struct CollectCoinAction {
    // Where PlayerData::canGetCoins() says no, these neither pay nor show anything.
    static void collectWithNumber(int count);                                      // from the middle of the window
    static void collectWithPoints(const std::vector<Vec2>& points, bool addCoins); // one from each point of the window
};
