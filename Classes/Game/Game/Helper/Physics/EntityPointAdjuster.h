#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

class CharacterEntity;
class PhysicsBody;

// Moves a character by one frame's step, and lets it slide along walls and bricks instead of stopping dead. Whoever
// walks a character keeps one, and must not outlive that character.
class EntityPointAdjuster {
public:
    EntityPointAdjuster(CharacterEntity* character, bool flying);

    // It steps around a corner that its feet clip by no more than this; at first around none.
    void setCornerReach(float reach) { m_cornerReach = reach; }
    void setMoveInfo(float angle, float speed);
    Vec2 tryToMove(float dt, const PhysicsBody* ignored = nullptr); // answers the way that it really went

private:
    bool canGo(Vec2 way, const PhysicsBody* ignored) const;
    Vec2 findStep(float dt, const PhysicsBody* ignored) const;
    Vec2 findSidestep(Vec2 ahead, Vec2 aside, const PhysicsBody* ignored) const;

    CharacterEntity* m_character;
    Function<bool(int tag)> m_blocks;
    Vec2 m_alongNearAxis; // the two parts of its velocity
    Vec2 m_alongFarAxis;
    float m_cornerReach = 0;
};
