#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

class LPZFireBall;

enum class LPZType { orbit = 0, orbitAndDrop = 1 };

// Dragon Dance: fire balls loop out from the mage and back, once for each rank. At the highest rank they end by
// soaring off the screen and falling onto the enemies.
class PlayerSkillLongpozhan : public PlayerSkillEffectBase {
public:
    PlayerSkillLongpozhan(int laps, int balls, const GameSkillFireInfo& fire, LPZType type);

    void play() override;

private:
    void shootFireBallGroup(float aim);
    LPZFireBall* createFireBall();
    void createAndShootFireBall(float angle, Vec2 ground, int index);
    Action soarAndDrop(LPZFireBall* ball, Vec2 ground, int index);
    void onSoaringDropGround(Vec2 point);

    int m_laps;
    int m_ballCount;
    GameSkillFireInfo m_fire;
    LPZType m_type;
    Node* m_ballParent = nullptr; // goes where the mage goes
    int m_ballsLeft = 0;
};
