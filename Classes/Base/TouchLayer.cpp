/*
 * Registers for touches on construction, tests each one against the shields and then calls the
 * function.
 */
#include "Classes/Base/TouchLayer.h"
#include <algorithm>

TouchLayer::TouchLayer(Function<void(Vec2)> onTouch, bool swallow) : m_onTouch(std::move(onTouch)), m_swallow(swallow)
{
    registerTouchEvents(swallow);
}

TouchLayer* TouchLayer::create(Function<void(Vec2)> onTouch, bool swallow)
{
    return make<TouchLayer>(std::move(onTouch), swallow);
}

bool TouchLayer::onTouchBegan(Touch& touch)
{
    const Vec2 point = touch.getLocation();
    // Inside a shield the function is not called and the touch is not claimed.
    if (std::ranges::any_of(m_shields, [&](const Rect& shield) { return shield.contains(point); }))
        return false;
    m_onTouch(point);
    // Must follow the function, which may have hidden or removed this layer; in that case the
    // touch is swallowed even if m_swallow is false.
    m_touches.setSwallow(m_swallow || !isInScene() || !isShown()); // the tap that closes a dialog does nothing else
    return true;
}
