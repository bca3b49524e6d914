/*
 * Moves, turns, scales and circles nodes at a constant, rising or falling speed. profileFor()
 * turns a total amount into a start speed and an acceleration; each step then asks how much is
 * done after t * duration seconds and adds that to the value noted in start(). Because steps set
 * absolute values, rounding errors do not pile up, but changes that others make to the same
 * property are overwritten.
 */
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/Assertion.h"
#include "engine/node/Node.h"
#include <cmath>

// Either changing speed covers the same amount as the constant one. For 100 in 2 seconds the mean
// is 50: speeding up from 0 by 50 per second gives 50 * 4 / 2 = 100, and slowing down from 100 by
// 50 gives 200 - 100.
QzVarAction::Profile QzVarAction::profileFor(float amount) const
{
    const double meanSpeed = double(amount) / getDuration();
    if (m_type == UNIFORM)
        return {meanSpeed, 0};
    const double acceleration = 2 * meanSpeed / getDuration();
    return m_type == ACCELERATE ? Profile{0, acceleration} : Profile{2 * meanSpeed, -acceleration};
}

QzMoveVarBy* QzMoveVarBy::create(float duration, Vec2 delta, VarType type)
{
    return make<QzMoveVarBy>(duration, delta, type);
}

QzMoveVarBy* QzMoveVarBy::create(float startSpeed, float endSpeed, float acceleration, Vec2 direction)
{
    return make<QzMoveVarBy>(startSpeed, endSpeed, acceleration, direction);
}

QzMoveVarBy::QzMoveVarBy(float duration, Vec2 delta, VarType type) : QzVarAction(duration, type) { calVarData(delta); }

QzMoveVarBy::QzMoveVarBy(float startSpeed, float endSpeed, float acceleration, Vec2 direction)
    : QzVarAction(0, UNIFORM), m_direction(direction)
{
    const float duration = (endSpeed - startSpeed) / acceleration;
    // From speed 100 to 300 at 50 the move takes 4 seconds. An acceleration of 0 gives no finite
    // duration, one that leads away from the end speed gives a negative one, and an infinite one
    // would pass as 0 seconds without its own test. When refused, the duration stays 0.
    if (expect(std::isfinite(acceleration) && std::isfinite(duration) && duration >= 0)) {
        setDuration(duration);
        m_profile = {startSpeed, acceleration};
    }
}

void QzMoveVarBy::calVarData(Vec2 delta)
{
    m_direction = delta.normalized();
    m_profile = profileFor(delta.length());
    // A new path drops the earlier callback and axis choice.
    velocityFunc = nullptr;
    updateMode = BOTH;
}

void QzMoveVarBy::start(Node* node) { m_start = node->getPosition(); }

void QzMoveVarBy::step(Node* node, float t)
{
    m_seconds = t * getDuration();
    // The speed is told as negative as soon as either part of the direction is: (0.6, -0.8) counts
    // as backwards.
    if (velocityFunc)
        velocityFunc(m_direction.x < 0 || m_direction.y < 0 ? -getCurVelocity() : getCurVelocity());

    const Vec2 point = m_start + m_direction * getCurDistance();
    // An axis that is left out keeps the node's current value, so something else can move it
    // meanwhile.
    node->setPosition({updateMode == Y_ONLY ? node->getX() : point.x, updateMode == X_ONLY ? node->getY() : point.y});
}

QzMoveVarTo* QzMoveVarTo::create(float duration, Vec2 point, VarType type)
{
    return make<QzMoveVarTo>(duration, point, type);
}

QzMoveVarTo* QzMoveVarTo::copy() const { return create(getDuration(), m_point, m_type); }

void QzMoveVarTo::start(Node* node)
{
    // The way depends on where the node stands now, which is not known before the start.
    calVarData(m_point - node->getPosition());
    QzMoveVarBy::start(node);
}

QzRotateVarBy* QzRotateVarBy::create(float duration, float degrees, VarType type)
{
    return make<QzRotateVarBy>(duration, degrees, type);
}

