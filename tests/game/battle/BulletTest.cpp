/*
 * Shoots bullets in a bare room and follows them frame by frame to check where, when and how their
 * flights end, then checks that bullets, shadows and tails are reused from pools. Range builds the
 * room, load rewrites the motion in a bullet's table row and creates the bullet, BarrageManager
 * sets it off, and follow steps the game until it is dead and returns a Trace. Table rows and
 * pools are shared: a changed row stays changed for the next bullet of its id, and a dead bullet
 * rests for about a second before it is handed out again.
 */
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/Cache/BulletTail.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Effect/Hit/BulletBlastMgr.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/CacheSpriteManager.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/BulletManager.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Main/SceneResLoader.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/physics/PhysicsBody.h"
#include "tests/support/BattleStage.h"
#include <cmath>
#include <gmock/gmock.h>

namespace {

using Move = BulletMoveType;

constexpr int testBullet = 23;
constexpr int needle = 5; // has a shadow and a tail
constexpr float speed = 500;
constexpr float threeFrames = 0.05f;

struct Motion {
    Move type = Move::straight;
    int arg1 = 0;
    int arg2 = 0;
};

// Points count from where it was shot.
struct Trace {
    std::vector<Vec2> points;
    std::vector<float> rotations;
    float seconds = 0;
    bool blasted = false;

    // points[0] is taken after the first frame, so a time of 0 is already one frame into the
    // flight. A time past the end throws.
    Vec2 at(float time) const { return points.at(std::size_t(std::lround(time * 60))); }
    // The farthest reach along a unit vector at any moment of the flight, not at its end: {-1, 0}
    // asks how far left it got. points must not be empty.
    float most(Vec2 direction) const
    {
        return direction.dot(std::ranges::max(points, {}, [=](Vec2 point) { return direction.dot(point); }));
    }
};

// A room of 1100 by 1300 with a mage whom nothing touches. Shots start in its middle, 550 from either side.
struct Range : BattleStage {
    explicit Range(const TestRoom& layout = {})
    {
        holdFire();
        enter(layout);
        mage()->disableBodyPhysics();
        middle = pointOf({6, 5});
    }

    // Writes into the table's own row, so the four fields are set on each call and load({}) brings
    // back straight flight. The row has to be changed before the bullet is created from it.
    BaseBullet* load(Motion motion, int id = testBullet)
    {
        auto& row = const_cast<BulletConfig&>(*ResConfigSer::getInstance()->getBulletConfig(id));
        row.moveType = motion.type;
        row.moveArg1 = motion.arg1;
        row.moveFlag = motion.arg1 != 0;
        row.moveArg2 = motion.arg2;
        return BarrageManager::createBaseBullet(middle, BulletType::enemy, id, false, 100);
    }

    // Gives up after 20 s, or 1200 frames, and then fails the test. The frame of the death is
    // recorded too, so the last point is where the bullet ended. It must be alive when this is
    // called, or the trace stays empty.
    Trace follow(BaseBullet* bullet)
    {
        Trace trace;
        for (int frame = 0; frame < 20 * 60 && !bullet->isDead(); ++frame) {
            frames(1);
            trace.points.push_back(bullet->getPosition() - middle);
            trace.rotations.push_back(bullet->getRotation());
            trace.seconds = float(frame) / 60;
        }
        EXPECT_TRUE(bullet->isDead());
        // Looked for before the wait, which outlasts the blast. Without that wait the next flight
        // could find this one's blast and count it as its own.
        trace.blasted = find<BulletBlastEffect03>();
        wait(1.1f); // until its blast is gone
        return trace;
    }

    Trace fly(Motion motion, float angle, const BarrageShootData* data = nullptr, int reflections = 0)
    {
        BaseBullet* bullet = load(motion);
        BarrageManager::shootBullet(bullet, angle, speed, data, reflections);
        return follow(bullet);
    }

    Vec2 middle;
};

std::size_t countPooled(int kind)
{
    std::size_t count = 0;
    for (const auto& [id, pool] : CacheSpriteManager::getInstance()->getCacheSpritesWithKind(kind))
        count += pool.size();
    return count;
}

std::vector<GameEntity*> findShown(int kind, int id)
{
    // The pool also lists sprites that are out of use, so those hidden or outside the scene are
    // left out.
    std::vector<GameEntity*> shown;
    for (GameEntity* entity : CacheSpriteManager::getInstance()->getCacheSpritesWithType(kind, id))
        if (entity->isInScene() && entity->isVisible())
            shown.push_back(entity);
    return shown;
}

} // namespace

