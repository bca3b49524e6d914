/*
 * Makes a sprite hop from enemy to enemy and reports a hit where it lands. Each hop runs as a jump
 * on the helper node m_jump and ends in a contact, which starts the next hop or finishes. update
 * carries the jump over to the sprite, which may vanish at any time, so each step asks getSprite
 * again.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/BonuceBetweenEnemy.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/QzPathActions.h"
#include <algorithm>

namespace {

constexpr float firstRange = 2208; // a whole screen
constexpr float hopSeconds = 0.4f;
constexpr float hopHeight = 200;

Vec2 mapPointOf(const Node* node) { return GameHelper::convertWorldPointToMapPoint(node->getWorldPosition()); }

} // namespace

BonuceBetweenEnemy::BonuceBetweenEnemy(BaseSprite* sprite, int hops, float radius,
                                       Function<void(BaseEnemy*, float)> onHit, Function<void(Node*)> onFinish)
    : m_sprite(sprite), m_hopsLeft(hops), m_radius(radius), m_onHit(std::move(onHit)), m_onFinish(std::move(onFinish)),
      m_jump(add(make<Node>()))
{
    startUpdates();
}

BaseSprite* BonuceBetweenEnemy::getSprite() const
{
    BaseSprite* sprite = m_sprite;
    return sprite && sprite->getParent() ? sprite : nullptr;
}

void BonuceBetweenEnemy::onEntering() { findEnemyAndFollow(firstRange); }

// When all in reach were hit it forgets them, the oldest first: a lone enemy is hopped on again and again.
void BonuceBetweenEnemy::findEnemyAndFollow(float range)
{
    const BaseSprite* sprite = getSprite();
    if (!sprite)
        return removeSelf();
    const auto wasHit = [this](BaseEnemy* enemy) {
        return std::ranges::count(m_hit, enemy, &Weak<BaseEnemy>::get) > 0;
    };
    const EnemyTargetFinder* finder = current::battle()->getEnemyTargetFinder();
    for (;; m_hit.pop_front()) {
        if (BaseEnemy* enemy = finder->getNearestEnemy(mapPointOf(sprite), true, wasHit, range, true))
            return dirFollowEnemy(enemy);
        // Each pass drops one entry, so the loop ends; an empty list means that nobody at all is
        // in range.
        if (m_hit.empty())
            return onEjectionComplete();
    }
}

void BonuceBetweenEnemy::dirFollowEnemy(BaseEnemy* enemy)
{
    --m_hopsLeft;
    m_hopped = true;
    // update and onContactEnemy take the last entry as the current target.
    m_hit.push_back(enemy);
    m_shadow = enemy->getShadowPoint();
    // The jump is measured from the enemy's shadow, not from the map, so it follows an enemy that
    // walks. A sprite at (500, 300) with the shadow at (400, 300) starts at (100, 0).
    m_jump->setPosition(mapPointOf(getSprite()) - m_shadow);

    auto* hop = QzJumpBy::create(hopSeconds, enemy->getChildCenterPoint() - m_jump->getPosition(), hopHeight, 1);
    hop->setOnChangeAngleFunc([this](Node*, float heading) {
        if (BaseSprite* sprite = getSprite())
            sprite->setAngle(heading);
    });
    m_jump->run({hop, call([this] { onContactEnemy(); })});
}

void BonuceBetweenEnemy::update(float)
{
    BaseSprite* sprite = getSprite();
    if (!sprite)
        return removeSelf();
    // If the enemy is gone, the last known shadow stays and the hop ends there.
    if (const BaseEnemy* target = m_hit.back())
        m_shadow = target->getShadowPoint();
    setNodeWorldPosition(sprite, GameHelper::convertMapPointToWorldPoint(m_shadow + m_jump->getPosition()));
}

void BonuceBetweenEnemy::onContactEnemy()
{
    update(0); // the sprite lands too
    // An enemy lost in mid-hop takes no hit, but the hop is spent.
    if (BaseEnemy* enemy = m_hit.back(); enemy && enemy->isEnableHurt() && getSprite())
        m_onHit(enemy, getSprite()->getAngle());
    if (m_hopsLeft > 0)
        findEnemyAndFollow(m_radius);
    else
        onEjectionComplete();
}

void BonuceBetweenEnemy::onEjectionComplete()
{
    if (BaseSprite* sprite = getSprite()) {
        // No dust when not even the first search found anyone; m_onFinish gets the sprite either
        // way.
        if (m_hopped)
            GameEffectHelper::showAttributeDustBlast(mapPointOf(sprite), 1);
        m_onFinish(sprite);
    }
    removeSelf();
}
