/*
 * Finds which shapes touch and tells listeners when a contact begins or separates; nothing is
 * pushed apart here. A step lets bodies fall, collects the overlapping pairs, compares them with
 * those of the step before and reports the difference. Shapes lie in one bucket per tag, and a
 * bucket works out placements and bounds anew only when stale, which noteChange sees to for
 * changed bodies and noteMoves for moved nodes. Step, queries and debug drawing therefore call
 * noteMoves before they read a bucket. Searches gather candidates by bounds in the shared m_found,
 * then test the exact outlines.
 */
#include "engine/physics/PhysicsWorld.h"
#include "engine/core/FrameMemory.h"
#include "engine/node/Belongings.h"
#include "engine/physics/ShapeBucket.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Shapes.h"
#include <algorithm>

namespace {

// Less is rounding, not touching: the camera moves shapes that lie flush. A pair parts only as far
// on the other side, so that it cannot flicker.
constexpr float leastDepth = 0.01f;

struct ContactDuty : Duty {
    ContactDuty(Node* node, ContactHandlers handlers) : Duty(node), handlers(std::move(handlers)) {}
    void letGo() override { handlers = {}; }

    ContactHandlers handlers;
};

struct ContactListeners : Object {
    Roster<ContactDuty> roster;
};

void tellListeners(void (*tell)(const ContactHandlers&, PhysicsContact&), PhysicsContact& contact)
{
    // A handler may remove either node, yet later listeners still get the contact; so both are
    // held until the walk is over.
    const Strong<Node> held[] = {contact.getShapeA()->getNode(), contact.getShapeB()->getNode()};
    service<ContactListeners>()->roster.walk([&](ContactDuty& duty) {
        if (!duty.isAwake())
            return;
        const Hold hold(duty.getNode());
        tell(duty.handlers, contact);
    });
}

// A missing begin or preSolve counts as consent. A refusal spares this one listener the later
// calls: others are still told, and the separation is reported all the same.
void tellBegin(const ContactHandlers& handlers, PhysicsContact& contact)
{
    PhysicsContactPreSolve preSolve;
    if ((!handlers.begin || handlers.begin(contact)) && (!handlers.preSolve || handlers.preSolve(contact, preSolve)))
        handlers.postSolve(contact, {});
}

void tellSeparate(const ContactHandlers& handlers, PhysicsContact& contact) { handlers.separate(contact); }

} // namespace

struct PhysicsWorld::Pair {
    std::uint64_t serials; // of both, the older one first
    std::uint64_t stays;
    Weak<PhysicsShape> a;
    Weak<PhysicsShape> b;
};

void Node::listenToContacts(ContactHandlers handlers)
{
    belongings().listeners.add(service<ContactListeners>()->roster.add(make<ContactDuty>(this, std::move(handlers))));
}

PhysicsWorld::PhysicsWorld() = default;
PhysicsWorld::~PhysicsWorld() = default;

ShapeBucket& PhysicsWorld::bucketOf(int tag)
{
    const auto found = std::ranges::find(m_buckets, tag, &ShapeBucket::tag);
    // The 33rd tag gets the bit of the first again. Sharing costs a needless refresh, not a missed
    // one.
    return found != m_buckets.end() ? *found : m_buckets.emplace_back(tag, 1u << m_buckets.size() % 32);
}

void PhysicsWorld::join(PhysicsBody& body)
{
    ShapeBucket& bucket = bucketOf(body.m_tag);
    for (PhysicsShape* shape : body.m_shapes) {
        // Together with the serial this tells a shape that left and came back between two steps
        // from one that stayed.
        ++shape->m_stay;
        shape->m_lastMiddle.reset();
        bucket.add(shape);
    }
    for (Node* node = body.m_node; node; node = node->m_parent)
        node->m_kinds |= bucket.bit;
    noteChange(body);
    ++m_bodyCount;
}

void PhysicsWorld::part(PhysicsBody& body)
{
    ShapeBucket& bucket = bucketOf(body.m_tag);
    for (PhysicsShape* shape : body.m_shapes)
        bucket.remove(shape);
    std::erase(m_falling, &body);
    --m_bodyCount;
}

void PhysicsWorld::noteChange(PhysicsBody& body)
{
    ShapeBucket& bucket = bucketOf(body.m_tag);
    bucket.markStale();
    // Masks are added to those of the bucket and none are taken out, so mayMeet can say yes too
    // often but does not miss a pair.
    for (const PhysicsShape* shape : body.m_shapes)
        bucket.noteMasks(shape->m_masks);
    std::erase(m_falling, &body);
    if (body.m_gravity)
        m_falling.push_back(&body);
}

