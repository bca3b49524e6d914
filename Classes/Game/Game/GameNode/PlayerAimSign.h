#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;
class BaseSkeletonAnimation;

// Marks the enemy that the mage aims at: a ring at its feet and a bobbing arrow over its head. The room adds it to the
// map parent; the arrow gets there by itself.
class PlayerAimSign : public BaseNode {
public:
    PlayerAimSign();

    void onCurrentEnemyHurt(BaseEnemy* enemy); // ring and arrow bounce, if it is the marked one

    void update(float dt) override;

private:
    void setStatus(bool visible);
    void onEnemyChanged(const BaseEnemy* enemy);
    void runHeadCommonAction();

    Weak<BaseEnemy> m_enemy;
    BaseSkeletonAnimation* m_ring;
    Strong<Node> m_arrowHolder; // lies on the map, above everything
    Node* m_arrow;
    RunningAction m_bob;
    RunningAction m_bounce;
    Vec2 m_pointBeforeBounce;
    float m_ringScale = 1;
};
