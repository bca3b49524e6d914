#pragma once

class BaseEnemy;
class PlayerBullet;

// What happens when a bullet of the mage touches an enemy: a plain, critical or killing hit, and then the bullet's
// jump to the next enemy or its end. The room's contact handling calls it after the physics step.
class PlayerBulletContactEnemy {
public:
    static void deal(PlayerBullet* bullet, BaseEnemy* enemy);
};
