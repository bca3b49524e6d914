/*
 * Runs a room's physics step and turns the touches it reports into reflections, hits and damage.
 * The contact listener only fills a list while the step runs; manualUpdate then looks up each new
 * touch in contactRules, where a rule may act at once, queue an effect, or both. Queued effects
 * run after the whole list is done and skip nodes that have gone in the meantime. Ended touches
 * matter only for thorns, where they stop the repeated hurt that the beginning started.
 */
#include "Classes/Game/Game/Helper/Physics/PhysicsController.h"
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Battle/Helper/PlayerBulletContactEnemy.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerAbsorb.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerConHurtManager.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Game/Helper/Physics/PhysicsHelper.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Loop.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"
#include <algorithm>

namespace {

using Touch = PhysicsController::Touch;
using Kind = PhysicsKind;

constexpr int thornHurt = 100;
constexpr float thornInterval = 1;
constexpr float enemyWeaponDelay = 2 * frameInterval;

// Bullets and characters carry their bodies on a child; weapons, thorns and the absorbing hole on themselves.
template <class T>
T* carrierOf(const Node* body)
{
    // The cast is unchecked. Only the tags matched in contactRules vouch for the class, so a new
    // rule must pair its kinds with handlers that expect exactly those carriers.
    return static_cast<T*>(body->getParent());
}

template <class T>
T* as(Node* node)
{
    return static_cast<T*>(node);
}

// A node can be held by a Touch and yet have left the scene or lost its body, so both are asked.
bool isThere(const Node* node) { return node->isInScene() && node->getBody(); }

bool canTouch(const Node* node) { return isThere(node) && node->getBody()->isEnabled(); }

void hurtMage(int hurt)
{
    if (GameLayerBattle* battle = current::battle())
        battle->hurtPlayer(hurt);
}

bool reflectOrEndAtWall(const Touch& touch)
{
    auto* bullet = carrierOf<BaseBullet>(touch.other);
    if (!bullet->getContactWallTest())
        return false;
    // Where two boxes meet it touches both at once. The second must not turn it back into them, nor end it.
    const bool justReflected = Vec2::polar(bullet->getAngle()).dot(touch.normal) > 0 && bullet->getReflected();
    // A positive dot product means that the bullet already flies away from this face. With a
    // normal of (1, 0), a bullet just turned to angle 0 gives 1 and is left alone.
    if (justReflected)
        return false;
    // True lets endBulletAtWall follow. A bullet with 2 reflections left is shot again with 1,
    // then with 0, and ends at the wall after that.
    if (bullet->getCurrentReflectTimes() < 1)
        return true;
    // The same bullet is sent off again instead of a new one, with its speed kept and one
    // reflection fewer.
    BarrageManager::shootBullet(bullet, PhysicsHelper::getReflectAngle(bullet->getAngle(), touch.normal),
                                bullet->getMoveVelocity(), nullptr, bullet->getCurrentReflectTimes() - 1);
    // Needed by the justReflected test when a second box reports its touch in the same frame.
    bullet->setReflected(true);
    return false;
}

bool reflectOrEndAtObstacle(const Touch& touch)
{
    // A bullet that ignores obstacles neither bounces nor ends here, but outer walls still stop it
    // through their own rule.
    return !carrierOf<BaseBullet>(touch.other)->getIgnoreObstacle() && reflectOrEndAtWall(touch);
}

void endBulletAtWall(const Touch& touch)
{
    auto* bullet = carrierOf<BaseBullet>(touch.other);
    bullet->bulletDead(bullet->getBulletConfig()->blastOnContactCharacter);
}

void onPlayerBulletContactEnemy(const Touch& touch)
{
    // One bullet can touch several enemies in a frame. The effects run one after another, so once
    // a hit has ended it, the remaining ones are dropped.
    if (auto* bullet = carrierOf<PlayerBullet>(touch.other); !bullet->isDead())
        PlayerBulletContactEnemy::deal(bullet, carrierOf<BaseEnemy>(touch.self));
}

void onPlayerWeaponContactEnemy(const Touch& touch)
{
    auto* weapon = as<PlayerWeapon>(touch.other);
    auto* enemy = carrierOf<BaseEnemy>(touch.self);
    if (weapon->isDead())
        return;
    // Either the direction from the weapon to the enemy or the weapon's own angle. A weapon at (0,
    // 0) and an enemy at (0, 50) give pi / 2 in the first case.
    const float angle = weapon->getHurtAngleFromCenter()
                            ? (enemy->getWorldPosition() - weapon->getWorldPosition()).heading()
                            : weapon->getAngle();
    // The weapon is still read below after its end; the Touch holds it, so the pointer stays
    // valid.
    if (weapon->getDeadOnHitEnemy())
        weapon->weaponDead();

    HurtEnemyInfo hit = {
        .hurt = weapon->getHurt(), .repelType = weapon->getRepelType(), .onHitEnemy = weapon->getOnHitEnemyFunc()};
    // The first test keeps a chance of 0 from ever being critical, since a roll of exactly 0 would
    // pass the second.
    if (weapon->getCritChance() > 0 && RandUtil::randFloat(0, 1) <= weapon->getCritChance()) {
        hit.hurtType = HurtEnemyType::critical;
        // The fraction is cut off: 15 times 1.5 gives 22.
        hit.hurt = int(float(hit.hurt) * weapon->getCritTime());
    }
    HurtEnemy::hurtEnemyWithAngle(enemy, hit, angle);
}

// A bullet that can't hurt him, or that he dodges, flies on.
void onEnemyBulletContactPlayer(const Touch& touch)
{
    auto* bullet = carrierOf<BaseBullet>(touch.self);
    // An effect earlier in this frame, such as a shield's, may already have ended the bullet.
    if (bullet->isDead() || !canHurtPlayer())
        return;
    // A negative value counts as 0, so it cannot lower the plain dodge rate.
    const float whenWounded = std::max(0.f, roomValue(PDTypeLowHPDodgeRate)) * GameHelper::getPlayerRemindHPRate();
    // The two rates add up to one chance: 0.1 and 0.05 dodge about 15 of 100 bullets. A sum of 0
    // never dodges.
    if (RandUtil::randFloat(0, 1) < roomValue(PDTypeDodgeRate) + whenWounded)
        return GameEffectHelper::showPlayerDodgeBulletHint();
    hurtMage(bullet->getHurtHp());
    bullet->bulletDead(true);
}

bool absorbEnemyBullet(const Touch& touch)
{
    as<PlayerAbsorbBulletNode>(touch.other)->absorbBullet(carrierOf<BaseBullet>(touch.self));
    // The absorbing is done already, and the rule has no effect to queue.
    return false;
}

void burstEnemyBullet(const Touch& touch) { carrierOf<BaseBullet>(touch.self)->bulletDead(true); }

void onEnemyWeaponContactPlayer(const Touch& touch)
{
    // The hurt is copied into the action now, so the weapon need not exist when it runs. Whether
    // he can be hurt is tested at the contact, while hurtMage looks up the battle only when the
    // delay is over.
    if (GameLayerBattle* battle = current::battle(); battle && canHurtPlayer())
        battle->getEffectActionExecutor()->runFuncActionWithDelay(
            [hurt = as<EnemyWeapon>(touch.self)->getHurt()] { hurtMage(hurt); }, enemyWeaponDelay);
}

// One that rises under him stabs once.
bool stabOrStartThorn(const Touch& touch)
{
    const ObstacleType type = as<BaseObstacle>(touch.self)->getObstacleType();
    if (type == ObstacleType::dynamicThorn)
        hurtMage(thornHurt);
    // Only the lasting kind goes on to startThornHurt; a dynamic one has done its hurt above, and
    // other types do nothing.
    return type == ObstacleType::thorn;
}

void startThornHurt(const Touch& touch)
{
    // The thorn's node is the key under which the hurt is kept; dealWithContactSeparate passes the
    // same node to end it.
    carrierOf<PlayerEntity>(touch.other)
        ->getPlayerConHurtManager()
        ->addContinusHurt(
            touch.self, [] { hurtMage(thornHurt); }, thornInterval);
}

// What a body of the first kind does when it comes to touch one of the others.
constexpr struct {
    int self;
    // A mask of kinds, whereas self is compared as one whole tag.
    int others;
    bool (*atOnce)(const Touch&); // answers whether the effect is to follow; without one it does
    // May be null only where atOnce never answers true, as with the absorbing hole; otherwise a
    // null function would be queued and called.
    void (*effect)(const Touch&); // once all touches of the frame are sorted out
} contactRules[] = {
    {Kind::outerWall, Kind::enemyBullet | Kind::playerBullet, reflectOrEndAtWall, endBulletAtWall},
    {Kind::bulletBlocker, Kind::enemyBullet | Kind::playerBullet, reflectOrEndAtObstacle, endBulletAtWall},
    {Kind::enemyBody, Kind::playerBullet, nullptr, onPlayerBulletContactEnemy},
    {Kind::enemyBody, Kind::playerWeapon, nullptr, onPlayerWeaponContactEnemy},
    {Kind::enemyBullet, Kind::playerBody, nullptr, onEnemyBulletContactPlayer},
    {Kind::enemyBullet, Kind::absorbHole, absorbEnemyBullet, nullptr},
    {Kind::enemyBullet, Kind::bulletClearer | Kind::playerShield | Kind::bomb, nullptr, burstEnemyBullet},
    {Kind::enemyWeapon, Kind::playerBody, nullptr, onEnemyWeaponContactPlayer},
    {Kind::thorn, Kind::playerFoot, stabOrStartThorn, startThornHurt},
};

} // namespace

