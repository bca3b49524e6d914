#pragma once
#include "Classes/Game/Game/Entity/GameEntity.h"

// A thing on the map that hurts by touching: a gear, a beam, a fire ball, an orb. It has no body until it is given
// one, and that body sits on the weapon's own node.
class WeaponBase : public GameEntity {
public:
    int getHurt() const { return m_hurt; }
    void setHurt(int hurt) { m_hurt = hurt; }

    void tiePhysicsCircle(float radius, bool solid = true);
    void tiePhysicsBox(Size size);
    void setPhysicsEnable(bool enabled);
    void removePhysics() { setBody(nullptr); }

    void setDead(bool removeSelf) override; // the body goes off, and stays off in the next life

protected:
    WeaponBase(int physicsKind, int hurt) : m_physicsKind(physicsKind), m_hurt(hurt) {}

private:
    int m_physicsKind;
    int m_hurt;
};
