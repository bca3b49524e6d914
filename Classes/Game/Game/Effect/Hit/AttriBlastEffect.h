#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"
#include "Classes/Service/Types/SkillAttribute.h"

// A fan of an element's mist, where a bullet of that element has ended. GameEffectHelper shows it.
class AttriBlastEffect : public BaseGameEffect {
public:
    void show(SkillAttribute attribute, Vec2 point, float angle);
};
