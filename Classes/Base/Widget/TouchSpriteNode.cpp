/*
 * Turns raw touches on sprites into callbacks. In a TouchSpriteNode, a touch that begins on the
 * sprite claims the shared s_currentTouch, moves may drag the sprite and update TouchScale, and
 * the end frees the claim, calls the end function and then decides between long touch, tap and
 * nothing. TouchScale tracks whether the finger is on the sprite even when shrinking is switched
 * off, since the tap depends on it. PressSpriteNode takes no part in the claim and compares only
 * where the finger went down and up.
 */
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/node/Stage.h"
#include "engine/widget/ScrollView.h"

namespace {

constexpr int feedbackTag = 410263;
constexpr int tapMilliseconds = 300;
constexpr int longTouchMilliseconds = 500;
constexpr float tapDistance = 50;

bool isInDraggedList(const Node* node)
{
    for (; node; node = node->getParent())
        if (const auto* list = dynamic_cast<const ScrollView*>(node); list && list->isDragged())
            return true;
    return false;
}

} // namespace

// The box is that of the sprite at rest: shrinking must not move its edge away from under the finger.
void TouchScale::follow(BaseSprite* sprite, Vec2 finger)
{
    // Taken once and kept, since a later touch may find the sprite still shrunk.
    if (!m_restScale)
        m_restScale = sprite->getScale();
    select(sprite, sprite->getWorldBox(sprite->getSize() * *m_restScale).contains(finger));
}

void TouchScale::release(BaseSprite* sprite, bool atOnce)
{
    select(sprite, false);
    if (atOnce && m_showAction && m_restScale) {
        sprite->stopActions(feedbackTag);
        sprite->setScale(*m_restScale);
    }
}

void TouchScale::select(BaseSprite* sprite, bool selecting)
{
    // Moves that do not cross the edge end here and do not restart the animation. Beyond this
    // point m_restScale is set, because only follow can turn the selection on.
    if (std::exchange(m_selecting, selecting) == selecting || !m_showAction)
        return;
    sprite->stopActions(feedbackTag);
    sprite->run(scaleTo(pressFeel::seconds, *m_restScale * (selecting ? pressFeel::scale : 1)), feedbackTag);
}

TouchSpriteNode::TouchSpriteNode(BaseSprite* sprite) : m_sprite(sprite), m_touchRect({0, 0}, stage::size()) {}

TouchSpriteNode* TouchSpriteNode::create(BaseSprite* sprite, Callback onShortTouch)
{
    auto* node = make<TouchSpriteNode>(sprite);
    node->m_onShortTouch = std::move(onShortTouch);
    node->m_enableMove = false;
    return node;
}

TouchSpriteNode* TouchSpriteNode::create(BaseSprite* sprite, Callback onBegin, Callback onEnd)
{
    auto* node = make<TouchSpriteNode>(sprite);
    node->m_onBegin = std::move(onBegin);
    node->m_onEnd = std::move(onEnd);
    return node;
}

void TouchSpriteNode::onEntering()
{
    m_touches = listenToTouches({
        .began = {this, &TouchSpriteNode::onTouchBegan},
        .moved = {this, &TouchSpriteNode::onTouchMoved},
        .ended = {this, &TouchSpriteNode::onTouchEnded},
        .cancelled = {this, &TouchSpriteNode::onTouchCancelled},
    });
}

void TouchSpriteNode::onLeft()
{
    m_touches.remove();
    // Asked before letGoOfTouch clears the claim: only a node in the middle of a touch has a scale
    // to put back.
    if (BaseSprite* sprite = m_sprite; sprite && s_currentTouch == this)
        m_touchScale.release(sprite, true);
    letGoOfTouch();
}

void TouchSpriteNode::letGoOfTouch()
{
    if (s_currentTouch == this)
        s_currentTouch = {};
}

