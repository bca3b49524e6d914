/*
 * Sends a ring of bullets from the enemy's shoot point along a random snaking path. The ring hangs
 * on the map, not on the enemy, and a child node at its middle runs the path while the bullets
 * circle that child. The caller goes on after three seconds, while the ring flies on until it
 * removes itself after ten.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyEggBarrageCircleSPath.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BulletFollowAroundCenterNode.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/QzMathUtil.h"
#include "Classes/Util/QzPathActions.h"
#include "Classes/Util/RandUtil.h"
#include "engine/math/PointArray.h"

namespace {

constexpr float completeSeconds = 3;
constexpr float lifeSeconds = 10;
constexpr float radiusPerBullet = 10;
constexpr int halfWaves = 15;
constexpr float halfWaveSeconds = 2;
constexpr float greatestStray = pi / 6;

// Half ellipses to alternating sides, of a random size and a little off the angle.
Action snakeAlong(float angle)
{
    const float size = RandUtil::randFloat(0.8f, 1.2f);
    const int radius = int(250 * size);
    const int pointsPerHalf = int(10 * size);
    const float axis = angle + RandUtil::randFloat(-1, 1) * greatestStray;
    bool clockwise = RandUtil::rand0_1();

    auto* path = make<PointArray>(halfWaves * pointsPerHalf);
    for (int half = 0; half < halfWaves; ++half, clockwise = !clockwise) {
        // The centres lie two radii apart, at 250, 750 and 1250 for size 1, so the half ellipses
        // join end to end.
        const Vec2 center = Vec2::polar(axis, float((2 * half + 1) * radius));
        const PointArray* arc =
            QzMathUtil::createEllipsePoints(radius, 2 * radius, pointsPerHalf, center, axis, pi, clockwise);
        for (int i = half == 0 ? 0 : 1; i < arc->getCount(); ++i) // each begins where the last has ended
            path->append(arc->getPoint(i));
    }
    // The time grows with the size, which keeps the pace alike. Even the smallest path lasts 15 *
    // 2 * 0.8 = 24 seconds, so the ring is gone before it ends.
    return QzCardinalSplineBy::create(halfWaves * halfWaveSeconds * size, path, 0);
}

} // namespace

void EnemyEggBarrageCircleSPath::show(BaseEnemy* enemy, Function<void()> onComplete, float angle)
{
    auto* ring = current::mapParent()->add(make<EnemyEggBarrageCircleSPath>(enemy));
    ring->removeSelfWithDelay(lifeSeconds);
    ring->after(completeSeconds, "completeAction", onComplete);

    auto* center = ring->add(make<BaseNode>(), {.at = enemy->getShootPoint()});
    const int count = RandUtil::randInt(7, 10);
    // The radius grows with the count, so the gaps stay equal: 8 bullets on a radius of 80 stand
    // about 63 apart.
    BulletFollowAroundCenterNode::showRing(center, radiusPerBullet * float(count), count);
    center->run(snakeAlong(angle));
}
