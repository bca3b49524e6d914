#pragma once
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusBase.h"

class BaseSkeletonAnimation;

// Turned into a sheep: the enemy is hidden and paused, and a harmless sheep with a smaller hit box stands in its place.
class EnemyStatusSheep : public EnemyStatusBase {
public:
    explicit EnemyStatusSheep(BaseEnemy* enemy);

    void turnSheep(float seconds); // from now on, also when it is one already
    bool isSheepState() const;
    void onEnemyHurted(); // the sheep flinches
    Vec2 getBodyCenter() const { return m_bodyCenter; }

protected:
    void onEnemyWillDead() override;

private:
    void becomeSheep();
    void adjustEnemyPointBeforeTurnSheep();
    void resetPhysicsBody();
    void showEnemy(bool visible);
    void recover();

    Strong<PhysicsBody> m_ownBody;
    Strong<BaseSkeletonAnimation> m_sheep; // stands on the map
    Vec2 m_bodyCenter;
    Vec2 m_enemyPoint; // before the change
};
