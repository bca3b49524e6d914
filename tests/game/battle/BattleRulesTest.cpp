/*
 * Stages small rooms and runs the battle helpers in them: planned bullet paths and box moves, what
 * a dying enemy leaves behind, armour skills, the ice arrow, and the numbers that curses change.
 * The path and number helpers answer at once, so their tests compare results; the rest acts over
 * frames, so a test triggers something and lets game time run with wait, frames or until before it
 * looks. A cell is written row first, then column, and measures 100 points. The curses sit in one
 * shared object, so a value set there also counts for the later checks of the same test.
 */
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include "Classes/Game/Game/Battle/Helper/CreateEnemyAction.h"
#include "Classes/Game/Game/Battle/Helper/FindCollisionLength.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/EnemyBarrageConfig.h"
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/RandUtil.h"
#include "tests/support/BattleStage.h"
#include <cmath>
#include <gmock/gmock.h>
#include <map>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

NegaArtiPlayerData& curses() { return *NegativeArtifactSystem::getInstance()->getPlayerData(); }

// The count is read after the blow because the enemy leaves it in a later step. Any change ends
// the wait, not just a fall, since an enemy that splits leaves others behind. A failed wait ends
// this function but not the test that called it.
void kill(BattleStage& test, BaseEnemy* enemy)
{
    HurtEnemy::hurtEnemyWithAngle(enemy, {.hurt = 10000000}, 0);
    const int count = test.battle()->getGameData()->getEnemyCount();
    ASSERT_TRUE(test.until([&] { return test.battle()->getGameData()->getEnemyCount() != count; }, 5));
}

// Bullet paths and free lengths are asked for in world coordinates, while pointOf answers in those
// of the map's parent node.
Vec2 inWorld(const BattleStage& test, MapPos cell) { return current::mapParent()->toWorld(test.pointOf(cell)); }

// Compares directions instead of numbers, so that angles a full turn apart count as equal, such as
// -3.1 and 3.183. A distance of 0.01 between the unit vectors is about 0.57 degrees.
bool pointsAlong(float angle, float expected) { return Vec2::polar(angle).distance(Vec2::polar(expected)) < 0.01f; }

} // namespace

TEST(BulletPath, AShotGoesFromWallToWallAtMirroredAngles)
{
    BattleStage test;
    test.enter({.obstacles = {{5, 5, 0, 1}}});
    const Rect room = current::map()->getMapBulletWorldBoundBox();
    const Vec2 start = inWorld(test, {1, 5});

    // Two bounces make three legs, and points holds the end of each leg without the start.
    BulletPathResult path = CreateBulletPath::create(start, start, 0.3f, 2, true);
    ASSERT_TRUE(path.hasPath);
    ASSERT_EQ(path.points.size(), 3);
    EXPECT_NEAR(path.points[0].x, room.maxX(), 60);
    EXPECT_PRED2(pointsAlong, (path.points[0] - start).heading(), 0.3f);
    EXPECT_PRED2(pointsAlong, (path.points[1] - path.points[0]).heading(), pi - 0.3f);

    // The obstacle is four rows up, so its near side is 400 less half a cell, 350 points away.
    // With the last argument false it does not count and the shot reaches the top wall.
    EXPECT_NEAR(CreateBulletPath::create(start, start, pi / 2, 0, true).points.at(0).y, start.y + 350, 60);
    EXPECT_NEAR(CreateBulletPath::create(start, start, pi / 2, 0, false).points.at(0).y, room.maxY(), 60);

    // No angle slips through a wall or sticks to one.
    for (int degrees = 0; degrees < 360; ++degrees) {
        path = CreateBulletPath::create(start, start, toRadians(float(degrees)), 6, true);
        ASSERT_TRUE(path.hasPath) << degrees;
        for (const Vec2 point : path.points)
            ASSERT_TRUE(Rect::around(room.center(), {room.size.width + 130, room.size.height + 130}).contains(point));
        // A path stuck to a wall would pile its last points on one spot. Two legs are added up
        // because a single one can be short in a corner.
        ASSERT_GT(path.points[6].distance(path.points[5]) + path.points[5].distance(path.points[4]), 10) << degrees;
    }
}

