/*
 * Gives the game's nodes their delayed removal and delayed calls, and adds free helpers for
 * placing and scaling any node. Removal goes through one named timer, whether it is asked for in
 * seconds or for the next frame. The helpers answer a neutral value where a size is zero, so
 * callers need no check of their own.
 */
#include "Classes/Base/BaseNode.h"
#include "Classes/Util/Assertion.h"
#include "engine/app/Loop.h"
#include "engine/node/Stage.h"

Vec2 BaseNode::getNodeWorldPoisition(const Node* node)
{
    // Without a parent there is no space to convert from, so the node's own position is answered.
    return expect(node->getParent()) ? node->getWorldPosition() : node->getPosition();
}

void BaseNode::setNodeWorldPosition(Node* node, Vec2 point)
{
    // The point is turned into the parent's space, so add the node to its parent before placing
    // it.
    node->setPosition(expect(node->getParent()) ? node->getParent()->toLocal(point) : point);
}

void BaseNode::setOpacity(int opacity)
{
    Node::setOpacity(opacity);
    setChildrenOpacity(opacity);
}

void BaseNode::addSelfToScene() { stage::scene()->add(this); }

void BaseNode::addToSceneAndRemoveWithDelay(float seconds)
{
    addSelfToScene();
    removeSelfWithDelay(seconds);
}

void BaseNode::removeSelfWithDelay(float seconds) { after(seconds, "removeSelfDelay", {this, &Node::removeSelf}); }

void BaseNode::removeSelfNextFrame()
{
    // Hidden now but removed a frame later, so the code that is running can still use the node.
    setVisible(false);
    removeSelfWithDelay(frameInterval);
}

void BaseNode::runFuncActionWithDelay(Function<void()> function, float seconds)
{
    run(callAfter(seconds, std::move(function)));
}

Action callAfter(float seconds, Function<void()> function)
{
    // Reports an empty function but still builds the step.
    expect(bool(function));
    return {wait(seconds), call(std::move(function))};
}

// The test keeps a node without width from causing a division by zero.
float scaleForWidth(const Node* node, float width) { return node->getWidth() > 0 ? width / node->getWidth() : 1; }

float scaleForHeight(const Node* node, float height) { return node->getHeight() > 0 ? height / node->getHeight() : 1; }

Vec2 anchorAt(const Node* node, Vec2 point)
{
    const Size size = node->getSize();
    // Point (50, 30) on a picture of 100 x 120 becomes the anchor (0.5, 0.25). Both sides are
    // tested, since either could be a zero divisor.
    return size.width > 0 && size.height > 0 ? Vec2(point.x / size.width, point.y / size.height) : Vec2();
}
