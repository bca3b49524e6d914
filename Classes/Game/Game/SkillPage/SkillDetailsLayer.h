#pragma once
#include "Classes/Base/BaseBoard.h"
#include "Classes/Service/Types/SkillType.h"

// Explains a skill: its card, what it does and its strategies. The caller enters it.
class SkillDetailsLayer : public BaseBoard {
public:
    // A centred one closes by itself; the other leaves room for the skill page's buttons, and the page closes it.
    SkillDetailsLayer(SkillType type, int star, bool showStars, bool centred);
    static SkillDetailsLayer* create(SkillType type, int star, bool showStars, bool centred);
};