void PhysicsWorld::noteMoves()
{
    if (m_bodyCount == 0 || !Node::s_movedKinds) // an empty world must not take the running one's news
        return;
    for (ShapeBucket& bucket : m_buckets)
        if (bucket.bit & Node::s_movedKinds)
            bucket.markStale();
    Node::s_movedKinds = 0;
}

template <class Find>
void PhysicsWorld::findCandidates(const Kinds& kinds, Find find)
{
    // Marks the buckets that kinds leaves out too: the news of moves is wiped here, so they must
    // be stale for whoever asks for them next.
    noteMoves();
    m_found.clear();
    for (ShapeBucket& bucket : m_buckets) {
        if (kinds && !kinds(bucket.tag))
            continue;
        bucket.refresh();
        find(bucket);
    }
}

std::span<PhysicsShape* const> PhysicsWorld::shapesAt(Vec2 point, const Kinds& kinds)
{
    const auto bounds = ShapeBucket::Bounds::around(point, point);
    findCandidates(kinds, [&](const ShapeBucket& bucket) { bucket.findNear(bounds, m_found); });
    std::erase_if(m_found, [&](const PhysicsShape* shape) { return !overlap::holds(shape->m_placed, point); });
    return frameMemory::copy(m_found);
}

std::span<PhysicsShape* const> PhysicsWorld::shapesIn(const Rect& rect, const Kinds& kinds)
{
    const auto bounds = ShapeBucket::Bounds::around(rect.origin, rect.origin + rect.size);
    findCandidates(kinds, [&](const ShapeBucket& bucket) { bucket.findNear(bounds, m_found); });
    std::erase_if(m_found,
                  [&](const PhysicsShape* shape) { return !overlap::reaches(shape->m_placed, rect, leastDepth); });
    return frameMemory::copy(m_found);
}

std::span<const RayHit> PhysicsWorld::cast(Vec2 from, Vec2 to, const Kinds& kinds)
{
    findCandidates(kinds, [&](const ShapeBucket& bucket) { bucket.findAlong(from, to, m_found); });

    const Vec2 direction = (to - from).normalized();
    const float length = from.distance(to);
    m_hits.clear();
    for (PhysicsShape* shape : m_found)
        if (const auto entry = overlap::enter(shape->m_placed, from, direction, length))
            m_hits.push_back({shape, from + direction * entry->distance, entry->normal});
    // The dot product is the distance along the ray plus a constant, so the nearest comes first:
    // from (10, 0) along (1, 0), hits at x 30 and 50 sort as 30, 50.
    std::ranges::sort(m_hits, {}, [&](const RayHit& hit) { return direction.dot(hit.point); });
    return frameMemory::copy(m_hits);
}

void PhysicsWorld::step(float seconds)
{
    // A handler may call step again; that would swap the pair lists while reportChanges walks
    // them.
    if (std::exchange(m_stepping, true))
        return;
    letFall(seconds);
    findPairs();
    reportChanges();
    // After the reports, because describe takes the way a shape has moved from the difference to
    // this.
    for (const ShapeBucket& bucket : m_buckets)
        for (PhysicsShape* shape : bucket.getShapes())
            shape->m_lastMiddle = shape->m_middle;
    m_stepping = false;
}

void PhysicsWorld::letFall(float seconds)
{
    for (PhysicsBody* body : m_falling) {
        Node* node = body->m_node;
        if (!node->isAwake() || !node->getParent())
            continue;
        // The new velocity already counts in this step: at gravity -100 and 0.1 seconds a body
        // without velocity goes to -10 and falls by 1.
        body->m_velocity += m_gravity * seconds;
        node->setPosition(node->getParent()->toLocal(node->getWorldPosition() + body->m_velocity * seconds));
    }
}

