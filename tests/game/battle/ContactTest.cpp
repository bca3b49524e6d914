/*
 * Checks what happens when bodies touch in a battle: bullets, weapons, beams, bombs and thorns
 * against the mage and enemies, and also rays and point queries against obstacles. Arena enters a
 * room in which fire is held, and its put functions place things that stand still, so a test
 * decides which bodies meet. A touch takes effect when frames run, so results are read after
 * frames or wait. Two things carry over within a test: hurtTaken is a running total, and a hit
 * raises a shield that has to run out before the next hit can count.
 */
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerAbsorb.h"
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/CacheSpriteManager.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Physics/PhysicsHelper.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Main/AppRoot.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

namespace {

// The settings have to come before enter, which builds the room from the layout. A test that
// enters again gets a new room but keeps the same stage.
struct Arena : BattleStage {
    explicit Arena(TestRoom layout = {})
    {
        layout.index = 0; // in later rooms everything hurts more
        holdFire();
        makeMageTough();
        enter(layout);
    }

    // These stand still where they are put.
    static BaseBullet* putEnemyBullet(Vec2 point, int hurt = 100)
    {
        return BarrageManager::createBaseBullet(point, BulletType::enemy, 3, false, hurt);
    }
    static PlayerBullet* putMageBullet(Vec2 point, int hurt)
    {
        // static_cast does not check at run time, so this relies on BulletType::player making a
        // PlayerBullet.
        return static_cast<PlayerBullet*>(
            BarrageManager::createBaseBullet(point, BulletType::player, 1002, false, hurt));
    }
    // Works for a weapon class with a static create that takes the hurt. The returned pointer does
    // not keep the weapon alive, so it must not be used once the weapon has left the map.
    template <class Weapon>
    static Weapon* putWeapon(Vec2 point, int hurt)
    {
        Weapon* weapon = current::mapParent()->add(Weapon::create(hurt), {.at = point});
        weapon->tiePhysicsCircle(30);
        return weapon;
    }

    Vec2 heart() const { return mage()->getBodyCenterPoint(); }
    // A failed ASSERT leaves this function but not the test that called it, which then goes on
    // with the shield still up.
    void waitOutShield()
    {
        ASSERT_TRUE(until([&] { return !mage()->isInvincible(); }, 2));
    }
};

} // namespace

TEST(Contacts, OneBulletOfAVolleyHurtsAndTheShieldBurstsTheRest)
{
    // Two bullets lie on the mage, one 90 away within reach of the shield but not of his body, and
    // one 200 away beyond both.
    Arena test;
    const BaseBullet* volley[] = {test.putEnemyBullet(test.heart(), 100), test.putEnemyBullet(test.heart(), 30),
                                  test.putEnemyBullet(test.heart() + Vec2(90, 0), 30)};
    const BaseBullet* far = test.putEnemyBullet(test.heart() + Vec2(200, 0));
    test.frames(1);
    // Both bullets at the heart touch in the same frame, yet the first one's 100 is all he loses.
    // The second is not used up by that; the shield bursts it a frame later.
    EXPECT_EQ(test.hurtTaken(), 100);
    EXPECT_TRUE(volley[0]->isDead() && !volley[1]->isDead());
    test.frames(1);
    EXPECT_TRUE(volley[1]->isDead() && volley[2]->isDead());

    test.wait(1.1f);
    EXPECT_TRUE(test.mage()->isInvincible()) << "also while the shield fades";
    test.wait(0.2f);
    test.putEnemyBullet(test.heart(), 7);
    test.frames(1);
    // The new 7 comes on top of the 100, which shows that the shield has ended and that the other
    // bullets of the volley added nothing.
    EXPECT_EQ(test.hurtTaken(), 107);
    EXPECT_FALSE(far->isDead());
}

TEST(Contacts, TheShieldLastsFromItsLastRaisingAndSoundsAsThatDid)
{
    Arena test;
    test.mage()->turnInvincible(1, false);
    // After 1.1 seconds the first shield has run its one second and is fading. Raising it now must
    // stop that fade, or the old ending would take the new shield away.
    test.wait(1.1f);
    test.mage()->turnInvincible(2, true); // in the fade
    test.wait(2.1f);
    EXPECT_TRUE(test.mage()->isInvincible());
    test.waitOutShield();
    // The first raising was silent and its fade was cut short, so the one sound belongs to the
    // second shield.
    EXPECT_EQ(test.countSounds("无敌护罩消失.mp3"), 1);

    test.mage()->turnInvincible(5, true);
    // The later call replaces the 5 seconds instead of keeping the longer time; otherwise
    // waitOutShield would give up after its 2 seconds.
    test.mage()->turnInvincible(0.5f, false);
    test.waitOutShield();
    EXPECT_EQ(test.countSounds("无敌护罩出现.mp3"), 2);
    // The two calls with true sounded on appearing. The last raising was silent, so its end is too
    // and the count stays at 1.
    EXPECT_EQ(test.countSounds("无敌护罩消失.mp3"), 1);
}

