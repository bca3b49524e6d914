#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Battle/FollowingElf/SkillHurtInfo.h"
#include <vector>

class ElfFollowAreaMgr;
class ElfGroupMgr;

// The small elves that float around the mage and fight by themselves, by dashes or with lasers. The skill manager
// makes a new system as its child at each refresh, lets the elf skills ask for their elves, and starts it.
class FollowingElfSystem : public BaseNode {
public:
    static inline Weak<FollowingElfSystem> instanceFollowingElfSystem; // the newest

    FollowingElfSystem();

    void pushElfHurtInfo(const SkillHurtInfo& info);
    void start();
    void clear(); // the elves lie on the map: call it before the system is removed

    bool isAttackTypeRush() const { return m_rushes; }
    bool isAttackTypeLaser() const { return !m_rushes; }
    Vec2 getElfFollowingOffsetPoint(int index) const; // from the mage's middle
    BaseEnemy* getTargetEnemy() const;                // may be another at each call; null without one

private:
    std::vector<SkillHurtInfo> m_hurtInfos;
    bool m_rushes;
    Strong<ElfGroupMgr> m_group;
    ElfFollowAreaMgr* m_areas = nullptr;
};
