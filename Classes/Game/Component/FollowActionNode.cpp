/*
 * Moves another node by one step a frame, along a heading that turns toward the target. update()
 * first makes sure that the node is still in the scene, then asks the stop condition, adjusts
 * speed and heading, and moves the node. The stop condition, the arrival, the life time and
 * outside callers all end the steering through stop(), which clears m_homing so that m_onStop
 * cannot run twice. After that update() keeps moving the node along its last heading.
 */
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzMathUtil.h"
#include <algorithm>

namespace {

constexpr float directDistance = 100; // this close it heads straight for the target, or it would circle it

// A pooled node outlives its removal.
bool isOnItsWay(const Node* moved) { return moved && moved->getParent(); }

} // namespace

FollowActionNode::FollowActionNode(Node* moved, Function<Vec2()> target, float maxVelocity, float turnRate,
                                   float lifeTime, Function<bool()> stopCondition, Function<void(float)> onHeading)
    : m_moved(moved), m_target(std::move(target)), m_stopCondition(std::move(stopCondition)),
      m_onHeading(std::move(onHeading)), m_maxVelocity(maxVelocity), m_velocity(maxVelocity), m_maxTurnRate(turnRate)
{
    expect(bool(m_target));
    startUpdates();
    if (lifeTime > 0)
        runFuncActionWithDelay({this, &FollowActionNode::stop}, lifeTime);
}

void FollowActionNode::setStartAngle(float heading)
{
    m_heading = heading;
    m_headingSet = true;
}

// With the moved node gone nobody is told: the functions nearly always speak of it.
bool FollowActionNode::stop() { return std::exchange(m_homing, false) && isOnItsWay(m_moved) && m_onStop(); }

void FollowActionNode::update(float dt)
{
    const Strong<Node> moved = m_moved.get(); // each of the functions may remove it
    if (!isOnItsWay(moved))
        return stopUpdate();
    if (m_stopCondition()) {
        // Once met, the condition is dropped, so it is not asked again while the node flies on.
        m_stopCondition = nullptr;
        if (stop())
            return;
    }

    // Gains twice the top speed per second, so a node at rest needs half a second to reach it: for
    // 1500 that is 50 more in a frame of 1/60 second. A velocity above the top speed is left as it
    // is.
    if (m_velocity < m_maxVelocity)
        m_velocity = std::min(m_maxVelocity, m_velocity + 2 * m_maxVelocity * dt);
    float step = m_velocity * dt;
    if (m_homing) {
        const Vec2 toTarget = m_target() - moved->getPosition();
        steer(toTarget, dt);
        // Cuts the step to the distance left, so that the node does not shoot past the target.
        // Without m_stopOnReach the steering goes on and the node keeps to a moving target.
        if (step > toTarget.length()) {
            step = toTarget.length();
            if (m_stopOnReach && stop())
                return;
        }
    }
    m_onHeading(m_heading);
    moved->setPosition(moved->getPosition() + Vec2::polar(m_heading, step));
}

void FollowActionNode::steer(Vec2 toTarget, float dt)
{
    if (m_maxTurnRate <= 0 || toTarget.length() < directDistance) {
        m_heading = toTarget.heading();
    } else if (!m_headingSet) {
        // With no start angle set, the first frame faces the target at once; turning by degrees
        // begins with the next.
        setStartAngle(toTarget.heading());
    } else if (const float turn = QzMathUtil::getChangeAngle(m_heading, toTarget.heading()); turn != 0) {
        // Grows to the full rate within a third of a second of turning and does not fall again.
        m_turnRate = std::min(m_maxTurnRate, m_turnRate + 3 * m_maxTurnRate * dt);
        // Half turns become radians through pi: a rate of 10 allows pi / 6, or 30 degrees, in a
        // frame of 1/60 second.
        const float most = m_turnRate * pi * dt;
        m_heading += std::clamp(turn, -most, most);
    }
}
