/*
 * Draws a fan of straight warnings from the clock and, a second later, strings fifteen beads along
 * each, which then bunch into knots and drift back. `show` puts an attack node on the enemy for
 * the completion callback and calls `createBulletLine` for each line. The beads are driven by
 * their own actions under a holder in the map, so a line needs nothing from the attack node once
 * it is made.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BossClockCobweb.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Util/GLShapeDrawer.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr int beadsPerLine = 15;
constexpr int beadsPerKnot = 3;
constexpr float beadSpacing = 100;
constexpr float webSpread = pi / 3;
constexpr float warningSeconds = 1;
constexpr float knotSeconds = 0.25f;
constexpr float driftSpeed = 50;
constexpr float completeSeconds = 0.5f; // the clock goes on while its web stands

// The beads hang on a holder, which drifts back toward the clock once they are strung.
void createBulletLine(const BaseEnemy* enemy, float angle)
{
    const Vec2 step = Vec2::polar(angle, beadSpacing);
    const Vec2 start = enemy->getGunMuzzleShootPointWithAngle(angle) + step;
    const auto placeOf = [=](int bead) { return start + step * float(bead); };

    MapParent* map = current::mapParent();
    Sprite* warning = GLShapeDrawer::drawLine(start, placeOf(beadsPerLine - 1), {255, 0, 0}, 50, 20);
    map->add(warning, {.z = mapZ::floorMarks})->run({wait(warningSeconds), leave()});

    auto* holder = map->add(make<BaseNode>(), {.z = mapZ::cobweb});
    const auto drift = [=] { holder->run(forever(moveBy(1, Vec2::polar(angle + pi, driftSpeed)))); };
    for (int i = 0; i < beadsPerLine; ++i) {
        BaseBullet* bead =
            current::battle()->getEnemyBarrageManager()->createBulletWithAngle(BulletId::clockBead, start, angle);
        KprCommon::changeParent(bead, holder);
        bead->setVisible(i == 0);

        // Integer division finds the middle bead of each group of three: beads 3, 4 and 5 give 1 *
        // 3 + 1 = 4, so 3 and 5 slide onto 4 and vanish there. The knots left standing are 300
        // apart.
        const int knot = i / beadsPerKnot * beadsPerKnot + 1;
        const Action disarm = call([bead] { bead->setPhysicsEnable(false); });
        const Action life = {
            wait(warningSeconds),
            appear(),
            moveTo(0.5f, placeOf(i)),
            i == 0 ? call(drift) : Action(),
            wait(1),
            i == knot ? wait(knotSeconds) : Action{moveTo(knotSeconds, placeOf(knot)), disarm, vanish()},
            wait(2),
            disarm,
            fadeOut(0.2f),
            call([bead] { bead->bulletDead(false); }),
        };
        bead->run(life, BaseBullet::motionTag);
        // Sliding and waiting both take `knotSeconds`, so bead 0 lives as long as the others and
        // can time the holder's removal.
        if (i == 0)
            holder->removeSelfWithDelay(life.getDuration() + 0.1f);
    }
}

} // namespace

void BossClockCobweb::show(BaseEnemy* enemy, int lineCount, Function<void()> onComplete)
{
    auto* web = make<BossClockCobweb>(enemy, onComplete);
    web->attachToEnemy();
    web->runFuncActionWithDelay([web] { web->finish(); }, completeSeconds);

    const float first = GameHelper::getWideEnemyAttackAngle(enemy) - webSpread / 2;
    const float step = lineCount > 1 ? webSpread / float(lineCount - 1) : 0;
    for (int line = 0; line < lineCount; ++line) {
        // With four or more lines the inner ones stray by up to a quarter of a step, so neighbours
        // stay at least half a step apart, while the outer two keep the web's full width. Five
        // lines lie 15 degrees apart and stray by 3.75 at most.
        const bool strays = lineCount >= 4 && line > 0 && line < lineCount - 1;
        createBulletLine(enemy, first + step * (float(line) + (strays ? RandUtil::randFloat(-0.25f, 0.25f) : 0)));
    }
}
