#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"

// A flat ring with droplets jumping out of it, as of something that falls into a puddle. Whoever makes one adds it
// where it belongs; it removes itself. Nothing in the game splashes at present.
class SplashEffect : public BaseGameEffect {
public:
    explicit SplashEffect(Color3B color);

private:
    void createSplashParticle(Color3B color);
};