// The base comes first, because profileFor() reads the duration and type that it holds.
QzRotateVarBy::QzRotateVarBy(float duration, float degrees, VarType type)
    : QzVarAction(duration, type), m_degrees(degrees), m_profile(profileFor(degrees))
{
}

QzRotateVarBy* QzRotateVarBy::copy() const { return create(getDuration(), m_degrees, m_type); }
QzRotateVarBy* QzRotateVarBy::reverse() const { return create(getDuration(), -m_degrees, m_type); }
void QzRotateVarBy::start(Node* node) { m_start = node->getRotation(); }
void QzRotateVarBy::step(Node* node, float t) { node->setRotation(m_start + m_profile.amountAfter(t * getDuration())); }

QzScaleVarBy* QzScaleVarBy::create(float duration, float change, VarType type)
{
    return create(duration, change, change, type);
}

QzScaleVarBy* QzScaleVarBy::create(float duration, float changeX, float changeY, VarType type)
{
    return make<QzScaleVarBy>(duration, Vec2(changeX, changeY), type);
}

// A profile for the amount 1 serves both axes as a share. The change is added, not multiplied:
// scale 2 with change 1 ends at 3.
QzScaleVarBy::QzScaleVarBy(float duration, Vec2 change, VarType type)
    : QzVarAction(duration, type), m_change(change), m_share(profileFor(1))
{
}

QzScaleVarBy* QzScaleVarBy::copy() const { return make<QzScaleVarBy>(getDuration(), m_change, m_type); }
QzScaleVarBy* QzScaleVarBy::reverse() const { return make<QzScaleVarBy>(getDuration(), -m_change, m_type); }
void QzScaleVarBy::start(Node* node) { m_start = {node->getScaleX(), node->getScaleY()}; }

void QzScaleVarBy::step(Node* node, float t)
{
    const Vec2 scale = m_start + m_change * m_share.amountAfter(t * getDuration());
    node->setScale(scale.x, scale.y);
}

QzCircleVarBy* QzCircleVarBy::create(float duration, Vec2 center, float startRadius, float endRadius, float degrees,
                                     VarType type)
{
    return make<QzCircleVarBy>(duration, center, startRadius, endRadius, degrees, type);
}

QzCircleVarBy::QzCircleVarBy(float duration, Vec2 center, float startRadius, float endRadius, float degrees,
                             VarType type)
    : QzVarAction(duration, type), m_center(center), m_startRadius(startRadius), m_endRadius(endRadius),
      m_degrees(degrees), m_profile(profileFor(toRadians(degrees)))
{
}

QzCircleVarBy* QzCircleVarBy::copy() const
{
    return create(getDuration(), m_center, m_startRadius, m_endRadius, m_degrees, m_type);
}

QzCircleVarBy* QzCircleVarBy::reverse() const
{
    return create(getDuration(), m_center, m_startRadius, m_endRadius, -m_degrees, m_type);
}

void QzCircleVarBy::start(Node* node)
{
    // Only the direction from the centre counts; the node is then put at the start radius,
    // whatever its distance was.
    m_startAngle = (node->getPosition() - m_center).heading();
    node->setPosition(getPosition(m_startAngle, m_startRadius));
    m_tracker.restart();
}

void QzCircleVarBy::step(Node* node, float t)
{
    const float swept = m_profile.amountAfter(t * getDuration());
    // The radius follows the same speed profile as the angle. For 0 degrees there is nothing to
    // divide by, and the radius stays at its start value.
    const float share = m_degrees != 0 ? swept / toRadians(m_degrees) : 0;
    m_radius = m_startRadius + (m_endRadius - m_startRadius) * share;

    const Vec2 before = node->getPosition();
    // Swept angles are subtracted, so positive degrees run against the direction in which angles
    // grow.
    node->setPosition(getPosition(m_startAngle - swept, m_radius));
    if (m_tracker.follow(node->getPosition() - before))
        m_onHeading(node, m_tracker.getHeading());
}
