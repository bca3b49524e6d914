#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"
#include <array>

class CharacterEntity;
class PhysicsBody;

// Moves a character by one frame's step, and lets it slide along walls and bricks instead of stopping dead. Whoever
// walks a character keeps one, and must not outlive that character.
class EntityPointAdjuster {
public:
    EntityPointAdjuster(CharacterEntity* character, bool flying);

    void setMoveInfo(float angle, float speed);
    Vec2 tryToMove(float dt, const PhysicsBody* ignored = nullptr); // answers the way that it really went

private:
    CharacterEntity* m_character;
    Function<bool(int tag)> m_blocks;
    std::array<Vec2, 3> m_velocities; // tried in turn: all of it, its part along the nearer axis, along the other
};
