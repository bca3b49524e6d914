#include "Classes/Game/Game/Helper/Physics/EntityPointAdjuster.h"
#include "Classes/Game/Game/Entity/CharacterEntity.h"
#include "Classes/Game/Game/Helper/Physics/PhysicsHelper.h"
#include "Classes/Util/QzMathUtil.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"
#include <algorithm>

namespace {

// About 14 degrees. Who leans further into a corner means to slide along that wall, and is not led the other way.
constexpr float mostLeanIntoCorner = 0.25f;
constexpr float cornerProbeSpacing = 5;

} // namespace

EntityPointAdjuster::EntityPointAdjuster(CharacterEntity* character, bool flying)
    : m_character(character), m_blocks([flying](int tag) { return PhysicsHelper::isBlockingTag(tag, flying, true); })
{
}

void EntityPointAdjuster::setMoveInfo(float angle, float speed)
{
    // Right, up, left, down: of two that are equally near, the earlier one is tried first.
    int nearest = 0;
    const auto turnTo = [angle](int quarter) { return QzMathUtil::getMinAbsAngleDistance(angle, quarter * pi / 2); };
    for (int quarter = 1; quarter < 4; ++quarter)
        if (turnTo(quarter) < turnTo(nearest) - 1e-5f)
            nearest = quarter;

    const Vec2 velocity = Vec2::polar(angle, speed);
    m_alongNearAxis = {velocity.x, 0};
    m_alongFarAxis = {0, velocity.y};
    if (nearest % 2 == 1)
        std::swap(m_alongNearAxis, m_alongFarAxis);
}

Vec2 EntityPointAdjuster::tryToMove(float dt, const PhysicsBody* ignored)
{
    const Vec2 step = findStep(dt, ignored);
    m_character->setPosition(m_character->getPosition() + step);
    return step;
}

bool EntityPointAdjuster::canGo(Vec2 way, const PhysicsBody* ignored) const
{
    const Rect feet = m_character->getGroundWorldBoundBox();
    return std::ranges::all_of(stage::scene()->getPhysics().shapesIn({feet.origin + way, feet.size}, m_blocks),
                               [ignored](const PhysicsShape* shape) { return shape->getBody() == ignored; });
}

Vec2 EntityPointAdjuster::findStep(float dt, const PhysicsBody* ignored) const
{
    const Vec2 ahead = m_alongNearAxis * dt;
    const Vec2 aside = m_alongFarAxis * dt;
    for (const Vec2 step : {ahead + aside, ahead})
        if (canGo(step, ignored))
            return step;
    if (const Vec2 sidestep = findSidestep(ahead, aside, ignored); sidestep != Vec2())
        return sidestep;
    return canGo(aside, ignored) ? aside : Vec2();
}

// Toward the nearest place from which the way ahead is free, no faster than it walks. None without such a place.
Vec2 EntityPointAdjuster::findSidestep(Vec2 ahead, Vec2 aside, const PhysicsBody* ignored) const
{
    const Vec2 left = Vec2(-ahead.y, ahead.x).normalized();
    for (float shift = cornerProbeSpacing; shift <= m_cornerReach; shift += cornerProbeSpacing) {
        for (const Vec2 side : {left, -left}) {
            if (-aside.dot(side) > mostLeanIntoCorner * ahead.length())
                continue;
            const Vec2 step = side * std::min(shift, ahead.length());
            if (canGo(side * shift + ahead, ignored) && canGo(step, ignored))
                return step;
        }
    }
    return {};
}
