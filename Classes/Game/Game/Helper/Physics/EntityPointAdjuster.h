#pragma once
#include "engine/math/Vec2.h"

class CharacterEntity;
class PhysicsBody;

// Moves a character by one frame's step, and lets it slide along walls and bricks instead of stopping dead. Whoever
// walks a character keeps one, and must not outlive that character.
class EntityPointAdjuster {
public:
    EntityPointAdjuster(CharacterEntity* character, bool flying) : m_character(character), m_flying(flying) {}

    void setMoveInfo(float angle, float speed);
    Vec2 tryToMove(float dt, const PhysicsBody* ignored = nullptr); // answers the way that it really went

private:
    CharacterEntity* m_character;
    bool m_flying;
    Vec2 m_velocity;
    Vec2 m_slides[2]; // the axis nearest to its way, then the other one
};
