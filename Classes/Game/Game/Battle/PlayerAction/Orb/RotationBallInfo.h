#pragma once
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Function.h"

class BaseEnemy;

// One kind of orb, as an orb skill asks for it.
struct RotationBallInfo {
    SkillType skillType = SkillType::fireOrb;
    int count = 0;
    int hurt = 0;
    Function<void(BaseEnemy*)> onHitEnemy = {}; // its element's effect
};

// A track on which the orbs circle.
struct PRCActionInfo {
    float radius = 0;
    float cycle = 0; // seconds for one lap
};