TEST(Contacts, ADodgedBulletFliesOnAndWoundsMakeDodgingEasier)
{
    Arena test;
    PlayerDataRe* values = PlayerDataRe::getInstance();
    values->setProgressPDTypeValue(PDTypeLowHPDodgeRate, 2.1f);
    // At full health the rate for low health gives no dodge, so this bullet is sure to hit. The
    // health it takes is what lets the next one be dodged.
    test.putEnemyBullet(test.heart(), 500000);
    test.frames(1);
    EXPECT_EQ(test.hurtTaken(), 500000);
    test.waitOutShield();

    BaseBullet* dodged = test.putEnemyBullet(test.heart(), 1);
    test.frames(1);
    // With the rate at 0 a second try would hit for certain, so the bullet surviving these frames
    // shows that one dodge covers the whole touch.
    values->setProgressPDTypeValue(PDTypeLowHPDodgeRate, 0);
    test.frames(5);
    EXPECT_FALSE(dodged->isDead()) << "lying on him is no new touch";
    // The touch has to end before a new one can start, so a frame must run while the bullet is
    // away.
    dodged->setPosition(test.heart() + Vec2(0, 300));
    test.frames(1);
    dodged->setPosition(test.heart());
    test.frames(1);
    EXPECT_EQ(test.hurtTaken(), 500001);
}

TEST(Contacts, ABulletThatHasBurstInThisFrameHurtsNobody)
{
    Arena test;
    // All three stand on one cell, so the bullet and the dart each touch three bodies in the same
    // frame.
    const BaseEnemy* heap[] = {test.spawnDummy({6, 5}), test.spawnDummy({6, 5}), test.spawnDummy({6, 5})};
    test.putMageBullet(heap[0]->getBodyCenterPoint(), 40);
    auto* dart = test.putWeapon<PlayerWeapon>(heap[0]->getBodyCenterPoint(), 500);
    int darts = 0;
    dart->setDeadOnHitEnemy(true);
    dart->setOnDeadEffectFunc([&] { ++darts; });
    test.frames(2);
    // Both strike the first enemy, 40 + 500 = 540, and are spent before the others have their
    // turn. The effect on death also runs once and not once for each body touched.
    EXPECT_EQ(heap[0]->getTotalHPLost(), 540);
    EXPECT_EQ(heap[1]->getTotalHPLost() + heap[2]->getTotalHPLost(), 0);
    EXPECT_EQ(darts, 1);

    // Likewise one that its first hit takes off the map without a death.
    auto* passing = test.putWeapon<PlayerWeapon>(heap[0]->getBodyCenterPoint(), 1);
    passing->setOnHitEnemyFunc([passing] { passing->removeSelf(); });
    test.frames(2);
    // The sum covers all three enemies, so a second hit would show whichever of them it struck:
    // 540 + 1 = 541.
    EXPECT_EQ(heap[0]->getTotalHPLost() + heap[1]->getTotalHPLost() + heap[2]->getTotalHPLost(), 541);
}

TEST(Contacts, AWeaponOfTheMageHitsOnceForEachTouchAndPushesAsItIsTold)
{
    Arena test;
    for (const bool outward : {false, true}) {
        // The enemies stand five rows apart, 500 units, so that a blade with a radius of 200 does
        // not reach the other one.
        BaseEnemy* enemy = test.spawnDummy({outward ? 4 : 9, 5});
        const Vec2 start = enemy->getPosition();
        auto* blade = test.putWeapon<PlayerWeapon>(start + Vec2(-50, 0), 100);
        // The large circle replaces the 30 from putWeapon, so an enemy that is pushed stays inside
        // and no second touch begins.
        blade->tiePhysicsCircle(200);
        blade->setAngle(-pi / 2);
        blade->setHurtAngleFromCenter(outward);
        blade->setCritChance(outward ? 1 : 0);
        blade->setCritTime(2.55f);
        test.wait(0.5f);
        EXPECT_EQ(enemy->getTotalHPLost(), outward ? 255 : 100);
        // With outward the push goes from the blade's centre to the enemy, which is to the right;
        // without it the push follows the blade's own angle, downwards. The sure critical hit
        // makes 100 * 2.55 = 255.
        EXPECT_AT((enemy->getPosition() - start).normalized(), outward ? 1 : 0, outward ? 0 : -1);
    }
}

