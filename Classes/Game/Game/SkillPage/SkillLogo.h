#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/Types/SkillType.h"

class BaseLabel;

// Where a card lies on the skill page.
struct SkillPosInfo {
    bool inBag = true;
    int slot = 0;

    bool operator==(const SkillPosInfo&) const = default;
};

// The card of a skill, wherever one is shown. Its own picture is the frame, which tells element and star; on it lie
// the skill's logo and, for a rune, a badge.
class SkillLogo : public BaseSprite {
public:
    SkillLogo(SkillType type, int star, bool lightFrame); // lightFrame: it glows at the top star
    static SkillLogo* create(SkillType type, int star, bool lightFrame);

    SkillType getSkillType() const { return m_type; }
    int getStar() const { return m_star; }
    void setStar(int star);
    SkillPosInfo getPosInfo() const { return m_place; }
    void setPosInfo(SkillPosInfo place) { m_place = place; }
    BaseSprite* getFrameSp() { return this; }

    void addStarNode();
    void addLightFrame();
    void addTempNameLabel(); // in place of a missing logo
    BaseLabel* addNameLabel(bool below);
    void addTouchToShowDetail();

private:
    SkillPosInfo m_place;
    SkillType m_type;
    int m_star;
    bool m_mayGlow;
    Node* m_lightFrame = nullptr;
};

std::string getFrameName(SkillType type, int star);

// The lock on a slot of the bag that is not open yet.
class SkillItemLock : public BaseNode {
public:
    SkillItemLock();
    void setUnlocalRank(int level);
};
