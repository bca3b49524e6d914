/*
 * Ties one player weapon to the beam and keeps its hits pushing sideways, the way the beam sweeps.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DarkLaser.h"
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include <algorithm>

DarkLaser::DarkLaser(float width, int hurt, bool showStartHead)
    : LaserBase("player_laser.png", "skill_energy_dark.png", width, 100), m_weapon(PlayerWeapon::create(hurt))
{
    getStartHead()->setVisible(showStartHead);
    createPhysicsWeapon(m_weapon);
}

void DarkLaser::setMoveAngle(float angle) { m_weapon->setAngleData(angle); }

void DarkLaser::setLengthToWallWithAngle(float angle, float maxLength)
{
    const Vec2 start = getWorldPosition();
    const Vec2 wall = CreateBulletPath::create(start, start, angle, 0, true).points.front();
    setLengthAndAngle(std::min(maxLength, start.distance(wall)), angle);
    // A quarter turn from the beam: at angle 0 the push is -pi / 2 when clockwise, else pi / 2. So
    // setClockWise has to be called before this.
    setMoveAngle(m_clockwise ? angle - pi / 2 : angle + pi / 2);
}
