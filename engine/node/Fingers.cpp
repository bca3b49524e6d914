/*
 * Turns reports about fingers into calls of touch handlers. A landing finger is offered to the
 * listeners of the scene from the topmost down, and those whose `began` returns true claim it.
 * Until it lifts, its moves and its end go to the claimants alone. Handlers may remove nodes or
 * switch off listeners, so the loops that call them run over lists of their own with strong
 * references, and ask about each duty again just before its turn.
 */
#include "engine/node/Fingers.h"
#include "engine/node/Belongings.h"
#include "engine/node/ChildList.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

bool canHear(const TouchDuty& duty) { return duty.enabled && duty.isAwake() && duty.getNode()->isShown(); }

} // namespace

TouchListener Node::listenToTouches(TouchHandlers handlers)
{
    TouchDuty* duty = belongings().touchListeners.add(make<TouchDuty>(this));
    duty->handlers = std::move(handlers);
    TouchListener listener;
    listener.m_duty = duty;
    return listener;
}

void TouchListener::remove()
{
    if (const Strong<TouchDuty> duty = m_duty.get())
        duty->end();
}

void TouchListener::setEnabled(bool enabled)
{
    TouchDuty* duty = m_duty;
    if (!duty)
        return;
    duty->enabled = enabled;
    // The claims go without a `cancelled` call, and enabling the listener again does not bring
    // them back.
    if (!enabled)
        service<Fingers>()->cutOff(duty);
}

void TouchListener::setSwallow(bool swallow)
{
    if (TouchDuty* duty = m_duty)
        duty->handlers.swallow = swallow;
}

void Fingers::report(int id, host::Finger what, Vec2 point)
{
    // A lifted finger leaves its id in the slot, so only those that are down may match.
    const auto finger = std::ranges::find_if(m_fingers, [id](const Finger& f) { return f.down && f.id == id; });
    const bool known = finger != m_fingers.end();
    if (what == host::Finger::down) {
        if (known) // its lifting got lost
            lift(*finger, true);
        return land(id, point);
    }
    if (!known)
        return;

    Touch& touch = finger->touch;
    // Done before lifting as well, so that `ended` and `cancelled` see the last point.
    touch.m_previous = std::exchange(touch.m_location, point);
    if (what != host::Finger::moved)
        return lift(*finger, what == host::Finger::cancelled);
    // A copy, because a handler that disables a listener erases from the claims.
    for (TouchDuty* duty : std::vector(finger->claims)) {
        // A handler may have cancelled all fingers meanwhile. A duty that cannot hear just now
        // misses this move but keeps its claim.
        if (!finger->down || !canHear(*duty))
            continue;
        const Hold hold(duty->getNode());
        duty->handlers.moved(touch);
    }
}

void Fingers::cancelAll()
{
    for (Finger& finger : m_fingers)
        if (finger.down)
            lift(finger, true);
}

void Fingers::cutOff(TouchDuty* duty)
{
    for (Finger& finger : m_fingers)
        std::erase(finger.claims, duty);
}

void Fingers::land(int id, Vec2 point)
{
    const auto finger = std::ranges::find(m_fingers, false, &Finger::down);
    // With every slot taken, or without a scene, the finger is ignored, and so are its later
    // reports, as its id stays unknown.
    if (finger == m_fingers.end() || !stage::scene())
        return;
    finger->down = true;
    finger->id = id;
    finger->touch.m_location = finger->touch.m_previous = point;

    std::vector<Strong<TouchDuty>> listeners;
    // The tree is walked to its end before the first handler runs and may change it.
    collect(stage::scene(), point, listeners);
    for (TouchDuty* duty : listeners) {
        if (!canHear(*duty))
            continue;
        const Hold hold(duty->getNode());
        if (!duty->handlers.began(finger->touch))
            continue;
        finger->claims.push_back(duty);
        // Only a listener that has claimed the finger can swallow it; one that declines lets the
        // search go on.
        if (duty->handlers.swallow)
            break;
    }
    events::send(landed, &finger->touch);
}

void Fingers::lift(Finger& finger, bool cancelled)
{
    // Marked as up and stripped of its claims first, so that a handler calling cancelAll() does
    // not lift it twice.
    finger.down = false;
    for (TouchDuty* duty : std::exchange(finger.claims, {})) {
        // `enabled` is asked here because cutOff() can no longer reach the claims taken out above.
        // An ended duty has no node to ask.
        if (duty->isOver() || !duty->enabled || !duty->getNode()->isInScene())
            continue;
        // A claimant whose node has been hidden gets `cancelled` even if the finger lifted
        // normally.
        const Hold hold(duty->getNode());
        (cancelled || !canHear(*duty) ? duty->handlers.cancelled : duty->handlers.ended)(finger.touch);
    }
}

// In the reverse of the drawing order.
void Fingers::collect(Node* node, Vec2 point, std::vector<Strong<TouchDuty>>& listeners)
{
    // A node that fails here shuts out its whole subtree. Null comes from a hole in the list.
    if (!node || !node->isVisible() || !node->isAwake() || !node->admitsTouch(point))
        return;
    // Must precede seats(): it tidies the list if nobody else walks it, and keeps the seats in
    // place while the span looks at them.
    const Children walk = node->getChildren();
    std::span<const ChildList::Seat> seats;
    if (node->m_children)
        seats = node->m_children->seats();

    // Children with z >= 0 are drawn over the node and so asked before it, the others after it: z
    // 2, z 0, the node, z -1.
    auto seat = seats.rbegin();
    for (; seat != seats.rend() && seat->z >= 0; ++seat)
        collect(seat->node, point, listeners);
    if (node->m_belongings)
        node->m_belongings->touchListeners.walk([&](TouchDuty& duty) { listeners.push_back(&duty); });
    for (; seat != seats.rend(); ++seat)
        collect(seat->node, point, listeners);
}
