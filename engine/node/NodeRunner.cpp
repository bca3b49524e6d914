/*
 * Carries a subtree through the presences outside, entering, entered and leaving, and calls the
 * hooks on the way. Each of these passes looks at a node's presence before it acts, so a node that
 * has already been told is passed over. On the way in a parent is told before what hangs below it,
 * while onLeft() runs from the bottom up. Leaving needs startLeaving() first, since leave() acts
 * only on nodes marked as leaving.
 */
#include "engine/node/NodeRunner.h"
#include "engine/node/Belongings.h"
#include "engine/physics/PhysicsBody.h"

// A hook that takes the node out of the scene, or out and in again, has told all below it: this pass is void then.
void NodeRunner::forEachBelow(Node* node, void (*visit)(Node*))
{
    // Compared before each child: once a hook has changed this node's presence, the remaining
    // children are not visited.
    const Node::Presence presence = node->m_presence;
    if (const Strong<Node> attendant = node->getAttendant())
        visit(attendant);
    if (node->m_children)
        for (const Strong<Node> child : node->getChildren())
            if (node->m_presence == presence)
                visit(child);
}

bool NodeRunner::mayBeAwake(const Node* node)
{
    return node->isInScene() && !node->m_paused && (!node->m_parent || node->m_parent->m_awake);
}

void NodeRunner::enter(Node* node)
{
    if (node->isInScene() || (node->m_parent && !node->m_parent->isInScene()))
        return;
    // Set before the hook and the descent: children refuse to enter below a parent that is
    // outside, and their own m_awake depends on the parent's.
    node->m_presence = Node::Presence::entering;
    node->m_awake = mayBeAwake(node);
    if (PhysicsBody* body = node->getBody())
        body->refreshMembership();
    if (node->m_updatesInScene)
        node->updateWhileInScene();
    node->onEntering();
    forEachBelow(node, enter);
}

void NodeRunner::finishEntering(Node* node)
{
    if (node->m_presence != Node::Presence::entering)
        return;
    node->m_presence = Node::Presence::entered;
    node->onEntered();
    forEachBelow(node, finishEntering);
}

void NodeRunner::startLeaving(Node* node)
{
    if (!node->isInScene())
        return;
    if (std::exchange(node->m_presence, Node::Presence::leaving) != Node::Presence::leaving)
        node->onLeaving();
    if (node->m_presence == Node::Presence::leaving) // else the hook has removed it, or moved it elsewhere
        forEachBelow(node, startLeaving);
}

void NodeRunner::leave(Node* node)
{
    if (node->m_presence != Node::Presence::leaving)
        return;
    forEachBelow(node, leave);
    if (node->m_presence != Node::Presence::leaving)
        return;
    node->m_presence = Node::Presence::outside;
    node->m_awake = false;
    node->m_kinds = 0;
    if (PhysicsBody* body = node->getBody())
        body->refreshMembership();
    node->onLeft();
}

void NodeRunner::cleanUp(Node* node)
{
    node->stopActions();
    node->stopTimers();
    forEachBelow(node, cleanUp);
}

void NodeRunner::refreshAwake(Node* node)
{
    // The walk ends where the answer stays the same: a child with a pause of its own sleeps on
    // when its parent wakes.
    if (node->m_awake == mayBeAwake(node))
        return;
    node->m_awake = !node->m_awake;
    forEachBelow(node, refreshAwake);
}

void NodeRunner::attach(Node* parent, Node* node)
{
    node->m_parent = parent;
    node->markMoved();
    if (parent->m_presence != Node::Presence::entering && parent->m_presence != Node::Presence::entered)
        return;

    const Hold hold(node);
    enter(node);
    // Below a parent that is still entering, this is left to the parent's own finishEntering()
    // pass.
    if (node->m_parent && node->m_parent->m_presence == Node::Presence::entered)
        finishEntering(node);
}

void NodeRunner::detach(Node* node)
{
    node->m_parent = nullptr;
    node->markMoved();
    cleanUp(node);
}