TEST(BulletMotion, PlannedFlightsEndWhereAndWhenTheirRowsSay)
{
    Range test({.obstacles = {{9, 5, 0, 1}}}); // it stops bullets 280 above the start
    // Created just for its length, from which the straight flights are worked out.
    BaseBullet* sample = test.load({});
    const float length = sample->getLength();
    sample->bulletDead(false);
    ASSERT_GT(length, 10);

    const struct {
        const char* name;
        Motion motion;
        float angle;
        float speed;
        int reflections;
        bool ignoresBricks;
        // A straight shot starts half its length ahead and stops with its tip at the wall, so its
        // middle ends at 550 - length / 2 after a way of 550 - length. A leg from wall to wall
        // adds 1100 - length, which makes 1650 - 2 * length with one bounce and 2750 - 3 * length
        // with two.
        Vec2 end;
        // A slowdown lasts its distance divided by its speed and eases out: 300 take 0.6 s. Of
        // 1100 in 2.2 s the wall is half: 1 - (1 - t)^2 = 0.5 at t = 0.293, so 0.644 s.
        // slowdownAndContinue falls evenly from 1000 to 375: 300 points at a mean of 687.5 take
        // 0.436 s, and the last 250 at 375 take 0.667 s.
        float seconds;
        bool blasts;
    } flights[] = {
        {"to the wall", {}, 0, 500, 0, false, {550 - length / 2, 0}, (550 - length) / 500, true},
        {"there and back", {}, 0, 500, 1, false, {length / 2 - 550, 0}, (1650 - 2 * length) / 500, true},
        {"three legs", {}, 0, 1000, 2, false, {550 - length / 2, 0}, (2750 - 3 * length) / 1000, true},
        {"to a brick", {}, pi / 2, 500, 0, false, {0, 280 - length / 2}, (280 - length) / 500, true},
        {"over a brick", {}, pi / 2, 500, 0, true, {0, 760 - length / 2}, (760 - length) / 500, true},
        {"stops short", {Move::slowdown, 300}, 0, 500, 0, false, {300, 0}, 0.6f, true},
        {"braking at the wall", {Move::slowdown, 1100}, 0, 500, 0, false, {550, 0}, 0.644f, true},
        {"braking heeds all bricks", {Move::slowdown, 500}, pi / 2, 500, 0, true, {0, 280}, 0.337f, true},
        {"cruises on", {Move::slowdownAndContinue, 300}, 0, 500, 0, false, {550, 0}, 0.436f + 0.667f, true},
        {"no room to cruise", {Move::slowdownAndContinue, 1100}, 0, 500, 0, false, {550, 0}, 0.627f, true},
        {"returns", {Move::turnAround, 400}, 0, 500, 0, false, {0, 0}, 0.3f + 1.44f, false},
        {"no way to brake on", {Move::slowdown, 0}, 0, 500, 0, false, {0, 0}, 0, true},
        {"no speed", {Move::curve}, 0, 0, 0, false, {0, 0}, 0, true},
        {"unknown motion", {Move(9)}, 0, 500, 0, false, {0, 0}, 0, true},
    };
    for (const auto& flight : flights) {
        SCOPED_TRACE(flight.name);
        BaseBullet* bullet = test.load(flight.motion);
        bullet->setIgnoreObstacle(flight.ignoresBricks);
        // Counts the calls that find the bullet still alive. A sum of 1 means that its end was
        // announced before it was marked dead, and not twice.
        int endsHeardAlive = 0;
        BarrageManager::shootBullet(bullet, flight.angle, flight.speed, nullptr, flight.reflections,
                                    [&] { endsHeardAlive += !bullet->isDead(); });
        const Trace trace = test.follow(bullet);
        EXPECT_AT(trace.points.back(), flight.end.x, flight.end.y);
        EXPECT_NEAR(trace.seconds, flight.seconds, threeFrames);
        EXPECT_EQ(trace.blasted, flight.blasts);
        EXPECT_EQ(endsHeardAlive, 1);
    }
    EXPECT_EQ(test.log(), "");
}

