#pragma once
#include "Classes/Util/Scheduler/QzScheduler.h"
#include "engine/node/Node.h"

// Tells at each step in which direction a node has moved since the last one; 0 when it has not.
class AngleScheduler : public QzScheduler {
public:
    static AngleScheduler* create(Node* node, Function<void(Node*, float heading)> onAngle);
    AngleScheduler(Node* node, Function<void(Node*, float heading)> onAngle);
    void update(float dt) override;

private:
    Weak<Node> m_node;
    Function<void(Node*, float)> m_onAngle;
    Vec2 m_previous;
};
