/*
 * Starts its updates on construction and, in the first frame whose condition is true, removes
 * itself before it runs the completion.
 */
#include "Classes/Base/LoadingNode.h"

LoadingNode::LoadingNode(Function<bool()> condition, Function<void()> onComplete)
    : m_condition(std::move(condition)), m_onComplete(std::move(onComplete))
{
    startUpdates();
}

LoadingNode* LoadingNode::create(Function<bool()> condition, Function<void()> onComplete)
{
    return make<LoadingNode>(std::move(condition), std::move(onComplete));
}

void LoadingNode::update(float)
{
    // Without a completion the condition is not even asked, and the node stays.
    if (m_onComplete && m_condition()) {
        removeSelf();
        m_onComplete();
    }
}
