/*
 * Runs the tree of nodes: their places, children, listeners, bodies and drawing. Setters of place
 * and size store a value and mark the node as moved; the world matrix is worked out later, in
 * refreshWorld(). adopt(), remove() and setAttendant() change the tree and leave entering and
 * leaving to NodeRunner. Hooks that run on the way may change the tree again, so these methods
 * hold the nodes and look at the parent anew afterwards. What few nodes need sits in Belongings,
 * made on first use, so readers must cope with its absence.
 */
#include "engine/node/Node.h"
#include "engine/core/Log.h"
#include "engine/node/Belongings.h"
#include "engine/node/ChildList.h"
#include "engine/node/NodeRunner.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsBody.h"
#include <algorithm>
#include <cmath>

namespace {

struct Complaints : Object {
    bool aboutNumber = false;
};

void complainOnce(const char* property)
{
    // One flag serves all nodes and properties, so only the first bad number is logged.
    if (!std::exchange(service<Complaints>()->aboutNumber, true))
        writeLog("A node was given a %s that is not finite and keeps its old one. Is a picture missing?", property);
}

// A NaN or infinity let in here would spread through the world matrix to all descendants.
inline bool usable(const char* property, float x, float y = 0)
{
    if (std::isfinite(x) && std::isfinite(y)) [[likely]]
        return true;
    complainOnce(property);
    return false;
}

// NaN in a Place means "not given".
bool isNamed(float value) { return !std::isnan(value); }
// One given half is enough: (5, NaN) reaches the setter, which refuses it and keeps the old value.
bool isNamed(Vec2 value) { return isNamed(value.x) || isNamed(value.y); }

bool hangsOn(const Node* node, const Node* ancestor)
{
    // True for the node itself too, so adopt() also refuses a node as its own child.
    while (node && node != ancestor)
        node = node->getParent();
    return node;
}

} // namespace

Node::Node() = default;

Node::~Node()
{
    if (m_belongings) {
        stopActions();
        stopTimers();
        stopListening();
        setBody(nullptr);
        if (Node* attendant = getAttendant())
            NodeRunner::detach(attendant);
    }
    if (!m_children)
        return;
    // All are cut loose before the first one dies: its destructor may look at its siblings.
    for (Node* child : getChildren())
        child->m_parent = nullptr;
    // A count above 1 means that somebody besides the seat keeps the child, which then outlives
    // this node. The others die with the list below.
    for (Node* child : getChildren())
        if (child->getReferenceCount() > 1)
            NodeRunner::detach(child);
    m_children.reset();
}

void Node::startNewLife()
{
    Object::startNewLife();
    stopListening();
}

Belongings& Node::belongings()
{
    if (!m_belongings)
        m_belongings = std::make_unique<Belongings>();
    return *m_belongings;
}

void Node::markMoved()
{
    m_moved = true;
    // Counts the moves of all nodes. refreshWorld() notes the count in m_checkedAt, so an equal
    // count means that nothing has moved since.
    ++s_moves;
    s_movedKinds |= m_kinds;
}

void Node::setPosition(Vec2 point)
{
    // NaN equals nothing, so it still gets to the check.
    if (point == m_position || !usable("position", point.x, point.y))
        return;
    m_position = point;
    markMoved();
}

void Node::setScale(float x, float y)
{
    if (!usable("scale", x, y))
        return;
    m_scale = {x, y};
    markMoved();
}

void Node::setRotation(float degrees)
{
    if (degrees == m_rotation || !usable("rotation", degrees))
        return;
    m_rotation = degrees;
    // The sign makes positive angles turn clockwise where y points up: 90 degrees give (0, -1).
    // fmod keeps large angles exact enough, while m_rotation keeps the full number.
    m_xAxis = Vec2::polar(-toRadians(std::fmod(degrees, 360.f)));
    markMoved();
}

void Node::setYaw(float degrees)
{
    if (!usable("yaw", degrees))
        return;
    m_yaw = degrees;
    markMoved();
}

void Node::setAnchor(Vec2 share)
{
    if (!usable("anchor", share.x, share.y))
        return;
    m_anchor = share;
    markMoved();
}

void Node::setSize(Size size)
{
    if (!usable("size", size.width, size.height))
        return;
    m_size = size;
    // A size that was set ends measuring until forgetSize() asks for it again.
    m_unmeasured = false;
    markMoved();
}

