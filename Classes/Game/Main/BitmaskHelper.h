#pragma once
#include "Classes/Service/PhysicsSer.h"

// What a physics body is. The number is both its tag and its category bit.
struct PhysicsKind {
    enum : int {
        playerFoot = 0x1,
        playerBody = 0x2,
        groundEnemyFoot = 0x4,
        flyingEnemyFoot = 0x8,
        enemyBody = 0x10,
        obstacle = 0x20, // also furniture, pillars, door posts and chests
        innerWall = 0x40,
        enemyBullet = 0x80,
        playerBullet = 0x100,
        absorbHole = 0x2000,
        bulletClearer = 0x4000, // carried by a bullet of the mage
        thorn = 0x8000,
        sunken = 0x10000,
        playerWeapon = 0x40000,
        playerShield = 0x80000,
        enemyWeapon = 0x100000,
        outerWall = 0x200000,
        bulletBlocker = 0x400000, // laid over obstacles
        bomb = 0x800000,
    };
};

// The one place that says which kinds of body report their contacts with which. Whoever makes a body asks it for the
// masks. No body pushes another: blocking and hurting are the game's own work.
struct BitmaskHelper {
    static GLBitmask getBitmask(int kind); // all zero for a number that is no kind
};
