#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"

// Keeps an enemy patrolling up and down a side wall until it dies. Whenever the mage comes level with it, it spins
// straight across the room to the other wall.
class EnemyPostWallAction : public EnemyActionBase {
public:
    EnemyPostWallAction(BaseEnemy* enemy, float speed);

    void update(float dt) override;

private:
    void onLeaving() override;

    void postWallMove();
    void attackMove();

    float m_speed;
    RunningAction m_patrol; // over while it crosses
};
