#include "Classes/Base/BoundObjectMgr.h"
#include "engine/app/Loop.h"
#include "engine/node/Node.h"
#include <algorithm>

void BoundObjectMgr::append(Node* node)
{
    // An owner that lives long and binds many short effects must not collect their remains.
    std::erase(m_nodes, static_cast<Node*>(nullptr));
    m_nodes.emplace_back(node);
}

void BoundObjectMgr::remove(Node* node)
{
    if (const auto entry = std::find(m_nodes.begin(), m_nodes.end(), node); entry != m_nodes.end())
        m_nodes.erase(entry);
}

void BoundObjectMgr::clear()
{
    for (Node* node : std::exchange(m_nodes, {})) {
        if (!node || !node->getParent()) // gone, or resting in its pool
            continue;
        node->stopTimers();
        node->stopActions();
        node->setVisible(false);
        node->after(frameInterval, "removeBoundObject", {node, &Node::removeSelf});
    }
}
