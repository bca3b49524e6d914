#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BarrageShootData.h"
#include "Classes/Game/Game/Entity/Bullet/BulletType.h"

class BaseBullet;

// The shooting half of every barrage, the mage's and the enemies': it puts bullets on the map and flies each by the
// motion that its row names. Points are the map parent's, angles radians, speeds points a second.
class BarrageManager : public BaseNode {
public:
    // From the pools, standing on the battle's map. Never null; a PlayerBullet for the player's type.
    static BaseBullet* createBaseBullet(Vec2 position, BulletType type, int bulletId, bool ignoreObstacle, int hurt);

    // Replaces the bullet's motion. `onEnd` runs when the flight is over, just before the bullet dies; for a homing
    // bullet with a target, which has no end of its own, as soon as it is under way.
    static void shootBullet(BaseBullet* bullet, float angle, float speed, const BarrageShootData* data = nullptr,
                            int reflectTimes = 0, Function<void()> onEnd = {});

    static Vec2 getShooterPoint(const BaseBullet* bullet, const BarrageShootData* data); // in the world
};
