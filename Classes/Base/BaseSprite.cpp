/*
 * Builds sprites from a picture or a ready frame and gives them world bounds, a heading, timed
 * removal and a touch node. The bounds come from the current size, the world position and the
 * anchor. Removal goes through a timer of the node, so the sprite stays in the scene until that
 * timer fires.
 */
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "engine/app/Loop.h"
#include "engine/node/Stage.h"

BaseSprite* BaseSprite::create(const std::string& picture) { return make<BaseSprite>(picture); }

BaseSprite* BaseSprite::createWithSpriteFrame(SpriteFrame* frame) { return make<BaseSprite>(frame); }

bool BaseSprite::initWithFile(const std::string& picture)
{
    setPicture(picture);
    return getFrame();
}

Size BaseSprite::getCurrentSize() const { return {getWidth() * getScaleX(), getHeight() * getScaleY()}; }

Rect BaseSprite::getWorldBoundBox() const { return getWorldBox(getCurrentSize()); }

Rect BaseSprite::getWorldBox(Size size) const
{
    // The offset grows with the given size, so the box begins at its lower left corner: 100 by 60,
    // anchored in its middle at (200, 200), begins at (150, 170).
    const Vec2 anchor = {size.width * getAnchor().x, size.height * getAnchor().y};
    return {BaseNode::getNodeWorldPoisition(this) - anchor, size};
}

void BaseSprite::setAngle(float heading)
{
    m_angle = heading;
    setRotation(rotationForHeading(heading));
}

void BaseSprite::setOpacity(int opacity)
{
    Node::setOpacity(opacity);
    setChildrenOpacity(opacity);
}

void BaseSprite::addSelfToScene() { stage::scene()->add(this); }

void BaseSprite::removeSelfDelay(float seconds) { after(seconds, "removeSelfFunc", {this, &Node::removeSelf}); }

void BaseSprite::removeSelfNextFrame()
{
    setVisible(false);
    removeSelfDelay(frameInterval);
}

void BaseSprite::runFuncActionWithDelay(Function<void()> function, float seconds)
{
    run(callAfter(seconds, std::move(function)));
}

TouchSpriteNode* BaseSprite::createTouchEvent(Function<void(BaseSprite*)> onBegin, Function<void(BaseSprite*)> onEnd,
                                              bool draggable)
{
    TouchSpriteNode* node = add(TouchSpriteNode::create(this, std::move(onBegin), std::move(onEnd)));
    node->setEnableMove(draggable);
    m_touchNode = node;
    return node;
}

void BaseSprite::removeTouchEvent()
{
    // The field is emptied before the removal, so a second call finds null and does nothing.
    if (Node* node = std::exchange(m_touchNode, {}))
        node->removeSelf();
}
