/*
 * Flies a spinning ring of bullets at the mage: the bullets follow a centre node, and a homing
 * node steers that centre for `info.time` seconds. The centre is a child of the attack node, which
 * must therefore stay until the ring's last bullet is gone.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BossDonutFollowRotateCircle.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BulletFollowAroundCenterNode.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"

namespace {

constexpr float ringSpeed = 400;
constexpr float ringTurnRate = 0.5f;

} // namespace

void BossDonutFollowRotateCircle::show(BaseEnemy* enemy, const BDCircleInfo& info, Function<void()> onComplete,
                                       float startAngle)
{
    auto* ring = current::mapParent()->add(make<BossDonutFollowRotateCircle>(enemy, onComplete));
    auto* center = ring->add(make<BaseNode>(), {.at = enemy->getShootPoint()});

    float speed = ringSpeed;
    BattleHelper::adjustEnemyBulletVelocity(speed, 0.3f);
    auto* homing = center->add(make<FollowActionNode>(
        center, [] { return current::mage()->getBodyCenterPoint(); }, speed, ringTurnRate, info.time,
        [ring] { return !ring->enemy() || ring->enemy()->isDead(); }));
    if (startAngle >= 0)
        homing->setStartAngle(startAngle);

    BulletFollowAroundCenterNode::showRing(center, info.radius, info.bulletCount, {ring, [ring] { ring->finish(); }});
    // `complete` comes when the homing time is up, `finish` only from the callback above. Ending
    // the node here would take the centre away, and the remaining bullets with it.
    ring->runFuncActionWithDelay([ring] { ring->complete(); }, info.time);
}
