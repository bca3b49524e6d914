/*
 * Plays enemy moves in a simulated room and compares where the enemy ends, when it gets there and
 * what the mage suffers with numbers worked out beforehand. The usual path is to enter a room
 * through EnemyStage, place enemies, start an action or a push on them, and let time pass with
 * wait, until or timeUntil before reading positions and flags. A room has to be entered before
 * anything is placed in it. Cells are written as row and column and lie 100 apart, and the mage
 * begins at {0, 5}, so distances and times can be derived from cells and speed. Where an action
 * takes a callback, the test follows it to its end to see that borrowed state, such as foot
 * physics, is given back.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionBlinkAppear.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionSplitToMultEnemy.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyAttackFromHighAir.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyBouncingMover.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyCrashBounceToPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyFollowPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyJumpAction.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyRushSlowDownToPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyRepelHelper.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "engine/picture/Picture.h"
#include "tests/support/EnemyStage.h"
#include <gmock/gmock.h>

using namespace testing;

namespace {

// Tolerance in seconds for measured times. At 60 frames a second it is between three and four
// frames, enough for an action to begin or end a frame or two late.
constexpr float slack = 0.06f;
using Height = EnemyJumpAction::JumpHeightType;

TEST(KnockBack, SlidesByTheHitAndTheEnemyAndOverlappingOnesAllEnd)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* cherry = test.spawnDummy({6, 1}); // gives way by 1, and by 2 when it dies
    // Returns how far one push to the right moves the enemy in x. The wait of 0.3 s lets the slide
    // finish, so the next call starts from rest and the distances do not mix.
    const auto slide = [&](RepelType type) {
        const float before = cherry->getX();
        EnemyRepelHelper::normalRepel(cherry, type, 0);
        test.wait(0.3f);
        return cherry->getX() - before;
    };
    EXPECT_NEAR(slide(RepelType::normal), 56.25f, 0.1f);
    EXPECT_NEAR(slide(RepelType(7)), 37.5f, 0.1f);
    EXPECT_EQ(slide(RepelType::none), 0);
    // During a barrage loop a normal push is swallowed whole, while a strong one still moves the
    // enemy by its full 112.5, twice the normal 56.25. The flag is cleared afterwards because the
    // pushes below need the ordinary behaviour.
    cherry->setInBarrageLoop(true);
    EXPECT_EQ(slide(RepelType::normal), 0);
    EXPECT_NEAR(slide(RepelType::strong), 112.5f, 0.1f);
    cherry->setInBarrageLoop(false);

    // The laser pushes straight up for 0.5 s, and the heavy push starts while that is still going
    // on. As slide measures x only, 0 means the heavy one added nothing to the running push.
    // Rounding is needed because the cosine of pi / 2 is not exactly 0 in floating point.
    EnemyRepelHelper::laserRepel(cherry, RepelType::light, pi / 2, 0.5f);
    EXPECT_EQ(std::lround(slide(RepelType::heavy)), 0);
    // Together with the 0.3 s inside slide this makes 0.6 s, so the laser's 0.5 s are over before
    // the three light hits begin.
    test.wait(0.3f);
    for (int hit = 0; hit < 3; ++hit) {
        test.wait(0.1f);
        EnemyRepelHelper::normalRepel(cherry, RepelType::light, 0);
    }
    // The time counts from the last of three hits that came 0.1 s apart. Each hit pauses the
    // enemy, and the pauses must neither add up nor leave one behind: 0.25 s after the last hit it
    // has to be free again.
    EXPECT_NEAR(test.timeUntil([&] { return !cherry->isPaused(); }, 1), 0.25f, slack);
}

TEST(KnockBack, NeverPushesAnEnemyThroughTheRoomsWall)
{
    EnemyStage test;
    // The single brick lies in cell {6, 0}, exactly where the first enemy is put. The second enemy
    // has a free cell but is shifted 15 to the left, into the wall's side of the leftmost column.
    // Both therefore start from a place that an ordinary walk would not reach.
    test.enter({.obstacles = {{6, 0, 0, 1}}});
    BaseEnemy* onABrick = test.spawnDummy({6, 0}); // as a parasol may be after its crash
    BaseEnemy* inTheWall = test.spawnDummy({9, 0});
    inTheWall->setX(inTheWall->getX() - 15);
    for (BaseEnemy* enemy : {onABrick, inTheWall}) {
        const Vec2 before = enemy->getPosition();
        // An angle of pi points at the left wall. The position has to stay exactly equal, not just
        // near, since even a small step would carry the enemy deeper in. The push to the right
        // then shows that it is not stuck: it slides the full 225 back into the room.
        EnemyRepelHelper::normalRepel(enemy, RepelType::huge, pi);
        test.wait(0.3f);
        EXPECT_EQ(enemy->getPosition(), before);
        EnemyRepelHelper::normalRepel(enemy, RepelType::heavy, 0);
        test.wait(0.3f);
        EXPECT_NEAR(enemy->getX() - before.x, 225, 1);
    }
}

TEST(KnockBack, ADyingEnemyGlancesOffTheWall)
{
    EnemyStage test;
    test.enter();
    // Kills an enemy of 1 HP with a hit of 5 that pushes at 45 degrees, and returns its offset
    // from the starting cell. The enemy is still read after its death, so the 2 s have to cover
    // the slide.
    const auto deathSlide = [&](MapPos cell) {
        BaseEnemy* cherry = test.spawnDummy(cell, 1);
        HurtEnemy::hurtEnemyWithAngle(cherry, {.hurt = 5, .repelType = RepelType::strong}, pi / 4);
        test.wait(2);
        return cherry->getPosition() - test.pointOf(cell);
    };
    EXPECT_NEAR(deathSlide({6, 5}).length(), 180, 1);
    // Column 10 is the last one, so the wall turns the sideways part round and x becomes negative.
    // The part along the wall is kept: 180 at 45 degrees gives 180 * 0.707, about 127, in y.
    const Vec2 glanced = deathSlide({6, 10});
    EXPECT_LT(glanced.x, -60);
    EXPECT_NEAR(glanced.y, 127, 12);
}

TEST(TargetFinder, TheShotPrefersAFreeLineOfFire)
{
    EnemyStage test;
    // The brick at {2, 5} stands between the mage at {0, 5} and both enemies of column 5. With no
    // free line at all, the nearer covered enemy is still chosen. Once {8, 0} and {4, 10} are
    // there, the nearer of these two wins, and when its body is switched off the choice falls to
    // the other free one, not back to the covered one.
    test.enter({.obstacles = {{2, 5, 0, 1}}});
    const EnemyTargetFinder* finder = test.battle()->getEnemyTargetFinder();
    EXPECT_EQ(finder->getMainBulletTargetEnemy(), nullptr);
    BaseEnemy* covered = test.spawnDummy({4, 5});
    test.spawnDummy({9, 5});
    EXPECT_EQ(finder->getMainBulletTargetEnemy(), covered);
    test.spawnDummy({8, 0});
    BaseEnemy* open = test.spawnDummy({4, 10});
    EXPECT_EQ(finder->getMainBulletTargetEnemy(), open);
    open->disableBodyPhysics();
    EXPECT_EQ(finder->getMainBulletTargetEnemy()->getMapPos(), (MapPos{8, 0}));
}

TEST(TargetFinder, EachQuestionHasItsOwnChoice)
{
    EnemyStage test(TestRows().enemy(900000, "", 10, "shoot_able=0"));
    test.enter({.type = GuankiaType::boss, .rows = 30});
    const EnemyTargetFinder* finder = test.battle()->getEnemyTargetFinder();
    BaseEnemy* cherry = test.spawnDummy({3, 5});
    BaseEnemy* mochi = test.spawnDummy({5, 5}, 5000000, 110); // the weaker kind
    BaseEnemy* boss = test.spawnDummy({9, 5}, 1, 12);
    BaseEnemy* far = test.spawnDummy({25, 5});
    BaseEnemy* vanished = test.spawnDummy({1, 5});
    vanished->disableBodyPhysics();
    test.spawnDummy({2, 2}, 1, 900000);
    test.battle()->createEnemyForBattle(10, {2, 8}, test.pointOf({2, 8}), false, 1); // has not begun
    test.frames(3);
    const Vec2 mage = test.pointOf({0, 5});

    // The flag lets in enemies whose body physics is off, which is why the vanished one is listed.
    // The enemy with shoot_able=0 and the one that has not begun are left out even so. The order
    // is that of spawning.
    EXPECT_THAT(finder->getEnemies(true), ElementsAre(cherry, mochi, boss, far, vanished));
    EXPECT_EQ(finder->getNearestEnemy(mage, true, {}, 100, true), vanished);
    vanished->setVisible(false); // as a boss who has split
    EXPECT_EQ(finder->getNearestEnemy(mage, true, {}, 100, true), nullptr);
    vanished->setVisible(true);
    // Cherry stands three rows from the mage, at a distance of 300. A range of 300 still reaches
    // it and 299 does not, so this limit is inclusive. In getNearEnemys below, mochi at exactly
    // 500 is not returned for a range of 500, so there the limit is exclusive.
    EXPECT_EQ(finder->getNearestEnemy(mage, false, {}, 300, true), cherry);
    EXPECT_EQ(finder->getNearestEnemy(mage, false, {}, 299, true), nullptr);
    EXPECT_THAT(finder->getNearEnemys(mage, 500, vanished, true), ElementsAre(cherry));
    // A boss comes first although others are nearer, and the rest follow by distance. The count
    // cuts the list after that ordering: with 2 places and the vanished enemy allowed, the boss
    // and the enemy in row 1 remain. The one in row 25 is beyond the screen.
    EXPECT_THAT(finder->getNearEnemysWithinScreen(9, false), ElementsAre(boss, cherry, mochi));
    EXPECT_THAT(finder->getNearEnemysWithinScreen(2, true), ElementsAre(boss, vanished));
    // The weakest is not judged by the HP given at spawning: mochi was given 5000000 and the boss
    // 1, yet mochi is the answer.
    EXPECT_EQ(finder->getMinHPEnemy(false), mochi);

    EXPECT_EQ(finder->getSkillDefaultAttackEnemy(false), boss);
    // The function passed in names whom to skip, not whom to accept. Returning true for the boss
    // moves the choice on to cherry.
    EXPECT_EQ(finder->getSkillDefaultAttackEnemy(false, [=](BaseEnemy* enemy) { return enemy == boss; }), cherry);
    EXPECT_EQ(finder->getBianxingshuTargetEnemy(), boss);
    boss->setEnablePause(false);
    EXPECT_EQ(finder->getBianxingshuTargetEnemy(), cherry);

    // The first flag allows an enemy to be named again, but only to fill up the count. Three out
    // of four available enemies are still all different. Asking for 7 gives just the four without
    // the flag, and seven entries with repeats when it is set.
    const std::vector<BaseEnemy*> three = finder->getRandEnemys(3, true, false);
    EXPECT_EQ(std::set(three.begin(), three.end()).size(), 3u);
    EXPECT_THAT(finder->getRandEnemys(7, false, false), ElementsAre(cherry, mochi, boss, far));
    EXPECT_THAT(finder->getRandEnemys(7, true, false), AllOf(SizeIs(7), Not(Contains(vanished))));
}

TEST(EnemyJump, LandsOnItsMarkAndNoTwoChooseOneCell)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* first = test.spawnDummy({8, 5});
    BaseEnemy* second = test.spawnDummy({8, 5});
    EXPECT_EQ(EnemyJumpToPlayer::computeTargetMapPos(first, 8), (MapPos{0, 5}));
    // Both start in the same cell and aim at the same mage, so without a reservation of the target
    // cell they would land on top of each other. The second choice has to avoid the first.
    for (BaseEnemy* enemy : {first, second})
        EnemyJumpToPlayer::show(enemy, 0.2f, 0.5f, 4, true, Height::high);
    std::vector<Vec2> marks;
    // The landing marks are read before time passes, as they belong to the jump. They are found in
    // the order in which the jumps were started, and the comparison with first and second below
    // relies on that.
    for (const Sprite* sprite : findAll<Sprite>(test.scene()))
        if (sprite->getFrame() == pictures::find("enemy_jump_target.png"))
            marks.push_back(sprite->getPosition());

    // A deadly hit on a jumping enemy is held back until it lands, 0.2 + 0.5 = 0.7 s after the
    // start. Dying in the air would leave it short of its mark.
    HurtEnemy::hurtEnemyWithAngle(second, {.hurt = 5000000}, 0);
    EXPECT_FALSE(second->isDead());
    EXPECT_NEAR(test.timeUntil([&] { return second->isDead(); }, 1), 0.7f, slack);
    EXPECT_THAT(marks, ElementsAre(first->getPosition(), second->getPosition()));
    EXPECT_NE(marks.at(0), marks.at(1));
    EXPECT_FALSE(first->getJumping() || first->getManualUpdatePos());
}

TEST(EnemyJump, ShortHopsSlantToAlternateSides)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* hoppers[] = {test.spawnDummy({8, 5}), test.spawnDummy({8, 5})};
    for (BaseEnemy* enemy : hoppers)
        EnemyJumpLRCloseToPlayer::show(enemy, 0, 0.3f);
    test.wait(0.4f);
    // Both hop two rows towards the mage, from 8 to 6, and two columns aside, one to 7 and the
    // other to 3. The side changes from one enemy to the next, so two that start together part.
    EXPECT_EQ(hoppers[0]->getMapPos(), (MapPos{6, 7}));
    EXPECT_EQ(hoppers[1]->getMapPos(), (MapPos{6, 3}));
}

TEST(EnemyJump, InTheHighAirNothingHitsIt)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* teapot = test.spawnDummy({10, 5}, 1000, 92);
    make<EnemyAttackFromHighAir>(teapot, HighAirTargetType::center, [] {})->setTargetEnemyAsParent();
    // The hits fall at 0, 1 and 2 s, so only the second one meets the teapot in the air. The
    // amounts differ by a factor of ten to let the sum tell which of them counted: 101 means the
    // 10 was lost.
    for (const int hurt : {1, 10, 100}) { // it takes off after 0.6 s, and lands after 1.8 s
        HurtEnemy::hurtEnemyWithAngle(teapot, {.hurt = hurt, .repelType = RepelType::none}, 0);
        test.wait(1);
    }
    EXPECT_EQ(teapot->getTotalHPLost(), 1 + 100);
}

TEST(EnemyWalk, FollowersGoRoundAWallOneBehindTheOther)
{
    EnemyStage test;
    TestRoom room;
    // The wall fills row 3 except for column 10, so the only way leads round its right end.
    for (int column = 0; column < 10; ++column)
        room.obstacles.push_back({3, column, 0, 1});
    test.enter(room);
    const BaseEnemy* walkers[2];
    for (int i = 0; i < 2; ++i) {
        BaseEnemy* enemy = test.spawnDummy({4, 5 + i});
        auto* follower = make<EnemyFollowPlayer>(enemy, 500.f);
        follower->setTargetEnemyAsParent();
        follower->startFollow();
        walkers[i] = enemy;
    }
    const float seconds = test.timeUntil(
        [&] {
            // Checked whenever the condition is asked, not just at the end, because a walker that
            // cut through the wall would arrive in the right cell all the same.
            for (const BaseEnemy* walker : walkers)
                EXPECT_TRUE(GameHelper::isActivePoint(walker->getPosition()));
            return walkers[0]->getMapPos() == MapPos{0, 5} && walkers[1]->getMapPos() == MapPos{0, 5};
        },
        5);
    // From {4, 5} it is 5 cells to column 10, 2 down past the wall, then 2 rows and 5 columns to
    // the mage: 14 cells, each 100 / 500 = 0.2 s. The upper limit grants four more cells for
    // queueing and 0.3 s for getting started.
    EXPECT_THAT(seconds, AllOf(Gt(14 * 0.2f), Lt(18 * 0.2f + 0.3f)));
}

TEST(EnemyWalk, TheBouncerStaysDiagonalAndGetsGoingAgain)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* jelly = test.spawnDummy({7, 8}, 1000, 80);
    jelly->setRefValue(BaseEnemy::RefValueType::moveAngle, 45);
    std::vector<long> turns;
    EnemyMove45::show(jelly, 1000)->setOnContactObstacleFunc([&](float angle) {
        turns.push_back(std::lround(toDegrees(angle)));
    });
    test.until([&] { return turns.size() == 4; }, 5);
    // The angle reported is the one after the bounce. A side wall turns 45 into 180 - 45 = 135,
    // the next wall turns that into 360 - 135 = 225, and so on until the fourth bounce restores
    // 45.
    EXPECT_THAT(turns, ElementsAre(135, 225, 315, 45));

    jelly->stopMoveAction(true);
    EXPECT_TRUE(test.until([&] { return jelly->isMoving(); }, 1.05f));
}

TEST(EnemyWalk, TheWallRunnerCrossesWhenTheMageIsLevelAndRestsWhenDead)
{
    EnemyStage test;
    test.enter();
    // The mage is level with a point on the runner's way up the left wall, which is what makes it
    // leave that wall. Moving her to row 0 afterwards takes her off its level, and it still has to
    // finish the crossing to column 10.
    test.place({6, 5});
    BaseEnemy* cookie = test.begin(60, {9, 0});
    ASSERT_TRUE(test.until([&] { return cookie->getX() > test.pointOf({0, 1}).x; }, 10));
    EXPECT_NEAR(cookie->getY(), test.mage()->getY(), 100);
    test.place({0, 5});
    ASSERT_TRUE(test.until([&] { return cookie->getX() == test.pointOf({0, 10}).x; }, 3));

    test.wait(0.2f);
    cookie->deadWithType(BaseEnemy::DeadType::dropped);
    const Vec2 grave = cookie->getPosition();
    test.wait(0.5f);
    EXPECT_EQ(cookie->getPosition(), grave);
}

TEST(EnemyRush, FollowsItsLinesFiresAtEachBounceAndStopsOnTime)
{
    EnemyStage test(TestRows().barrage(900000, "toward_type=1_90"));
    test.enter();
    BaseEnemy* donut = test.spawnDummy({6, 5}, 1000, 130);
    donut->setTowardAngle(0);
    bool done = false;
    EnemyRushSlowDownToPlayer::show(
        donut, 2000, 2, {.barrageId = 900000, .readyDelay = 0.5f, .pathKind = EnemyRushSlowDownAngle::facing},
        [&] { done = true; });
    const std::vector<HintLine*> lines = findAll<HintLine>(test.scene());
    // Two bounces split the path into three lines. With a speed that falls from 2000 to 0, the
    // mean is 1000, so 2 s cover about 2000: to the right wall, across to the left one and part of
    // the way back. The last line therefore points right, and its end lies half its width beyond
    // its middle.
    ASSERT_EQ(lines.size(), 3u);
    const Vec2 end = lines[2]->getPosition() + Vec2(lines[2]->getCurrentSize().width / 2, 0);

    // The delay of 0.5 s and the rush of 2 s make 2.5 s. At 2.45 s it must not have finished, and
    // it gets 0.15 s more to do so.
    const std::vector<Shot> shots = test.watchShots(2.45f);
    EXPECT_FALSE(done);
    EXPECT_TRUE(test.until([&] { return done; }, 0.15f));
    EXPECT_LT(donut->getPosition().distance(end), 2);
    ASSERT_EQ(shots.size(), 2u);
    EXPECT_GT(shots[0].point.x, test.pointOf({6, 10}).x);
    EXPECT_LT(shots[1].point.x, test.pointOf({6, 0}).x);
    EXPECT_TRUE(donut->isFootPhysicsEnable() && !test.find<HintLine>());
}

TEST(EnemyRush, AStraightOneStopsShortOfTheWallAndItsTrailFliesOffSideways)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* cake = test.spawnDummy({6, 5}, 1000, 52);
    cake->setTowardAngle(0);
    EnemyRushSlowDownToPlayer::show(cake, 2000, 2,
                                    {.lineBulletId = 4,
                                     .lineBulletSpacing = 100,
                                     .reflect = false,
                                     .readyDelay = 0,
                                     .pathKind = EnemyRushSlowDownAngle::facing},
                                    {});

    const std::vector<Shot> trail = test.watchShots(0.47f); // about 415 at a mean of 1000 a second
    EXPECT_NEAR(cake->getX() - test.pointOf({6, 5}).x, 415, 10);
    const auto toward = [](int degrees) { return Field(&Shot::degrees, degrees); };
    // Bullets are laid every 100 along 415, at 0, 100, 200, 300 and 400, which makes five. They
    // alternate between the two sides of the lane. The first one has not moved yet when the rush
    // is over, and sets off only in the wait that follows.
    ASSERT_THAT(trail, ElementsAre(toward(90), toward(270), toward(90), toward(270), toward(90)));
    EXPECT_EQ(trail[0].bullet.get()->getPosition(), trail[0].point);
    test.wait(0.3f);
    EXPECT_GT(trail[0].bullet.get()->getY(), trail[0].point.y + 50);
}

TEST(EnemyRush, TheCakeRunsOverWhoStandsInItsLaneAndNobodyBesideOrBeyondIt)
{
    // Along and across the lane, from 0 to 1.
    const std::pair<Vec2, bool> places[] = {
        {{0.6f, 0.04f}, true},  {{0.6f, 0.96f}, true},  {{0.6f, -0.02f}, false},
        {{0.6f, 1.02f}, false}, {{1.01f, 0.5f}, false},
    };
    EnemyStage test;
    for (const float degrees : {90.f, 0.f, 50.f}) {
        for (const auto& [place, hurts] : places) {
            // A new room for each case clears the damage counted before, so a hit from an earlier
            // place cannot pass for one here.
            test.enter();
            BaseEnemy* cake = test.spawnDummy({4, 2}, 1000, 52);
            cake->setTowardAngle(toRadians(degrees));
            bool done = false;
            EnemyRushSlowDownToPlayer::show(
                cake, 600, 1, {.reflect = false, .readyDelay = 0.1f, .pathKind = EnemyRushSlowDownAngle::facing},
                [&] { done = true; });
            const HintLine* lane = test.find<HintLine>();
            // The place is a fraction of the lane's own width and height, taken through the lane's
            // transform into the room. That way one table serves all three directions, and the
            // mage is put there during the delay, before the cake sets off.
            test.mage()->setPosition(GameHelper::convertWorldPointToMapPoint(
                lane->toWorld({place.x * lane->getWidth(), place.y * lane->getHeight()})));
            ASSERT_TRUE(test.until([&] { return done; }, 2));
            EXPECT_EQ(test.hurtTaken() > 0, hurts) << degrees << " degrees, at " << place.x << ", " << place.y;
        }
    }
}

TEST(EnemyCrash, AimsThenDashesWhereTheLineLastWas)
{
    EnemyStage test;
    test.enter();
    test.place({3, 5});
    BaseEnemy* parasol = test.spawnDummy({9, 5}, 1000, 120);
    bool done = false;
    EnemyCrashBounceToPlayer::show(
        parasol, 2500, [&] { done = true; }, 0);
    EXPECT_NEAR(test.timeUntil([&] { return test.find<HintLine>()->isVisible(); }, 1), 1.f / 3, slack); // half a turn
    EXPECT_NEAR(test.timeUntil([&] { return !test.find<HintLine>(); }, 2), 1, slack);
    // The line has just gone, so the aim is fixed, and the mage steps four columns aside. The dash
    // begins 0.5 s later, when pausing is switched off. It has to keep to column 5, pass her old
    // row 3 and miss her.
    test.place({3, 9});
    EXPECT_NEAR(test.timeUntil([&] { return !parasol->getEnablePause(); }, 1), 0.5f, slack);
    ASSERT_TRUE(test.until([&] { return done; }, 1));
    EXPECT_EQ(test.hurtTaken(), 0);
    EXPECT_NEAR(parasol->getX(), test.pointOf({0, 5}).x, 40);
    EXPECT_LE(parasol->getMapPos().row, 2);
    EXPECT_TRUE(parasol->getEnablePause() && parasol->isFootPhysicsEnable());
}

TEST(EnemyCrash, AMageUnderTheParasolCannotKeepItTurning)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* parasol = test.spawnDummy({6, 5}, 1000, 122);
    test.mage()->setPosition(parasol->getPosition() + Vec2(30, 120));
    bool done = false;
    EnemyCrashBounceToPlayer::show(
        parasol, 2500, [&] { done = true; }, 0);
    // The usual course takes a third of a second to turn, 1 s with the line, 0.5 s of waiting and
    // then the dash. A limit of 4 s leaves room for that, but not for an aim that never settles on
    // a mage so close by.
    EXPECT_TRUE(test.until([&] { return done; }, 4));
}

TEST(EnemyBlink, IsOutOfReachUntilItIsBackOnTime)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* cotton = test.spawnDummy({12, 0}, 1000, 180);
    bool done = false;
    const auto isBackInPlace = [=] {
        return cotton->getAnimController()->getCurCharacterState() == CharacterState::stay;
    };
    for (int i = 0; i < 5; ++i) {
        done = false;
        EnemyActionBlinkAppear::show(cotton, 1.6f, EnemyActionBlinkAppear::PosType::nearPlayer, [&] { done = true; });
        // Going back to the stay state before it has become invisible would mean that the blink
        // never hid it. Either event ends the waiting, and the second look at the state tells
        // which one it was.
        EXPECT_FALSE(test.until([&] { return !cotton->isVisible() || isBackInPlace(); }, 1) && isBackInPlace());
        EXPECT_TRUE(test.until([&] { return cotton->isEnableHurt(); }, 2));
        const MapPos cell = cotton->getMapPos();
        // By the moment it can be hurt again the callback must have run, and the cell must keep
        // clear of the side columns and the lowest two rows. Repeating the blink five times tries
        // several landing places.
        EXPECT_TRUE(done && cell.row >= 2 && cell.column >= 2 && cell.column <= 8);
        EXPECT_THAT(cotton->getPosition().distance(test.pointOf({0, 5})), AllOf(Gt(330), Lt(870)));
    }

    done = false;
    const MapPos from = cotton->getMapPos();
    EnemyDisappearAndReappear::show(
        cotton, [&] { done = true; }, 1);
    EXPECT_TRUE(test.until([&] { return !cotton->isVisible(); }, 1));
    EXPECT_TRUE(test.until([&] { return done; }, 2));
    const int steps = std::abs(from.row - cotton->getMapPos().row) + std::abs(from.column - cotton->getMapPos().column);
    // It either goes at least ten cells away, counted as rows plus columns, or comes back where it
    // was. Going from {4, 3} to {10, 7} would be 6 + 4 = 10 and just enough. Anything in between
    // counts as a failure.
    EXPECT_TRUE(cotton->isVisible() && cotton->isEnableHurt() && (steps >= 10 || steps == 0));
}

TEST(EnemySplit, ABossWhosePartsCannotBeMadeComesBackUnharmed)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* heart = test.spawnDummy({6, 5}, 1000, 502);
    bool done = false;
    EnemyActionSplitToMultEnemy::show(heart, 7, 5, 7, [&] { done = true; });
    // The callback has to come even though no part appears, since a boss left hidden and out of
    // reach could not be beaten. Its HP must still be the 1000 it was given.
    EXPECT_TRUE(test.until([&] { return done; }, 3));
    EXPECT_TRUE(heart->isVisible() && heart->isEnableHurt() && heart->getCurrentHP() == 1000);
}

} // namespace
