/*
 * Moves a set of bullets rigidly with a centre node by working out each position anew in every
 * update from the offset the bullet had at the start. `showRing` makes the bullets and spins the
 * centre, then hands both to `show`. The node is added to the battle layer, not to the centre, so
 * it outlives the centre and can end the bullets that are left.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BulletFollowAroundCenterNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/QzMathUtil.h"

namespace {

constexpr float wallTestDelay = 0.25f;
constexpr float ringDegreesPerSecond = 180;

} // namespace

void BulletFollowAroundCenterNode::show(const std::vector<BaseBullet*>& bullets, Node* center, Function<void()> onOut)
{
    current::battle()->add(make<BulletFollowAroundCenterNode>(bullets, center, onOut));
}

void BulletFollowAroundCenterNode::showRing(Node* center, float radius, int count, Function<void()> onOut)
{
    std::vector<BaseBullet*> bullets;
    for (int i = 0; i < count; ++i) {
        const Vec2 point = center->getPosition() + Vec2::polar(float(i) * 2 * pi / float(count), radius);
        BaseBullet* bullet = current::battle()->getEnemyBarrageManager()->createBulletWithAngle(ringBulletId, point, 0);
        bullet->runFuncActionWithDeadTag(wallTestDelay, [bullet] { bullet->setContactWallTest(true); });
        bullets.push_back(bullet);
    }
    center->run(forever(rotateBy(1, ringDegreesPerSecond)));
    show(bullets, center, onOut);
}

BulletFollowAroundCenterNode::BulletFollowAroundCenterNode(const std::vector<BaseBullet*>& bullets, Node* center,
                                                           Function<void()> onOut)
    : m_center(center), m_onOut(std::move(onOut))
{
    // Offsets are plain differences of positions, so bullets and centre must share one coordinate
    // space, and the centre must not be turned or scaled yet.
    for (BaseBullet* bullet : bullets)
        m_members.push_back({bullet, bullet->getPosition() - center->getPosition()});
    startUpdates();
}

void BulletFollowAroundCenterNode::update(float)
{
    const Node* center = m_center;
    for (const Member& member : m_members) {
        BaseBullet* bullet = member.bullet;
        if (!bullet || bullet->isDead())
            continue;
        if (center)
            bullet->setPosition(center->getPosition() +
                                QzMathUtil::rotateCenterWithAngle(member.offset * center->getScale(), {},
                                                                  -toRadians(center->getRotation())));
        else
            bullet->bulletDead(false);
    }

    // Struck off after the loop, since erasing inside it would upset the iteration. A ring made
    // with `count` 0 is empty from the start, so `m_onOut` is called at the first update.
    std::erase_if(m_members, [](const Member& member) { return !member.bullet || member.bullet.get()->isDead(); });
    if (m_members.empty()) {
        m_onOut();
        removeSelf();
    }
}