void PhysicsWorld::findPairs()
{
    std::swap(m_pairs, m_lastPairs);
    m_pairs.clear();

    const auto tryPair = [this](PhysicsShape* a, PhysicsShape* b) {
        if (a->m_body == b->m_body || !a->m_masks.meets(b->m_masks))
            return;
        if (a->m_serial > b->m_serial)
            std::swap(a, b);
        // With the older serial in the high half a pair has one key in whichever order it is
        // found: 3 and 7 make 3 * 2^32 + 7.
        const std::uint64_t serials = std::uint64_t(a->m_serial) << 32 | b->m_serial;
        const float depth = overlap::depth(a->m_placed, b->m_placed);
        // A depth of 0.005 starts no contact but keeps one going, and so does anything above
        // -0.01. The search needs the last list sorted, as the end of this method leaves it.
        if (depth > leastDepth ||
            (depth > -leastDepth && std::ranges::binary_search(m_lastPairs, serials, {}, &Pair::serials)))
            m_pairs.push_back({serials, std::uint64_t(a->m_stay) << 32 | b->m_stay, a, b});
    };

    noteMoves();
    for (auto first = m_buckets.begin(); first != m_buckets.end(); ++first) {
        for (auto second = first; second != m_buckets.end(); ++second) {
            if (!first->mayMeet(*second))
                continue;
            first->refresh();
            second->refresh();
            const bool firstIsFew = first->getShapes().size() <= second->getShapes().size();
            const ShapeBucket& few = firstIsFew ? *first : *second;
            const ShapeBucket& many = firstIsFew ? *second : *first;
            for (PhysicsShape* shape : few.getShapes()) {
                m_found.clear();
                many.findNear(few.getBounds(shape->m_seat), m_found);
                // Within one bucket two shapes find each other, and a shape may find itself; the
                // order of seats lets a pair through once.
                for (PhysicsShape* other : m_found)
                    if (first != second || shape->m_seat < other->m_seat)
                        tryPair(shape, other);
            }
        }
    }
    std::ranges::sort(m_pairs, {}, &Pair::serials);
}

overlap::Meeting PhysicsWorld::describe(const PhysicsShape* a, const PhysicsShape* b)
{
    // A body that is not dynamic is the wall before one that is; among equals the thicker one is,
    // so a hollow shape comes before a solid one. On a tie it is a, the older.
    const auto rank = [](const PhysicsShape* shape) {
        return std::pair(!shape->m_body->dynamic, overlap::thickness(shape->m_placed));
    };
    const auto [wall, other] = rank(a) >= rank(b) ? std::pair(a, b) : std::pair(b, a);
    Vec2 way; // the camera moves both alike
    if (wall->m_lastMiddle && other->m_lastMiddle)
        way = (other->m_middle - *other->m_lastMiddle) - (wall->m_middle - *wall->m_lastMiddle);
    return overlap::describe(wall->m_placed, other->m_placed, way);
}

// Both lists are sorted: what only the last one holds has separated, what only this one holds begins.
void PhysicsWorld::reportChanges()
{
    const auto report = [](const Pair& pair, bool begins) {
        PhysicsContact contact;
        contact.m_a = pair.a;
        contact.m_b = pair.b;
        if (!contact.m_a || !contact.m_b || !contact.m_a->getNode() || !contact.m_b->getNode())
            return;
        if (begins) {
            const overlap::Meeting meeting = describe(contact.m_a, contact.m_b);
            std::ranges::copy(meeting.points, contact.m_points);
            contact.m_count = meeting.count;
            contact.m_normal = meeting.normal;
        }
        tellListeners(begins ? tellBegin : tellSeparate, contact);
    };

    // With serials 3, 5 last time and 5, 8 now, 3 separates, 5 lasts and 8 begins. If the stays of
    // 5 differ, it separates and begins again at once.
    auto last = m_lastPairs.begin();
    for (const Pair& pair : m_pairs) {
        bool lasts = false;
        for (; last != m_lastPairs.end() && last->serials <= pair.serials; ++last) {
            lasts = last->serials == pair.serials && last->stays == pair.stays;
            if (!lasts)
                report(*last, false);
        }
        if (!lasts)
            report(pair, true);
    }
    for (; last != m_lastPairs.end(); ++last)
        report(*last, false);
}

void PhysicsWorld::setDebugDrawing(bool on) { m_drawing = on ? make<ShapeNode>() : nullptr; }

void PhysicsWorld::drawShapes(Painter& painter)
{
    if (!m_drawing)
        return;
    constexpr Color4B red{255, 0, 0, 160};
    m_drawing->clear();
    noteMoves();
    for (ShapeBucket& bucket : m_buckets) {
        bucket.refresh();
        for (const PhysicsShape* shape : bucket.getShapes()) {
            const auto& [form, radius, points] = shape->m_placed;
            if (form == PlacedShape::Form::circle)
                m_drawing->addCircle(points[0], radius, red);
            // A chain starts at 1 and stays open; the others start at 0, where the last point is
            // joined to the first.
            for (std::size_t i = form == PlacedShape::Form::chain; i < points.size(); ++i)
                m_drawing->addLine(i ? points[i - 1] : points.back(), points[i], red);
        }
    }
    painter.drawTree(m_drawing);
}
