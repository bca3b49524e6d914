#pragma once
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/RotationBallInfo.h"

// One orb of the ring. On its seat it hits with its full strength; sent out on an attack, only its first hit has it.
class PlayerRotationBall : public PlayerWeapon {
public:
    explicit PlayerRotationBall(const RotationBallInfo& kind);

    void createTail(); // once it is on the map; the tail goes when it goes
    SkillType getSkillType() const { return m_skillType; }
    bool getAttacking() const { return m_attacking; }
    void setAttacking(bool attacking);

private:
    SkillType m_skillType;
    int m_baseHurt;
    bool m_attacking = false;
};
