#pragma once
#include <set>

class Node;

// Remembers which nodes have been met, such as the enemies that one blast has hit. It does not keep them.
class QzNodeList {
public:
    void pushNode(const Node* node) { m_nodes.insert(node); }
    void removeNode(const Node* node) { m_nodes.erase(node); }
    bool isNodeInList(const Node* node) const { return m_nodes.contains(node); }
    void clear() { m_nodes.clear(); }

private:
    std::set<const Node*> m_nodes;
};