TEST(BulletMotion, ALobAndABoomerangTakeTheirWay)
{
    Range test;
    // Subtracting the offset of his centre bone puts that bone, not his position, 30 below the
    // start.
    test.mage()->setPosition(test.middle + Vec2(0, -30) - test.mage()->getChildCenterBonePoint());
    BaseBullet* lob = test.load({Move::parabola});
    BarrageManager::shootBullet(lob, 0, speed);
    const PhysicsBody* body = (*lob->getChildren().begin())->getBody();
    test.wait(0.375f);
    EXPECT_NEAR(lob->getY() - test.middle.y, 156, 2) << "a fifth of the way, and 150";
    // 0.625 s into the flight the body is off, and 0.1 s later it is back on, before the lob
    // lands.
    test.wait(0.25f);
    EXPECT_FALSE(body->isEnabled()) << "it passes over the mage";
    test.wait(0.1f);
    EXPECT_TRUE(body->isEnabled());
    EXPECT_AT(test.follow(lob).points.back(), 30, 0); // his distance, along its own angle

    BaseBullet* boomerang = test.load({Move::turnAround, 400});
    BarrageManager::shootBullet(boomerang, pi / 2, speed);
    EXPECT_EQ(boomerang->getOpacity(), 0);
    // For its first 0.3 s the boomerang stays in place and fades in, so the trace below holds the
    // loop alone: 400 along its angle, 30 to the side, and one and a half turns a second.
    test.wait(0.29f);
    EXPECT_EQ(boomerang->getOpacity(), 255);
    EXPECT_AT(boomerang->getPosition() - test.middle, 0, 0);
    const Trace loop = test.follow(boomerang);
    EXPECT_NEAR(loop.most({0, 1}), 400, 2);
    EXPECT_NEAR(loop.most({1, 0}), 30, 2);
    EXPECT_NEAR(loop.rotations[60] - loop.rotations[0], 540, 1);
    EXPECT_LT(boomerang->getOpacity(), 5);
}

TEST(BulletMotion, CurvesAndWavesBendToTheSideThatIsAskedFor)
{
    Range test;
    for (const int side : {0, 1})
        for (const int spin : {0, 360}) {
            SCOPED_TRACE(testing::Message() << "side " << side << ", spin " << spin);
            const float leftward = side ? 1 : -1;
            const Trace curve = test.fly({Move::curve, side, spin}, 0);
            // One turn and 4415 points outward take 13.876 s.
            EXPECT_NEAR(curve.at(1).length(), 319.2f, 1);
            EXPECT_NEAR(toDegrees(curve.at(1).heading()), leftward * 25.94f, 0.1f);
            if (spin)
                EXPECT_NEAR(curve.rotations[60] - curve.rotations[30], -leftward * 180, 1);
            else
                EXPECT_NEAR(curve.rotations[60], rotationForHeading((curve.points[60] - curve.points[59]).heading()),
                            1);
            EXPECT_LT(curve.seconds, 3) << "a wall ends it";
            EXPECT_TRUE(curve.blasted);
        }

    for (const bool mirror : {false, true}) {
        // One bend is 2 * 100 points long, 60 high and takes 0.5 s, so it peaks at 0.25 s and is
        // back on the axis at 0.5 s. The next bend goes to the other side, and mirror swaps the
        // two.
        const BarrageSPathData wave(mirror, 100, 60, 0.5f);
        const Trace weave = test.fly({Move::sPath}, 0, &wave);
        EXPECT_NEAR(weave.at(0.25f).y, mirror ? -60 : 60, 2);
        EXPECT_AT(weave.at(0.5f), 200, 0);
        EXPECT_NEAR(weave.at(0.75f).y, mirror ? 60 : -60, 2);
        EXPECT_NEAR(weave.points.back().x, 550, 30) << "the wall ends it";
    }
    // Bends of 20 points and 0.1 s: fifteen of them end the flight at 300 points after 1.5 s, well
    // before the wall.
    const BarrageSPathData small(false, 10, 20, 0.1f);
    const Trace whole = test.fly({Move::sPath}, 0, &small);
    EXPECT_AT(whole.points.back(), 300, 0); // fifteen bends
    EXPECT_NEAR(whole.seconds, 1.5f, threeFrames);
}

