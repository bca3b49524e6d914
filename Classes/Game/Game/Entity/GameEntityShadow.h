#pragma once
#include "Classes/Base/BaseSprite.h"

class GameEntity;

// A flat dark copy of an entity's picture on the floor. It follows the entity, and goes when that dies.
class GameEntityShadow : public BaseSprite {
public:
    static GameEntityShadow* create(GameEntity* entity, Vec2 offset); // already on the map
    GameEntityShadow(GameEntity* entity, Vec2 offset);

    void update(float dt) override;

private:
    Weak<GameEntity> m_entity;
    Vec2 m_offset;
};
