/*
 * Turns what the robot wants into touches and keys for the host. The thumb's state is kept between
 * calls of steer(), so that it goes down once, is then only moved, and is lifted before it goes
 * down anew.
 */
#include "tools/robot/Hands.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "engine/app/Host.h"
#include "engine/node/Stage.h"

namespace robot {
namespace {

enum { finger, thumb };
constexpr float fullDrag = 200; // beyond the rim of the stick

void touchAt(int which, host::Finger what, Vec2 point) { host::touch(which, what, host::toPixel(point)); }

} // namespace

void Hands::steer(std::optional<float> heading)
{
    const Vec2 stick = stage::size() / 2 - Vec2(0, 804);
    const GameLayerBattleBase* room = current::mageRoom();
    const bool holdsStick = room && room->getPlayerMoving(); // a board or a new room takes it away
    // When the game no longer moves the mage though a heading is wished, the thumb is lifted and
    // put down again in the same call, which takes hold of the stick afresh.
    if (m_steering && !(heading && holdsStick)) {
        touchAt(thumb, host::Finger::up, stick);
        m_steering = false;
    }
    if (!heading)
        return;
    if (!std::exchange(m_steering, true))
        touchAt(thumb, host::Finger::down, stick);
    touchAt(thumb, host::Finger::moved, stick + Vec2::polar(*heading, fullDrag));
}

void Hands::tap(const Node* node)
{
    const Vec2 middle = node->toWorld(node->getSize() / 2);
    touchAt(finger, host::Finger::down, middle);
    touchAt(finger, host::Finger::up, middle);
}

void Hands::pressBack() { host::releaseKey(events::Key::back); }

void Hands::type(std::string_view text)
{
    host::type(host::Typing::text, text);
    host::type(host::Typing::enter);
}

} // namespace robot
