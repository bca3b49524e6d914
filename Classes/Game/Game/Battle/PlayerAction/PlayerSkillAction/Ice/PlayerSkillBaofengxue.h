#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// Blizzard: the screen frosts over and ice arrows rain down, first on the enemies and then around the mage.
class PlayerSkillBaofengxue : public PlayerSkillEffectBase {
public:
    PlayerSkillBaofengxue(int arrows, const GameSkillIceInfo& ice);

    void play() override;

private:
    void shootIceArrowGroup();
    void createAndShootIceArrow(Vec2 landing);

    int m_arrows;
    GameSkillIceInfo m_ice;
};