bool TouchSpriteNode::onTouchBegan(Touch& touch)
{
    BaseSprite* sprite = m_sprite;
    const Vec2 finger = touch.getLocation();
    if (!sprite || !sprite->getParent() || !sprite->isShown() || !m_touchRect.contains(finger) || s_currentTouch)
        return false;
    m_touchScale.follow(sprite, finger);
    if (!m_touchScale.getSelecting())
        return false;

    s_currentTouch = this;
    m_beganAt = QzTimeUtil::getCurrentMilliSecond();
    m_lastLocation = finger;
    m_spriteStart = sprite->getWorldPosition();
    m_onBegin(sprite);
    return true;
}

void TouchSpriteNode::onTouchMoved(Touch& touch)
{
    BaseSprite* sprite = m_sprite;
    if (!sprite || !sprite->getParent())
        return;
    const Vec2 finger = touch.getLocation();
    if (m_enableMove)
        sprite->setPosition(sprite->getPosition() + finger - m_lastLocation);
    m_lastLocation = finger;
    // Comes after the drag, so that the finger is tested against the sprite's new place.
    m_touchScale.follow(sprite, finger);
}

void TouchSpriteNode::onTouchEnded(Touch&)
{
    // Comes first, so that the claim is freed even if the sprite is gone.
    letGoOfTouch();
    const Strong<BaseSprite> sprite = m_sprite.get(); // each of the functions may remove it
    if (!sprite)
        return;
    m_onEnd(sprite);

    const std::int64_t held = QzTimeUtil::getCurrentMilliSecond() - m_beganAt;
    // Has to be read before release, which resets it.
    const bool onSprite = m_touchScale.getSelecting();
    m_touchScale.release(sprite, held < tapMilliseconds);
    if (!onSprite || isInDraggedList(sprite))
        return;
    // With an end function, a touch of 400 ms is neither long nor a tap; without one it is a tap,
    // and so is one of 600 ms if there is no long touch function either. The distance is that of
    // the sprite, not of the finger, so a sprite that has been dragged or scrolled by more than 50
    // gets no tap.
    if (held > longTouchMilliseconds && m_onLongTouch)
        m_onLongTouch(sprite);
    else if ((held <= tapMilliseconds || !m_onEnd) && sprite->getWorldPosition().distance(m_spriteStart) <= tapDistance)
        m_onShortTouch(sprite);
}

void TouchSpriteNode::onTouchCancelled(Touch& touch)
{
    // This clears the selection, so that onTouchEnded still calls the end function but then takes
    // the finger to be off the sprite and reports no touch.
    if (BaseSprite* sprite = m_sprite)
        m_touchScale.release(sprite, true);
    onTouchEnded(touch);
}

PressSpriteNode::PressSpriteNode(BaseSprite* sprite, Function<void(BaseSprite*)> onPress)
    : m_sprite(sprite), m_onPress(std::move(onPress))
{
}

PressSpriteNode* PressSpriteNode::create(BaseSprite* sprite, Function<void(BaseSprite*)> onPress)
{
    return make<PressSpriteNode>(sprite, std::move(onPress));
}

void PressSpriteNode::onEntering()
{
    m_touches = listenToTouches({
        .began = {this, &PressSpriteNode::onTouchBegan},
        .ended = {this, &PressSpriteNode::onTouchEnded},
    });
}

bool PressSpriteNode::onTouchBegan(Touch& touch)
{
    BaseSprite* sprite = m_sprite;
    if (!sprite || !sprite->getParent() || !sprite->getWorldBoundBox().contains(touch.getLocation()))
        return false;
    m_beganAt = touch.getLocation();
    return true;
}

void PressSpriteNode::onTouchEnded(Touch& touch)
{
    // The finger may be lifted off the sprite, as long as that is less than 50 from where it
    // began. How long it was held does not matter.
    if (const Strong<BaseSprite> sprite = m_sprite.get();
        sprite && touch.getLocation().distance(m_beganAt) < tapDistance)
        m_onPress(sprite);
}
