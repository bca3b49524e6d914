#pragma once
#include "Classes/Base/BaseNode.h"

// One flight of an EjectionEnemys: it steers a node toward a moving point, in curves that tighten as it comes near.
// Points are in the space of that node's parent.
class DirFollowEnemyAction : public BaseNode {
public:
    DirFollowEnemyAction(Node* node, Function<Vec2()> target, Function<void(float angle)> onArrival, float speed,
                         float angle);

    void complete(); // it arrives in the next frame, once, wherever it is; then this leaves

protected:
    void update(float dt) override;

private:
    Weak<Node> m_node;
    Function<Vec2()> m_target;
    Function<void(float)> m_onArrival;
    float m_speed;
    float m_angle;
};
