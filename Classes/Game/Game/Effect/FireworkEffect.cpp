/*
 * Throws a burst of sparks upwards from the node's position. The constructor queues the whole
 * burst and the node's removal, so creating the effect is enough. Each spark draws its own speed,
 * spin, size and duration, and leaves after 0.75 seconds at most, well within the node's three.
 */
#include "Classes/Game/Game/Effect/FireworkEffect.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Loop.h"
#include "engine/picture/Sprite.h"
#include <cmath>

namespace {

constexpr int sparkCount = 50;
constexpr int sparksInAFrame = 10;
constexpr float gravity = 2500;
constexpr Color3B palette[] = {{221, 221, 255}, {100, 235, 0},  {250, 113, 6},
                               {167, 65, 204},  {249, 231, 26}, {148, 200, 252}};

// A free fall from a throw is a jump: it bulges by g t² / 8 over the straight line to its end.
Action fly(float seconds, Vec2 velocity)
{
    // In 0.6 seconds the drop is 450 and the bulge 112.5. A spark thrown straight up at 1000 thus
    // ends 150 above its start.
    const float drop = gravity * seconds * seconds / 2;
    return jumpBy(seconds, velocity * seconds - Vec2(0, drop), drop / 4);
}

} // namespace

FireworkEffect::FireworkEffect()
{
    play();
    removeSelfWithDelay(3);
}

void FireworkEffect::play()
{
    Action burst;
    for (int i = 0; i < sparkCount; ++i) {
        burst += call([this] { throwSpark(); });
        // Spreads the sparks over several frames instead of making all at once. As index 0 doesn't
        // wait, the groups are 11, 10, 10, 10 and 9.
        if (i > 0 && i % sparksInAFrame == 0)
            burst += wait(frameInterval);
    }
    run(burst);
}

void FireworkEffect::throwSpark()
{
    auto* spark = make<Sprite>("line.png");
    add(spark, {
                   .at = {RandUtil::randFloat(-10, 10), RandUtil::randFloat(-10, 10)},
                   .scale = scaleForWidth(spark, RandUtil::randFloat(20, 40)),
                   .rotation = RandUtil::randFloat(-360, 360),
               });
    spark->setColor(palette[RandUtil::randInt(0, int(std::size(palette)) - 1)]);

    const float heading = toRadians(RandUtil::randFloat(90 - 27, 90 + 27));
    const Vec2 velocity = Vec2::polar(heading, RandUtil::randFloat(700, 1500));
    // The spin takes the sign of the sideways speed, so sparks flying left and right turn in
    // opposite directions.
    const float spin = std::copysign(RandUtil::randFloat(150, 210), velocity.x);
    const float seconds = RandUtil::randFloat(0.45f, 0.75f);
    spark->run({
        together({
            fly(seconds, velocity),
            rotateBy(seconds, spin * seconds),
            scaleTo(seconds, scaleForWidth(spark, RandUtil::randFloat(5, 15))),
        }),
        leave(),
    });
}