TEST(Contacts, ABeamHurtsAlongItsLengthTwoFramesLate)
{
    Arena test;
    auto* beam = current::mapParent()->add(make<LaserBase>("enemy_laser.png", "enemy_laser_head.png", 30, 100),
                                           {.at = test.heart() + Vec2(0, 1000)});
    beam->createPhysicsWeapon(EnemyWeapon::create(200));
    // None of these may hurt: no length at all, 40 short of the heart, and long enough but 0.06
    // aside, which misses by about 60 at a distance of 1000. Five frames each are more than the
    // delay, so a late hit would still show.
    for (const auto& [length, angle] : {std::pair(0.f, -pi / 2), {960.f, -pi / 2}, {2000.f, -pi / 2 + 0.06f}}) {
        beam->setLengthAndAngle(length, angle);
        test.frames(5);
    }
    EXPECT_EQ(test.hurtTaken(), 0);

    // At 990 the beam ends 10 short of the heart, which is inside the body. The hurt must be
    // missing after two frames and there after four.
    beam->setLengthAndAngle(990, -pi / 2);
    test.frames(2);
    EXPECT_EQ(test.hurtTaken(), 0);
    test.frames(2);
    EXPECT_EQ(test.hurtTaken(), 200);

    // The weak pointer shows whether the beam is really gone after its fade. The plain pointer
    // must not be used after that.
    const Weak<Node> watched = beam;
    bool gone = false;
    beam->runDisappearAction([&] { gone = true; });
    test.wait(0.25f);
    EXPECT_TRUE(gone && !watched);
}

TEST(Contacts, BombsBurstEnemyBulletsAndAHoleSwallowsThem)
{
    Arena test;
    const Vec2 left = test.pointOf({6, 2});
    const Vec2 right = test.pointOf({6, 8});
    Node* bomb = current::mapParent()->add(make<Node>(), {.at = left});
    // A bare node with a body of this kind is enough to act as a bomb. The mage's own bullet on
    // the same spot must survive, so the burst depends on whose bullet it is.
    PhysicsSer::tiePhysicsCircle(bomb, BitmaskHelper::getBitmask(PhysicsKind::bomb), PhysicsKind::bomb, 100);
    current::mapParent()->add(make<PlayerAbsorbBulletNode>(), {.at = right})->tiePhysics(150);
    const BaseBullet* bombed = test.putEnemyBullet(left);
    const BaseBullet* own = test.putMageBullet(left, 1);
    // The bullet starts 10 inside the rim of 150 and flies away from the hole, so it can end near
    // the middle only if it is pulled back.
    BaseBullet* swallowed = test.putEnemyBullet(right + Vec2(0, 140));
    BarrageManager::shootBullet(swallowed, pi / 2, 100);
    test.frames(1);
    EXPECT_TRUE(bombed->isDead() && !own->isDead());
    EXPECT_TRUE(test.until([&] { return swallowed->isDead(); }, 3));
    EXPECT_LT(swallowed->getPosition().distance(right), 60);
}

TEST(Thorns, AFixedOneHurtsUntilTheMageStepsOutAndAMovingOneEachTimeItRises)
{
    // The third number is the type: 1 makes the fixed thorn and 3 the moving one.
    Arena test({.obstacles = {{3, 2, 1, 1}, {3, 8, 3, 1}}});
    const DynamicThorn* moving = test.find<DynamicThorn>();
    test.place({3, 8});
    // The waits end shortly before and after each rise, at about 2 and 6 seconds, so the thorn
    // returns every 4 seconds. Standing on it in between costs nothing.
    test.wait(1.8f);
    EXPECT_EQ(test.hurtTaken(), 0);
    test.wait(0.4f);
    EXPECT_EQ(test.hurtTaken(), 100);
    test.wait(3.6f);
    EXPECT_EQ(test.hurtTaken(), 100);
    test.wait(0.4f);
    EXPECT_EQ(test.hurtTaken(), 200);

    test.waitOutShield();
    test.place({3, 2});
    test.frames(2);
    EXPECT_EQ(test.hurtTaken(), 300);
    test.wait(2.5f); // the shield takes every second stab
    EXPECT_EQ(test.hurtTaken(), 400);
    test.place({5, 2});
    test.wait(4);
    EXPECT_EQ(test.hurtTaken(), 400);

    test.clearRoom();
    test.wait(2);
    // Five seconds are longer than one round of 4, so a thorn still at work after the room is
    // cleared would be caught rising.
    EXPECT_FALSE(test.until([&] { return moving->getBody()->isEnabled(); }, 5));
}

