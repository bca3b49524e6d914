#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"

// What is left of a rain of fire balls that no skill casts any more: the ground shakes, and it never finishes.
class PlayerSkillDropFireBall : public PlayerSkillEffectBase {
public:
    void play() override
    {
        PlayerSkillEffectBase::play();
        shakeShort();
    }
};

// The empty shell of a ring of missiles.
class PlayerSkillCommonCircleAttBullet : public BaseGameEffect {
public:
    void show() { addSelfToMap({0, 0}); }
};