TEST(BulletPath, AMuzzleInsideSomethingIsDrawnOutOrHasNoPath)
{
    BattleStage test;
    test.enter({.obstacles = {{5, 5, 0, 1}}});
    const Vec2 shooter = inWorld(test, {5, 4}) + Vec2(0, 30);
    // A trial shot finds where a path ends at the obstacle; 35 points further on is inside it.
    const Vec2 face = CreateBulletPath::create(shooter, shooter, 0, 0, true).points.at(0);
    const Vec2 muzzle = face + Vec2(35, 0);

    // With no bounce to use there is no way out of the obstacle, and the one point is a stub 50
    // ahead of the muzzle.
    BulletPathResult path = CreateBulletPath::create(shooter, muzzle, 0, 0, true);
    EXPECT_FALSE(path.hasPath);
    EXPECT_THAT(path.points, ElementsAre(muzzle + Vec2(50, 0)));
    EXPECT_FALSE(CreateBulletPath::create(muzzle, muzzle, 0, 2, true).hasPath);

    path = CreateBulletPath::create(shooter, muzzle, 0, 1, true); // it has bounced already: on to the left wall
    ASSERT_TRUE(path.hasPath);
    ASSERT_EQ(path.points.size(), 1);
    EXPECT_LT(path.points[0].x, shooter.x - 400);

    // Five points past the end of a shot to the left is inside the wall. Aimed further in there is
    // no path; aimed back, with obstacles off, the shot crosses the 650 points between the shooter
    // and the right wall.
    const Vec2 inWall = path.points[0] - Vec2(5, 0);
    EXPECT_FALSE(CreateBulletPath::create(shooter, inWall, pi, 0, false).hasPath);
    EXPECT_GT(CreateBulletPath::create(shooter, inWall, 0, 0, false).points.at(0).x, shooter.x + 600);
}

TEST(FreeLength, ABoxStopsJustShortOfWhatBlocksItAndBouncesOffThatFace)
{
    BattleStage test;
    test.enter({.rows = 40, .obstacles = {{5, 8, 0, 1}}});
    const Rect box = Rect::around(inWorld(test, {5, 5}), {50, 50});

    FindCollisionResult way = FindCollisionLength::find(box, 0, 200, false);
    EXPECT_FALSE(way.collided);
    EXPECT_EQ(way.length, 200);
    way = FindCollisionLength::find(box, 0, 1000, false); // 300 between the middles, less half of each
    EXPECT_TRUE(way.collided);
    EXPECT_NEAR(way.length, 225, 5);
    EXPECT_LE(way.blockedLength - way.length, 25.f / 9 + 0.01f);
    // True lifts the obstacles here, the reverse of the last argument of CreateBulletPath::create.
    // The box then has 550 less its half, 525 points, to the side wall.
    EXPECT_GT(FindCollisionLength::find(box, 0, 1000, true).length, 500);

    // The side walls of a tall room are many times longer than a box is large.
    for (float angle = -0.6f; angle < 1.2f; angle += 0.05f) {
        // A side wall turns left and right around, which gives pi - angle. The second direction
        // points down and meets the floor first, which flips the sign: for 0.4 it is about -1.37
        // and becomes 1.37.
        EXPECT_PRED2(pointsAlong, FindCollisionLength::find(box, angle, 2000, true).reflectAngle, pi - angle);
        EXPECT_PRED2(pointsAlong, FindCollisionLength::find(box, angle / 2 - pi / 2, 2000, true).reflectAngle,
                     pi / 2 - angle / 2);
    }

    const Rect stuck = Rect::around(inWorld(test, {5, 8}), {50, 50});
    // From the middle of the obstacle the box needs 50 + 25 = 75 points to get clear. 40 are too
    // few, so it does not move at all; 300 bring it out and are granted in full.
    way = FindCollisionLength::find(stuck, pi, 40, false);
    EXPECT_TRUE(way.startBlocked);
    EXPECT_EQ(way.length, 0);
    EXPECT_EQ(FindCollisionLength::find(stuck, pi, 300, false).length, 300);

    // This helper takes map coordinates, hence pointOf without inWorld. The box runs 225 points to
    // the obstacle and spends the other 375 on the way back, ending at 225 - 375 = -150.
    const ReflectPathResult rush =
        CreateReflectPathPoints::create(Rect::around(test.pointOf({5, 5}), {50, 50}), 600, 0, false);
    ASSERT_EQ(rush.points.size(), 2);
    EXPECT_NEAR(rush.totalLength, 600, 0.1);
    EXPECT_LT(rush.points[1].distance(test.pointOf({5, 5}) - Vec2(150, 0)), 10);
}

