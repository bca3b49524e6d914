#pragma once
#include "engine/math/Vec2.h"
#include <string>

enum class HitGlowType { player, softEnemy, hardEnemy };

// A flash where a shot strikes a character. GameEffectHelper offers it; at present no hit asks for one.
struct HitGlowEffect {
    static void show(Vec2 point, HitGlowType type);
    static std::string getAnimname(HitGlowType type); // of the skeleton; empty for an unknown type
};
