/*
 * Moves a light sprite to and fro inside a clip node for ever. The three constructors prepare the
 * clipping shape, a rectangle, a circle or a nine-slice, and pass its clip node to runWipeAction
 * with the two ends of the way, given in that node's space.
 */
#include "Classes/Game/Component/ButtonWipeLight.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Component/ClippingLayer.h"
#include "engine/picture/Shapes.h"

ButtonWipeLight::ButtonWipeLight(float width, Vec2 from, Vec2 to)
{
    ClippingLayer* strip = add(ClippingLayer::createWindow({from.x - width / 2, from.y, width, to.y - from.y}));
    runWipeAction(strip->getCliper(), width, from, to);
}

ButtonWipeLight::ButtonWipeLight(Vec2 center, float radius)
{
    ClippingLayer* circle = add(ClippingLayer::create());
    circle->setInverted(false);
    circle->addInvisibleCircle(center, radius);
    runWipeAction(circle->getCliper(), 2 * radius, center - Vec2(0, radius), center + Vec2(0, radius));
}

ButtonWipeLight::ButtonWipeLight(Vec2 center, const std::string& picture, Size size)
{
    // Here the node itself moves to the centre, so the way is given around the origin: a height of
    // 100 runs from -50 to 50.
    setPosition(center);
    auto* clipper = add(make<ClipNode>(make<NineSlice>(picture, size)));
    clipper->setAlphaThreshold(0.9f);
    runWipeAction(clipper, size.width, {0, -size.height / 2}, {0, size.height / 2});
}

void ButtonWipeLight::runWipeAction(Node* clipper, float width, Vec2 from, Vec2 to)
{
    BaseSprite* light = BaseSprite::create("home_selector_wipes.png");
    light->setScale(scaleForWidth(light, width), 1);
    light->setBlend(Blend::brighten);

    // Half the light's height and 10 more put it wholly outside at both ends, so that its turns
    // and the pause go unseen.
    const Vec2 outOfSight = {0, light->getHeight() / 2 + 10};
    // 200 units between the ends take 1.5 seconds. The light covers its own height and 20 units
    // more in that time, so it moves somewhat faster than that suggests.
    const float seconds = from.distance(to) * 1.5f / 200;
    clipper->add(light, {.at = from - outOfSight});
    // The half turn before the way up and the turn back before the way down take no time; they let
    // the same side of the light lead in both directions.
    light->run(forever({
        rotateTo(0, 180),
        moveTo(seconds, to + outOfSight),
        wait(0.5f),
        rotateTo(0, 0),
        moveTo(seconds, from - outOfSight),
    }));
}
