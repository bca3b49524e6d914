/*
 * Lays a clip shaped like the target's own picture over the target and moves a glint through it by
 * the target's size. A single show ends by removing the effect, while a repeated one jumps back to
 * its start and goes on.
 */
#include "Classes/Game/Component/SparkEffect.h"
#include "Classes/Base/BaseSprite.h"
#include "engine/picture/Shapes.h"

void SparkEffect::show(Sprite* target)
{
    createSpark(target)->run({moveBy(0.5f, target->getSize()), call({this, &Node::removeSelf})});
}

void SparkEffect::showRepeat(Sprite* target)
{
    Node* glint = createSpark(target);
    glint->run(forever({moveBy(1, target->getSize()), moveTo(0, glint->getPosition())}));
}

// Answers the glint, which stands on the sprite's lower left corner.
Node* SparkEffect::createSpark(Sprite* target)
{
    // The effect stands in the target's middle, so for a target of 200 by 100 the glint goes from
    // (-100, -50) to (100, 50).
    const Vec2 middle = target->getSize() / 2;
    target->add(this, {.at = middle, .z = 10});
    auto* clipper = add(make<ClipNode>(make<Sprite>(target->getFrame())));
    clipper->setAlphaThreshold(0.99f);

    BaseSprite* glint = BaseSprite::create("spark_light.png");
    return clipper->add(glint,
                        {.at = -middle, .z = 2, .scale = scaleForHeight(glint, target->getHeight()), .rotation = -30});
}
