#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Helper/Physics/EntityPointAdjuster.h"
#include <limits>

// Lets an enemy creep straight at the mage frame by frame, sliding along what is in its way.
class EnemyFaceMoveToPlayer : public EnemyActionBase {
public:
    EnemyFaceMoveToPlayer(BaseEnemy* enemy, float speed);

    void setMaxMoveDistance(float distance) { m_maxDistance = distance; } // from where the room placed it
    void update(float dt) override;

private:
    EntityPointAdjuster m_adjuster;
    float m_speed;
    float m_maxDistance = std::numeric_limits<float>::max();
};

// The candy's walk: only left or right, toward the mage's side, and slow to change its mind.
class EnemyMoveHorzitonalToPlayer : public EnemyActionBase {
public:
    EnemyMoveHorzitonalToPlayer(BaseEnemy* enemy, float speed);

    void update(float dt) override;

private:
    EntityPointAdjuster m_adjuster;
    float m_speed;
    float m_angle = 0;
    bool m_mayChangeSide = true;
};