TEST(PhysicsHelper, ARayFindsTheNearestWantedBodyAndItsBounce)
{
    Arena test({.obstacles = {{6, 8, 0, 1}, {6, 6, 2, 1}}});
    const Vec2 from = current::mapParent()->toWorld(test.pointOf({6, 5}));
    // The ray passes over the pit at column 6 and meets the left side of the brick at column 8,
    // 250 away, where it has climbed 250 * tan(0.1) = 25.08. An upright side turns the angle into
    // pi - 0.1.
    const IntersectResult brick = PhysicsHelper::getBulletIntersectPoint(from, 0.1f, true, true);
    EXPECT_EQ(brick.tag, PhysicsKind::bulletBlocker) << "a pit stops no bullet";
    EXPECT_AT(brick.point - from, 250, 25.08f);
    EXPECT_AT(Vec2::polar(brick.reflectAngle, 100), -99.5f, 9.98f);
    // With the last argument false the brick does not count, and the ray runs on to the outer
    // wall, 550 from the middle of column 5.
    EXPECT_AT(PhysicsHelper::getBulletIntersectPoint(from, 0, true, false).point - from, 550, 0);

    const Vec2 inside = from + Vec2(300, 0);
    // The start is the middle of the brick. There the third argument decides: with true the ray
    // finds nothing, with false it goes on to the outer wall.
    EXPECT_FALSE(PhysicsHelper::getBulletIntersectPoint(inside, 0, true, true).hit);
    EXPECT_EQ(PhysicsHelper::getBulletIntersectPoint(inside, 0, false, true).tag, PhysicsKind::outerWall);

    const auto blocksWalking = [](int tag) { return PhysicsHelper::isBlockWalkingTag(tag, true); };
    const Node* block = test.find<NormalObstacle>();
    EXPECT_EQ(PhysicsHelper::queryPoint(inside, blocksWalking, {.only = block})->getNode(), block);
    EXPECT_FALSE(PhysicsHelper::queryPoint(inside, blocksWalking, {.ignored = block}));
    // This point is the middle of the pit, so a body lies there, but not that of the wanted node.
    EXPECT_FALSE(PhysicsHelper::queryPoint(from + Vec2(100, 0), blocksWalking, {.only = block}));
}

// It is the sanitizer that judges this one.
TEST(Contacts, ARoomCanBeLeftFromInsideAHitWithBulletsFlyingAndTouchesQueued)
{
    Arena test;
    const Function<void()> waysOut[] = {
        [&] { test.root->gotoGame(); },
        [&] { test.battle()->removeSelf(), test.root->gotoGame(); },
        [&] { AppRoot::getInstance()->gotoScene(SceneType::home); },
    };
    // Each round enters a fresh room, because the way out of the round before has left the old
    // one.
    for (const Function<void()>& leave : waysOut) {
        test.enter({.obstacles = {{0, 5, 1, 1}}});
        BaseEnemy* enemy = test.spawnDummy({6, 5}, 100);
        // Burning and the sheep spell are still running when the room goes, so their timers are
        // put to the test as well.
        enemy->onFired(30);
        test.spawnDummy({8, 2})->turnSheep(5);
        // Declared outside the inner loop, so the pointer given to the bullet with id 6 stays
        // valid for the whole round.
        const BarrageFollowData homing(enemy, 5, 0.1f);
        std::vector<Weak<BaseBullet>> flying;
        for (const int id : {5, 6, 8, 9, 11, 12}) {
            flying.emplace_back(
                BarrageManager::createBaseBullet(test.pointOf({9, 5}), BulletType::enemy, id, false, 1));
            BarrageManager::shootBullet(flying.back(), 0, 100, id == 6 ? &homing : nullptr);
        }
        test.waitOutShield();

        // The way out is called from inside this hit. The other touches start in the same frame,
        // so they are still waiting when the room is taken down.
        test.putMageBullet(enemy->getBodyCenterPoint(), 1)->setOnHitEnemyFunc(leave);
        test.putMageBullet(enemy->getBodyCenterPoint(), 1000);
        test.putWeapon<EnemyWeapon>(test.heart(), 1);
        test.putEnemyBullet(test.heart());
        const Weak<Node> room = test.battle();
        // The weak pointer turns empty when nothing holds the battle any more, so a forgotten
        // reference would make this fail.
        ASSERT_TRUE(test.until([&] { return !room; }, 3));
        test.wait(1.5f);
        // A bullet may be destroyed or wait in the pool. In the pool the count of 1 means that
        // nothing else holds it, and a motion left on it would move it when it is next used.
        for (const BaseBullet* bullet : flying)
            EXPECT_TRUE(!bullet || (bullet->getReferenceCount() == 1 && !bullet->getAction(BaseBullet::motionTag)))
                << "it is back in its pool, at rest";
    }
}
