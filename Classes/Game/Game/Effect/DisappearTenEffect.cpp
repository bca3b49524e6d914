/*
 * Throws dots out from a point at even angles, ten of them 36 degrees apart, each to a random
 * distance, and lets them shrink back and leave.
 */
#include "Classes/Game/Game/Effect/DisappearTenEffect.h"
#include "Classes/Util/RandUtil.h"
#include "engine/picture/Sprite.h"

void DisappearTenEffect::show(Color3B color, Vec2 point, int count, float scale)
{
    addSelfToMapAndRomoveWithDelay(2, point);
    setScale(scale);
    for (int i = 0; i < count; ++i) {
        const float heading = 2 * pi * i / count;
        auto* dot = make<Sprite>("circle.png");
        const float size = scaleForWidth(dot, 14);
        // Turns the dot's own x axis along its heading, so that the tripled x scale below draws it
        // out along its flight.
        add(dot, {.scale = size, .rotation = -toDegrees(heading)})->setColor(color);
        dot->add(make<Sprite>("circle.png"), {.at = dot->getSize() / 2, .scale = 0.7f}); // a white core
        dot->run({
            together({
                moveBy(0.2f, Vec2::polar(heading, RandUtil::randFloat(60, 90))),
                {scaleTo(0.1f, 3 * size, size), scaleTo(0.1f, size)},
            }),
            leave(),
        });
    }
}
