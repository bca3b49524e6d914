#pragma once
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include <map>

class BaseEnemy;
struct EnemyBarrageConfig;
struct EnemyLoopConfig;

// Turns the rows of the barrage table into enemy bullets, and makes the bullets of all other enemy attacks.
// The battle room has one. A barrage or a bullet that the tables lack is logged and fires nothing.
class EnemyBarrageManager : public BarrageManager {
public:
    // All waves of the step's barrage. They stand still with the enemy; the volleys of a wave that has begun do not.
    void shootBarrageForEnemy(BaseEnemy* enemy, float attackDelay, const EnemyLoopConfig* step);

    // One wave from a point. `enemy` may be null.
    void createDefaultBarrage(int barrageId, Vec2 point, BaseEnemy* enemy = nullptr);
    void splitBullet(int barrageId, Vec2 point, float angle, BaseEnemy* enemy = nullptr); // with the sound of a burst

    // Only a bullet with shoot data may be swapped by a curse. Without `shoot` it stands, for the caller to move.
    BaseBullet* createBulletWithAngle(int bulletId, Vec2 point, float angle, bool shoot = false,
                                      const BarrageShootData* data = nullptr);
    void shootEnemyBullet(BaseBullet* bullet, float angle, const BarrageShootData* data = nullptr);

private:
    struct Wave;

    void shootWave(const EnemyBarrageConfig& barrage, int index, float turn, const Wave& wave);
    float aimWave(const EnemyBarrageConfig& barrage, int index, float turn, BaseEnemy* enemy) const;
    void shootFromPoint(int barrageId, Vec2 point, float angle, BaseEnemy* enemy);
    void createShootBarrageAction(const EnemyBarrageConfig& barrage, int index, float angle, const Wave& wave);
    void shootOneBullet(const EnemyBarrageConfig& barrage, Vec2 point, float angle, const Wave& wave);

    std::map<const BaseEnemy*, float> m_lastAngles; // of each enemy's last wave; the room keeps its dead
};
