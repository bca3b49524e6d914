#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"

class BaseEnemy;

// The spell of a necklace: several attacks in a row on one enemy. It comes every few seconds by itself, so it makes no
// show: no glow on the mage, no flash, no second play.
class PlayerSkillIntermittentAttackBase : public PlayerSkillEffectBase {
public:
    void play() override;

protected:
    PlayerSkillIntermittentAttackBase(int count, float interval);

    // Chosen at the first call that finds one, and then kept: null once it is dead or out of reach.
    BaseEnemy* getTargetEnemy();
    int getSkillCount() const { return m_count; }

    virtual void updateCreateSkill(int index) = 0; // one attack

private:
    int m_count;
    float m_interval;
    Weak<BaseEnemy> m_target;
};
