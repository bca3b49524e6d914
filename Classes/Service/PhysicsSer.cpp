/*
 * Builds the outline for each kind of shape and hangs it on a node. Boxes and solid circles go
 * straight to setBodyInfo and make a new body, while polygons, chains and hollow circles go
 * through addShapeOrBody and extend a body that is already there. So the order of calls counts: a
 * polygon tied after a box is added to it, but a box tied after a polygon throws the polygon away.
 */
#include "Classes/Service/PhysicsSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/node/Node.h"
#include <algorithm>

namespace {

constexpr float ringPointSpacing = 100;
// Density 0 keeps extra shapes from adding to the mass of the body.
constexpr PhysicsMaterial extraShapeMaterial = {.density = 0};

void addShapeOrBody(Node* node, Outline outline, GLBitmask bitmask, int tag)
{
    if (PhysicsBody* body = node->getBody())
        body->addShape(std::move(outline), bitmask).material = extraShapeMaterial;
    else
        PhysicsSer::setBodyInfo(node, std::move(outline), bitmask, tag);
}

} // namespace

void PhysicsSer::setBodyInfo(Node* node, Outline outline, GLBitmask bitmask, int tag)
{
    node->setBody(make<PhysicsBody>(std::move(outline), bitmask, tag)); // a new body has the game's settings
}

void PhysicsSer::tiePhysicsBox(Node* node, GLBitmask bitmask, int tag, Size size, bool solid)
{
    setBodyInfo(node, Outline::box(size, solid), bitmask, tag);
}

void PhysicsSer::tiePhysicsPolygon(Node* node, GLBitmask bitmask, int tag, std::span<const Vec2> points, bool solid)
{
    const bool isExtraShape = node->getBody() != nullptr; // those are always solid
    addShapeOrBody(node, Outline::polygon(points, solid || isExtraShape), bitmask, tag);
}

void PhysicsSer::tiePhysicsPolygon(Node* node, GLBitmask bitmask, int tag, std::string_view coordinates, bool solid)
{
    const std::vector<int> numbers = QzStringUtil::cutStringToVectorInt(coordinates, ",");
    std::vector<Vec2> points;
    // A number without a partner is dropped: "0,0,50,0,50" gives two points. Comparing i + 1 also
    // copes with an empty list, where size() - 1 would wrap around.
    for (std::size_t i = 0; i + 1 < numbers.size(); i += 2)
        points.emplace_back(numbers[i], numbers[i + 1]);
    tiePhysicsPolygon(node, bitmask, tag, points, solid);
}

void PhysicsSer::tiePhysicsEdgeChain(Node* node, GLBitmask bitmask, int tag, std::span<const Vec2> points)
{
    addShapeOrBody(node, Outline::chain(points), bitmask, tag);
}

void PhysicsSer::tiePhysicsCircle(Node* node, GLBitmask bitmask, int tag, float radius, bool solid)
{
    if (solid)
        return setBodyInfo(node, Outline::circle(radius), bitmask, tag);

    // One point for each full 100 of circumference, but at least two, so that the chain has a
    // segment: radius 100 gives int(6.28) = 6, radius 20 gives int(1.26) = 1, which is raised to
    // 2.
    const int count = std::max(2, int(radius * 2 * pi / ringPointSpacing));
    std::vector<Vec2> points;
    for (int i = 0; i < count; ++i)
        points.push_back(Vec2::polar(i * 2 * pi / count, radius));
    tiePhysicsEdgeChain(node, bitmask, tag, points);
}

void PhysicsSer::setPhysicsMaterial(Node* node, PhysicsMaterial material)
{
    // Shapes that were added later keep the material they got in addShapeOrBody.
    if (expect(node->getBody()))
        node->getBody()->getFirstShape().material = material;
}

void PhysicsSer::setPhysicsBodyDisable(Node* node)
{
    if (PhysicsBody* body = node->getBody())
        body->setEnabled(false);
}

void PhysicsSer::resetPhysicsBodyBitmask(Node* node, GLBitmask bitmask)
{
    if (expect(node->getBody()))
        node->getBody()->setMasks(bitmask);
}