TEST(BulletMotion, AHomingShotSteersOnlyWhileItsTimeLastsAndItsTargetCanBeHurt)
{
    Range test;
    // The target is 500 up and 400 to the left, while the shots set out to the right, so they come
    // near it only by turning.
    BaseEnemy* target = test.spawnDummy({11, 1});
    const auto missedBy = [&](const Trace& trace) {
        const Vec2 goal = target->getBodyCenterPoint() - test.middle;
        return goal.distance(std::ranges::min(trace.points, {}, [=](Vec2 point) { return point.distance(goal); }));
    };

    const BarrageFollowData keen(target, 5, 2);
    const Trace homing = test.fly({Move::follow}, 0, &keen);
    EXPECT_GT(homing.most({1, 0}), 50) << "it sets out along its angle";
    EXPECT_LT(missedBy(homing), 10);

    // The same strength of 2, but for 0.1 s instead of 5: the shot has hardly turned when its
    // steering ends.
    const BarrageFollowData brief(target, 0.1f, 2);
    EXPECT_GT(missedBy(test.fly({Move::follow}, 0, &brief)), 400);

    // keen still points to the target, but without a body it cannot be hurt, so the shot must fly
    // as straight as one without a target.
    target->disableBodyPhysics();
    const BarrageFollowData aimless(nullptr, 5, 2);
    for (const BarrageFollowData* data : {&keen, &aimless}) {
        const Trace straight = test.fly({Move::follow}, 0, data);
        EXPECT_NEAR(straight.points.back().y, 0, 0.1f);
        EXPECT_NEAR(straight.points.back().x, 550, 30);
    }
    EXPECT_EQ(test.log(), "");
}

TEST(BulletMotion, ATouchedWallReflectsAsOftenAsAllowed)
{
    // The two boxes of this L overlap in its corner: a shot to the left touches both at once.
    Range test({.obstacles = {{5, 2, 0, 1}, {6, 2, 0, 1}, {6, 1, 0, 1}}});
    const BarrageFollowData aimless(nullptr, 0, 0);
    // Touching both boxes must count as one bounce, since a shot mirrored twice would go on to the
    // left. The near side is 300 less half a cell, 250 points away.
    const Trace back = test.fly({Move::follow}, pi, &aimless, 1);
    EXPECT_NEAR(back.most({-1, 0}), 250, 30);
    EXPECT_NEAR(back.points.back().x, 550, 30);
    EXPECT_NEAR(back.points.back().y, 0, 0.1f);
    EXPECT_THAT(test.log(), testing::HasSubstr("Bullet 23 was shot without the data of its motion"));

    test.enter();
    test.mage()->disableBodyPhysics();
    // A wall takes the bullet's steering away: it must not turn to its target again.
    const BarrageFollowData slow(test.spawnDummy({12, 5}), 20, 0.05f);
    const Trace freed = test.fly({Move::follow}, pi, &slow, 1);
    const std::size_t last = freed.rotations.size() - 1;
    EXPECT_LT(freed.most({-1, 0}), 550);
    EXPECT_GT(freed.points[last].x, 0);
    EXPECT_EQ(freed.rotations[last], freed.rotations[last - 40]);

    // However its picture spins, it is its flight that is mirrored, and it stays in the room.
    for (const int spin : {0, 200, 360, 500}) {
        const Trace spiral = test.fly({Move::curve, 0, spin}, pi, nullptr, 2);
        EXPECT_LT(std::max(spiral.most({-1, 0}), spiral.most({1, 0})), 560) << spin;
        EXPECT_GT(spiral.seconds, 2.5f) << spin;
        EXPECT_TRUE(spiral.blasted) << spin;
    }
}

TEST(BulletMotion, OneThatSlipsThroughTheWallEndsQuietlyUnlessWallsAreNothingToIt)
{
    Range test;
    // The start is now 30 points short of the right wall, so an end at 30 + 500 is 500 points
    // beyond it.
    test.middle += Vec2(520, 0);
    // Created but not shot. It stays alive 2000 points further out, while the one in flight is
    // ended.
    BaseBullet* carried = test.load({});
    carried->setPosition(test.middle + Vec2(2000, 0));

    const BarrageFollowData aimless(nullptr, 0, 0);
    const Trace escape = test.fly({Move::follow}, 0, &aimless);
    EXPECT_NEAR(escape.points.back().x, 30 + 500, 10);
    EXPECT_FALSE(escape.blasted);
    EXPECT_FALSE(carried->isDead());
}

