/*
 * Moves a node along a cardinal spline through a list of points. start() notes where the node
 * stands, and step() places it on the curve plus the sum of the moves that others have made since,
 * so those moves are kept.
 */
#include "engine/action/SplineAction.h"
#include "engine/node/Node.h"
#include <algorithm>

namespace {

Vec2 pointOnSpline(const PointArray& points, float tension, float t)
{
    const int last = points.getCount() - 1;
    if (t >= 1)
        return points.getPoint(last);

    // With 5 points and t = 0.6, last is 4 and 2.4 legs are done: leg 2, s = 0.4. Neighbours
    // beyond either end are clamped to the end point.
    const int leg = int(t * float(last));
    const float s = t * float(last) - float(leg);
    const auto at = [&](int offset) { return points.getPoint(std::clamp(leg + offset, 0, last)); };
    const Vec2 slopeOut = (at(1) - at(-1)) * ((1 - tension) / 2);
    const Vec2 slopeIn = (at(2) - at(0)) * ((1 - tension) / 2);
    return at(0) + (at(1) - at(0)) * (s * s * (3 - 2 * s)) + slopeOut * (s * (1 - s) * (1 - s)) -
           slopeIn * (s * s * (1 - s));
}

} // namespace

bool SplineAction::init(float seconds, PointArray* points, float tension)
{
    if (!points || points->getCount() == 0)
        return false;
    setDuration(seconds);
    m_points = points;
    m_tension = tension;
    return true;
}

void SplineAction::start(Node* node)
{
    m_previous = node->getPosition();
    m_movedByOthers = {};
}

void SplineAction::step(Node* node, float t)
{
    if (!m_points || m_points->getCount() == 0)
        return;
    m_movedByOthers += node->getPosition() - m_previous;
    place(node, pointOnSpline(*m_points, m_tension, t) + m_movedByOthers);
    // Read back from the node, so the next difference holds what others did and not this step.
    m_previous = node->getPosition();
}

void SplineAction::place(Node* node, Vec2 point) { node->setPosition(point); }
