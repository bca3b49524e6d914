#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"

// Shadow Stampede: a ring of bolts flies from the mage, and each bounces once off the walls.
class PlayerSkillChaojifeidan : public PlayerSkillEffectBase {
public:
    PlayerSkillChaojifeidan(int bolts, int hurt);

    void play() override;

private:
    void shoot();

    int m_bolts;
    int m_hurt;
};
