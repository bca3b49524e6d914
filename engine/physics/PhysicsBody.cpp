/*
 * Places the outlines of a body in the world and decides which physics world the body belongs to.
 * A shape keeps its outline as given and works out a second, placed copy from the node's matrix in
 * follow(), which a bucket calls once it has been marked stale. That is why setters of masks,
 * offset and gravity tell the world through noteChange. Joining and leaving both run through
 * refreshMembership, whether the node or the enabled flag has changed.
 */
#include "engine/physics/PhysicsBody.h"
#include "engine/core/FrameMemory.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"
#include <algorithm>
#include <cmath>

namespace {

using Form = PlacedShape::Form;

std::uint32_t s_shapesMade = 0;

Form formOf(const Outline& outline)
{
    if (outline.kind == Outline::Kind::circle)
        return outline.radius > 0 ? Form::circle : Form::none;
    if (outline.kind == Outline::Kind::chain)
        return outline.points.size() >= 2 ? Form::chain : Form::none;
    return outline.points.size() < 3 ? Form::none : outline.solid ? Form::polygon : Form::loop;
}

} // namespace

Outline Outline::box(Size size, bool solid)
{
    const Vec2 half = size / 2;
    const Vec2 corners[] = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
    return polygon(corners, solid);
}

Outline Outline::circle(float radius) { return {Kind::circle, true, radius, {Vec2()}}; }
// A dent in the points is lost, in a hollow polygon as well, because just their hull is kept.
Outline Outline::polygon(std::span<const Vec2> points, bool solid)
{
    return {Kind::polygon, solid, 0, overlap::hull(points)};
}
Outline Outline::chain(std::span<const Vec2> points) { return {Kind::chain, false, 0, {points.begin(), points.end()}}; }

PhysicsShape::PhysicsShape(PhysicsBody* body, Outline outline, PhysicsMasks masks)
    : m_body(body), m_masks(masks), m_serial(++s_shapesMade), m_outline(std::move(outline))
{
    m_placed.points = m_outline.points;
}

Node* PhysicsShape::getNode() const { return m_body->getNode(); }
int PhysicsShape::getTag() const { return m_body->getTag(); }

std::span<const Vec2> PhysicsShape::getCorners() const
{
    const_cast<PhysicsShape*>(this)->follow();
    const std::span<Vec2> corners = frameMemory::copy(m_placed.points);
    const Vec2 middle = m_body->getWorldPosition();
    for (Vec2& corner : corners)
        corner -= middle;
    return corners;
}

void PhysicsShape::follow()
{
    const Matrix matrix = getNode() ? getNode()->getWorldMatrix() : Matrix();
    m_middle = matrix.apply(m_body->getMiddle());
    for (std::size_t i = 0; i < m_outline.points.size(); ++i)
        m_placed.points[i] = m_middle + matrix.applyToWay(m_outline.points[i]);

    // The factor by which the matrix scales areas: 6 for a scale of 2 by 3, 0 when one axis is
    // squeezed away, negative when mirrored.
    const float area = matrix.a * matrix.d - matrix.b * matrix.c;
    m_placed.form = std::abs(area) > 1e-10f ? formOf(m_outline) : Form::none;
    // A circle stays round under uneven scale and takes the longer axis: radius 10 under 2 by 3
    // becomes 30.
    if (m_placed.form == Form::circle)
        m_placed.radius =
            m_outline.radius * std::max(Vec2(matrix.a, matrix.b).length(), Vec2(matrix.c, matrix.d).length());
    if (area < 0) // mirrored
        std::ranges::reverse(m_placed.points);
}

PhysicsBody::PhysicsBody(Outline outline, PhysicsMasks masks, int tag) : m_tag(tag)
{
    addShape(std::move(outline), masks);
}

// The body leaves its world while the list grows, since part() takes each listed shape out of the
// bucket and must not meet one that was never added. Coming back counts as a new stay, so contacts
// under way separate and begin again.
PhysicsShape& PhysicsBody::addShape(Outline outline, PhysicsMasks masks)
{
    const bool enabled = m_enabled;
    setEnabled(false);
    m_shapes.push_back(make<PhysicsShape>(this, std::move(outline), masks));
    setEnabled(enabled);
    return *m_shapes.back();
}

PhysicsShape& PhysicsBody::getFirstShape() { return *m_shapes.front(); }

void PhysicsBody::setMasks(PhysicsMasks masks)
{
    for (PhysicsShape* shape : m_shapes)
        shape->m_masks = masks;
    if (m_world)
        m_world->noteChange(*this);
}

void PhysicsBody::setOffset(Vec2 offset)
{
    m_offset = offset;
    if (m_world)
        m_world->noteChange(*this);
}

void PhysicsBody::setGravity(bool on)
{
    m_gravity = on;
    if (m_world)
        m_world->noteChange(*this);
}

void PhysicsBody::setEnabled(bool enabled)
{
    m_enabled = enabled;
    refreshMembership();
}

Vec2 PhysicsBody::getMiddle() const { return m_node ? m_offset + m_node->getSize() / 2 : m_offset; }
Vec2 PhysicsBody::getWorldPosition() const { return m_node ? m_node->toWorld(getMiddle()) : getMiddle(); }

void PhysicsBody::tieTo(Node* node)
{
    m_node = node;
    refreshMembership();
}

void PhysicsBody::refreshMembership()
{
    PhysicsWorld* world = m_enabled && m_node && m_node->isInScene() ? &stage::scene()->getPhysics() : nullptr;
    if (world == m_world)
        return;
    // tieTo has already put in the new node by now, perhaps null, so part() must do without the
    // node.
    if (m_world)
        m_world->part(*this);
    m_world = world;
    if (m_world)
        m_world->join(*this);
}
