/*
 * Each frame turns the heading toward the target by a limited amount and moves the node one step
 * along it. A target less than one step away ends the flight: the updates stop, and the next frame
 * reports the last heading. If the node has gone, the action leaves without that report.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DirFollowEnemyAction.h"
#include "Classes/Util/QzMathUtil.h"
#include <algorithm>

namespace {

constexpr float nearDistance = 100;
constexpr float farTurnRate = 8 * pi; // radians a second
constexpr float nearTurnRate = 20 * pi;

} // namespace

DirFollowEnemyAction::DirFollowEnemyAction(Node* node, Function<Vec2()> target, Function<void(float)> onArrival,
                                           float speed, float angle)
    : m_node(node), m_target(std::move(target)), m_onArrival(std::move(onArrival)), m_speed(speed), m_angle(angle)
{
    startUpdates();
}

void DirFollowEnemyAction::update(float dt)
{
    Node* node = m_node;
    if (!node)
        return removeSelf();
    const Vec2 way = m_target() - node->getPosition();
    const float step = m_speed * dt;
    if (way.length() < step) {
        node->setPosition(node->getPosition() + way);
        return complete();
    }
    // At 0.01 s a frame the heading turns by at most 0.08 pi far away and 0.2 pi near, which keeps
    // the node from circling a close target.
    const float most = (way.length() < nearDistance ? nearTurnRate : farTurnRate) * dt;
    m_angle += std::clamp(QzMathUtil::getChangeAngle(m_angle, way.heading()), -most, most);
    node->setPosition(node->getPosition() + Vec2::polar(m_angle, step));
    node->setRotation(rotationForHeading(m_angle));
}

void DirFollowEnemyAction::complete()
{
    stopUpdates();
    after(0, "arrive", [this] { // asking again while it waits changes nothing
        m_onArrival(m_angle);
        removeSelf();
    });
}
