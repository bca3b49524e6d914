#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"

class DarkLaser;

// Shadow Rays: beams shoot from the mage to the walls, to the left and the right of an enemy in turn, and sweep across
// it. It has finished when the last has faded.
class PlayerSkillMultAnyingshexian : public PlayerSkillEffectBase {
public:
    PlayerSkillMultAnyingshexian(int lasers, int hurt);

    void play() override;

private:
    void createMultLasers();
    void createLaser(float angle, float sweep); // radians; a sweep below 0 is clockwise
    void onLaserExpandComplete(DarkLaser* laser, float sweep);

    int m_laserCount;
    int m_hurt;
    int m_lasersOut = 0;
};
