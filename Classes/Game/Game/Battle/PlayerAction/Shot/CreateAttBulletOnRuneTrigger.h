#pragma once
#include "Classes/Service/Types/SkillAttribute.h"

// The volley of three missiles that an artifact adds to each rune that the mage picks up.
struct CreateAttBulletOnRuneTrigger {
    static void show(SkillAttribute attribute); // nothing for an element without missiles
};
