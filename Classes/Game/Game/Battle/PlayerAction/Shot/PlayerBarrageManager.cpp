/*
 * Fires the mage's arrows in a timed loop and sends bullets that have hit on to other enemies.
 * Each turn of the loop finds a target, counts the shot, lays out its arrows as delayed calls and
 * then passes the count to the skills. The count also decides the sure crits and goes to the hit
 * functions, so it rises before the arrows are made. The speed factor outlives the loop, and a new
 * loop takes it over.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBarrageManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BarrageShootData.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeBulletManager.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Test/TestData.h"

namespace {

constexpr float missileDelay = 0.5f;
constexpr float parallelSpacing = 30;
constexpr float mainArrowScale = 1.5f;
constexpr float allInOneScale = 3;
constexpr float ejectionRange = 800;

PlayerBarrageConfig* arrows() { return current::player()->getPlayerBarrageConfig(); }

Vec2 rightOf(float angle, float distance) { return Vec2::polar(angle - pi / 2, distance); }

// The nearest that it has not hit. When there is none it forgets its oldest hits, but never the last.
BaseEnemy* findEjectionTarget(PlayerBullet* bullet)
{
    PlayerBulletEjectionInfo& hits = bullet->getEjectionInfo();
    const EnemyTargetFinder::Filter wasHit = [&hits](BaseEnemy* enemy) { return hits.hasEnemy(enemy); };
    // Each pass excludes the enemies still on the list. After hits on A, B and C with nobody else
    // within 800, the first search fails, A is dropped, and the second may return A. With only C
    // left the search ends in null.
    for (;; hits.popFrontHitEnemy()) {
        BaseEnemy* target = current::battle()->getEnemyTargetFinder()->getNearestEnemy(bullet->getPosition(), false,
                                                                                       wasHit, ejectionRange, false);
        if (target || hits.getHitEnemyCount() < 2)
            return target;
    }
}

} // namespace

PlayerBarrageManager::PlayerBarrageManager() : m_missiles(make<PlayerAttributeBulletManager>()) {}

PlayerAttributeBulletManager* PlayerBarrageManager::getPlayerAttributeBulletManager() const { return m_missiles; }

void PlayerBarrageManager::startAll()
{
    after(missileDelay, "startMissiles", [this] { m_missiles->startShoot(); });
    startShoot();
}

void PlayerBarrageManager::stopAll()
{
    // The missiles may still be waiting for their delay; without this they would start after the
    // stop.
    stopTimer("startMissiles");
    m_missiles->stopShoot();
    stopShoot();
}

void PlayerBarrageManager::startShoot()
{
    // Drops a loop that still runs, or two would fire side by side.
    stopShoot();
    // The interval is read once, so a change to it counts from the next start. With 0.8 seconds at
    // normal speed the shots come at 0.4, 1.2 and 2.0.
    const float half = arrows()->getShootInterval() / 2;
    m_stream =
        current::mage()->run(forever({wait(half), call({this, &PlayerBarrageManager::updateShoot}), wait(half)}));
    m_stream.setSpeed(m_speedFactor);
}

void PlayerBarrageManager::stopShoot() { m_stream.stop(); }

void PlayerBarrageManager::changeShootSpeed(float factor, float seconds)
{
    setShootSpeed(factor);
    // The timer of an earlier change must go, or it would end this one too soon.
    stopTimer("recoverShootSpeed");
    after(seconds, "recoverShootSpeed", [this] { setShootSpeed(1); });
}

void PlayerBarrageManager::setShootSpeed(float factor)
{
    m_speedFactor = factor;
    m_stream.setSpeed(factor);
    m_missiles->setShootSpeed(factor);
    // A factor of 2 gives 1.5 here, and 1 gives 1, so the recovery undoes this too.
    arrows()->setTempShootSpeed((factor + 1) / 2); // bullets and volleys gain half as much
}

void PlayerBarrageManager::updateShoot()
{
    const GameLayerBattle* battle = current::battle();
    const PlayerEntity* mage = current::mage();
    BaseEnemy* target = battle->getPlayerAimEnemy();
    if (!target || battle->getLiveEnemyies().empty() || mage->beingHurt() || TestData::s_disablePlayerBarrage)
        return;
    ++m_shotCount;
    if (roomValue(PDTypeBulletToRing) <= 0) // else the orbs have the arrows' strength; the shot still counts
        shootNormal(BattleHelper::computeEnemyTargetAngle(mage->getShootPoint(), arrows()->getMoveVelocity(), target));
    battle->getPlayerSkillManager()->shootAttackCountAction(m_shotCount);
}

// A shot is one or more volleys, a volley is a fan of lanes, and the middle lane may hold arrows side by side.
void PlayerBarrageManager::shootNormal(float angle)
{
    PlayerEntity* mage = current::mage();
    PlayerAnimController* body = mage->getPlayerAnimController();
    body->setCharacterState(CharacterState::attack);
    mage->setFlippedXWithAngle(angle);
    body->attackWithAngle(angle);
    AudioSer::getInstance()->playEffect(EffectType::magicArrow);

    // The muzzle is fixed here for the whole shot, so later volleys leave from the same point even
    // when the mage has moved.
    const Vec2 muzzle = mage->getShootPoint() + Vec2::polar(angle, body->getGunMuzzleDistance());
    const int lanes = arrows()->getScatterCount();
    Action shot;
    for (int volley = 0; volley < arrows()->getConShootCount(); ++volley) {
        for (int lane = 0; lane < lanes; ++lane) {
            // Lanes lie evenly about the aim. Three stand at -1, 0 and 1 scatter angles; four at
            // -1.5, -0.5, 0.5 and 1.5, so there the middle lane, number 2, is half a step off.
            const float heading = angle + (float(lane) - float(lanes - 1) / 2) * arrows()->getScatterAngle();
            const bool middle = lane == lanes / 2;
            const int abreast = middle ? arrows()->getForwardCount() : 1;
            for (int place = 0; place < abreast; ++place) {
                const float offset = (float(place) - float(abreast - 1) / 2) * parallelSpacing;
                const Vec2 point = muzzle + rightOf(heading, offset);
                const bool head = volley == 0;
                // At most one arrow of a shot is the main one. Of two abreast, at -15 and 15, it
                // is the second.
                const bool main = head && middle && place == abreast / 2;
                shot += call({this, [=, this] { createNormalBulletAndShoot(heading, point, main, head, offset); }});
            }
        }
        shot += wait(arrows()->getConShootDelay());
    }
    mage->run(shot);
}

void PlayerBarrageManager::createNormalBulletAndShoot(float angle, Vec2 point, bool main, bool head, float offset)
{
    auto* bullet = static_cast<PlayerBullet*>(
        createBaseBullet(point, BulletType::player, BulletId::magicArrow, runValue(PDTypeBulletIgnoreObstacle) != 0,
                         main ? arrows()->getMainBarrageHurt() : arrows()->getBarrageHurt()));
    const int sureCritInterval = int(roomValue(PDTypeSureCritInterval));
    // An interval of 4 gives a sure crit to the arrows made while the count is 4, 8 or 12. The
    // first test keeps the remainder from dividing by zero.
    bullet->set100PCrit(sureCritInterval >= 1 && m_shotCount % sureCritInterval == 0);
    bullet->setTotalHitEnemyTimes(arrows()->getEjectionCount());
    bullet->setMainBullet(main);
    bullet->setHeadBullet(head);
    bullet->setOffsetDistance(offset);
    bullet->setRepelType(main ? RepelType::normal : RepelType::none);
    // The closure keeps main as it was at the shot. A bounce clears the bullet's own flag, but
    // firedAsMain stays as it was.
    bullet->setOnHitEnemyFunc({this, [=, this](BaseEnemy* enemy) { onArrowHit(bullet, enemy, main); }});

    const BarrageStraightData flight(-1, current::mage());
    shootBullet(bullet, angle, arrows()->getMoveVelocity(), &flight, arrows()->getReboundCount());
    if (main)
        bullet->setScale(bullet->getScale() * (arrows()->getBarrageInOne() ? allInOneScale : mainArrowScale));
}

void PlayerBarrageManager::onArrowHit(PlayerBullet* bullet, BaseEnemy* enemy, bool firedAsMain) const
{
    GameData* room = current::roomData();
    for (const GameData::OnBulletHit& function : room->getOnBulletHitEnemyFuncs())
        function(bullet, enemy);
    if (firedAsMain)
        for (const GameData::OnEnemyHitCount& function : room->getOnMainBulletHitEnemyCountFuncs())
            function(enemy, m_shotCount);
}

bool PlayerBarrageManager::findNextTargetAndShootBullet(PlayerBullet* bullet)
{
    const BaseEnemy* target = findEjectionTarget(bullet);
    if (!target)
        return false;
    const Vec2 head = bullet->getPosition() + Vec2::polar(bullet->getAngle(), bullet->getLength() / 2);
    const Vec2 way = target->getBodyCenterPoint() - head;
    // An arrow that flew 30 to the right aims 30 to the right of the centre: a way of (300, 0)
    // becomes (300, -30).
    const float angle = (way + rightOf(way.heading(), bullet->getOffsetDistance())).heading(); // they stay abreast

    bullet->setHurtHp(arrows()->getEjectionHurt());
    bullet->setPosition(head);
    bullet->setMainBullet(false);
    shootBullet(bullet, angle, arrows()->getMoveVelocity(), nullptr, bullet->getCurrentReflectTimes());
    return true;
}
