/*
 * Lays a dark, flattened copy of an entity's picture on the map and copies position and picture on
 * each update. It is a child of the map, not of the entity, so it has to notice for itself when
 * that is dead or gone.
 */
#include "Classes/Game/Game/Entity/GameEntityShadow.h"
#include "Classes/Game/Game/Entity/GameEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"

GameEntityShadow* GameEntityShadow::create(GameEntity* entity, Vec2 offset)
{
    return current::mapParent()->addChildWithZorderTag(make<GameEntityShadow>(entity, offset), mapZ::entityShadows);
}

GameEntityShadow::GameEntityShadow(GameEntity* entity, Vec2 offset)
    : BaseSprite(entity->getFrame()), m_entity(entity), m_offset(offset)
{
    setColor({0, 0, 0});
    setOpacity(100);
    // Read once: an entity at scale 2 gets a shadow of 1 by 0.5.
    setScale(entity->getScaleX() * 0.5f, entity->getScaleY() * 0.25f);
    setPosition(entity->getPosition() + offset);
    startUpdates();
}

void GameEntityShadow::update(float)
{
    const GameEntity* entity = m_entity;
    if (!entity || entity->isDead())
        return removeSelf();
    setPosition(entity->getPosition() + m_offset);
    if (getFrame() != entity->getFrame())
        setFrame(entity->getFrame());
}
