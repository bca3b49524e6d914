#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"

class BaseEnemy;
class DarkLaser;

// Dread Armor: a beam from the mage holds one enemy for a second, sears it and shoves it away. Two beams never take the
// same enemy; without a free one nothing shows.
class PlayerSkillAnyingshexian : public PlayerSkillEffectBase {
public:
    explicit PlayerSkillAnyingshexian(int hurt); // of the whole second

    void play() override;
    void update(float dt) override;

private:
    void findTargetEnemy();
    void checkUnmarkTargetEnemy();
    void turnLaserToEnemy(BaseEnemy* target);
    void startHurtEnemy(BaseEnemy* target);
    void updateHurtEnemy();
    void finishLaser();

    int m_tickHurt;
    Weak<DarkLaser> m_laser;
    Weak<BaseEnemy> m_target;
    float m_elapsed = 0;
    int m_ticks = 0;
};
