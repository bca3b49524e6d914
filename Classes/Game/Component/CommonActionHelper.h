#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

class Node;

// The motions that many screens and effects share, so that the same motion has the same timing
// everywhere. Each adds to what the node is already doing, unless it says otherwise.
struct CommonActionHelper {
    enum MoveDirection { MOVE_UP, MOVE_DOWN, MOVE_LEFT, MOVE_RIGHT };

    // Without end; the period is one whole round.
    static void runScaleAction(Node* node, float period, float factor);
    static void runBreathingAction(Node* node, float period);
    static void runRepeatFadeAction(Node* node, float period, int firstOpacity, int secondOpacity);
    static void runMoveAndBackAction(Node* node, float period, Vec2 offset, bool eased);

    // Falls from above the screen onto its place. Answers how long that takes.
    static float runDropToGroundAction(Node* node, Function<void()> onLanded = {});

    // These remove the node at their end.
    static void runLeaveGroundAction(Node* node);
    static void runSubHPAction(Node* node, float sizeFactor); // a jump, to the left and the right in turn
    static void runAddHPAction(Node* node);
    static void runCommonTextAction(Node* node);

    static void runFadeOutAction(Node* node, float seconds, bool remove);
    static void runFadeOutAndMoveUpAction(Node* node, float seconds, bool remove);

    // Between its place and that place's mirror image beyond an edge of the screen. Stops all its other actions.
    static void runMoveOutOrInAction(Node* node, MoveDirection edge, bool moveIn, float delay, float seconds);
};
