#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"

// Small coloured dots that fly apart where an enemy or a rune has vanished.
class DisappearTenEffect : public BaseGameEffect {
public:
    void show(Color3B color, Vec2 point, int count, float scale);
};
