/*
 * Lays shades and lights on the map parent, all at one depth and stretched to the height of the
 * bricks. Everything is measured from the current map, so its bricks must be laid before any of
 * these calls.
 */
#include "Classes/Game/Game/GameNode/Map/GameLightingBase.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Game/Room/CurrentRoom.h"

namespace {

constexpr float standardLightWidth = 1200;

// As high as the floor.
Sprite* layOnFloor(std::string_view picture, float width, int opacity, Vec2 point)
{
    auto* sprite = addPicture(current::mapParent(), picture, {.at = point, .z = mapZ::lighting});
    stretch(sprite, {width, current::map()->getMapBrickNodeBoundBox().size.height});
    sprite->setOpacity(opacity);
    return sprite;
}

} // namespace

void GameLightingBase::createDark(int number, int opacity)
{
    const Rect bricks = current::map()->getMapBrickNodeBoundBox();
    layOnFloor(mapPicture(number, "dark"), bricks.size.width, opacity, bricks.center());
}

void GameLightingBase::createLightWithFilename(std::string_view picture, int count, int opacity, Vec2 point)
{
    // The light widens with the map: 11 columns give 1200, 22 give 2400.
    const float width = standardLightWidth * current::map()->getColumnCount() / GameMap::standardColumnCount;
    // The copies lie exactly on each other, so the count raises the brightness further than one
    // picture's opacity can.
    for (int i = 0; i < count; ++i)
        layOnFloor(picture, width, opacity, point)->setBlend(Blend::brighten);
}

void GameLightingBase::createLight(int count, int opacity)
{
    createLightWithFilename("map3_light.png", count, opacity, current::map()->getMapCenter());
}