TEST(BulletPool, ABulletComesBackASecondAfterItsDeathWithNothingOfItsFormerLife)
{
    Range test;
    const auto take = [&] {
        return static_cast<PlayerBullet*>(
            BarrageManager::createBaseBullet(test.middle, BulletType::player, 1001, true, 1));
    };
    PlayerBullet* first = take();
    // Stands for this life of the bullet: it must turn empty although the same object is handed
    // out again.
    const Weak<PlayerBullet> firstLife = first;
    bool calledLate = false;
    // Due 1.5 s from now, when the object is 0.4 s into its next life, so it would be heard if the
    // death did not cancel it.
    first->runFuncActionWithDeadTag(1.5f, [&] { calledLate = true; });
    const Weak<Node> glow = first->addChildRemoveOnDead(make<Node>());
    first->createDestroyEnemyBulletNodeIfNeed();
    // These values differ from those of a fresh bullet, and 5 s of stealth outlast the rest in the
    // pool, so that leftovers would show.
    first->setContactWallTest(true);
    first->setTotalHitEnemyTimes(3);
    first->setMainBullet(false);
    first->getEjectionInfo().pushHitEnemy(nullptr);
    first->setStealthWithDuration(5);
    first->bulletDead(false);

    test.wait(0.9f);
    PlayerBullet* second = take();
    EXPECT_NE(second, first);
    // Dead at 0.9 s, it is still resting at 1.1 s and cannot be mistaken for the first.
    second->bulletDead(false);
    test.wait(0.2f);
    ASSERT_EQ(take(), first);
    EXPECT_FALSE(firstLife.get() || glow.get() || first->getContactWallTest());
    EXPECT_TRUE(first->isVisible() && first->getOpacity() == 255 && first->getMainBullet());
    EXPECT_EQ(first->getTotalHitEnemyTimes(), 1);
    EXPECT_EQ(first->getEjectionInfo().getHitEnemyCount(), 0);

    // Lies for 2 s on the same spot as a bullet that destroyed enemy shots in its former life, and
    // must survive until this life asks for that again.
    const BaseBullet* enemyShot = test.load({});
    test.wait(2);
    EXPECT_TRUE(first->isInScene());
    EXPECT_FALSE(calledLate);
    EXPECT_FALSE(enemyShot->isDead());
    first->createDestroyEnemyBulletNodeIfNeed();
    test.frames(1);
    EXPECT_TRUE(enemyShot->isDead()) << "only in a life in which it is asked to";
}

TEST(BulletPool, WhatIsTakenIsNotHandedOutAgainBeforeItHasAParent)
{
    Range test;
    CacheFactory* pools = CacheFactory::getInstance();
    // A sprite has to lie free in the pool first, since two newly made ones would differ anyway.
    pools->createSprite("shadow.png");
    test.frames(1);
    EXPECT_NE(pools->createBullet(BulletType::player, 1002), pools->createBullet(BulletType::player, 1002));
    EXPECT_NE(pools->createSprite("shadow.png"), pools->createSprite("shadow.png"));
}

TEST(BulletPool, ItIsFilledBeforeThereIsARoomAndEmptiedAtHome)
{
    BattleStage test;
    // No room has been entered yet, so what is counted was put there beforehand.
    EXPECT_EQ(countPooled(CachePlayerBullet) + countPooled(CacheEnemyBullet), 145u);
    EXPECT_EQ(countPooled(CacheBulletShadow), 45u);
    EXPECT_EQ(countPooled(CacheFireBall), 8u);
    SceneResLoader::getInstance()->loadAsset(SceneResType::home);
    EXPECT_EQ(countPooled(CachePlayerBullet) + countPooled(CacheFireBall), 0u);
}

TEST(BulletPool, AnUnknownBulletIsLoggedAndFliesAllTheSame)
{
    Range test;
    BaseBullet* bullet = BarrageManager::createBaseBullet(test.middle, BulletType::enemy, 777, false, 1);
    BarrageManager::shootBullet(bullet, 0, speed);
    EXPECT_AT(test.follow(bullet).points.back(), 550, 0);
    EXPECT_THAT(test.log(), testing::HasSubstr("bullet_config.xml has no bullet 777"));
}

