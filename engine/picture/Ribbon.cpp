/*
 * Draws a fading band behind a moving node. follow() records positions in the parent's space,
 * update() ages them and drops spent ones from the front, and draw() joins neighbours into quads.
 * New points enter at the back with age 0, so ages fall from front to back, on which the trimming
 * in update() relies.
 */
#include "engine/picture/Effects.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Picture.h"
#include <algorithm>

// A fade time of 0 would divide by zero in draw(), hence the floor of 0.001.
Ribbon::Ribbon(const Style& style)
    : m_frame(pictures::get(style.picture)), m_fadeSeconds(std::max(style.fadeSeconds, 0.001f)),
      m_shortestSegment(style.shortestSegment), m_width(style.width)
{
    updateWhileInScene();
    setColor(style.color);
}

void Ribbon::reset() { m_points.clear(); }

void Ribbon::forgetLastPosition()
{
    // Older points stay and fade, while the next move begins a separate stretch, so no quad spans
    // the jump.
    m_lastPosition = getPosition();
    m_following = false;
}

void Ribbon::update(float dt)
{
    for (Point& point : m_points)
        point.age += dt;
    // One faded point stays, so that the end runs out softly.
    while (!m_points.empty() && m_points[m_points.size() > 1].age >= m_fadeSeconds)
        m_points.pop_front();
    follow();
}

// The last point is the head: it moves along until it is far enough from the one before to stay.
void Ribbon::follow()
{
    const Vec2 at = getPosition();
    if (at == m_lastPosition)
        return;
    // With a shortest segment of 10 and a point at 0, a head at 6 gives way to one at 9, then to
    // one at 12; the next move leaves 12 in place.
    const std::size_t count = m_points.size();
    if (m_following && count >= 2 && !m_points.back().begins &&
        m_points.back().at.distance(m_points[count - 2].at) < m_shortestSegment)
        m_points.pop_back();
    m_points.push_back({.at = at, .age = 0, .begins = !m_following});
    m_lastPosition = at;
    m_following = true;
}

void Ribbon::draw(Painter& painter)
{
    follow(); // it may have been moved after its update
    const Matrix space = getParent() ? getParent()->getWorldMatrix() : Matrix();
    const Rect share = m_frame ? m_frame->getShare() : Rect();
    Vertex corners[4] = {};
    for (auto point = m_points.begin(); point != m_points.end(); ++point) {
        const bool begins = point->begins || point == m_points.begin();
        const auto next = point + 1;
        const Vec2 behind = begins ? point->at : (point - 1)->at;
        const Vec2 ahead = next == m_points.end() || next->begins ? point->at : next->at;
        const Vec2 along = (ahead - behind).normalized() * (m_width / 2);
        const Vec2 left = {-along.y, along.x};

        const float spent = std::min(point->age / m_fadeSeconds, 1.f);
        const Color4B color = premultiplied(withAlpha(getColor(), int(float(getOpacity()) * (1 - spent))));
        const float v = share.minY() + share.size.height * spent;
        // The previous point's edge becomes this quad's start; a beginning point only sets its
        // edge and adds no quad.
        corners[0] = corners[3];
        corners[1] = corners[2];
        corners[2] = {space.apply(point->at - left), {share.maxX(), v}, color};
        corners[3] = {space.apply(point->at + left), {share.minX(), v}, color};
        if (!begins)
            painter.addQuad(corners, m_frame ? m_frame->getTexture() : nullptr, nullptr, Blend::normal);
    }
}
