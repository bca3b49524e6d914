/*
 * Turns a node's change of position between two updates into a heading for a callback.
 */
#include "Classes/Util/Scheduler/AngleScheduler.h"

AngleScheduler* AngleScheduler::create(Node* node, Function<void(Node*, float)> onAngle)
{
    return make<AngleScheduler>(node, std::move(onAngle));
}

AngleScheduler::AngleScheduler(Node* node, Function<void(Node*, float)> onAngle)
    : m_node(node), m_onAngle(std::move(onAngle)), m_previous(node->getPosition())
{
}

void AngleScheduler::update(float)
{
    if (Node* node = m_node) {
        const Vec2 point = node->getPosition();
        // The exchange hands back the old point while storing the new one, so each stretch is
        // measured once.
        m_onAngle(node, (point - std::exchange(m_previous, point)).heading());
    }
}
