#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Battle/FollowingElf/SkillHurtInfo.h"
#include <string>
#include <vector>

class BaseSkeletonAnimation;
class ElfAICtr;
class PlayerWeapon;

// One elf. Its position is the point on the ground below it; its unseen weapon hurts only while it dashes.
// Its ElfAICtr decides what it does from the moment it is on the map.
class ElfSpriteBase : public BaseNode {
public:
    static constexpr Size bodySize = {50, 50};

    ElfSpriteBase(int index, SkillHurtInfo info, std::string element);

    int getIndex() const { return m_index; }
    const std::string& getElement() const { return m_element; } // its word in the names of pictures
    const SkillHurtInfo& getSkillHurtInfo() const { return m_info; }
    BaseSkeletonAnimation* getSkeleton() const { return m_skeleton; }
    ElfAICtr* getElfAICtr() const;
    Vec2 getCenterPoint() const;

    PlayerWeapon* createWeapon() const; // with its damage, element and crits, but no body yet
    void setWeaponEnable(bool enabled);
    void setAngle(float heading); // where it looks, and where its dash pushes
    bool getRushEnable() const { return m_rushEnable; }
    void setRushEnable(bool enabled) { m_rushEnable = enabled; }

protected:
    void onEntering() override;

private:
    int m_index;
    SkillHurtInfo m_info;
    std::string m_element;
    BaseSkeletonAnimation* m_skeleton;
    PlayerWeapon* m_weapon;
    Strong<ElfAICtr> m_controller;
    bool m_rushEnable = true;
};

// The elves of one FollowingElfSystem. They lie on the map; this only lists them.
class ElfGroupMgr : public Object {
public:
    void createElfSprite(int index, const SkillHurtInfo& info); // none for a skill without an element
    void removeAllElfSprites();

private:
    std::vector<Weak<ElfSpriteBase>> m_elves;
};
