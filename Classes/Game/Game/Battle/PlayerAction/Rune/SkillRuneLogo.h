#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/SkillType.h"

class BaseSkeletonAnimation;
class BaseSprite;

// What a rune looks like. The actions answer how many seconds they take.
class SkillRuneLogoBase : public BaseNode {
public:
    static SkillRuneLogoBase* create(SkillType skill); // a skeleton for bombs, else a picture

    virtual float runAppearAction() = 0;
    virtual float runDisappearAction() = 0;
};

// A rune stone that bobs over its shadow: the skill's own picture, or else its element's.
class SkillRuneLogoSprite : public SkillRuneLogoBase {
public:
    explicit SkillRuneLogoSprite(SkillType skill);

    float runAppearAction() override;
    float runDisappearAction() override;

private:
    SkillType m_skill;
    BaseSprite* m_picture;
};

// A bomb in its element's colours.
class SkillRuneLogoSkeleton : public SkillRuneLogoBase {
public:
    explicit SkillRuneLogoSkeleton(SkillType skill);

    float runAppearAction() override;
    float runDisappearAction() override;

private:
    BaseSkeletonAnimation* m_bomb;
};
