#pragma once
#include "engine/math/Color.h"
#include "engine/math/Vec2.h"

// The places that screens measure from. Pages are drawn for a height of 2208 and stand in the middle
// of a window that is higher.
namespace screen {

constexpr float designWidth = 1242;
constexpr float designHeight = 2208;
constexpr Color4B waitingColor = {30, 28, 36, 255}; // of the screens that are shown while something loads

Vec2 center();
float designBottom(); // where the 2208-high area begins
float designTop();
Vec2 bandPoint(float fromMiddle, float fromDesignBottom);
bool isTall();   // likely to have a camera cut into its upper edge
float topBarY(); // of the counters; lower on a tall screen

} // namespace screen
