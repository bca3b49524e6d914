/*
 * Builds actions from the engine's basic steps and runs them on the node that is passed in.
 * Several functions take the node's scale or position at the time of the call as its rest state,
 * so a call in the middle of another motion makes a passing value permanent. The one thing
 * remembered between calls is the side to which the next damage number jumps.
 */
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"

namespace {

// Held as a service, so the sides alternate over all nodes and not for each node by itself.
struct DamageNumbers : Object {
    bool nextGoesLeft = true;
};

// Reads both axes apart, so that an uneven or mirrored scale comes back unchanged. A scale of 1
// becomes 1.2 wide and 0.8 high, and is restored after 0.2 seconds in all.
Action squash(const Node* node)
{
    const float x = node->getScaleX();
    const float y = node->getScaleY();
    return {scaleTo(0.1f, 1.2f * x, 0.8f * y), scaleTo(0.1f, x, y)};
}

// Sets absolute scales, so the node's own scale is lost and it rests at 1. The ending starts after
// 0.4 seconds, which makes 0.9 seconds for runAddHPAction and 0.55 for runCommonTextAction.
void popUp(Node* node, Action ending)
{
    node->setScale(0.8f);
    node->run({scaleTo(0.1f, 1.2f), scaleTo(0.05f, 1), wait(0.25f), ending, leave()});
}

// Reflects the point at an edge of the window: at a height of 1000, a y of 300 goes to 1700 for
// MOVE_UP and to -300 for MOVE_DOWN. This holds for nodes whose parent shares the window's space.
Vec2 mirrored(Vec2 point, CommonActionHelper::MoveDirection edge)
{
    switch (edge) {
    case CommonActionHelper::MOVE_UP:
        return {point.x, 2 * stage::size().height - point.y};
    case CommonActionHelper::MOVE_DOWN:
        return {point.x, -point.y};
    case CommonActionHelper::MOVE_LEFT:
        return {-point.x, point.y};
    case CommonActionHelper::MOVE_RIGHT:
        return {2 * stage::size().width - point.x, point.y};
    }
    return point;
}

} // namespace

void CommonActionHelper::runScaleAction(Node* node, float period, float factor)
{
    const float scale = node->getScale();
    node->run(forever({scaleTo(period / 2, scale * factor), scaleTo(period / 2, scale)}));
}

void CommonActionHelper::runBreathingAction(Node* node, float period)
{
    const Vec2 rest = {node->getScaleX(), node->getScaleY()};
    const Vec2 flat = {1.05f * rest.x, 0.95f * rest.y};
    // Starts flat because each round also ends flat; otherwise the first round would differ from
    // the later ones.
    node->setScale(flat.x, flat.y);
    node->run(forever({scaleTo(period / 2, rest.x, rest.y), scaleTo(period / 2, flat.x, flat.y)}));
}

void CommonActionHelper::runRepeatFadeAction(Node* node, float period, int firstOpacity, int secondOpacity)
{
    // The first half of the first round starts from whatever opacity the node has; from then on it
    // swings between the two values.
    node->run(forever({fadeTo(period / 2, firstOpacity), fadeTo(period / 2, secondOpacity)}));
}

void CommonActionHelper::runMoveAndBackAction(Node* node, float period, Vec2 offset, bool eased)
{
    const float half = period / 2;
    if (eased) // like something thrown up
        node->run(forever({QzMoveVarBy::create(half, offset, QzVarAction::DECELERATE),
                           QzMoveVarBy::create(half, -offset, QzVarAction::ACCELERATE)}));
    else
        node->run(forever({moveBy(half, offset), moveBy(half, -offset)}));
}

float CommonActionHelper::runDropToGroundAction(Node* node, Function<void()> onLanded)
{
    const Vec2 anchor = node->getAnchor();
    KprCommon::changeAnchorPoint(node, {0.5f, 0}); // so that it is squashed against the ground
    // Read after the change of anchor, since the fall must end on the position that belongs to the
    // new anchor.
    const Vec2 ground = node->getPosition();
    node->setY(ground.y + stage::size().height);
    // The old anchor is back before onLanded runs, so that function finds the node as the caller
    // left it. The whole takes 0.7 seconds: 0.5 for the fall and 0.2 for the squash.
    const Action drop = {
        moveTo(0.5f, ground),
        squash(node),
        call([node, anchor] { KprCommon::changeAnchorPoint(node, anchor); }),
        call(std::move(onLanded)),
    };
    node->run(drop);
    return drop.getDuration();
}

void CommonActionHelper::runLeaveGroundAction(Node* node)
{
    // Runs beside the squash below, which is over after the first 0.2 of these 0.5 seconds.
    node->run({moveTo(0.5f, node->getPosition() + Vec2(0, stage::size().height)), leave()});
    node->run(squash(node));
}

void CommonActionHelper::runSubHPAction(Node* node, float sizeFactor)
{
    const float across = RandUtil::randFloat(100, 200) * sizeFactor;
    const float up = RandUtil::randFloat(50, 100) * sizeFactor;
    // A reference, so that the flip at the end reaches the service and sends the next number the
    // other way.
    bool& left = service<DamageNumbers>()->nextGoesLeft;
    node->run({jumpTo(0.5f, node->getPosition() + Vec2(left ? -across : across, up), 50 * sizeFactor + up), leave()});
    left = !left;
}

void CommonActionHelper::runAddHPAction(Node* node) { popUp(node, together({fadeOut(0.5f), moveBy(0.5f, {0, 100})})); }

void CommonActionHelper::runCommonTextAction(Node* node) { popUp(node, scaleTo(0.15f, 0)); }

void CommonActionHelper::runFadeOutAction(Node* node, float seconds, bool remove)
{
    // The empty action stands for no further step, which leaves the node in the scene, faded out.
    node->run({fadeOut(seconds), remove ? leave() : Action()});
}

void CommonActionHelper::runFadeOutAndMoveUpAction(Node* node, float seconds, bool remove)
{
    node->run({together({fadeOut(seconds), moveBy(seconds, {0, 200})}), remove ? leave() : Action()});
}

void CommonActionHelper::runMoveOutOrInAction(Node* node, MoveDirection edge, bool moveIn, float delay, float seconds)
{
    // Taken as the node's proper place when moving in. After moving out the node stays at the
    // mirrored point, so it must be put back before it is moved in again.
    const Vec2 inside = node->getPosition();
    const Vec2 outside = mirrored(inside, edge);
    // Done at once and not after the delay, or the node would be seen in its place while it waits.
    if (moveIn)
        node->setPosition(outside);
    node->stopActions();
    node->run({wait(delay), moveTo(seconds, moveIn ? inside : outside)});
}
