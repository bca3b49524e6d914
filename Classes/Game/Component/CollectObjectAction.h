#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

class Node;

// Coins or diamonds burst out sideways and then home in on their counter. Constructing one starts the
// flight; the object itself is not needed afterwards.
//
// makeNode answers a node that is already in the scene. Arrived nodes are hidden, and go with their parent.
struct CollectObjectAction {
    CollectObjectAction(Vec2 start, Vec2 target, int count, const Function<Node*()>& makeNode,
                        const Function<void(int index)>& onArrive);
};

// One pickup swells and shrinks on its way to the target, where it is removed. The way bends toward
// the given heading; 0 means straight.
struct CollectSingleObjectAction {
    CollectSingleObjectAction(Vec2 start, Vec2 target, float bendAngle, const Function<Node*()>& makeNode,
                              const Function<void()>& onArrive);
};
