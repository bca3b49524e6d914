#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

class ThunderBall;
class ThunderBallSystem;

// Fires thunder balls that are tied to the mage by lightning and burst on the first enemy or at the wall. The
// thunder skills hang one in the map's space; the balls are its children.
class ThunderBallMgr : public BaseNode {
public:
    explicit ThunderBallMgr(Function<void()> onFinish); // called each time the last ball has burst

    void createThunderBall(Vec2 point, const GameSkillThunderInfo& info); // flies away from the mage
    void createThunderBallWithShootAngle(Vec2 point, const GameSkillThunderInfo& info, float angle);
    void clear() { removeSelf(); }

private:
    void onBallBurst(ThunderBall* ball, Vec2 point);

    Function<void()> m_onFinish;
    ThunderBallSystem* m_system;
};