TEST(BulletPool, ShadowAndTailGoWithTheirBulletHoweverItEnds)
{
    Range test;
    BaseBullet* bullet = test.load({}, needle);
    Node* carrier = current::mapParent()->add(make<Node>(), {.at = {100, 200}});
    // The two offsets add up to middle, though the bullet's own position is another. The shadow
    // has to go by the place on the map.
    carrier->add(bullet, {.at = test.middle - Vec2(100, 200), .rotation = 30});
    test.frames(1);
    ASSERT_EQ(findShown(CacheBulletShadow, needle).size(), 1u);
    const GameEntity* shadow = findShown(CacheBulletShadow, needle)[0];
    // The shadow takes over the rotation of 30, but its offset is not turned with it and stays
    // straight down.
    EXPECT_AT(shadow->getPosition() - test.middle, 0, -bullet->getLength() / 2);
    EXPECT_EQ(shadow->getRotation(), 30);
    EXPECT_EQ(findShown(CacheBulletTail, needle).size(), 1u);

    const BulletManager* bullets = test.battle()->getBulletManager();
    // A player's bullet on the same spot must not be listed. 99 and 101 lie on either side of the
    // radius, which is measured to the bullet's middle.
    BarrageManager::createBaseBullet(test.middle, BulletType::player, 1002, false, 1);
    EXPECT_THAT(bullets->getBulletsWithRadius(test.middle + Vec2(99, 0), 100), testing::ElementsAre(bullet));
    EXPECT_THAT(bullets->getBulletsWithRadius(test.middle + Vec2(101, 0), 100), testing::IsEmpty());

    // One bullet ends by dying, the other by leaving the scene with its carrier. The search by
    // radius forgets the second at once, while shadows and tails get one more frame.
    test.load({}, needle)->bulletDead(false);
    carrier->removeSelf(); // this one never dies
    EXPECT_THAT(bullets->getBulletsWithRadius(test.middle, 100), testing::IsEmpty());
    test.frames(1);
    EXPECT_THAT(findShown(CacheBulletShadow, needle), testing::IsEmpty());
    EXPECT_THAT(findShown(CacheBulletTail, needle), testing::IsEmpty());
}

TEST(BulletPool, ALongFightStopsGrowingThePools)
{
    BattleStage test;
    test.makeMageTough();
    test.enter();
    test.spawnDummy({10, 5});
    const Vec2 gun = test.pointOf({7, 5});
    const BarrageSPathData wave(false, 60, 90, 0.5f);
    int volleys = 0;
    // Nine bullets every 0.25 s make 36 a second, or 540 in 15 s. Each volley turns by an eighth
    // of a circle, so the ninth goes the way of the first.
    test.battle()->every(0.25f, "volley", [&] {
        const BarrageFollowData homing(test.mage(), 1.5f, 0.33f);
        for (const int id : {2, 5, 6, 7, 8, 9, 10, 11, 12}) {
            BaseBullet* bullet = BarrageManager::createBaseBullet(gun, BulletType::enemy, id, false, 1);
            const BarrageShootData* data = id == 6   ? &homing
                                           : id == 7 ? static_cast<const BarrageShootData*>(&wave)
                                                     : nullptr;
            BarrageManager::shootBullet(bullet, float(volleys % 8) * pi / 4, 600, data);
        }
        ++volleys;
    });
    const auto countAll = [] {
        return countPooled(CacheEnemyBullet) + countPooled(CachePlayerBullet) + countPooled(CacheBulletShadow) +
               countPooled(CacheBulletTail);
    };

    // The first 15 s fill the pools up to what is in flight or resting at one time. From then on
    // returning bullets should cover the new shots.
    test.wait(15);
    const std::size_t warm = countAll();
    // The result is dropped: this call marks the start, and the next one gives the allocations
    // since then.
    test.countAllocations();
    test.wait(15);
    EXPECT_LE(countAll(), warm + 10) << "after 540 more enemy shots";
    EXPECT_LT(test.countAllocations(), 150) << "the parts of those ten, and nothing for each shot";
    // Shows that bullets did reach the mage, so hits were part of the fight too.
    EXPECT_GT(test.hurtTaken(), 0);
    EXPECT_EQ(test.log(), "");
}
