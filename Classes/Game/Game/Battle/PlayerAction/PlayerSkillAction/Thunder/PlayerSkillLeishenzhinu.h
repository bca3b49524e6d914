#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

class ThunderBallMgr;

// Thunder's Wrath: bolt after bolt falls from the sky, first on the enemies and then around the mage. Each leaves a
// thunder ball that rolls away from him.
class PlayerSkillLeishenzhinu : public PlayerSkillEffectBase {
public:
    PlayerSkillLeishenzhinu(int strikes, const GameSkillThunderInfo& thunder, bool leavesBalls);

    void play() override;

private:
    void createLightings();
    void createLightSpirte(Vec2 point);
    void createGroundEffect(Vec2 point);
    void createThunderBall(Vec2 point);

    int m_strikes;
    GameSkillThunderInfo m_thunder;
    bool m_leavesBalls;
    ThunderBallMgr* m_balls = nullptr;
};
