#pragma once
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"

class BaseEnemy;
class PlayerAttributeBulletManager;
class PlayerBullet;

// The mage's automatic fire: while he stands, a shot of one or more volleys at the enemy that the room aims at.
// The battle room has one as its child, and tells it when the battle and his walking start and stop.
class PlayerBarrageManager : public BarrageManager {
public:
    PlayerBarrageManager();

    void startAll(); // the arrows, and half a second later the missiles
    void stopAll();
    void startShoot(); // the arrows alone; the first comes after half an interval
    void stopShoot();  // a shot that has begun is finished
    void changeShootSpeed(float factor, float seconds);

    // Sends a bullet that has just hit on to the nearest other enemy. False when there is none.
    bool findNextTargetAndShootBullet(PlayerBullet* bullet);

    PlayerAttributeBulletManager* getPlayerAttributeBulletManager() const;

private:
    void updateShoot();
    void shootNormal(float angle);
    void createNormalBulletAndShoot(float angle, Vec2 point, bool main, bool head, float offset);
    void onArrowHit(PlayerBullet* bullet, BaseEnemy* enemy, bool firedAsMain) const;
    void setShootSpeed(float factor);

    RunningAction m_stream;
    int m_shotCount = 0; // of this room
    float m_speedFactor = 1;
    Strong<PlayerAttributeBulletManager> m_missiles;
};
