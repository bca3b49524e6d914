#pragma once

class Node;

// Takes whole subtrees into the running scene and out of it. The game's hooks run in between and may
// change the tree at will, so each pass goes by what a node has been told so far.
class NodeRunner {
public:
    static void enter(Node* node);
    static void finishEntering(Node* node);
    static void startLeaving(Node* node);
    static void leave(Node* node);
    static void cleanUp(Node* node); // ends actions, timers and updates
    static void refreshAwake(Node* node);

    static void attach(Node* parent, Node* node); // as child or attendant, once the parent holds it
    static void detach(Node* node);

private:
    static void forEachBelow(Node* node, void (*visit)(Node*));
    static bool mayBeAwake(const Node* node);
};