PhysicsController::PhysicsController()
{
    const auto note = [this](const PhysicsContact& contact, bool begins) {
        m_contacts.push_back(
            {contact.getShapeA()->getNode(), contact.getShapeB()->getNode(), begins, contact.getNormal()});
        return true;
    };
    listenToContacts({
        .begin = [note](PhysicsContact& contact) { return note(contact, true); },
        .separate = [note](PhysicsContact& contact) { note(contact, false); },
    });
}

void PhysicsController::manualUpdate(float dt)
{
    const Strong<Node> held = this; // a touch may end the run, and with it the room
    m_contacts.clear();
    stage::scene()->getPhysics().step(dt);

    // Handlers called from this loop must not step the physics: new notes could move the vector's
    // elements and leave this reference dangling.
    for (Touch& touch : m_contacts) {
        // The physics may name the two bodies in either order, while a rule fixes who is self.
        // Each touch is therefore tried both ways, and the second swap restores it.
        for (int order = 0; order < 2; ++order) {
            touch.begins ? dealWithContactBegin(touch) : dealWithContactSeparate(touch);
            std::swap(touch.self, touch.other);
        }
    }
    // Asks less than canTouch: a body that was merely disabled since the touch was sorted out
    // still gets its effect.
    for (const auto& [apply, touch] : m_effects)
        if (isThere(touch.self) && isThere(touch.other))
            apply(touch);

    // Now rather than in the next frame: the pools take for free only what nobody holds.
    m_contacts.clear();
    m_effects.clear();
}

