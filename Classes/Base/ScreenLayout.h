#pragma once
#include "engine/math/Vec2.h"

// The places that screens measure from. Pages are drawn for a height of 2208 and stand in the middle
// of a window that is higher.
namespace screen {

constexpr float designHeight = 2208;

Vec2 center();
float designBottom(); // where the 2208-high area begins
float designTop();
bool isTall();   // likely to have a camera cut into its upper edge
float topBarY(); // of the counters; lower on a tall screen

} // namespace screen
