/*
 * Runs a chain of flights. The search picks the nearest enemy, notes it in m_hit and launches a
 * flight; its arrival hurts that enemy and starts the next search, until the count is used up or
 * nobody is in range. Then the node flies home, if it has one, and finishes. Meanwhile the update
 * cuts short a flight whose target can no longer be hurt.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/EjectionEnemys.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DirFollowEnemyAction.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/FollowPoint.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include <algorithm>

Node* EjectionEnemys::getNode() const
{
    Node* node = m_node;
    return node && node->getParent() ? node : nullptr;
}

void EjectionEnemys::start(std::optional<float> angle)
{
    m_angle = angle;
    startUpdates();
    findEnemyAndFollow();
}

void EjectionEnemys::update(float)
{
    if (!getNode())
        return removeSelf();
    // A flight is kept in m_flight only after its enemy was pushed to m_hit, so there is a last
    // element to read. The flight home is not kept there, so this does not cut it short.
    if (DirFollowEnemyAction* flight = m_flight; flight && !getHurtableTarget())
        flight->complete();
}

BaseEnemy* EjectionEnemys::getHurtableTarget() const
{
    BaseEnemy* enemy = m_hit.back();
    return enemy && enemy->isEnableHurt() ? enemy : nullptr;
}

// It may forget its oldest hits, but never the last: no enemy is chosen twice in a row.
void EjectionEnemys::findEnemyAndFollow()
{
    const Node* node = getNode();
    if (!node)
        return removeSelf();
    const auto wasHit = [this](BaseEnemy* enemy) {
        return std::ranges::count(m_hit, enemy, &Weak<BaseEnemy>::get) > 0;
    };
    const EnemyTargetFinder* finder = current::battle()->getEnemyTargetFinder();
    // With hits A and B and reuseHit, a search that finds nobody drops A and asks again; when only
    // B is left, the chain ends.
    for (;; m_hit.pop_front()) {
        if (BaseEnemy* enemy = finder->getNearestEnemy(node->getPosition(), false, wasHit, m_plan.range, false))
            return dirFollowEnemy(enemy);
        if (m_hit.size() < 2 || !m_plan.reuseHit)
            return onEjectionComplete();
    }
}

void EjectionEnemys::dirFollowEnemy(BaseEnemy* enemy)
{
    // Counted at the start of the flight, so an enemy that is lost on the way uses up one too.
    --m_plan.count;
    m_hit.push_back(enemy);
    m_flight = fly(followPointOf(enemy, &BaseEnemy::getAimedPoint), [this](float angle) { onContactEnemy(angle); });
}

DirFollowEnemyAction* EjectionEnemys::fly(Function<Vec2()> target, Function<void(float)> onArrival)
{
    // After a contact this is the heading of the last flight, so the next one leaves in a curve
    // and not with a sudden turn.
    const float angle = m_angle.value_or((target() - getNode()->getPosition()).heading());
    return add(make<DirFollowEnemyAction>(getNode(), std::move(target), std::move(onArrival), m_plan.speed, angle));
}

void EjectionEnemys::onContactEnemy(float angle)
{
    m_angle = angle;
    m_flight = {};
    if (BaseEnemy* enemy = getHurtableTarget())
        m_plan.onHit(enemy, angle);
    if (m_plan.count > 0)
        findEnemyAndFollow();
    else
        onEjectionComplete();
}

void EjectionEnemys::onEjectionComplete()
{
    Node* home = m_plan.returnNode;
    if (!home || !getNode())
        return finishAll();
    // Home may hang under another parent, so its world position is turned into a map point, the
    // space in which the node moves.
    const auto onMap = [](const Node* node) {
        return GameHelper::convertWorldPointToMapPoint(node->getWorldPosition());
    };
    fly(followPointOf(home, onMap), [this] { finishAll(); });
}

void EjectionEnemys::finishAll()
{
    if (Node* node = getNode())
        m_plan.onFinish(node);
    removeSelf();
}
