#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"

// A ring of dust where something has struck the floor: a lobbed bullet, a skill, a boss, a dying enemy.
class CommonDustEffect : public BaseGameEffect {
public:
    static constexpr float floorRatio = 0.75f; // a circle on the floor looks this much flatter

    CommonDustEffect* show(Vec2 point, float size, float verticalRatio = floorRatio);
};

// What all dust has in common.
namespace dust {

inline const std::string picture = "common_dust_1.png";

Color3B drawGray(int darkest);
Vec2 drawWay(int index, int count, float distance, float verticalRatio); // to about its place in a ring of puffs
Action billow(Vec2 way, float scale);

} // namespace dust
