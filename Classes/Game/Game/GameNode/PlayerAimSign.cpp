/*
 * Follows the aimed enemy with two nodes: this one carries the ring, and a holder on the map
 * parent carries the arrow. The holder is moved to the enemy while the arrow moves only inside it,
 * so bobbing and bouncing don't disturb the following.
 */
#include "Classes/Game/Game/GameNode/PlayerAimSign.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/QzVarActions.h"
#include <algorithm>

namespace {

constexpr float arrowGap = 70; // above the body
constexpr float halfBounceSeconds = 0.125f;
constexpr int ringScaleTag = 1;

} // namespace

PlayerAimSign::PlayerAimSign()
{
    m_ring = add(BaseSkeletonAnimation::create("attack_target"));
    m_ring->setRepeatAnimation("animation");
    // The holder is no child of this node, so hiding or moving the sign doesn't reach it;
    // setStatus and update treat it separately.
    m_arrowHolder = current::mapParent()->addChildWithZorderTag(make<Node>(), mapZ::top);
    m_arrow = m_arrowHolder->add(BaseSprite::create("player_aim_target_02.png"), {.anchor = {0.5f, 0}});
    setStatus(false);
    runHeadCommonAction();
    startUpdates();
}

void PlayerAimSign::runHeadCommonAction()
{
    const auto swing = [](float height) -> Action {
        return {QzMoveVarBy::create(0.35f, {0, height / 2}, QzVarAction::ACCELERATE),
                QzMoveVarBy::create(0.35f, {0, height / 2}, QzVarAction::DECELERATE)};
    };
    m_bob = m_arrow->run(forever({swing(50), swing(-50)}));
}

void PlayerAimSign::update(float)
{
    BaseEnemy* enemy = current::battle()->getPlayerAimEnemy();
    // The exchange stores the new enemy and yields the old one, so the ring's entrance plays once
    // per change and not when the aim is lost.
    if (enemy != std::exchange(m_enemy, enemy) && enemy)
        onEnemyChanged(enemy);
    setStatus(enemy && enemy->isVisible());
    if (!isVisible())
        return;
    // The enemy can't be null here, since the sign was made visible only for an existing one.
    setPosition(enemy->getShadowPoint());
    m_arrowHolder->setPosition(enemy->getPosition() + Vec2(0, enemy->getRealBodySize().height + arrowGap));
}

void PlayerAimSign::setStatus(bool visible)
{
    setVisible(visible);
    m_arrowHolder->setVisible(visible);
}

void PlayerAimSign::onEnemyChanged(const BaseEnemy* enemy)
{
    const float ringWidth = m_ring->getSkeletonSize().width;
    // The ring grows for wide bodies but isn't shrunk for narrow ones: a body of 300 on a ring of
    // 200 gives 1.5, a body of 100 gives 1. A skeleton without width must not become the divisor.
    m_ringScale = ringWidth > 0 ? std::max(1.f, enemy->getRealBodySize().width / ringWidth) : 1;
    m_ring->stopActions(ringScaleTag);
    m_ring->setScale(0);
    m_ring->run(scaleTo(0.2f, m_ringScale), ringScaleTag);
}

void PlayerAimSign::onCurrentEnemyHurt(BaseEnemy* enemy)
{
    if (enemy != m_enemy)
        return;
    // A hit during a bounce would otherwise save the lowered arrow's place as its rest point, and
    // the arrow would sink further with quick hits. So it is put back first.
    if (m_bounce) {
        m_bounce.stop();
        m_arrow->setPosition(m_pointBeforeBounce);
    }
    m_pointBeforeBounce = m_arrow->getPosition();
    // The bob moves the same arrow, so it pauses until the bounce has gone 100 down and 100 up
    // again.
    m_bob.pause();
    m_bounce = m_arrow->run({
        moveBy(halfBounceSeconds, {0, -100}),
        moveBy(halfBounceSeconds, {0, 100}),
        call({this, [this] { m_bob.resume(); }}),
    });
    m_ring->stopActions(ringScaleTag);
    m_ring->run({scaleTo(halfBounceSeconds, 1.5f * m_ringScale), scaleTo(halfBounceSeconds, m_ringScale)},
                ringScaleTag);
}
