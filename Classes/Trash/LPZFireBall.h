#pragma once
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"

struct GameSkillFireInfo;

// One of the eight fire balls that loop around the mage in the Dragon Dance (PlayerSkillLongpozhan).
// CacheFactory pools them; a ball is harmless until it is given a spell's numbers.
class LPZFireBall : public PlayerWeapon {
public:
    LPZFireBall();

    void setLive() override;
    void setFireInfo(const GameSkillFireInfo& fire);
};
