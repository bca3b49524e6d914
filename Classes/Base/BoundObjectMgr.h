#pragma once
#include "engine/core/Object.h"
#include <vector>

class Node;

// Effects that stand elsewhere in the scene, such as a trail, and leave it together with their owner.
// The list does not keep them: one that has gone by itself is passed over.
class BoundObjectMgr {
public:
    void append(Node* node);
    void remove(Node* node); // its first entry
    void clear();            // each is stopped and hidden now, and removed in the next frame

private:
    std::vector<Weak<Node>> m_nodes;
};
