#pragma once
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusBase.h"

// Burning. Each fire ticks on by itself, beside the others, and a flame shows while any is left.
class EnemyStatusFire : public EnemyStatusBase {
public:
    explicit EnemyStatusFire(BaseEnemy* enemy) : EnemyStatusBase(enemy) {}

    void addFireHurt(int hurtOfTick, int ticks);
    bool isFired() const { return m_ticksLeft > 0; }

    void update(float dt) override;

private:
    void createFireParticle();

    int m_fireCount = 0;
    int m_ticksLeft = 0;
    Node* m_flame = nullptr;
};
