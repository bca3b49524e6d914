/*
 * Makes weapons of the enemy's physics kind; both picture factories first go through create(int),
 * then dress the finished weapon in a file's picture or a frame.
 */
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Main/BitmaskHelper.h"

EnemyWeapon::EnemyWeapon(int hurt) : WeaponBase(PhysicsKind::enemyWeapon, hurt) {}

EnemyWeapon* EnemyWeapon::create(const std::string& picture, int hurt)
{
    EnemyWeapon* weapon = create(hurt);
    weapon->setPicture(picture);
    return weapon;
}

EnemyWeapon* EnemyWeapon::createWithSpriteFrame(SpriteFrame* frame, int hurt)
{
    EnemyWeapon* weapon = create(hurt);
    weapon->setFrame(frame);
    return weapon;
}
