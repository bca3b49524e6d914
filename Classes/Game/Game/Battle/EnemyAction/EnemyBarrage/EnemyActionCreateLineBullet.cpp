/*
 * Drops bullets at the enemy's current position at even times during its rush and shoots them all
 * off together afterwards. The sequence runs on the trail node, which holds only weak pointers to
 * the bullets, so those gone by the end are skipped.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyActionCreateLineBullet.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include <algorithm>
#include <cmath>

void EnemyActionCreateLineBullet::show(BaseEnemy* enemy, int bulletId, float angle, float length, float duration,
                                       float spacing)
{
    auto* trail = current::mapParent()->add(make<EnemyActionCreateLineBullet>(enemy));
    // A length of 500 with a spacing of 120 gives 4 gaps and so 5 drops, a quarter of `duration`
    // apart. The wait after the last drop puts the start one gap past the end of the rush.
    const int gaps = spacing > 0 ? std::max(int(std::lround(length / spacing)), 1) : 1;
    Action drops;
    for (int i = 0; i <= gaps; ++i)
        drops +=
            {call([=] { trail->drop(bulletId, angle + (i % 2 == 0 ? pi : -pi) / 2); }), wait(duration / float(gaps))};
    trail->run({drops, call([trail] { trail->lineBulletsStartMove(); }), leave()});
}

void EnemyActionCreateLineBullet::drop(int bulletId, float angle)
{
    if (enemy() && !enemy()->isHeld())
        m_bullets.push_back(current::battle()->getEnemyBarrageManager()->createBulletWithAngle(
            bulletId, enemy()->getPosition(), angle));
}

void EnemyActionCreateLineBullet::lineBulletsStartMove()
{
    for (BaseBullet* bullet : m_bullets)
        if (bullet && !bullet->isDead())
            current::battle()->getEnemyBarrageManager()->shootEnemyBullet(bullet, bullet->getAngle());
}
