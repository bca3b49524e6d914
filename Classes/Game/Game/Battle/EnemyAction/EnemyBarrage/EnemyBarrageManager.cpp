/*
 * Turns rows of the barrage table into flying bullets. An enemy's barrage is laid out as an action
 * on that enemy; each wave is aimed when its turn comes, its angle is remembered in
 * `m_lastAngles`, and it is spread into volleys, rays and rows. Barrages from a bare point skip
 * the schedule and fire a single wave. Both ways end in `createBulletWithAngle` and
 * `shootEnemyBullet`, which sets the speed and what happens at the end, and a splitting bullet
 * starts another barrage from there.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/BadRowLog.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BarrageShootData.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/EnemyBarrageConfig.h"
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <cmath>

// Where the bullets of a wave come from.
struct EnemyBarrageManager::Wave {
    Function<Vec2(float angle)> startPoint; // asked for each bullet as it is made
    // Weak, because delayed waves and volleys keep copies of this after the enemy may be gone.
    Weak<BaseEnemy> enemy;
    float extent = 1; // the size of an S-path
};

namespace {

constexpr float defaultWaveInterval = 0.1f;
constexpr float volleyInterval = 0.15f;
constexpr float sPathVolleyInterval = 0.35f;
constexpr float homingSeconds = 1.5f;
constexpr float homingTurnRate = 0.33f;
constexpr float splitterSpeedRatio = 0.8f;

struct AimInput {
    const EnemyBarrageConfig& barrage;
    Vec2 from;
    float callersAngle;
    const BaseEnemy* enemy; // null for a barrage from a bare point
};

// A lob must come down at the mage's feet.
float aimAtMage(const AimInput& aim)
{
    const bool lob = aim.barrage.getBulletConfig()->moveType == BulletMoveType::parabola;
    return ((lob ? current::mage()->getPosition() : current::mage()->getBodyCenterPoint()) - aim.from).heading();
}

float aimAsFacing(const AimInput& aim)
{
    if (aim.enemy)
        return aim.enemy->getTowardAngle();
    logBadRow("Barrage %d aims as its enemy faces, but is fired without one.", aim.barrage.barrageId);
    return aimAtMage(aim);
}

struct Aim {
    BarrageToward type;
    float (*angle)(const AimInput&);
};

// Every other type takes the caller's angle.
constexpr Aim aims[] = {
    {BarrageToward::fixedAngle, [](const AimInput& aim) { return toRadians(float(aim.barrage.towardAngle)); }},
    {BarrageToward::player, aimAtMage},
    {BarrageToward::facing, aimAsFacing},
};

// `lastWave` has no entry in `aims`, so a barrage from a bare point that uses it takes the
// caller's angle.
float getTowardAngle(const AimInput& input)
{
    const Aim* aim = std::ranges::find(aims, input.barrage.towardType, &Aim::type);
    return aim == std::end(aims) ? input.callersAngle : aim->angle(input);
}

// Later waves stray to the left, to the right and about the middle in turn.
float waveOffset(const EnemyBarrageConfig& barrage, int index)
{
    // Picked by the wave's index, so wave 1 takes the second pair. With a stable offset of 10 and
    // a random one of 20, wave 0 keeps the aim, wave 1 strays by 20 to 30 degrees, wave 2 by -20
    // to -10 and wave 3 by 0 to 20.
    static constexpr std::pair<float, float> strays[] = {{-0.5f, 0.5f}, {0.5f, 1}, {-1, -0.5f}};
    float degrees = index % 2 == 1 ? float(barrage.offsetStable) : 0;
    if (barrage.offsetRandom != 0 && index > 0)
        degrees += float(barrage.offsetRandom) * RandUtil::randFloat(strays[index % 3].first, strays[index % 3].second);
    return toRadians(degrees);
}

// A turning barrage goes once round, so its last wave lies on its first.
float waveTurn(const EnemyBarrageConfig& barrage, int index, int waves)
{
    if (barrage.barrageType != BarrageType::turning)
        return 0;
    // Five waves give steps of 90 degrees: 0, 90, 180, 270, 360. A `towardAngle` other than 0 is
    // the starting angle and also reverses the turn, so 30 gives 30, -60, -150 and so on.
    const float step = waves > 1 ? 2 * pi / float(waves - 1) : 0;
    return toRadians(float(barrage.towardAngle)) + float(index) * (barrage.towardAngle != 0 ? -step : step);
}

// A row that is returned has a bullet row and at least one fan; the code below relies on both
// without testing again.
const EnemyBarrageConfig* findBarrage(int id)
{
    const EnemyBarrageConfig* barrage = ResConfigSer::getInstance()->getEnemyBarrageConfig(id);
    if (!barrage)
        logBadRow("Barrage %d has no row.", id);
    else if (!barrage->getBulletConfig())
        logBadRow("Barrage %d fires bullet %d, which has no row.", id, barrage->bulletId);
    else if (barrage->scatters.empty())
        logBadRow("Barrage %d has no fan.", id);
    else
        return barrage;
    return nullptr;
}

// A speed-up shortens the half wave's time but leaves its shape alone: an extent of 2 gives 300,
// 450 and 2.4 s, and a ratio of 0.5 makes that 1.6 s. Negative ratios count as 0.
BarrageSPathData sPathOf(const BulletConfig& bullet, float extent)
{
    const int length = int(extent * 150);
    const float speedUp = NegativeArtifactSystem::getInstance()->getPlayerData()->getEnemyBulletSpeedUpRatio();
    return {bullet.moveFlag, length, int(float(length) * 1.5f), extent * 1.2f / (1 + std::max(speedUp, 0.f))};
}

} // namespace

void EnemyBarrageManager::shootBarrageForEnemy(BaseEnemy* enemy, float attackDelay, const EnemyLoopConfig* step)
{
    if (TestData::s_disableEnemyBarrage)
        return;
    const EnemyBarrageConfig* barrage = findBarrage(step->barrageId);
    if (!barrage)
        return;
    if (barrage->barrageType == BarrageType::turning && barrage->towardType != BarrageToward::callersAngle)
        logBadRow("Barrage %d turns, but its aim does not let it.", barrage->barrageId);
    if (barrage->towardType == BarrageToward::facing)
        enemy->setTowardToPlayer();

    // One extent is drawn for the whole barrage, so its S-paths match. The start point is a
    // function because the enemy may move between waves.
    const Wave wave = {
        .startPoint = {enemy,
                       [enemy, step](float angle) {
                           return step->barrageFlag ? enemy->getPosition()
                                                    : enemy->getGunMuzzleShootPointWithAngle(angle);
                       }},
        .enemy = enemy,
        .extent = RandUtil::randFloat(step->extentMin, step->extentMax),
    };
    int waves = barrage->waveCount;
    // Must come before the waves are laid out, since `waveTurn` divides the circle by the adjusted
    // count.
    BattleHelper::adjustBarrageNumber(barrage, waves);

    // The delays are clamped apart, so a negative `barrageDelay` can use up `attackDelay` but not
    // `startDelay`: with -0.5, 0.3 and 0.5 for these, 0.5 s remain.
    Action all = wait(std::max(barrage->startDelay, 0.f) + std::max(attackDelay + step->barrageDelay, 0.f));
    for (int index = 0; index < waves; ++index) {
        if (index > 0)
            all += wait(barrage->waveInterval > 0 ? barrage->waveInterval : defaultWaveInterval);
        all += call({this, [=, this] { shootWave(*barrage, index, waveTurn(*barrage, index, waves), wave); }});
    }
    enemy->runActionWithPauseTag(all, GameHelper::getEnemyActionSpeed(enemy));
}

void EnemyBarrageManager::shootWave(const EnemyBarrageConfig& barrage, int index, float turn, const Wave& wave)
{
    BaseEnemy* enemy = wave.enemy; // this runs on it
    const float angle = aimWave(barrage, index, turn, enemy);
    // Remembered for later waves, and for later barrages of this enemy that aim by `lastWave`.
    m_lastAngles[enemy] = angle;
    enemy->getEnemyAnimController()->attackWithAngle(angle);
    createShootBarrageAction(barrage, index, angle, wave);
}

// Waves that each have a fan of their own make one figure, so they all keep the aim of the first.
float EnemyBarrageManager::aimWave(const EnemyBarrageConfig& barrage, int index, float turn, BaseEnemy* enemy) const
{
    const AimInput aim = {barrage, enemy->getShootPoint(), turn, enemy};
    // A `lastWave` row looks the angle up even for its first wave, so it carries on from the
    // enemy's barrage before. A wave that takes the remembered angle gets no turn or offset of its
    // own.
    if (barrage.towardType != BarrageToward::lastWave && (index == 0 || barrage.scatters.size() == 1))
        return getTowardAngle(aim) + waveOffset(barrage, index);

    if (const auto last = m_lastAngles.find(enemy); last != m_lastAngles.end())
        return last->second;
    logBadRow("Barrage %d aims as the wave before it, but there was none.", barrage.barrageId);
    return aimAtMage(aim);
}

void EnemyBarrageManager::createDefaultBarrage(int barrageId, Vec2 point, BaseEnemy* enemy)
{
    shootFromPoint(barrageId, point, 0, enemy);
}

void EnemyBarrageManager::splitBullet(int barrageId, Vec2 point, float angle, BaseEnemy* enemy)
{
    AudioSer::getInstance()->playEffect(EffectType::bigBulletSplits);
    shootFromPoint(barrageId, point, angle, enemy);
}

// Fires wave 0 without the row's delays or wave count. The aim gets no enemy even when one is
// given; `enemy` only goes into the wave, for the data of straight bullets.
void EnemyBarrageManager::shootFromPoint(int barrageId, Vec2 point, float angle, BaseEnemy* enemy)
{
    if (const EnemyBarrageConfig* barrage = findBarrage(barrageId))
        createShootBarrageAction(*barrage, 0, getTowardAngle({*barrage, point, angle, nullptr}),
                                 {.startPoint = [point] { return point; }, .enemy = enemy});
}

void EnemyBarrageManager::createShootBarrageAction(const EnemyBarrageConfig& barrage, int index, float angle,
                                                   const Wave& wave)
{
    if (barrage.volleyCount <= 0)
        return;
    // A copy, because the adjustment below changes it and must not touch the table. Waves beyond
    // the last fan reuse it: with 3 fans, waves 2, 3 and 4 all take fan 2.
    BarrageScatter fan = barrage.scatters[std::min(std::size_t(index), barrage.scatters.size() - 1)];
    const bool fullCircle = std::abs(float(fan.bulletCount) * fan.angleStep - 2 * pi) <= 0.01f;
    // The fan is centred on the aim: 5 rays of 15 degrees run from +30 to -30. In a full circle
    // the extra half step puts a ray on the aim when the count is even: 12 rays of 30 degrees
    // start at +180, and ray 6 lies at 0.
    const float firstAngle = angle + float(fan.bulletCount - (fullCircle ? 0 : 1)) * fan.angleStep / 2;
    const BulletConfig* bullet = barrage.getBulletConfig();
    BattleHelper::adjustEnemyParaBulletScatter(bullet, fan.bulletCount, fan.angleStep);

    // `barrage` is held by reference until the last volley, so it must be a row that stays in its
    // table; the rest is copied.
    const auto volley = [=, this, &barrage] {
        for (int ray = 0; ray < fan.bulletCount; ++ray) {
            if (ray >= fan.gapFrom && ray <= fan.gapTo)
                continue;
            const float heading = firstAngle - float(ray) * fan.angleStep;
            for (int row = 0; row < barrage.rowCount; ++row) {
                // Rows fly side by side on one heading: 3 rows spaced by 20 lie at -20, 0 and 20
                // across it.
                const float aside = (float(row) - float(barrage.rowCount - 1) / 2) * float(barrage.rowSpacing);
                shootOneBullet(barrage, wave.startPoint(heading) + Vec2::polar(heading - pi / 2, aside), heading, wave);
            }
        }
    };
    const float interval = bullet->moveType == BulletMoveType::sPath ? sPathVolleyInterval : volleyInterval;
    // Run on the manager, not on the enemy, so a wave that has begun isn't paused with the enemy's
    // actions.
    run(repeat(barrage.volleyCount, {call(volley), wait(interval)}));
}

void EnemyBarrageManager::shootOneBullet(const EnemyBarrageConfig& barrage, Vec2 point, float angle, const Wave& wave)
{
    const auto shoot = [&](const BarrageShootData& data) {
        createBulletWithAngle(barrage.bulletId, point, angle, true, &data);
    };
    const BulletConfig& bullet = *barrage.getBulletConfig();
    if (bullet.moveType == BulletMoveType::straight && wave.enemy)
        shoot(BarrageStraightData(barrage.barrageId, wave.enemy.get()));
    else if (bullet.moveType == BulletMoveType::follow)
        shoot(BarrageFollowData(current::mage(), homingSeconds, homingTurnRate));
    else if (bullet.moveType == BulletMoveType::sPath)
        shoot(sPathOf(bullet, wave.extent));
    else
        createBulletWithAngle(barrage.bulletId, point, angle, true);
}

BaseBullet* EnemyBarrageManager::createBulletWithAngle(int bulletId, Vec2 point, float angle, bool shoot,
                                                       const BarrageShootData* data)
{
    // May change the bullet id, so it has to come before the config is looked up. Only shots with
    // motion data pass through it.
    if (data)
        BattleHelper::adjustEnemyBulletID(bulletId);
    const BulletConfig* config = BaseBullet::findConfig(bulletId);
    BaseBullet* bullet = createBaseBullet(point, BulletType::enemy, bulletId, config->ignoreObstacle, config->hurt);
    bullet->setRotationWithAngle(angle);
    if (shoot)
        shootEnemyBullet(bullet, angle, data);
    return bullet;
}

// The bullet keeps the functions that are made here, so they may use it.
void EnemyBarrageManager::shootEnemyBullet(BaseBullet* bullet, float angle, const BarrageShootData* data)
{
    const BulletConfig* config = bullet->getBulletConfig();
    // The position is read when the bullet bursts, not now.
    const Function<void()> burst = {this, [=, this] { splitBullet(config->splitBarrageId, bullet->getPosition(), 0); }};
    // Such a bullet is not sent flying from here: it waits, dies and bursts, and `shootBullet` is
    // not reached.
    if (config->splitType == BulletSplitType::inPlace) {
        bullet->run({wait(config->splitArgSeconds), call([=] {
                         bullet->bulletDead(false);
                         burst();
                     })},
                    GameEntity::stopOnDeadTag);
        return;
    }

    Function<void()> onEnd;
    // Splitting goes before the area blast, so a bullet with both set only splits.
    if (config->splitType == BulletSplitType::atEnd || config->splitType == BulletSplitType::airBurst)
        onEnd = burst;
    else if (config->hurtType == BulletHurtType::area)
        onEnd = [=] {
            current::battle()->checkHurtPlayer(bullet->getPosition(), config->blastRadius(), bullet->getHurtHp(), true);
        };

    float speed = GameHelper::getEnemyBulletVelocity(config->speedType);
    if (config->splitType != BulletSplitType::none)
        speed *= splitterSpeedRatio;
    BattleHelper::adjustEnemyBulletVelocity(speed, 1);

    // A wall shoots a bullet anew without its data, which these two motions can't do without.
    const bool needsData = config->moveType == BulletMoveType::follow || config->moveType == BulletMoveType::sPath;
    shootBullet(bullet, angle, speed, data, needsData ? 0 : config->reflectTimes, onEnd);
}
