#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// Each element's burst, once from the mage all around. A spell adds one as its child, where it sets off by itself;
// bombs do so with the right artifact.

class SkillComEffectFire : public BaseNode {
public:
    SkillComEffectFire(int balls, const GameSkillFireInfo& fire);
};

class SkillComAttEffectThunder : public BaseNode {
public:
    SkillComAttEffectThunder(int balls, const GameSkillThunderInfo& thunder);
};

class SkillComEffectIce : public BaseNode {
public:
    SkillComEffectIce(int arrows, const GameSkillIceInfo& ice);
};

class SkillComEffectPoison : public BaseNode {
public:
    SkillComEffectPoison(int rows, int thornsPerRow, const GameSkillPoisonInfo& poison);

    static std::vector<Vec2> createThornPoints(float angle, int count);

private:
    void showThornGroup(const std::vector<Vec2>& points);

    GameSkillPoisonInfo m_poison;
};

// A beam that turns once around.
class SkillComEffectDark : public BaseNode {
public:
    SkillComEffectDark(int hurt, float maxLength);
};
