/*
 * Moves the whole row as one node with a single endless action. The nodes keep their places within
 * it until update() takes the leftmost one, once it is off the screen, and sets it behind the
 * rightmost, at most one in a frame.
 */
#include "Classes/Game/Component/ScrollObjects.h"
#include "Classes/Util/RandUtil.h"

ScrollObjects::ScrollObjects(Vec2 start, int count, const Function<Node*(int)>& makeNode, float spacing, float speed,
                             float jitter)
    : m_spacing(spacing)
{
    for (int i = 0; i < count; ++i) {
        Node* node = makeNode(i);
        m_nodes.emplace_back(add(node, {.at = start + Vec2(i * spacing, RandUtil::randFloat(-1, 1) * jitter)}));
    }
    // An empty row must not start updates, as update() indexes the list and divides by its size.
    if (m_nodes.empty())
        return;
    run(forever(moveBy(1, {-speed, 0})));
    startUpdates();
}

ScrollObjects* ScrollObjects::create(Vec2 start, int count, const Function<Node*(int)>& makeNode, float spacing,
                                     float speed, float jitter)
{
    return make<ScrollObjects>(start, count, makeNode, spacing, speed, jitter);
}

void ScrollObjects::update(float)
{
    Node* leftmost = m_nodes[m_leftmost];
    if (leftmost->getWorldPosition().x + leftmost->getWidth() * leftmost->getScaleX() / 2 >= 0)
        return;
    // With four nodes and leftmost 0, the rightmost is (0 + 3) % 4 = 3. After the move leftmost is
    // 1 and the rightmost is 0.
    const Node* rightmost = m_nodes[(m_leftmost + m_nodes.size() - 1) % m_nodes.size()];
    leftmost->setX(rightmost->getX() + m_spacing);
    m_leftmost = (m_leftmost + 1) % m_nodes.size();
}
