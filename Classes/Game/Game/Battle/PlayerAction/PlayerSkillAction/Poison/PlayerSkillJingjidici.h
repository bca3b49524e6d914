#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// Thorn Field: a fan of thorn rows runs from the mage toward an enemy. Then a second wave springs up all at once, under
// the enemies and around the mage.
class PlayerSkillJingjidici : public PlayerSkillEffectBase {
public:
    PlayerSkillJingjidici(int rows, int thornsPerRow, int scattered, const GameSkillPoisonInfo& poison);

    void play() override;

private:
    float showQueueThorns(); // answers the seconds that a row takes
    void showRandomThorns();
    void showPoisonThorn(Vec2 point, float scale);

    int m_rows;
    int m_thornsPerRow;
    int m_scattered;
    GameSkillPoisonInfo m_poison;
};
