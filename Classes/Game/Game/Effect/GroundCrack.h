#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"

// The floor cracks in a ring of dust where an enemy comes down from high in the air.
class GroundCrack : public BaseGameEffect {
public:
    void show(Vec2 point);

private:
    void showCrack();
    void showMist();
};
