/*
 * Handles the press animation, the click sound and the optional small pictures of a button.
 * Presses scale relative to m_initScale, not to the current scale, so that quick presses cannot
 * add up; a lasting change of size therefore has to go through setInitScale. The small pictures
 * hang from one node, made on first use, so that they can be shown, hidden and faded together.
 */
#include "Classes/Base/Widget/QzScaleButton.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/AudioSer.h"

namespace {

constexpr float attachFadeSeconds = 0.2f;

} // namespace

QzScaleButton::QzScaleButton(Function<void(Object*)> onClick) : m_soundType(EffectType::confirm)
{
    setOnClick(std::move(onClick));
}

QzScaleButton::QzScaleButton(const std::string& picture, Function<void(Object*)> onClick)
    : QzScaleButton(std::move(onClick))
{
    setNormalPicture(make<Sprite>(picture));
}

QzScaleButton* QzScaleButton::create(const std::string& picture, Function<void(Object*)> onClick)
{
    return make<QzScaleButton>(picture, std::move(onClick));
}

void QzScaleButton::setInitScale(float scale)
{
    m_initScale = scale;
    setScale(scale);
}

void QzScaleButton::addAttachSprite(const std::string& picture, Vec2 share)
{
    if (!m_attachNode)
        m_attachNode = add(make<BaseNode>());
    m_attachNode->add(BaseSprite::create(picture),
                      {.at = {getWidth() * share.x, getHeight() * share.y}, .rotation = -getRotation()});
}

void QzScaleButton::showAttachSprite(bool fade)
{
    if (!m_attachNode)
        return;
    m_attachNode->setVisible(true);
    if (fade) {
        m_attachNode->setOpacity(0);
        m_attachNode->run(fadeIn(attachFadeSeconds));
    }
}

void QzScaleButton::hideAttachSprite(bool fade)
{
    if (m_attachNode && fade)
        m_attachNode->run(fadeOut(attachFadeSeconds));
    else if (m_attachNode)
        m_attachNode->setVisible(false);
}

Node* QzScaleButton::createBubble()
{
    // The inverse cancels the button's scale of this moment: at 0.5 the bubble gets 2 and appears
    // in its own size.
    return add(BaseSprite::create("home_btn_mod_bubble.png"), {.at = getSize() / 2, .scale = 1 / getScale()});
}

void QzScaleButton::setRotation(float degrees)
{
    Button::setRotation(degrees);
    if (m_attachNode)
        for (Node* sprite : m_attachNode->getChildren())
            sprite->setRotation(-degrees);
}

void QzScaleButton::onPress()
{
    Button::onPress();
    // Ends an unfinished release animation, which would work against the new one. Other actions
    // run on the button end with it.
    stopActions();
    run(scaleTo(pressFeel::seconds, m_initScale * pressFeel::scale));
}

void QzScaleButton::onRelease()
{
    Button::onRelease();
    stopActions();
    run(scaleTo(pressFeel::seconds, m_initScale));
}

void QzScaleButton::onClick()
{
    // The click function may remove the button, and m_soundType is still read afterwards.
    const Strong<Node> held = this;
    Button::onClick();
    if (m_soundType != EffectType::none)
        AudioSer::getInstance()->playEffect(m_soundType);
}
