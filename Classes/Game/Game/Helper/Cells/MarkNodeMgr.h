#pragma once
#include "engine/core/Object.h"
#include <map>
#include <set>

class Node;

// Marks let the effects of a room share its enemies without stepping on each other. They know a node by its address
// alone, which serves because a dead enemy stays until its room ends. Who sets a mark takes it back.

// The enemies that a skill has taken as targets, so that its next cast picks another.
class MarkNodeMgr : public Object {
public:
    void markNode(const Node* node) { m_marked.insert(node); }
    void unmarkNode(const Node* node) { m_marked.erase(node); }
    bool isMarkedNode(const Node* node) const { return m_marked.contains(node); }

private:
    std::set<const Node*> m_marked;
};

// How many of something each enemy carries, such as bursts of crumbs, up to a limit.
class MarkNodeCountMgr : public Object {
public:
    explicit MarkNodeCountMgr(int limit) : m_limit(limit) {}

    // These answer the new count, which is never below 0.
    int markNode(const Node* node) { return ++m_counts[node]; }
    int unmarkNode(const Node* node);
    bool isFullMarkNode(const Node* node) const;

private:
    int m_limit;
    std::map<const Node*, int> m_counts;
};

// Pairs of enemies, in either order, such as those that a lightning joins.
class MarkLinkNodeMgr : public Object {
public:
    void markNode(const Node* a, const Node* b) { m_links.insert(linkOf(a, b)); }
    void unmarkNode(const Node* a, const Node* b) { m_links.erase(linkOf(a, b)); }
    bool isMarkedNode(const Node* a, const Node* b) const { return m_links.contains(linkOf(a, b)); }

private:
    using LinkNode = std::pair<const Node*, const Node*>;
    static LinkNode linkOf(const Node* a, const Node* b);

    std::set<LinkNode> m_links;
};
