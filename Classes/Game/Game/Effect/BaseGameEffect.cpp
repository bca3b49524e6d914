/*
 * Puts an effect on the current map at a point and, in the delayed variants, schedules its
 * removal. The overloads without a z use mapZ::specialEffects, and all paths meet in the one that
 * sets the position.
 */
#include "Classes/Game/Game/Effect/BaseGameEffect.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"

void BaseGameEffect::addSelfToMap(Vec2 point) { addSelfToMap(point, mapZ::specialEffects); }

void BaseGameEffect::addSelfToMap(Vec2 point, int z)
{
    setPosition(point);
    if (MapParent* map = current::mapParent())
        map->addChildWithZorderTag(this, z);
}

void BaseGameEffect::addSelfToMapAndRomoveWithDelay(float seconds, Vec2 point)
{
    addSelfToMapAndRomoveWithDelay(seconds, point, mapZ::specialEffects);
}

void BaseGameEffect::addSelfToMapAndRomoveWithDelay(float seconds, Vec2 point, int z)
{
    addSelfToMap(point, z);
    removeSelfWithDelay(seconds);
}