void Node::forgetSize()
{
    m_unmeasured = true;
    markMoved();
}

Size Node::measure() const { return m_size; }

Size Node::measureNow() const
{
    m_unmeasured = false;
    // Stored, so that measure() is not needed again before forgetSize(). The base version just
    // returns the old size.
    return m_size = measure();
}

void Node::setVisible(bool visible) { m_visible = visible; }
// Clamped before narrowing: 300 becomes 255, not 44.
void Node::setOpacity(int opacity) { m_opacity = std::uint8_t(std::clamp(opacity, 0, 255)); }
void Node::setColor(Color3B color) { m_color = color; }

void Node::setChildrenOpacity(int opacity)
{
    for (Node* child : getChildren())
        child->setOpacity(opacity);
}

bool Node::isShown() const { return m_visible && (!m_parent || m_parent->isShown()); }

void Node::adopt(Node* child, const Place& place)
{
    // Hanging a node under itself or its own descendant would close the tree into a ring.
    if (!child || hangsOn(this, child))
        return reportAssertion("Node.cpp", "add", __LINE__);
    // The old parent may have the only reference to the child, and hooks may drop the one to this
    // node.
    const Strong<Node> held[] = {this, child};
    child->removeSelf();
    if (child->m_parent || hangsOn(this, child)) // its hooks have hung one of the two elsewhere
        return;

    // The place is set before attaching, so that whatever runs on entering finds it.
    if (isNamed(place.at))
        child->setPosition(place.at);
    if (isNamed(place.scale))
        child->setScale(place.scale);
    if (isNamed(place.rotation))
        child->setRotation(place.rotation);
    if (isNamed(place.anchor))
        child->setAnchor(place.anchor);
    if (place.tag != noTag)
        child->m_tag = place.tag;
    // Must come before add(), which reads it to seat the child.
    child->m_z = place.z;

    if (!m_children)
        m_children = std::make_unique<ChildList>();
    m_children->add(child);
    NodeRunner::attach(this, child);
}

void Node::remove(Node* child)
{
    if (!child || child->m_parent != this)
        return;
    const Hold hold(child);
    NodeRunner::startLeaving(child);
    NodeRunner::leave(child);
    if (child->m_parent != this || child->isInScene()) // a hook has done it already
        return;
    // An attendant has no seat; going by its m_seat would empty the seat of some other child.
    if (child == getAttendant())
        m_belongings->attendant = nullptr;
    else
        m_children->remove(child);
    NodeRunner::detach(child);
}

void Node::removeSelf()
{
    if (m_parent)
        m_parent->remove(this);
}

void Node::removeChildren()
{
    // The walk allows removal, which only leaves holes. Children that hooks add meanwhile are not
    // visited and stay.
    for (Node* child : getChildren())
        remove(child);
}

Children Node::getChildren() const { return Children(this); }

Node* Node::getAttendant() const { return m_belongings ? m_belongings->attendant.get() : nullptr; }

void Node::setAttendant(Node* node)
{
    const Strong<Node> held[] = {this, node};
    if (node)
        node->removeSelf();
    while (Node* old = getAttendant()) // one of its hooks may have brought it back
        remove(old);
    // A null node just clears the place. One that got a parent from the hooks above stays there.
    if (!node || node->m_parent)
        return;
    belongings().attendant = node;
    NodeRunner::attach(this, node);
}

Scene* Node::getScene() const
{
    // Climbs to the root; null if that is not a Scene.
    return m_parent ? m_parent->getScene() : dynamic_cast<Scene*>(const_cast<Node*>(this));
}

void Node::setZ(int z)
{
    // m_z is exchanged first because changeZ() reads the new value. An attendant has no seat to
    // mark.
    if (std::exchange(m_z, z) != z && m_parent && m_parent->getAttendant() != this)
        m_parent->m_children->changeZ(this);
}

std::string_view Node::getName() const { return m_belongings ? m_belongings->name : std::string_view(); }
void Node::setName(std::string_view name) { belongings().name = name; }

