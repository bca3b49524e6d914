/*
 * Flies pickups from a start to a target in two ways. A group bursts into a row across the way,
 * after which flyHome gives each node a FollowActionNode that homes in on the target. A single
 * pickup follows a path fixed in advance, straight or curved, without steering.
 */
#include "Classes/Game/Component/CollectObjectAction.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

void flyHome(Node* node, Vec2 target, Vec2 velocity, const Function<void()>& onArrive)
{
    // Between 1200 and 1800, drawn for each node, so that a group does not arrive all at once.
    const float topSpeed = 1500 + 300 * RandUtil::randFloat(-1, 1);
    auto* mover = node->add(make<FollowActionNode>(
        node, [target] { return target; }, topSpeed, 10, 999));
    mover->setStartAngle(velocity.heading());
    mover->setCurrentVelocity(velocity.length());
    mover->setOnStopFunc([node, onArrive] {
        node->setVisible(false);
        onArrive();
        return true;
    });
}

} // namespace

CollectObjectAction::CollectObjectAction(Vec2 start, Vec2 target, int count, const Function<Node*()>& makeNode,
                                         const Function<void(int)>& onArrive)
{
    const Vec2 ahead = Vec2::polar((target - start).heading());
    // The heading turned by a quarter: (1, 0) ahead gives (0, -1).
    const Vec2 right = {ahead.y, -ahead.x};
    // Five nodes span 160 units, 40 apart, from -80 to 80 before the random shift. From 14 nodes
    // on the width stays at 500 and they move closer together. A single node has no gap to divide
    // by and gets a spacing of 0.
    const float spread = std::min((count - 1) * 40.f, 500.f);
    const float spacing = count > 1 ? spread / (count - 1) : 0;

    for (int index = 0; index < count; ++index) {
        Node* node = makeNode();
        node->setPosition(start);
        const float forward = 50 * RandUtil::randFloat(-1, 1);
        const float sideways = index * spacing - spread / 2 + 10 * RandUtil::randFloat(-1, 1);
        const Vec2 burst = ahead * forward + right * sideways;
        // Three nodes take about 0.09 seconds, five or more about 0.15, each varied by up to a
        // fifth.
        const float seconds = std::min(count * 0.03f, 0.15f) * RandUtil::randFloat(0.8f, 1.2f);
        // The burst divided by its time is the node's velocity at that moment. flyHome starts with
        // it, so the node swings round toward the target without a jolt.
        node->run({
            moveTo(seconds, start + burst),
            call([=] { flyHome(node, target, burst / seconds, [=] { onArrive(index); }); }),
        });
    }
}

CollectSingleObjectAction::CollectSingleObjectAction(Vec2 start, Vec2 target, float bendAngle,
                                                     const Function<Node*()>& makeNode,
                                                     const Function<void()>& onArrive)
{
    Node* node = makeNode();
    node->setPosition(start);
    // Timed by the straight distance even if the way bends: 1200 units take about a second.
    const float seconds = start.distance(target) / RandUtil::randFloat(1100, 1300);
    // Lies 75 to 150 units from the middle of the way, in the direction of the bend.
    const Vec2 bend = (start + target) / 2 + Vec2::polar(bendAngle, RandUtil::randFloat(150, 300) / 2);
    const float scale = node->getScale();
    node->run({
        together({
            bendAngle == 0 ? moveTo(seconds, target) : curveTo(seconds, start, bend, target),
            {scaleTo(seconds / 2, scale * 1.2f), scaleTo(seconds / 2, scale)},
        }),
        call(onArrive),
        leave(),
    });
}
