#pragma once
#include "tools/robot/Orders.h"

class Node;

namespace robot {

class Hands;
class Whim;

// What the robot brings to a board.
struct Visitor {
    Hands& hands;
    Whim& whim;
    Mode mode;     // the one to start from home
    bool quitting; // the pause page leads home
};

// A page or a dialog that waits for the player, with what the robot does about it.
struct Board {
    Node* node = nullptr;
    const char* name = nullptr;
    void (*answer)(Node* node, Visitor visitor) = nullptr; // one touch; it is asked again while the board is up
};

Board findTopBoard(); // without a node: nothing lies over the room
bool offersDiamonds(Node* board);

} // namespace robot