TEST(EnemyDeath, SomeSplitSomeBurstAndUnderTheCurseAllBurst)
{
    BattleStage test;
    test.holdFire();
    test.enter();
    // kill returns as soon as the count changes, so the young are seen right after their birth,
    // still small and not yet to be hurt.
    kill(test, test.spawnDummy({7, 5}, 100, 81));
    const std::vector<BaseEnemy*> young = test.battle()->getLiveEnemyies();
    ASSERT_EQ(young.size(), 2);
    EXPECT_EQ(young[0]->getEnemyId(), 83);
    EXPECT_FALSE(young[0]->isEnableHurt());
    EXPECT_LT(young[0]->getScale(), 0.5f);
    test.wait(0.55f);
    for (const BaseEnemy* jelly : young) {
        EXPECT_TRUE(jelly->isEnableHurt());
        EXPECT_FLOAT_EQ(jelly->getScale(), 1);
        EXPECT_NEAR(jelly->getPosition().distance(test.pointOf({7, 5})), 250, 130);
    }

    // The curse is set on each call, also to 0, so that an earlier case does not reach into the
    // next. Dead bullets that are still in the scene do not count as a burst.
    const auto burstsOnDeath = [&](int enemyId, int curseBarrage) {
        test.enter();
        curses().setBlastBarrageIDOnEnemyDead(curseBarrage);
        kill(test, test.spawnDummy({7, 5}, 100, enemyId));
        test.frames(5);
        return std::ranges::any_of(findAll<EnemyBullet>(test.scene()), std::not_fn(&EnemyBullet::isDead));
    };
    EXPECT_FALSE(burstsOnDeath(10, 0));
    EXPECT_TRUE(burstsOnDeath(111, 0));
    EXPECT_TRUE(burstsOnDeath(10, 193));
    EXPECT_FALSE(burstsOnDeath(12, 193)); // a boss
}

TEST(EnemyDeath, NoYoungAreBornWithoutACellOrARow)
{
    BattleStage test;
    test.enter({.rows = 1, .columns = 3});
    BattleHelper::splitEnemies(80, 3, {0, 1}); // the room ends before the second cell
    CreateEnemyActionJump::show(9999, {}, {0, 0}, 1);
    CreateEnemyActionScale::show(9999, {0, 0}, 1);
    EXPECT_THAT(test.battle()->getLiveEnemyies(), IsEmpty());

    CreateEnemyActionScale::show(10, {0, 0}, 1);
    const BaseEnemy* grown = test.battle()->getLiveEnemyies().at(0);
    // The second wait goes on where the first ended, so the enemy must become vulnerable between
    // 0.25 and 0.4 s after its birth.
    EXPECT_FALSE(test.until([&] { return grown->isEnableHurt(); }, 0.25f));
    EXPECT_TRUE(test.until([&] { return grown->isEnableHurt(); }, 0.15f));
}

TEST(EnemyDeath, HeartsDropWhereTheMageCanGetThem)
{
    BattleStage test;
    test.holdFire();
    // Returns the life gained from one dead enemy. 1200 less 1000 leaves 200, which is taken off
    // again at the end, so one heart shows as 150.
    const auto healedBy = [&](int enemyId, float chance, const TestRoom& layout = {}, bool young = false) {
        test.newRun();
        test.player->addHPCountValue(800, false); // a heart is an eighth of 1200
        test.enter(layout);
        PlayerDataRe::getInstance()->setProgressPDTypeValue(PDTypeDropHPChance, chance);
        test.player->subCurrentHP(1000);
        BaseEnemy* enemy = test.spawnDummy({3, 0}, 100, enemyId);
        enemy->setCreatedOnBattle(young);
        kill(test, enemy);
        test.place({3, 0});
        test.wait(1.5f);
        return PlayerBaseData::getCurrentHPCount() - 200;
    };
    EXPECT_EQ(healedBy(60, 0), 0);
    EXPECT_EQ(healedBy(60, 1), 150);
    EXPECT_EQ(healedBy(60, 1, {}, true), 0) << "the young cannot be farmed";
    EXPECT_EQ(healedBy(60, 1, {.index = 1}), 0);
    // Obstacles below, above and to the right, and the wall on the left, shut the cell off, so
    // nothing drops even at a chance of 1.
    EXPECT_EQ(healedBy(60, 1, {.obstacles = {{2, 0, 0, 1}, {3, 1, 0, 1}, {4, 0, 0, 1}}}), 0);
    // The boss gives two hearts, 2 * 150, at a chance of 0, and none at a chance of 1 once
    // beNovice(false) is set.
    EXPECT_EQ(healedBy(12, 0), 300);
    test.beNovice(false);
    EXPECT_EQ(healedBy(12, 1), 0);

    BattleHelper::checkDropBloodBottle(2, test.pointOf({-3, 5}));
    EXPECT_FALSE(test.find<BloodBottle>());
    // The point is 20 off the middle of its cell both ways, and the heart is moved to that middle.
    BattleHelper::checkDropBloodBottle(2, test.pointOf({6, 5}) + Vec2(20, 20));
    ASSERT_TRUE(test.find<BloodBottle>());
    EXPECT_EQ(test.find<BloodBottle>()->getPosition(), test.pointOf({6, 5}));
}

