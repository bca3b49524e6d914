#include "Classes/Game/Game/Helper/Physics/EntityPointAdjuster.h"
#include "Classes/Game/Game/Entity/CharacterEntity.h"
#include "Classes/Game/Game/Helper/Physics/PhysicsHelper.h"
#include "Classes/Util/QzMathUtil.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"
#include <algorithm>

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
    m_velocities = {velocity, Vec2(velocity.x, 0), Vec2(0, velocity.y)};
    if (nearest % 2 == 1)
        std::swap(m_velocities[1], m_velocities[2]);
}

Vec2 EntityPointAdjuster::tryToMove(float dt, const PhysicsBody* ignored)
{
    const Rect feet = m_character->getGroundWorldBoundBox();
    for (const Vec2 velocity : m_velocities) {
        const Vec2 step = velocity * dt;
        const auto blockers = stage::scene()->getPhysics().shapesIn({feet.origin + step, feet.size}, m_blocks);
        if (std::ranges::all_of(blockers,
                                [ignored](const PhysicsShape* shape) { return shape->getBody() == ignored; })) {
            m_character->setPosition(m_character->getPosition() + step);
            return step;
        }
    }
    return {};
}
