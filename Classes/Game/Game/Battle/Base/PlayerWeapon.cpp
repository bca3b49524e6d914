/*
 * Builds the mage's weapons and ends them. weaponDead() does its work once, as later calls stop at
 * the dead flag.
 */
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Main/BitmaskHelper.h"

PlayerWeapon::PlayerWeapon(int hurt, bool hitOnce) : WeaponBase(PhysicsKind::playerWeapon, hurt), m_hitOnce(hitOnce) {}

PlayerWeapon* PlayerWeapon::create(const std::string& picture, int hurt, bool hitOnce)
{
    PlayerWeapon* weapon = create(hurt, hitOnce);
    weapon->setPicture(picture);
    return weapon;
}

PlayerWeapon* PlayerWeapon::createWithSpriteFrame(SpriteFrame* frame, int hurt, bool hitOnce)
{
    PlayerWeapon* weapon = create(hurt, hitOnce);
    weapon->setFrame(frame);
    return weapon;
}

void PlayerWeapon::weaponDead()
{
    if (isDead())
        return;
    const Strong<PlayerWeapon> held = this; // its effect may remove it
    stopActions();
    // Runs before setDead(), so the effect is given the position while the weapon is not yet
    // marked dead.
    m_onDead(getPosition());
    setDead(true);
}