TEST(BattleRules, LostArmourSetsOffItsSkillsOneAFrameAndNotDuringThePause)
{
    BattleStage test;
    test.enter();
    std::string calls;
    for (const char name : {'a', 'b', 'c'})
        test.battle()->getGameData()->getOnArmorLoseFuncList().push_back([&calls, name] { calls += name; });
    test.player->subCurrentArmor(10);
    // The wait stops once something was called. Had the three functions run together, calls would
    // read abc here.
    ASSERT_TRUE(test.until([&] { return !calls.empty(); }, 0.1f));
    EXPECT_EQ(calls, "a");
    test.battle()->pauseRoom();
    test.wait(1);
    EXPECT_EQ(calls, "a");
    test.battle()->resumeRoom();
    BattleHelper::runCountActions(
        2, [&] { calls += '.'; }, 1);
    test.wait(3);
    // The dots fall in among the remaining letters. Erasing them counts them and leaves the
    // letters alone, in the order of their calls.
    EXPECT_EQ(std::erase(calls, '.'), 2);
    EXPECT_EQ(calls, "abc");
}

TEST(BattleRules, AnIceArrowPassesObstaclesAndFreezes)
{
    BattleStage test;
    test.holdFire();
    test.enter({.obstacles = {{3, 5, 0, 1}}});
    const BaseEnemy* dummy = test.spawnDummy({6, 5});
    // On its way up from row 1 the arrow meets the obstacle in row 3 before the dummy in row 6. A
    // chance above 1 keeps luck out of the freezing.
    BattleHelper::createIceArrowAndShoot(test.pointOf({1, 5}), pi / 2, {.hurt = 33, .chance = 2, .time = 1}, 0);
    test.wait(0.5f);
    EXPECT_EQ(dummy->getTotalHPLost(), 33);
    EXPECT_TRUE(dummy->isFrozen());
}

