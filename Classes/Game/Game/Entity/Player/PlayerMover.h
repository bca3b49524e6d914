#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Helper/Physics/EntityPointAdjuster.h"

class PlayerEntity;

// Walks the mage as the joystick says, sliding along walls, with the sound of his steps. The room drives it.
class PlayerMover : public BaseNode {
public:
    explicit PlayerMover(PlayerEntity* player);

    void startMove();
    void setMovingAngle(float angle, float ratio); // the joystick's deflection, 0 to 1
    void stopMove();
    void manualUpdate(float dt);

    float getRealMoveAngle() const { return m_realMoveAngle; } // of the last step, as the walls let it go
    float getToCenterAngle() const;                            // from the map's centre to the mage
    bool getClockWise() const { return m_clockwise; }          // the last step, about that centre

private:
    PlayerEntity* m_player;
    EntityPointAdjuster m_adjuster;
    bool m_moving = false;
    float m_realMoveAngle = 0;
    float m_lastCenterAngle = 0;
    bool m_clockwise = false;
};
