/*
 * Shows a button as one of up to three pictures, and lets a menu turn touches into presses and
 * clicks on the buttons among its children. The menu follows one finger at a time and remembers
 * which button it landed on; it calls onPress() and onRelease() as the finger enters and leaves,
 * and onClick() when it lifts on the button. The button's flags m_enabled and m_down decide in
 * showPicture() which picture is seen.
 */
#include "engine/widget/Button.h"
#include "engine/node/Duty.h"

namespace {

bool canBePressedAt(const Button* button, Vec2 point)
{
    return button && button->isEnabled() && button->isVisible() && button->covers(point);
}

} // namespace

Button::Button(Node* normal)
{
    setAnchor({0.5f, 0.5f});
    setNormalPicture(normal);
}

// Puts all three pictures in place even when the answer is false. It is false without a normal
// picture or when a given picture has no size; a null pressed or disabled picture is fine.
bool Button::setPictures(Node* normal, Node* pressed, Node* disabled)
{
    setNormalPicture(normal);
    setPressedPicture(pressed);
    setDisabledPicture(disabled);
    const auto isEmpty = [](const Node* picture) { return picture && picture->getSize() == Size::ZERO; };
    return normal && !isEmpty(normal) && !isEmpty(pressed) && !isEmpty(disabled);
}

void Button::setNormalPicture(Node* picture)
{
    replace(m_normal, picture);
    setSize(picture ? picture->getSize() : Size::ZERO);
}

void Button::setPressedPicture(Node* picture) { replace(m_pressed, picture); }
void Button::setDisabledPicture(Node* picture) { replace(m_disabled, picture); }

void Button::replace(Weak<Node>& picture, Node* next)
{
    if (picture == next)
        return;
    remove(picture);
    picture = next;
    if (next) // behind captions and whatever else the game adds
        add(next, {.at = {0, 0}, .z = -1, .anchor = {0, 0}});
    showPicture();
}

void Button::showPicture()
{
    // Disabled goes before pressed, and a picture that is missing is replaced by the normal one: a
    // button held down without a pressed picture goes on showing m_normal.
    const Node* wanted = !m_enabled ? m_disabled : m_down ? m_pressed : m_normal;
    for (Node* picture : {m_normal, m_pressed, m_disabled})
        if (picture)
            picture->setVisible(picture == (wanted ? wanted : m_normal.get()));
}

void Button::setOpacity(int opacity)
{
    Node::setOpacity(opacity);
    setChildrenOpacity(opacity);
}

void Button::setEnabled(bool enabled)
{
    m_enabled = enabled;
    showPicture();
}

void Button::onPress()
{
    m_down = true;
    showPicture();
}

void Button::onRelease()
{
    m_down = false;
    showPicture();
}

void Button::onClick()
{
    keepThisFrame(); // for overriders, who go on after the function
    if (m_enabled)
        m_onClick(this);
}

Menu::Menu()
{
    m_touches = listenToTouches({
        .began = [this](Touch& touch) { return onTouchBegan(touch); },
        .moved = [this](Touch& touch) { onTouchMoved(touch); },
        .ended = [this](Touch& touch) { onTouchEnded(touch); },
        .cancelled = [this](Touch& touch) { onTouchCancelled(touch); },
        .swallow = true,
    });
}

void Menu::setOpacity(int opacity)
{
    Node::setOpacity(opacity);
    setChildrenOpacity(opacity);
}

void Menu::setEnabled(bool enabled)
{
    m_enabled = enabled;
    if (!enabled)
        cancelPress();
}

void Menu::cancelPress()
{
    // Goes first, since setPressed() needs m_button to tell the button of its release.
    setPressed(false);
    m_finger = nullptr;
    m_button = nullptr;
}

void Menu::setPressed(bool pressed)
{
    Button* button = m_button;
    // Acts on a change only, so a finger that moves about within the button does not press it
    // again and again.
    if (std::exchange(m_pressed, pressed) == pressed || !button)
        return;
    const Hold hold(button);
    pressed ? button->onPress() : button->onRelease();
}

bool Menu::onTouchBegan(Touch& touch)
{
    if (m_finger == &touch) // it lifted while the listener was switched off
        cancelPress();
    if (!m_enabled || m_finger)
        return false;

    // The loop runs on after a hit, so that a later child, which lies higher, takes the place of
    // an earlier one.
    for (Node* child : getChildren()) // the topmost comes last
        if (auto* button = dynamic_cast<Button*>(child); canBePressedAt(button, touch.getLocation()))
            m_button = button;
    if (!m_button)
        return false;
    m_finger = &touch;
    setPressed(true);
    return true;
}

void Menu::onTouchMoved(Touch& touch)
{
    // Sliding off releases the button and sliding back presses it again; the finger stays with the
    // button it landed on.
    if (m_finger == &touch)
        setPressed(canBePressedAt(m_button, touch.getLocation()));
}

void Menu::onTouchEnded(Touch& touch)
{
    if (m_finger != &touch)
        return;
    Button* button = m_button;
    const Hold hold(button);
    // Worked out before cancelPress(), which clears both m_pressed and m_button. The button thus
    // hears onRelease() before onClick().
    const bool clicked =
        m_pressed && button && button->getParent() == this && button->isVisible() && button->isEnabled();
    cancelPress();
    if (clicked)
        button->onClick();
}

void Menu::onTouchCancelled(Touch& touch)
{
    if (m_finger == &touch)
        cancelPress();
}
