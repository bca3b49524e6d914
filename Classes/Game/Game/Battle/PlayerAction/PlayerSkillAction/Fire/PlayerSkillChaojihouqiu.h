#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

class FireBall;

// Fireball: the mage hurls huge fire balls at an enemy, one after another. It has finished when the last has burst.
class PlayerSkillChaojihouqiu : public PlayerSkillEffectBase {
public:
    PlayerSkillChaojihouqiu(int balls, const GameSkillFireInfo& fire) : m_ballCount(balls), m_fire(fire) {}

    void play() override;

private:
    FireBall* createFireBall();
    static void shootFireBall(FireBall* ball);
    void onBallBurst(Vec2 point, float angle);

    int m_ballCount;
    GameSkillFireInfo m_fire;
    int m_ballsLeft = 0;
};
