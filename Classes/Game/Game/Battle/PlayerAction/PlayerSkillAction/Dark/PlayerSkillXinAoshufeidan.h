#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"

class BaseEnemy;

// Arcane Swarm: homing bolts leave the mage one after another, straight, to the left and to the right in turn, and curl
// in on one enemy.
class PlayerSkillXinAoshufeidan : public PlayerSkillEffectBase {
public:
    PlayerSkillXinAoshufeidan(int bolts, int hurt) : m_bolts(bolts), m_hurt(hurt) {}

    void play() override;

private:
    void shoot();
    void createBulletAndShoot(int index);

    int m_bolts;
    int m_hurt;
    Weak<BaseEnemy> m_target;
};
