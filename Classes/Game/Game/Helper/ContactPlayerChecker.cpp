/*
 * Tests in each frame whether the mage's position, a single point and not its body, lies in the
 * rectangle.
 */
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/GLShapeDrawer.h"

ContactPlayerChecker::ContactPlayerChecker(Function<void()> onContact, const Rect& area, bool debugOutline)
    : m_onContact(std::move(onContact)), m_area(area)
{
    if (debugOutline && current::mapParent())
        TestDraw::drawRect(current::mapParent(), area, {0, 0, 0, 100});
    startUpdates();
}

// The area is a square around the center: a halfSide of 50 gives sides of 100.
ContactPlayerChecker::ContactPlayerChecker(Vec2 center, Function<void()> onContact, float halfSide)
    : ContactPlayerChecker(std::move(onContact), Rect::around(center, Size(2, 2) * halfSide))
{
}

void ContactPlayerChecker::update(float)
{
    // There may be no mage yet or any more; the checker then simply waits.
    if (const PlayerEntity* mage = current::mage(); mage && m_area.contains(mage->getPosition())) {
        m_onContact();
        removeSelf();
    }
}
