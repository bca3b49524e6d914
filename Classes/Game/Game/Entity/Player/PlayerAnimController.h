#pragma once
#include "Classes/Game/Game/Entity/BaseAnimController.h"

class PlayerStaff;

// The mage's skeleton, in the chosen cloak. While he attacks, a separate staff takes the place of his hand, so that it
// can point in any direction.
class PlayerAnimController : public BaseAnimController {
public:
    PlayerAnimController();

    void attackWithAngle(float angle); // points the staff and lets it kick

    Vec2 getStaffAppearPoint() const;
    Vec2 getChildShootPoint() const { return m_shootPoint; } // (0, 0) until the first shot
    float getGunMuzzleDistance() const;
    Vec2 getStaffHeadWorldPoint() const;

protected:
    void onCharacterStateChanged(CharacterState from, CharacterState to, float seconds) override;

private:
    PlayerStaff* m_staff;
    Vec2 m_shootPoint;
};
