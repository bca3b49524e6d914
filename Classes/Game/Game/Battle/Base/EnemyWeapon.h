#pragma once
#include "Classes/Game/Game/Battle/Base/WeaponBase.h"

// An enemy's gear or beam: it hurts the mage each time it comes to touch him.
class EnemyWeapon : public WeaponBase {
public:
    explicit EnemyWeapon(int hurt = 0);
    static EnemyWeapon* create(int hurt) { return make<EnemyWeapon>(hurt); }
    static EnemyWeapon* create(const std::string& picture, int hurt);
    static EnemyWeapon* createWithSpriteFrame(SpriteFrame* frame, int hurt);
};
