/*
 * Builds the whole splash in the constructor, a ring in front and eight droplets that start one
 * frame apart, and removes it after two seconds, when they have long landed.
 */
#include "Classes/Game/Game/Effect/SplashEffect.h"
#include "Classes/Game/Component/RingEffects.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Loop.h"
#include "engine/picture/Sprite.h"
#include <cmath>

SplashEffect::SplashEffect(Color3B color)
{
    auto* ring = add(make<CircleToRing>(), {.z = 1});
    ring->setColor(color);
    // Half the height makes the ring lie on the floor; the droplets' targets are flattened
    // likewise.
    ring->setScale(1, 0.5f);
    ring->runDisappearAction();
    createSplashParticle(color);
    removeSelfWithDelay(2);
}

void SplashEffect::createSplashParticle(Color3B color)
{
    constexpr float reach = 100;
    constexpr float seconds = 0.35f;
    for (int i = 0; i < 8; ++i) {
        auto* droplet = make<Sprite>("circle.png");
        const float size = scaleForWidth(droplet, RandUtil::randFloat(10, 20));
        const Vec2 target = {RandUtil::randFloat(-reach, reach), RandUtil::randFloat(-reach, reach) / 2};
        add(droplet, {.scale = size / 2})->setColor(color);
        droplet->setVisible(false);
        droplet->run({
            wait(i * frameInterval),
            appear(),
            together({
                jumpTo(seconds, target, (reach - std::abs(target.x)) * 0.25f + 30),
                {scaleTo(seconds / 2, size), scaleTo(seconds / 2, size / 2)},
            }),
            leave(),
        });
    }
}
