/*
 * Turns a drag into a heading and a strength from 0 to 1. A touch stores where the node rested and
 * where the finger came down, each move places the knob and reports, and every end goes through
 * stop(). m_dragged tells whether a rest position is waiting to be restored, so stop() may also be
 * called outside a drag.
 */
#include "Classes/Game/Component/Rocker.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/LocalDataSer.h"
#include <algorithm>

namespace {

constexpr float fixedTouchRadius = 621; // half the design width

} // namespace

Rocker::Rocker(const std::string& basePicture, const std::string& knobPicture, Function<void()> onBegin, OnMove onMove,
               Function<void()> onEnd)
    : m_onBegin(std::move(onBegin)), m_onMove(std::move(onMove)), m_onEnd(std::move(onEnd)),
      m_fixed(LocalDataSer::getInstance()->getValue(LocalDataType::fixedJoystick) != 0)
{
    const Node* base = add(BaseSprite::create(basePicture));
    m_knob = add(BaseSprite::create(knobPicture));
    m_reach = std::max(1.f, (base->getWidth() - m_knob->getWidth()) / 2); // it steers even without its pictures
}

Rocker* Rocker::create(const std::string& basePicture, const std::string& knobPicture, Function<void()> onBegin,
                       OnMove onMove, Function<void()> onEnd)
{
    return make<Rocker>(basePicture, knobPicture, std::move(onBegin), std::move(onMove), std::move(onEnd));
}

void Rocker::onEntering()
{
    // The listener is new with each entry, so the flag has to match it. Left at false, it would
    // make the next setEnabled(false) return early and leave the touches on.
    m_enabled = true;
    m_touches = listenToTouches({
        .began = {this, &Rocker::onTouchBegan},
        .moved = {this, &Rocker::onTouchMoved},
        .ended = {this, &Rocker::onTouchEnded},
        .cancelled = {this, &Rocker::onTouchCancelled},
    });
}

bool Rocker::onTouchBegan(Touch& touch)
{
    if (m_fixed && touch.getLocation().distance(getWorldPosition()) >= fixedTouchRadius)
        return false;
    // Set, together with the rest position, before m_onBegin() runs: if that calls stop(), the
    // flag is cleared and the node doesn't jump under the finger afterwards.
    m_dragged = true;
    m_restPosition = getPosition();
    m_touchStart = touch.getLocation();
    m_onBegin();
    if (!m_fixed && m_dragged) // the function may have stopped it
        setWorldPosition(m_touchStart);
    return true;
}

void Rocker::updateWithTouchPoint(Vec2 point)
{
    // With a base 300 wide and a knob 100 wide the reach is 100. A finger 50 away gives strength
    // 0.5; one 250 away leaves the knob at 100 with strength 1.
    const Vec2 offset = point - (m_fixed ? getWorldPosition() : m_touchStart);
    const float radius = std::min(offset.length(), m_reach);
    m_knob->setPosition(Vec2::polar(offset.heading(), radius));
    m_onMove(offset.heading(), radius / m_reach);
}

void Rocker::stop(bool callEnd)
{
    // Only the first stop of a drag moves the node back. The end function is called on request
    // even if no drag was on.
    if (std::exchange(m_dragged, false))
        setPosition(m_restPosition);
    m_knob->setPosition({0, 0});
    if (callEnd)
        m_onEnd();
}

void Rocker::setEnabled(bool enabled, bool callEnd)
{
    // Without this, disabling twice would report the end twice.
    if (std::exchange(m_enabled, enabled) == enabled)
        return;
    m_touches.setEnabled(enabled);
    if (!enabled)
        stop(callEnd);
}

void Rocker::setVisible(bool visible)
{
    if (!m_fixed)
        for (Node* child : getChildren())
            child->setVisible(visible);
}
