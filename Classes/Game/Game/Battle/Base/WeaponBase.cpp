/*
 * Gives a weapon's own node its physics body, with a mask looked up from the kind set at
 * construction, and switches that body off when the weapon dies.
 */
#include "Classes/Game/Game/Battle/Base/WeaponBase.h"
#include "Classes/Game/Main/BitmaskHelper.h"

void WeaponBase::tiePhysicsCircle(float radius, bool solid)
{
    PhysicsSer::tiePhysicsCircle(this, BitmaskHelper::getBitmask(m_physicsKind), m_physicsKind, radius, solid);
}

void WeaponBase::tiePhysicsBox(Size size)
{
    PhysicsSer::tiePhysicsBox(this, BitmaskHelper::getBitmask(m_physicsKind), m_physicsKind, size);
}

void WeaponBase::setPhysicsEnable(bool enabled)
{
    // A weapon that has no body is left as it is.
    if (PhysicsBody* body = getBody())
        body->setEnabled(enabled);
}

void WeaponBase::setDead(bool removeSelf)
{
    GameEntity::setDead(removeSelf);
    setPhysicsEnable(false);
}
