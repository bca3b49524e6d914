#include "Classes/Game/Game/Entity/Player/PlayerStaff.h"
#include "Classes/Base/BaseSprite.h"

namespace {

constexpr float grip = 0.38f;   // of the staff's length, from its foot
constexpr float headInset = 80; // from the picture's end to the middle of the head

} // namespace

PlayerStaff::PlayerStaff()
{
    add(BaseSprite::create("player_hand.png"), {.z = 1});
    m_staff = add(BaseSprite::create("player_staff.png"), {.anchor = {grip, 0.5f}});
}

float PlayerStaff::getHandHeadDistance() const { return m_staff->getWidth() * (1 - grip); }

Vec2 PlayerStaff::getHeadWorldPoint() const
{
    return m_staff->toWorld({m_staff->getWidth() - headInset, m_staff->getHeight() / 2});
}
