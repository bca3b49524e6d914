/*
 * Moves things toward a centre: runes to the mage, and caught bullets into a hole. The rune node
 * looks for ready runes within its radius each frame and hands each to a mover that sets it off on
 * arrival. The floor circle takes its size from the same radius, and the hole drags and shrinks
 * its bullets itself.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerAbsorb.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/PlayerSkillRuneMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneNode.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include <algorithm>

namespace {

constexpr float baseAbsorbRadius = 100;
constexpr float runeSpeed = 1500;
constexpr float runeTurnRate = 4;
constexpr float longestRuneFlight = 100; // seconds
constexpr float circleDiameter = 300;    // of the picture
constexpr float swallowSpeed = 2500;

float absorbRadius() { return baseAbsorbRadius + roomValue(PDTypeRuneAbsorbRange); }

} // namespace

void PlayerAbsorbRune::show() { current::mage()->add(make<PlayerAbsorbRune>()); }

// The radius is read once, so a bonus that comes later does not widen a node already shown.
PlayerAbsorbRune::PlayerAbsorbRune() : m_radius(absorbRadius()) { startUpdates(); }

void PlayerAbsorbRune::update(float)
{
    // show() hangs the node on the mage, so the parent's position is his.
    const Vec2 mage = getParent()->getPosition();
    for (SkillRuneNode* rune : current::battle()->getPlayerSkillRuneMgr()->getSkillRuneNodes())
        if (rune->getReady() && !rune->getObsorbing() && rune->getPosition().distance(mage) < m_radius)
            absorbRune(rune);
}

// Tests neither range nor readiness, so a caller can draw in a rune from anywhere.
void PlayerAbsorbRune::absorbRune(SkillRuneNode* rune)
{
    rune->absorbByPlayer();
    // Asked anew during the flight, so the rune follows the mage when he walks.
    const auto mage = [] { return current::mage()->getPosition(); };
    auto* mover = rune->add(make<FollowActionNode>(rune, mage, runeSpeed, runeTurnRate, longestRuneFlight));
    // The mover is stopped before the rune is set off, as it hangs on the rune and would go with
    // it.
    mover->setOnStopFunc([mover, rune] {
        mover->stopUpdate();
        rune->onPlayerTriggerSelf();
        return true;
    });
}

PlayerAbsorbArea::PlayerAbsorbArea()
{
    // The picture is scaled to the full width of the reach: a radius of 150 gives a scale of 1.
    auto* circle = add(make<Sprite>("rune_absorb_circle_2.png"), {.scale = 2 * absorbRadius() / circleDiameter});
    circle->setOpacity(0);
    circle->run(fadeTo(0.25f, 80));
    CommonActionHelper::runScaleAction(circle, 1.5f, 1.05f);
    // Placed at once, so it does not show elsewhere before the first update.
    setPosition(current::mage()->getPosition());
    startUpdates();
}

void PlayerAbsorbArea::update(float) { setPosition(current::mage()->getPosition()); }

PlayerAbsorbBulletNode::PlayerAbsorbBulletNode() { startUpdates(); }

void PlayerAbsorbBulletNode::tiePhysics(float radius)
{
    constexpr int kind = PhysicsKind::absorbHole;
    PhysicsSer::tiePhysicsCircle(this, BitmaskHelper::getBitmask(kind), kind, radius);
}

void PlayerAbsorbBulletNode::absorbBullet(BaseBullet* bullet)
{
    // From here on the bullet neither flies by itself nor touches anything; only update() moves
    // it.
    bullet->stopShoot();
    bullet->setPhysicsEnable(false);
    // The same bullet may be handed over twice. A second entry would pull it twice a frame.
    if (std::ranges::none_of(m_caught, [bullet](const Caught& caught) { return caught.bullet == bullet; }))
        m_caught.push_back({bullet, bullet->getWorldPosition().distance(getWorldPosition())});
}

void PlayerAbsorbBulletNode::update(float dt)
{
    const auto isOver = [](const Caught& caught) {
        const BaseBullet* bullet = caught.bullet;
        return !bullet || bullet->isDead() || !bullet->getParent();
    };
    // Bullets can end by other means while they are drawn in. They are dropped first, so the loop
    // below can use each pointer without a test.
    std::erase_if(m_caught, isOver);
    const float step = swallowSpeed * dt;
    for (const Caught& caught : m_caught) {
        BaseBullet* bullet = caught.bullet;
        const Vec2 way = getWorldPosition() - bullet->getWorldPosition();
        // The smaller of the two lengths keeps a long frame from carrying the bullet past the
        // centre.
        bullet->setPosition(bullet->getPosition() + way.normalized() * std::min(step, way.length()));
        // Measured before the move, so a bullet that has just arrived ends in this frame. Others
        // shrink with their distance: caught at 200, a bullet is at a quarter of its size when 50
        // are left. The test for 0 guards the division.
        if (way.length() <= step)
            bullet->bulletDead(true);
        else if (caught.startDistance > 0)
            bullet->setScale(way.length() / caught.startDistance);
    }
}
