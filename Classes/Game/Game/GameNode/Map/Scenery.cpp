/*
 * Composes picture names, sets pictures on a parent and fits them to a size. addSideBar builds on
 * both addPicture and stretch; stretch sets width and height separately, so a picture's
 * proportions may change.
 */
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/ScreenLayout.h"
#include "engine/node/Stage.h"

std::string mapPicture(int mapId, std::string_view name)
{
    return "map" + std::to_string(mapId) + "_" + std::string(name) + ".png";
}

std::string numberedPicture(std::string_view stem, int number)
{
    return std::string(stem) + "_" + std::to_string(number) + ".png";
}

Sprite* addPicture(Node* parent, std::string_view picture, const Place& place)
{
    return parent->add(make<Sprite>(picture), place);
}

void stretch(Node* node, Size size)
{
    node->setScale(scaleForWidth(node, size.width), scaleForHeight(node, size.height));
}

void addSideBar(Node* parent, const std::string& stem, float x, float bottom, float top)
{
    // The middle piece is this much longer than the gap and centred in it, so it reaches 5 points
    // under or over each end piece. If the ends leave a gap from 100 to 300, the middle runs from
    // 95 to 305.
    constexpr float overlap = 10;
    bottom += addPicture(parent, stem + "_bottom.png", {.at = {x, bottom}, .anchor = {0.5f, 0}})->getHeight();
    top -= addPicture(parent, stem + "_top.png", {.at = {x, top}, .anchor = {0.5f, 1}})->getHeight();
    Node* middle = addPicture(parent, stem + "_middle.png", {.at = {x, (bottom + top) / 2}});
    stretch(middle, {middle->getWidth(), top - bottom + overlap});
}

void addColorLights(Node* parent, Vec2 point, float drop, int z)
{
    // The drop grows with the same factor as the skeleton, so both keep their proportion in a
    // wider window.
    const float scale = stage::size().width / screen::designWidth;
    parent
        ->add(BaseSkeletonAnimation::create("xmas_colorlight"),
              {.at = point - Vec2(0, drop * scale), .z = z, .scale = scale})
        ->setRepeatAnimation("lights");
}
