#include "Classes/Service/BackKeyHelper.h"
#include "engine/node/Events.h"
#include "engine/node/Node.h"

BackKeyHelper::BackKeyHelper()
{
    events::onKeyReleased({this, [this](events::Key key) {
                               if (key == events::Key::back)
                                   onKeyBackPressed();
                           }});
}

void BackKeyHelper::push(Node* node, Function<void()> onBack) { m_stack.push_back({node, std::move(onBack)}); }

void BackKeyHelper::pop(Node* node)
{
    // A node that pops itself in its destructor already counts as gone.
    std::erase_if(m_stack, [node](const BackKeyFunc& entry) { return !entry.node || entry.node == node; });
}

void BackKeyHelper::onKeyBackPressed()
{
    if (m_locks > 0)
        return;
    for (auto entry = m_stack.rbegin(); entry != m_stack.rend(); ++entry) {
        const Strong<Node> node = entry->node.get(); // it may close itself and go on
        if (node && node->isVisible())
            return entry->onBack();
    }
}