const Matrix& Node::refreshWorld() const
{
    // Asking for the parent's matrix brings the ancestors up to date first; only then does
    // m_worldAge tell whether the parent has changed since this node last looked.
    const Matrix* above = m_parent ? &m_parent->getWorldMatrix() : nullptr;
    if (m_moved || (above && m_parentAge != m_parent->m_worldAge)) {
        // The y axis is the x axis after a quarter turn. At 90 degrees and scale (2, 3) the axes
        // go to (0, -2) and (3, 0).
        Matrix own{m_xAxis.x * m_scale.x, m_xAxis.y * m_scale.x, -m_xAxis.y * m_scale.y, m_xAxis.x * m_scale.y};
        if (m_yaw != 0) {
            // A yaw shrinks only what lies along the parent's x axis: 60 degrees halve the width.
            const float narrowing = std::cos(toRadians(m_yaw));
            own.a *= narrowing;
            own.c *= narrowing;
        }
        const Size size = getSize();
        // The position is where the anchor goes, the matrix needs where (0, 0) goes. An unturned
        // 40 x 20 node at (100, 50) with anchor (0.5, 0.5) has its corner at (80, 40).
        const Vec2 corner = m_position - own.applyToWay({m_anchor.x * size.width, m_anchor.y * size.height});
        own.x = corner.x;
        own.y = corner.y;

        m_world = above ? *above * own : own;
        m_parentAge = above ? m_parent->m_worldAge : 0;
        m_moved = false;
        // Tells the children, whose m_parentAge no longer matches, to recompute when next asked.
        ++m_worldAge;
    }
    m_checkedAt = s_moves;
    return m_world;
}

Vec2 Node::toWorld(Vec2 point) const { return getWorldMatrix().apply(point); }
Vec2 Node::toLocal(Vec2 worldPoint) const { return getWorldMatrix().inverted().apply(worldPoint); }
// The position is given in the parent's space, so the parent's matrix applies, not the node's own.
Vec2 Node::getWorldPosition() const { return m_parent ? m_parent->toWorld(m_position) : m_position; }

bool Node::covers(Vec2 worldPoint) const
{
    const Matrix& world = getWorldMatrix();
    // The inverse of a flattened matrix sends every point to (0, 0), which lies in the rect, so
    // without the first test such a node would cover everything.
    return world.a * world.d != world.b * world.c && Rect({}, getSize()).contains(toLocal(worldPoint));
}

void Node::pauseTree()
{
    m_paused = true;
    NodeRunner::refreshAwake(this);
}

void Node::resumeTree()
{
    m_paused = false;
    NodeRunner::refreshAwake(this);
}

void Node::stopListening()
{
    if (!m_belongings)
        return;
    // Listeners for events stand in the rosters of the events too, which skip them once they are
    // over.
    m_belongings->touchListeners.endAll();
    m_belongings->listeners.endAll();
}

PhysicsBody* Node::getBody() const { return m_belongings ? m_belongings->body.get() : nullptr; }

void Node::setBody(PhysicsBody* body)
{
    PhysicsBody* old = getBody();
    // Also spares a node without a body from getting Belongings through setBody(nullptr).
    if (body == old)
        return;
    if (old) {
        old->keepThisFrame(); // answers of the physics world may still name its shapes
        old->tieTo(nullptr);
    }
    // A body has one node at a time, so the former one lets go before the new tie is made.
    if (body && body->getNode())
        body->getNode()->setBody(nullptr);
    belongings().body = body;
    if (body)
        body->tieTo(this);
}

void Node::update(float) {}
void Node::draw(Painter&) {}
bool Node::admitsTouch(Vec2) const { return true; }

void Node::drawTree(Painter& painter)
{
    if (!m_children)
        return draw(painter);

    // Puts the seats in order if nobody else is walking, and keeps them in place until endWalk().
    m_children->beginWalk();
    bool drawn = false;
    for (const ChildList::Seat& seat : m_children->seats()) {
        // The node comes just before its first seat with z >= 0: children at -1, 0 and 2 give -1,
        // the node, 0, 2.
        if (!drawn && seat.z >= 0) {
            draw(painter);
            drawn = true;
        }
        // A hidden child takes its whole subtree out of the picture.
        if (seat.node && seat.node->m_visible)
            seat.node->drawTree(painter);
    }
    // Reached when all seats have a negative z or there are none.
    if (!drawn)
        draw(painter);
    m_children->endWalk();
}