TEST(CurseAdjusters, TheyChangeNothingWithoutACurseAndFollowItsNumbersWithOne)
{
    BattleStage test;
    test.enter();
    const BaseEnemy* quick = BaseEnemy::create(EnemyType::normal, 80, 3); // at 1.4 times the pace
    BulletConfig* lobbed = make<BulletConfig>();
    lobbed->moveType = BulletMoveType::parabola;

    const auto timeOf = [&](bool isMove, float tag) {
        return [=](float& seconds) {
            EnemyLoopConfig* step = make<EnemyLoopConfig>();
            step->isMove = isMove;
            step->frequenceTag = tag;
            BattleHelper::adjustEnemyActionTime(quick, step, seconds);
        };
    };
    // With the curse, size becomes 420 * 1.3 = 546 and bullet speed 420 * (1 + 0.1 * 0.5) = 441.
    // Enemy pace takes in the loop's ratio too: 420 * (1 + (0.2 + 0.5) * 0.5) = 567. Times are
    // divided: 420 / (1 + 0.5 * 0.8) = 300. A moving step is divided by the enemy's own 1.4,
    // giving 300, and with a tag of 1 also by 1.5, giving 200. A tag of 0 keeps the curse out.
    const struct {
        std::function<void(float&)> adjust;
        float plain, cursed; // what becomes of 420
    } cases[] = {
        {BattleHelper::adjustEnemyBulletScale, 420, 546},
        {[](float& v) { BattleHelper::adjustEnemyBulletVelocity(v, 0.5f); }, 420, 441},
        {[](float& v) { BattleHelper::adjustEnemyMoveVelocity(v, 0.5f); }, 420, 567},
        {[](float& v) { BattleHelper::adjustEnemyLoopFrequence(v, 0.8f); }, 420, 300},
        {timeOf(true, 0), 300, 300},
        {timeOf(true, 1), 300, 200},
        {timeOf(false, 0), 420, 420},
        {timeOf(false, 1), 420, 280},
    };
    // The plain round must come first, because the ratios set in the second one stay.
    for (const bool cursed : {false, true}) {
        if (cursed) {
            curses().setEnemyBulletSizeChangeRatio(0.3f);
            curses().setEnemyBulletSpeedUpRatio(0.1f);
            curses().setEnemyMoveSpeedUpRatio(0.2f);
            curses().setEnemyLoopFrequenceUpRatio(0.5f);
        }
        for (const auto& one : cases) {
            float number = 420;
            one.adjust(number);
            EXPECT_NEAR(number, cursed ? one.cursed : one.plain, 0.01) << "case " << &one - cases;
        }
    }

    curses().setEnemyParabolaBulletPlusValue(2);
    const auto fan = [](const BulletConfig* bullet, int count, float degrees) {
        float step = toRadians(degrees);
        BattleHelper::adjustEnemyParaBulletScatter(bullet, count, step);
        return std::pair(count, int(std::lround(toDegrees(step))));
    };
    // Eight at 45 degrees close a circle, so ten share it at 360 / 10 = 36. Three at 20 are an
    // open fan, which keeps its step and grows wider. A single shot has no fan to extend.
    EXPECT_EQ(fan(lobbed, 8, 45), std::pair(10, 36));
    EXPECT_EQ(fan(lobbed, 3, 20), std::pair(5, 20));
    EXPECT_EQ(fan(lobbed, 1, 0), std::pair(1, 0));
    EXPECT_EQ(fan(make<BulletConfig>(), 8, 45), std::pair(8, 45));

    // Takes the last bullet in the table that is lobbed, or is not, as asked. A lone lobbed bullet
    // gets the extra 2 as waves, 1 + 2 = 3, while a fan of two keeps its single wave.
    const auto wavesOf = [](bool isLobbed, int fanned) {
        EnemyBarrageConfig* barrage = make<EnemyBarrageConfig>();
        barrage->scatters = {{.bulletCount = fanned}};
        for (const int id : ResConfigSer::getInstance()->getAllBulletIds())
            if ((ResConfigSer::getInstance()->getBulletConfig(id)->moveType == BulletMoveType::parabola) == isLobbed)
                barrage->bulletId = id;
        int waves = 1;
        BattleHelper::adjustBarrageNumber(barrage, waves);
        return waves;
    };
    EXPECT_EQ(wavesOf(true, 1), 3);
    EXPECT_EQ(wavesOf(true, 2), 1);
    EXPECT_EQ(wavesOf(false, 1), 1);
}

TEST(CurseAdjusters, ASecondKindOfSwappedBulletAddsHalfItsChance)
{
    RunStage test;
    RandUtil::seed(1);
    const auto swapMany = [](int plain) {
        std::map<int, int> counts;
        for (int shot = 0; shot < 10000; ++shot) {
            int id = plain;
            BattleHelper::adjustEnemyBulletID(id);
            ++counts[id];
        }
        return counts;
    };
    EXPECT_EQ(swapMany(3)[3], 10000);
    curses().setFantandanAppearPercent(30);
    curses().setFenliedanAppearPercent(20);
    EXPECT_EQ(swapMany(5)[5], 10000);
    // The chance is 30 + 20 / 2 = 40 percent, and three to two splits those 4000 shots into 2400
    // and 1600. The three keys are the plain bullet and its two replacements.
    std::map<int, int> counts = swapMany(3); // 40 % are swapped, three to two
    EXPECT_EQ(counts.size(), 3);
    EXPECT_NEAR(counts[28], 2400, 150);
    EXPECT_NEAR(counts[26], 1600, 150);
}
