#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"
#include "Classes/Service/Types/SkillAttribute.h"

// How the rings of a blast spread. A bomb's damage grows with them.
struct BlastGrowth {
    float startRadius;
    float endRadius;
    float seconds;
};

// The explosion of the mage's bombs: a flash, and rings in the element's colour that spread to the blast's radius.
class BombBlastNew : public BaseGameEffect {
public:
    BlastGrowth show(Vec2 point, float radius, SkillAttribute attribute);

private:
    void showVagueCircle(const std::string& picture, const BlastGrowth& growth);
    void showBlast(const std::string& picture, const BlastGrowth& growth);
};
