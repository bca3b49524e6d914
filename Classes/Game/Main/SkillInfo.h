#pragma once
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Object.h"

// A skill at a rank from 1 to 3: one that is offered, or one that a buff or an artifact lends.
struct SkillInfo : Object {
    static constexpr int s_topRank = 3;

    SkillInfo(SkillType type, int rank) : type(type), rank(rank) {}

    SkillType type;
    int rank;
};

// A skill that the mage holds in a slot. The skill page changes rank and slot in place.
struct HoldingSkillInfo : SkillInfo {
    HoldingSkillInfo(SkillType type, int rank, int slot, bool inBag) : SkillInfo(type, rank), slot(slot), inBag(inBag)
    {
    }

    int slot;
    bool inBag; // else on the side list
};
