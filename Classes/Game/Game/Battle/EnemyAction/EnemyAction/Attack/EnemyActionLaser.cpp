#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionLaser.h"
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Effect/ParTailEffect.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Entity/Player/PlayerMover.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/ContinuousSoundMgr.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr int beamHurt = 200;
constexpr float thinWidth = 20;
constexpr float thickWidth = 35;
constexpr float beamOverhang = 100;
constexpr float twinSpread = pi / 6; // to each side
constexpr float sweepDelay = 0.2f;
constexpr float longLaser = 1500; // from here on it is taken to end at a wall
constexpr float cracksFadeWithin = 10;

Vec2 findBeamEnd(Vec2 start, float angle, float maxLength)
{
    const Vec2 from = GameHelper::convertMapPointToWorldPoint(start);
    const Vec2 wall =
        GameHelper::convertWorldPointToMapPoint(CreateBulletPath::create(from, from, angle, 0, true).points.front());
    return start.distance(wall) > maxLength ? start + Vec2::polar(angle, maxLength) : wall;
}

// The warning where a beam will begin. It lights up in the second half of its time, and then lets the beam go. An enemy
// that is caught or killed before takes both back.
class EnemyLaserHintLine : public EnemyActionBase {
public:
    EnemyLaserHintLine(BaseEnemy* enemy, float seconds, float angle, float maxLength, Function<void()> fire)
        : EnemyActionBase(enemy)
    {
        auto* line = add(make<HintLine>(HintLine::AIM));
        line->setLineInfo(enemy->getShootPoint(), findBeamEnd(enemy->getShootPoint(), angle, maxLength));
        line->runFuncActionWithDelay([line] { line->runLightAction(); }, seconds / 2);
        run({wait(seconds), call(std::move(fire)), leave()});
    }

private:
    void pauseAction() override
    {
        if (!enemy()->isDead()) // a dead one is paused for good, and has its last beams to fire
            removeSelf();
    }
    void onEnemyWillDead() override { removeSelf(); }
};

// A single beam that stands still keeps the aim from before the wind-up; one that sweeps meets the mage halfway.
// Two or more leave him in a gap.
std::vector<float> layOutBeams(int count, float firstAim, float aim, float sweep)
{
    if (count == 1)
        return {sweep == 0 ? firstAim : aim - sweep / 2};
    if (count == 2)
        return {aim - twinSpread, aim + twinSpread};
    std::vector<float> angles;
    for (int i = 0; i < count; ++i)
        angles.push_back(aim + (float(i) + 0.5f) * 2 * pi / float(count));
    return angles;
}

void startBeam(BaseEnemy* enemy, const EnemyActionLaser::Shot& shot, float sweep)
{
    if (enemy->isHeld()) // caught in this very frame, of which the warning has yet to hear
        return;
    auto* laser = make<EnemyActionLaser>(enemy, shot);
    laser->setTargetEnemyAsParent();
    laser->moveWithAngle(sweep);
}

void shootVolley(BaseEnemy* enemy, const EnemyLoopConfig& config, float duration, float firstAim)
{
    const float sweep = current::mage()->getPlayerMover()->getClockWise() ? -config.laserAngle : config.laserAngle;
    float warning = std::max(config.laserTime, 0.f);
    BattleHelper::adjustEnemyLoopFrequence(warning, 1);

    bool first = true;
    for (const float angle :
         layOutBeams(config.laserValue2, firstAim, GameHelper::getEnemyToPlayerAngle(enemy, true), sweep)) {
        const EnemyActionLaser::Shot shot = {EnemyLaserType(config.laserValue1), duration - warning, angle,
                                             config.laserValue4, std::exchange(first, false)};
        const Function<void()> fire = {enemy, [=] { startBeam(enemy, shot, sweep); }};
        if (warning > 0)
            current::mapParent()->add(make<EnemyLaserHintLine>(enemy, warning, angle, shot.maxLength, fire),
                                      {.z = mapZ::hintLines});
        else
            fire();
    }
}

} // namespace

void EnemyActionShootLaser::show(BaseEnemy* enemy, const EnemyLoopConfig& config, float duration, float delay)
{
    const float firstAim = GameHelper::getEnemyToPlayerAngle(enemy, true);
    enemy->runFuncActionWithDeadTag(delay, [=, &config] { shootVolley(enemy, config, duration, firstAim); });
}

