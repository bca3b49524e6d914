#pragma once
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// The things that skills throw. Each hurts the enemies that it touches and lays its element on them; whoever makes
// one puts it on the map and moves it.

class FireBall : public PlayerWeapon {
public:
    explicit FireBall(const GameSkillFireInfo& info);
};

class IceArrow : public PlayerWeapon {
public:
    explicit IceArrow(const GameSkillIceInfo& info);
    float getLength() const { return getCurrentSize().height; }
};

class ThunderBall : public PlayerWeapon {
public:
    explicit ThunderBall(const GameSkillThunderInfo& info);
};
