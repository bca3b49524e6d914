#pragma once
#include "Classes/Base/BaseNode.h"

// Calls a function when the mage steps into an area of the map, once, and then removes itself. Doors, props and
// pickups add one as their child.
class ContactPlayerChecker : public BaseNode {
public:
    ContactPlayerChecker(Function<void()> onContact, const Rect& area, bool debugOutline = false);
    ContactPlayerChecker(Vec2 center, Function<void()> onContact, float halfSide);

    const Rect& getArea() const { return m_area; }
    void update(float dt) override;

private:
    Function<void()> m_onContact;
    Rect m_area;
};
