#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

class FireBall;

// Blazing Armor: a ring of fire balls bursts from the mage, circles him for a moment and shoots off, one ball after
// another, at an enemy. It has finished when the last has burst.
class PlayerSkillBaolieHuoQiu : public PlayerSkillEffectBase {
public:
    PlayerSkillBaolieHuoQiu(int balls, const GameSkillFireInfo& fire) : m_ballCount(balls), m_fire(fire) {}

    void play() override;
    void runCircleAction(); // turns the whole ring as well

private:
    void createMultBalls();
    FireBall* createFireBall();
    static void createCircleAction(FireBall* ball, float radius);
    void shootFireBall(FireBall* ball);
    BaseEnemy* findTarget();

    int m_ballCount;
    GameSkillFireInfo m_fire;
    Node* m_ballParent = nullptr; // goes where the mage goes
    int m_ballsLeft = 0;
    Weak<BaseEnemy> m_target;
};
