#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// Storm Armor: lightning leaps from the mage to the nearest enemies on the screen, a boss first.
class PlayerSkillLiejiashandian : public PlayerSkillEffectBase {
public:
    PlayerSkillLiejiashandian(int links, const GameSkillThunderInfo& thunder) : m_links(links), m_thunder(thunder) {}

    void play() override;

private:
    void createLightingWithEnemy(BaseEnemy* enemy);

    int m_links;
    GameSkillThunderInfo m_thunder;
};
