/*
 * Moves nodes along jumps, cubic curves, parabolas and splines by turning the elapsed share t into
 * an offset from the place noted in start(), which therefore has to run before the first step.
 * Jumps and cubic curves go through advance(), which lets other movers shift the node meanwhile;
 * parabolas and splines set the position outright and overwrite such shifts. Where a heading is
 * told, the tracker first decides from the way just made whether there is one to tell.
 */
#include "Classes/Util/QzPathActions.h"
#include "Classes/Util/Assertion.h"
#include "engine/node/Node.h"
#include <cmath>

namespace {

// A parabola that is 0 at the shares 0 and 1 and reaches the apex at 0.5, where 4 * 0.5 * 0.5 is
// 1. Past share 1 it runs below 0.
float arcHeight(float apex, float share) { return apex * 4 * share * (1 - share); }

} // namespace

void QzStackingAction::start(Node* node)
{
    m_start = m_previous = node->getPosition();
    m_tracker.restart();
}

Vec2 QzStackingAction::advance(Node* node, Vec2 offset)
{
    // Whatever else moved the node since the last step is added to the start, so the curve shifts
    // along instead of pulling the node back.
    m_start += node->getPosition() - m_previous;
    const Vec2 point = m_start + offset;
    node->setPosition(point);
    return point - std::exchange(m_previous, point);
}

QzJumpBy* QzJumpBy::create(float duration, Vec2 delta, float height, int jumps)
{
    if (jumps >= 0)
        return make<QzJumpBy>(duration, delta, height, jumps);
    writeLog("QzJumpBy::initWithDuration error: Number of jumps must be >= 0");
    return nullptr;
}

QzJumpBy* QzJumpBy::copy() const { return create(getDuration(), m_delta, m_height, m_jumps); }
QzJumpBy* QzJumpBy::reverse() const { return create(getDuration(), -m_delta, m_height, m_jumps); }

void QzJumpBy::step(Node* node, float t)
{
    // With 2 jumps, t = 0.25 gives the share 0.5, the top of the first jump. At t = 1 the
    // remainder is 0, so the node lands exactly on the delta.
    const Vec2 way = advance(node, m_delta * t + Vec2(0, arcHeight(m_height, std::fmod(m_jumps * t, 1.f))));
    if (m_tracker.follow(way))
        m_onHeading(node, m_tracker.getHeading());
    m_onVelocity(node, way.length());
}

QzBezierBy* QzBezierBy::create(float duration, const Curve& curve) { return make<QzBezierBy>(duration, curve); }
QzBezierBy* QzBezierBy::copy() const { return create(getDuration(), m_curve); }

QzBezierBy* QzBezierBy::reverse() const
{
    // Seen from the old end, the controls swap places: end (10, 0) with controls (2, 5) and (8, 6)
    // becomes end (-10, 0) with (-2, 6) and (-8, 5).
    return create(getDuration(), {-m_curve.end, m_curve.control2 - m_curve.end, m_curve.control1 - m_curve.end});
}

void QzBezierBy::step(Node* node, float t)
{
    const float rest = 1 - t;
    const Vec2 way = advance(node, 3 * t * rest * rest * m_curve.control1 + 3 * t * t * rest * m_curve.control2 +
                                       t * t * t * m_curve.end);
    if (m_tracker.follow(way))
        m_onHeading(node, m_tracker.getHeading() + (m_reverseAngle ? pi : 0));
}

QzParabola* QzParabola::create(float duration, float width, float height, float from, float to)
{
    return make<QzParabola>(duration, Arc{width, height, from, to, to});
}

QzParabola* QzParabola::create(float duration, Vec2 landing, float height, int count)
{
    if (!expect(height > 0 && height > landing.y))
        return create(0, 2 * landing.x, landing.y, 0, 0.5f); // no arc leads there: at once, to an apex on that point

    const double riseToFall = std::sqrt(double(height) / (height - landing.y)); // the ratio of their times
    // For height 4 and landing.y 3 the ratio is 2 and the share 0.75, where arcHeight gives 4 * 4
    // * 0.75 * 0.25 = 3.
    const float landingShare = float((riseToFall + 1) / (2 * riseToFall));
    return make<QzParabola>(count * duration,
                            Arc{landing.x / landingShare, height, 0, count * landingShare, landingShare});
}

QzParabola::QzParabola(float duration, const Arc& arc) : TimedAction(duration), m_arc(arc)
{
    expect(arc.from <= arc.to);
}

QzParabola* QzParabola::copy() const { return make<QzParabola>(getDuration(), m_arc); }
Vec2 QzParabola::pointAt(float share) const { return {m_arc.width * share, arcHeight(m_arc.height, share)}; }
void QzParabola::start(Node* node) { m_origin = node->getPosition() - pointAt(std::max(m_arc.from, 0.f)); }

void QzParabola::step(Node* node, float t)
{
    const float share = m_arc.from + (m_arc.to - m_arc.from) * t;
    Vec2 point = pointAt(share);
    // Past the limit only the height goes on changing.
    if (std::abs(share) > std::abs(m_arc.limit))
        point.x = m_arc.width * m_arc.limit;
    node->setPosition(m_origin + point);
}

QzCardinalSplineBy* QzCardinalSplineBy::create(float duration, PointArray* points, float tension)
{
    return tryMake<QzCardinalSplineBy>(duration, points, tension);
}

QzCardinalSplineBy* QzCardinalSplineBy::copy() const { return create(getDuration(), m_points->copy(), m_tension); }

QzCardinalSplineBy* QzCardinalSplineBy::reverse() const
{
    PointArray* back = m_points->reversed();
    // Taken before the loop overwrites point 0. The points (0, 0), (3, 4), (10, 0) become (0, 0),
    // (-7, 4), (-10, 0), which leads back to the start.
    const Vec2 shift = back->getPoint(0) + m_points->getPoint(0);
    for (int i = 0; i < back->getCount(); ++i)
        back->setPoint(i, back->getPoint(i) - shift);
    return create(getDuration(), back, m_tension);
}

void QzCardinalSplineBy::start(Node* node)
{
    SplineAction::start(node);
    m_start = node->getPosition();
    m_tracker.restart();
}

void QzCardinalSplineBy::place(Node* node, Vec2 point)
{
    node->setPosition(m_start + point);
    if (m_tracker.follow(m_start + point - m_previous))
        m_onHeading(node, m_tracker.getHeading());
}
