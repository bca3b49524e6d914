#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

// A row that drifts to the left without end, such as the clouds beside the map: what has left the
// screen joins the row's other end.
class ScrollObjects : public BaseNode {
public:
    ScrollObjects(Vec2 start, int count, const Function<Node*(int index)>& makeNode, float spacing, float speed,
                  float jitter);
    static ScrollObjects* create(Vec2 start, int count, const Function<Node*(int index)>& makeNode, float spacing,
                                 float speed, float jitter);

    void update(float dt) override;

private:
    std::vector<Strong<Node>> m_nodes; // a ring, from m_leftmost on
    std::size_t m_leftmost = 0;
    float m_spacing;
};