// The node's own rotation is the beam's angle, so that an action can sweep it.
EnemyActionLaser::EnemyActionLaser(BaseEnemy* enemy, const Shot& shot)
    : EnemyActionBase(enemy), m_shot(shot),
      m_start(shot.fromGunMuzzle ? enemy->getGunMuzzleShootPointWithAngle(shot.angle) : enemy->getShootPoint()),
      m_startedDead(enemy->isDead())
{
    MapParent* map = current::mapParent();
    const float width = shot.type == EnemyLaserType::thin ? thinWidth : thickWidth;
    auto* beam = map->add(make<LaserBase>("enemy_laser.png", "enemy_laser_head.png", width, beamOverhang),
                          {.at = m_start, .z = mapZ::enemyBeams});
    beam->createPhysicsWeapon(EnemyWeapon::create(beamHurt));
    m_beam = beam;
    m_cracks = map->add(make<BaseNode>(), {.z = mapZ::stains});
    m_smokeSource = map->addSpecEffectChild(GameEntity::create());
    setRotation(-toDegrees(shot.angle));
    updatePosition();
    createLaserRemain();

    const auto makePuff = [] { return CacheFactory::getInstance()->createMist(SkillAttribute::fire); };
    auto* smoke = make<ParTailEffect>(m_smokeSource.get(), makePuff, 0.05f, 0.5f, Vec2(0.7f, 0.7f));
    smoke->look.tailColor = {50, 50, 50};
    smoke->look.offset = {10, 10};
    smoke->show();

    after(std::max(shot.lifeTime, 0.f), "laserComplete", [this] { laserComplete(); });
    if (shot.playSound)
        ContinuousSoundMgr::playAudio(CommonSoundFilename::ENEMY_LASER, shot.lifeTime, this,
                                      enemy->getEnemyConfig()->isBoss() ? 1 : 0.1f);
}

void EnemyActionLaser::moveWithAngle(float sweep)
{
    if (sweep == 0)
        return;
    run({wait(sweepDelay), rotateBy(std::max(m_shot.lifeTime - sweepDelay, 0.f), -toDegrees(sweep))});
    startUpdates();
    keepScorching();
}

void EnemyActionLaser::update(float) { updatePosition(); }

void EnemyActionLaser::updatePosition()
{
    const float angle = -toRadians(getRotation());
    const float length = m_start.distance(findBeamEnd(m_start, angle, m_shot.maxLength));
    if (LaserBase* beam = m_beam)
        beam->setLengthAndAngle(length, angle);

    // Cracks lie along the wall, or across a beam that ends in the open.
    m_crackPoint = m_start + Vec2::polar(angle, length - 5);
    if (m_shot.maxLength > longLaser)
        m_crackRotation = GameHelper::isWallPointInHorSide(m_crackPoint) ? 90 : 0;
    else
        m_crackRotation = rotationForHeading(angle);
    if (GameEntity* source = m_smokeSource)
        source->setPosition(m_crackPoint);
}

void EnemyActionLaser::createLaserRemain()
{
    BaseNode* cracks = m_cracks;
    if (!cracks)
        return;
    auto* crack = cracks->add(make<Sprite>("ground_crack_small.png"),
                              {.at = m_crackPoint, .rotation = m_crackRotation + RandUtil::randFloat(-30, 30)});
    const float scale = RandUtil::randFloat(0.25f, 0.4f);
    crack->setScale(3 * scale, scale);
    crack->run({wait(RandUtil::randFloat(3, 3.5f)), fadeOut(0.25f), leave()});
}

void EnemyActionLaser::keepScorching()
{
    after(RandUtil::randFloat(0.04f, 0.06f), "scorch", [this] {
        createLaserRemain();
        keepScorching();
    });
}

// A dead enemy is paused for good, and its last beams must burn all the same.
void EnemyActionLaser::pauseAction()
{
    if (!m_startedDead)
        laserComplete();
}

void EnemyActionLaser::laserComplete()
{
    if (LaserBase* beam = std::exchange(m_beam, {})) {
        beam->getPhysicsWeapon()->setPhysicsEnable(false); // what only fades no longer burns
        beam->runDisappearAction();
    }
    if (BaseNode* cracks = std::exchange(m_cracks, {}))
        cracks->removeSelfWithDelay(cracksFadeWithin);
    if (GameEntity* source = std::exchange(m_smokeSource, {}))
        source->setDead(true);
    removeSelf();
}
