#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// Bramble Armor: rows of poison thorns run from the mage in all directions.
class PlayerSkillLiejiaduwu : public PlayerSkillEffectBase {
public:
    PlayerSkillLiejiaduwu(int rows, const GameSkillPoisonInfo& poison);

    void play() override;

    // Two other shapes of this spell, which play() does not use.
    void showPoisonMist(); // a ring of puffs
    void showBullets();    // one for each row; each visits every enemy

private:
    void showEjectionBullet();

    int m_rows;
    GameSkillPoisonInfo m_poison;
};
