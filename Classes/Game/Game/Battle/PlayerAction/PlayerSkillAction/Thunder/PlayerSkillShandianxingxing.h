#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

class ThunderBallMgr;

// Lightning Nova: a ring of thunder balls rolls away from the mage. It has finished when the last has burst.
class PlayerSkillShandianxingxing : public PlayerSkillEffectBase {
public:
    PlayerSkillShandianxingxing(int balls, const GameSkillThunderInfo& thunder) : m_count(balls), m_thunder(thunder) {}

    void play() override;

private:
    // In random order over so many seconds, `spacing` radians apart; with zeros at once and all around.
    void createThunderBallGroup(int count, float seconds, float spacing);
    void createThunderBall(float angle);

    int m_count;
    GameSkillThunderInfo m_thunder;
    ThunderBallMgr* m_balls = nullptr;
};
