/*
 * Lays out the whole swirl in advance as actions: the points of a spiral are worked out for each
 * arm, and each bullet gets a way out to its own point, a rest and a straight return to the arm's
 * first point. The bullets run these on their own, while the attack node on the enemy only waits
 * as long as the slowest one needs and then finishes.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BossDonutSwirl.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Service/Types/BulletId.h"
#include <array>

namespace {

constexpr int armCount = 6;
constexpr int bulletsPerArm = 12;
constexpr float secondsPerPoint = 2.f / bulletsPerArm;
constexpr float restSeconds = 0.5f;
constexpr float returnSpeed = 600;

using Arm = std::array<Vec2, bulletsPerArm>;

// It leaves the muzzle along the angle and bends to the left through three eighths of a turn, ever wider.
Arm createSwirlPoints(Vec2 start, float angle)
{
    const Vec2 center = start + Vec2::polar(angle + pi / 2, 400);
    Arm points;
    // Point 0 is the start itself, since going 400 back from the centre undoes the step that
    // placed it. The turn of 3 * pi / 44 is 135 degrees shared among 11 gaps, so it has to change
    // with `bulletsPerArm`.
    for (int i = 0; i < bulletsPerArm; ++i)
        points[i] = center + Vec2::polar(angle - pi / 2 + float(i) * 3 * pi / 44, float(400 + 30 * i));
    return points;
}

// Out along the arm to the bullet's own point, and there until the arm is complete.
Action unroll(BaseBullet* bullet, const Arm& arm, int last)
{
    Action way;
    for (int i = 1; i <= last; ++i) {
        way += call([bullet, heading = (arm[i] - arm[i - 1]).heading()] { bullet->setRotationWithAngle(heading); });
        // Legs get quicker outward, from 0.158 s for the first to 0.075 s for the eleventh; at `i`
        // = 20 the time would reach zero.
        way += moveTo(secondsPerPoint * (1 - 0.05f * float(i)), arm[i]);
    }
    return way += wait(float(bulletsPerArm - 1 - last) * secondsPerPoint + restSeconds);
}

} // namespace

void BossDonutSwirl::show(BaseEnemy* enemy, Function<void()> onComplete)
{
    auto* swirl = make<BossDonutSwirl>(enemy, onComplete);
    swirl->attachToEnemy();
    AudioSer::getInstance()->playEffect(CommonSoundFilename::DONUT_SWIRL_START_FILE);

    for (int a = 0; a < armCount; ++a) {
        const float angle = float(a) * 2 * pi / armCount;
        const Arm arm = createSwirlPoints(enemy->getGunMuzzleShootPointWithAngle(angle), angle);
        for (int i = 0; i < bulletsPerArm; ++i) {
            BaseBullet* bullet =
                current::battle()->getEnemyBarrageManager()->createBulletWithAngle(BulletId::donutIcing, arm[0], angle);
            // The outermost bullet is back last, after about 3.5 s: its return of some 1050 at 600
            // a second outweighs its earlier start.
            const bool leads = a == 0 && i == bulletsPerArm - 1; // it stands for the whole swirl
            Action life = unroll(bullet, arm, i);
            if (leads)
                life += call([] { AudioSer::getInstance()->playEffect(CommonSoundFilename::DONUT_SWIRL_END_FILE); });
            life +=
                {moveTo(arm[i].distance(arm[0]) / returnSpeed, arm[0]), call([bullet] { bullet->bulletDead(false); })};
            bullet->run(life, BaseBullet::motionTag);
            if (leads)
                swirl->runFuncActionWithDelay([swirl] { swirl->finish(); }, life.getDuration());
        }
    }
}
