/*
 * Draws a beam along its own x axis and turns the whole node to aim it. setLengthAndAngle() fits
 * body, end head and any weapon to the new length, so a weapon added by createPhysicsWeapon()
 * needs a later call to fit.
 */
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/Base/WeaponBase.h"

namespace {

constexpr float glowAroundBeam = 120; // what the body's picture is higher than the beam
constexpr float headPictureWidth = 30;
constexpr float headOfWidth = 1.5f;
constexpr float boxLength = 500; // of the hit box, before it is stretched
constexpr float shortestHurtingBeam = 1;
constexpr float pulse = 1.2f;
constexpr float halfPulseSeconds = 0.1f;
constexpr float disappearSeconds = 0.2f;
constexpr int pulseTag = 1;

} // namespace

LaserBase::LaserBase(const std::string& bodyPicture, const std::string& headPicture, float width, float headExtra)
    : m_width(width), m_headExtra(headExtra)
{
    m_body = add(make<NineSlice>(bodyPicture));
    m_body->run(forever({scaleTo(halfPulseSeconds, 1, pulse), scaleTo(halfPulseSeconds, 1)}), pulseTag);

    // A width of 40 gives 40 * 1.5 / 30 = 2, so the head is 60 wide and pulses up to a scale of
    // 2.4.
    const float scale = width * headOfWidth / headPictureWidth;
    for (Node** head : {&m_startHead, &m_endHead}) {
        *head = add(BaseSprite::create(headPicture), {.scale = scale});
        (*head)->run(forever({scaleTo(halfPulseSeconds, scale * pulse), scaleTo(halfPulseSeconds, scale)}), pulseTag);
    }
}

void LaserBase::setLengthAndAngle(float length, float angle)
{
    m_length = length;
    m_angle = angle;
    // Angles grow counterclockwise in radians, while node rotation is clockwise in degrees.
    setRotation(-toDegrees(angle));
    m_body->setSize({length + m_headExtra, m_width + glowAroundBeam});
    m_body->setPosition({length / 2, 0});
    m_endHead->setPosition({length, 0});
    if (!m_weapon)
        return;
    m_weapon->setPosition({length / 2, 0});
    // The box is stretched, not rebuilt: a length of 250 gives a scale of 0.5.
    m_weapon->setScale(length / boxLength, m_weapon->getScaleY());
    // Physics is switched only when the beam crosses the limit, not on each call.
    if (const bool tooShort = length < shortestHurtingBeam; tooShort != std::exchange(m_tooShort, tooShort))
        m_weapon->setPhysicsEnable(!tooShort);
}

void LaserBase::createPhysicsWeapon(WeaponBase* weapon)
{
    m_weapon = add(weapon, {.at = {boxLength / 2, m_width}});
    weapon->tiePhysicsBox({boxLength, m_width});
}

void LaserBase::runDisappearAction(Function<void()> onGone)
{
    // A pulse left running would keep setting the scale against the shrinking.
    for (Node* part : {m_body, m_startHead, m_endHead})
        part->stopActions(pulseTag);
    m_body->run({scaleTo(disappearSeconds, 1, 0), call(std::move(onGone)), call([this] { removeSelf(); })});
    m_startHead->run(scaleTo(disappearSeconds, 0));
    m_endHead->run(scaleTo(disappearSeconds, 0));
}
