/*
 * Takes marks back without letting a count fall below 0, and gives a pair of nodes one key for
 * both orders.
 */
#include "Classes/Game/Game/Helper/Cells/MarkNodeMgr.h"
#include <algorithm>

int MarkNodeCountMgr::unmarkNode(const Node* node)
{
    int& count = m_counts[node];
    return count = std::max(count - 1, 0);
}

bool MarkNodeCountMgr::isFullMarkNode(const Node* node) const
{
    const auto found = m_counts.find(node);
    return (found == m_counts.end() ? 0 : found->second) >= m_limit;
}

MarkLinkNodeMgr::LinkNode MarkLinkNodeMgr::linkOf(const Node* a, const Node* b)
{
    // std::less orders unrelated pointers consistently, which a plain < does not promise.
    return std::minmax(a, b, std::less<>());
}
