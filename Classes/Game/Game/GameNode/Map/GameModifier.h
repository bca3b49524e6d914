#pragma once
#include "Classes/Game/Game/GameNode/Map/MapModifierBase.h"

// Dresses a battle room in the theme of its map. A map that has no theme stays bare.
class GameModifier : public BaseNode {
public:
    GameModifier();
};

// The sky around the bar, and the clouds before its outer wall.
class MapModifierBar : public MapModifierBase {
public:
    explicit MapModifierBar(float wallFoot);
};
