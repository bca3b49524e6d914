#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// Ice arrows fly from the mage all around, the first at an enemy, and bounce off the walls: one after another as the
// spell Ice Arrows, all at once from Frost Armor.
class PlayerSkillHanbingjian : public PlayerSkillEffectBase {
public:
    PlayerSkillHanbingjian(int arrows, const GameSkillIceInfo& ice, float interval, int bounces)
        : m_arrows(arrows), m_ice(ice), m_interval(interval), m_bounces(bounces)
    {
    }

    void play() override;

private:
    void shoot();

    int m_arrows;
    GameSkillIceInfo m_ice;
    float m_interval;
    int m_bounces;
};
