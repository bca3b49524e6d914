#pragma once
#include "Classes/Game/Game/Battle/Base/LaserBase.h"

class PlayerWeapon;

// The beam of the dark skills. It sweeps around the mage, ends at the first wall or obstacle, and pushes the enemies
// that it hurts the way it sweeps.
class DarkLaser : public LaserBase {
public:
    DarkLaser(float width, int hurt, bool showStartHead);

    bool getClockWise() const { return m_clockwise; }
    void setClockWise(bool clockwise) { m_clockwise = clockwise; }
    void setMoveAngle(float angle); // the direction of its hits
    void setLengthToWallWithAngle(float angle, float maxLength);
    PlayerWeapon* getWeapon() const { return m_weapon; }

private:
    PlayerWeapon* m_weapon;
    bool m_clockwise = false;
};
