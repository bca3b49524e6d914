/*
 * Keeps a node and its ancestors on one stack shared by all Holds; each drops only what lies above
 * its m_before, so Holds must end in reverse order.
 */
#include "engine/node/Duty.h"
#include "engine/core/Lasting.h"

namespace {

constinit Lasting<std::vector<Strong<Node>>> s_held;

} // namespace

Hold::Hold(Node* node) : m_before(s_held->size())
{
    for (; node; node = node->getParent())
        s_held->push_back(node);
}

Hold::~Hold()
{
    while (s_held->size() > m_before) {
        const Strong<Node> last = std::move(s_held->back()); // its destructor may hold nodes in turn
        s_held->pop_back();
    }
}
