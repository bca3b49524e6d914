#pragma once
#include "Classes/Base/BaseNode.h"

// The hand with the staff that the mage shows while he attacks. It points right, from the hand at its origin.
class PlayerStaff : public BaseNode {
public:
    PlayerStaff();

    float getHandHeadDistance() const;
    Vec2 getHeadWorldPoint() const;

private:
    Node* m_staff;
};