void PhysicsController::dealWithContactBegin(const Touch& touch)
{
    // Asked for each touch anew, because an earlier one in the list may have removed a node or
    // disabled its body.
    if (TestData::s_disableContacts || !canTouch(touch.self) || !canTouch(touch.other))
        return;
    for (const auto& rule : contactRules) {
        if (rule.self != touch.self->getBody()->getTag() || !(rule.others & touch.other->getBody()->getTag()))
            continue;
        if (!rule.atOnce || rule.atOnce(touch))
            m_effects.push_back({rule.effect, touch});
        // The first matching rule is the only one used, so the order of the table matters if two
        // ever cover the same pair.
        return;
    }
}

void PhysicsController::dealWithContactSeparate(const Touch& touch)
{
    // The thorn needs only its body, not a place in the scene, and neither body must be enabled.
    // Contacts being switched off does not matter either, so a hurt once begun can still end.
    if (isThere(touch.self) && touch.other->getBody() && touch.self->getBody()->getTag() == Kind::playerFoot &&
        touch.other->getBody()->getTag() == Kind::thorn)
        carrierOf<PlayerEntity>(touch.self)->getPlayerConHurtManager()->removeContinusHurtIfNeed(touch.other);
}

bool canHurtPlayer()
{
    const PlayerEntity* mage = current::mage();
    return mage && !mage->isInvincible() && !mage->isDead();
}
