#pragma once
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Function.h"

class BaseEnemy;

// One elf, as an elf skill asks for it.
struct SkillHurtInfo {
    int rank = 1;
    SkillType skillType = SkillType::fireElf;
    int hurt = 0;
    Function<void(BaseEnemy*)> onHitEnemy = {}; // its element's effect
};
