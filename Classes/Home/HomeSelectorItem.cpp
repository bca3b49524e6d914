/*
 * Shows a plate as chosen or not, and moves and scales its separate icon to match. m_currentScale
 * is the icon's size at rest, set by setSelected, and presses scale from it.
 */
#include "Classes/Home/HomeSelectorItem.h"
#include "Classes/Home/HomeLayer.h"
#include "engine/picture/Sprite.h"

namespace {

// Presses and selections have a tag each, so that starting one does not stop the other halfway.
constexpr int pressTag = 1;
constexpr int selectionTag = 2;

} // namespace

HomeSelectorItem::HomeSelectorItem(Node* icon, bool touchEnable)
    : m_icon(icon), m_baseScale(icon->getScale()), m_currentScale(m_baseScale), m_touchEnable(touchEnable)
{
}

// Call it after the plate has been placed, as the icon is aimed at getPosition().
void HomeSelectorItem::setSelected(bool selected, bool animated)
{
    const char* shortPlate = m_touchEnable ? shortPicture : "home_selector_bg_short_disable.png";
    setNormalPicture(make<Sprite>(selected ? "home_selector_bg_long.png" : shortPlate));

    // An icon with a base scale of 1.1 rests at 1.32 while chosen and grows to 1.452 when pressed.
    m_currentScale = m_baseScale * (selected ? 1.2f : 1);
    const Vec2 point = getPosition() + Vec2(0, selected ? 35 : 0);
    m_icon->stopActions(selectionTag);
    if (animated) {
        constexpr float seconds = HomeLayer::slideSeconds;
        m_icon->run(together({moveTo(seconds, point), scaleTo(seconds, m_currentScale)}), selectionTag);
    } else {
        m_icon->setPosition(point);
        m_icon->setScale(m_currentScale);
    }
}

void HomeSelectorItem::onPress()
{
    Button::onPress();
    scaleIcon(1.1f);
}

void HomeSelectorItem::onRelease()
{
    Button::onRelease();
    scaleIcon(1);
}

void HomeSelectorItem::scaleIcon(float factor)
{
    m_icon->stopActions(pressTag);
    m_icon->run(scaleTo(0.1f, factor * m_currentScale), pressTag);
}
