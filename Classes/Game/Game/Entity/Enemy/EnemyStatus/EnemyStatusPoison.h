#pragma once
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusBase.h"

// Poison in layers. Each tick hurts by their number and takes one of them off.
class EnemyStatusPoison : public EnemyStatusBase {
public:
    explicit EnemyStatusPoison(BaseEnemy* enemy);

    // Each answers the most layers that an enemy can hold.
    int addPoisonLayer(int layers);
    int resetPoisonLayer(int layers);
    int doublePoisonLayer() { return addPoisonLayer(m_layers); }

    int getCurrentPoisonLayer() const { return m_layers; }
    bool isPoisoned() const { return m_layers > 0; }
    void onEnemyDead() { stopTimers(); }

private:
    void updateSubPoisonLayer();

    int m_layers = 0;
};
