#pragma once
#include "engine/math/Vec2.h"
#include <string_view>

// The large shades and lights that give a map its mood. They lie on the floor, below all that stands on it; the
// map's modifier asks for those of its theme.
struct GameLightingBase {
    static void createDark(int number, int opacity); // over all bricks
    // Lights only brighten, and several on one point add up.
    static void createLightWithFilename(std::string_view picture, int count, int opacity, Vec2 point);
    static void createLight(int count, int opacity); // a warm one, on the middle
};
