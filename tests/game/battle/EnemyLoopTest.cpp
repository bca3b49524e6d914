/*
 * The tests run enemies' step loops in a staged room and compare what can be seen from outside,
 * such as shots, positions, animations and the log, with what the table rows say. A test first
 * puts its made-up steps, enemies and barrages into TestRows, builds an EnemyStage from them, and
 * only then brings an enemy in and lets time run. Most loops end in the shot step, because the
 * first bullet or the barrage state shows that the step before it is over. Waiting moves the game
 * on, so each check holds only for the moment at which it stands.
 */
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopTransition.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyRepelHelper.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Effect/WalkingDust.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Test/TestData.h"
#include "tests/support/EnemyStage.h"
#include <gmock/gmock.h>

using namespace testing;

namespace {

// Steps and enemies are numbered apart, so a case can use actor + i for both. Tables must stay
// shorter than 100 entries, or their steps would run into the id of the shot.
constexpr int actor = 900000;
constexpr int shot = 900100;   // a step: one pellet, and half a second
constexpr float slack = 0.07f; // each step begins a frame or two after the one before

TestRows withShot() { return TestRows().step(shot, "action_type=8 barrage_id=1001 action_time=500"); }

std::string idText(int id) { return std::to_string(id); }

TEST(EnemyLoop, StepsFollowEachOtherAndOnlyTheFirstLoopIsHalved)
{
    EnemyStage test(withShot()
                        .step(900001, "action_type=3 action_data=100 action_time=500 action_ratio=3~3")
                        .enemy(actor, "normal_loop01=900001#900100"));
    BaseEnemy* enemy = test.enterWith(actor, {10, 5});
    const Vec2 start = enemy->getPosition();

    // The walk is 500 ms and 100 units, three times over. Halving three repeats rounds up to two,
    // so the first shot comes after 2 * 0.5 = 1 s and 200 units.
    EXPECT_NEAR(test.timeUntil([&] { return !test.bullets().empty(); }, 3), 1, 2 * slack);
    EXPECT_NEAR(start.distance(enemy->getPosition()), 200, 1);
    const std::vector<Shot> shots = test.watchShots(2.3f);
    ASSERT_EQ(shots.size(), 2u);
    // The watch begins at the first shot. Its own half second and the full walk of 3 * 0.5 s put
    // the second at 2.0 s. At 2.3 s the enemy is resting in that second shot, so its way stands at
    // 200 + 300 = 500.
    EXPECT_NEAR(shots[1].seconds, 0.5f + 1.5f, slack);
    EXPECT_NEAR(start.distance(enemy->getPosition()), 500, 2);
}

TEST(EnemyLoop, AnEnemyAboveTheScreenWaitsForTheMage)
{
    EnemyStage test;
    test.enter({.rows = 30});
    BaseEnemy* cherry = test.spawn(10, {20, 5});
    test.wait(1);
    EXPECT_FALSE(cherry->getLoopStarted());
    // The enemy itself is not touched: only the mage comes nearer, from row 0 to row 12, and that
    // alone has to start the loop.
    test.place({12, 5});
    EXPECT_TRUE(test.until([&] { return cherry->getLoopStarted(); }, 1));
}

// The condition 1_400_2 names a distance and a place in the loop, counted from zero: place 2 is
// step 900002, behind the shot. A shot therefore means that the enemy did not jump.
TEST(EnemyLoop, AStepMayJumpAheadUnlessTheMageIsNearAndInSight)
{
    EnemyStage test(withShot()
                        .step(900001, "complete_condition=1_400_2")
                        .step(900002, "")
                        .enemy(actor, "once_loop=900001#900100#900002"));
    const auto shoots = [&](int row, const TestRoom& room) {
        test.enterWith(actor, {row, 5}, room);
        return !test.watchShots(0.5f).empty();
    };
    // Rows are 100 apart and the mage is on row 0. From row 3 he is 300 away, under 400, so the
    // steps go on in order; from row 5 he is 500 away and the shot is skipped. In the last case he
    // is near, but the obstacle on (1, 5) hides him, which counts like being far.
    EXPECT_TRUE(shoots(3, {}));
    EXPECT_FALSE(shoots(5, {}));
    EXPECT_FALSE(shoots(3, {.obstacles = {{1, 5, 0, 1}}}));
}

// The enemy stands on (6, 3) and looks up; the mage stands on (0, 5).
struct KindCase {
    const char* cells;
    // How long the step lasts before the shot step begins. The check then gets the way covered
    // from (6, 3) up to that moment.
    float seconds;
    std::function<void(EnemyStage&, BaseEnemy*, Vec2 way)> check;
    int like = 10;
};

// Degrees are rounded first, so 44.6 counts as 45. With step 90 and offset 45 the four diagonals
// pass: -135 gives 180, which 90 divides. Adding 360 changes no answer as long as the step divides
// 360.
bool isMultipleOf(float degrees, int step, int offset) { return (std::lround(degrees) + 360 - offset) % step == 0; }

const KindCase kindCases[] = {
    {"action_type=9 action_time=300", 0.3f, [](auto&, auto*, Vec2 way) { EXPECT_EQ(way, Vec2()); }},
    {"action_type=20 action_data=300 action_time=300", 0.3f, [](auto&, auto*, Vec2 way) { EXPECT_EQ(way, Vec2()); }},
    {"action_type=30 action_anim=attack action_time=200", 0.5f, [](auto&, auto*, Vec2 way) { EXPECT_EQ(way, Vec2()); }},
    {"action_type=22 action_data=150 action_time=500", 0.5f,
     [](EnemyStage& test, auto*, Vec2 way) {
         EXPECT_LT(way.distance({0, 150}), 1);
         EXPECT_EQ(findAll<WalkingDust>(test.scene()).size(), 2u); // the mage has his own
     }},
    {"action_type=14_1 action_data=316 action_time=1000", 1,
     [](auto&, auto*, Vec2 way) {
         // From (6, 3) to the mage on (0, 5) it is (200, -600), about 632 long. A way of 316 is
         // half of that, hence (100, -300).
         EXPECT_LT(way.distance({100, -300}), 15);
     }},
    {"action_type=1 action_data=400_120 action_time=1000", 1,
     [](auto&, auto*, Vec2 way) { EXPECT_NEAR(way.length(), 117, 4); }},
    {"action_type=13_3 complete_condition=2", 0.9f + 1.2f,
     [](auto&, BaseEnemy* enemy, Vec2) {
         EXPECT_THAT(enemy->getMapPos(), AnyOf(MapPos{9, 7}, MapPos{3, 3}));
     },
     90},
    {"action_type=17 action_data=200_1_0_1 action_time=500 complete_condition=2", 0.5f,
     [](auto&, auto*, Vec2 way) {
         EXPECT_NEAR(way.length(), 200, 1);
         EXPECT_TRUE(isMultipleOf(toDegrees(way.heading()), 90, 45));
     }},
    {"action_type=17 action_data=200_2_0_1 action_time=500 complete_condition=2", 0.5f,
     [](auto&, auto*, Vec2 way) {
         EXPECT_NEAR(way.length(), 200, 1);
         // The direction is drawn, so the test only rules out the four straight ones.
         EXPECT_FALSE(isMultipleOf(toDegrees(way.heading()), 90, 0));
     }},
    {"action_type=17 action_data=200_3_300_1 action_time=500 complete_condition=2", 0.8f,
     [](auto&, auto*, Vec2 way) {
         // The 300 is a wait in milliseconds before the dash, which is why this case expects 0.3 +
         // 0.5 = 0.8 s. The way is the full 200, straight ahead.
         EXPECT_LT(way.distance({0, 200}), 1);
     }},
    {"anim_flip=1", 0.1f, [](auto&, BaseEnemy* enemy, Vec2) { EXPECT_TRUE(enemy->isFlippedX()); }, 51},
    {"anim_flip=2", 0.1f, [](auto&, BaseEnemy* enemy, Vec2) { EXPECT_FALSE(enemy->isFlippedX()); }, 51},
};

TEST(EnemyLoop, StepsThatNoShippedEnemyUsesTakeTheirTimeAndTheirWay)
{
    TestRows rows = withShot();
    // Every case gets its own step and its own enemy, and all rows go in before the stage is
    // built, so one stage serves the whole table.
    for (int i = 0; i < std::ssize(kindCases); ++i)
        rows.step(actor + i, kindCases[i].cells)
            .enemy(actor + i, "normal_loop01=" + idText(actor + i) + "#900100", kindCases[i].like);
    EnemyStage test(rows);

    for (int i = 0; i < std::ssize(kindCases); ++i) {
        SCOPED_TRACE(kindCases[i].cells);
        test.enter({.enemies = {{6, 3, 0, actor + i}}});
        BaseEnemy* enemy = GameHelper::getLiveEnemies().at(0);
        // This must come before the check: it stops the clock just as the shot step begins, when
        // the position shows the way of the tested step and nothing more.
        EXPECT_NEAR(test.timeUntil([&] { return enemy->getInBarrageLoop(); }, 5), kindCases[i].seconds, slack);
        kindCases[i].check(test, enemy, enemy->getPosition() - test.pointOf({6, 3}));
    }
    // Read once after all cases, so a complaint about any one of these rows fails the test.
    EXPECT_EQ(test.takeLog(), "");
}

TEST(EnemyLoop, AWalkEndsWithItsStepUnlessItsLoopIsPlayedOnce)
{
    const char* const walks[] = {"1", "4", "14_1"};
    // The shot id is used here for a step without a barrage. Its five seconds are a long rest, in
    // which any movement must be left over from the walk.
    TestRows rows = TestRows().step(shot, "action_time=5000");
    for (int i = 0; i < std::ssize(walks); ++i)
        rows.step(actor + i, std::string("action_data=100 action_time=500 action_type=") + walks[i])
            .enemy(actor + i, "normal_loop01=" + idText(actor + i) + "#900100")
            .enemy(actor + 10 + i, "once_loop=" + idText(actor + i) + "#900100");
    EnemyStage test(rows);
    const auto walksOnInItsRest = [&](int enemyId) {
        const BaseEnemy* enemy = test.enterWith(enemyId, {9, 5});
        // The walk lasts 0.5 s; the slack makes sure that the rest has begun before the position
        // is taken.
        test.wait(0.5f + slack);
        const Vec2 atRest = enemy->getPosition();
        // Without this, an enemy that never set out would pass for one that had stopped.
        EXPECT_GT(atRest.distance(test.pointOf({9, 5})), 80);
        test.wait(0.3f);
        return enemy->getPosition() != atRest;
    };

    for (int i = 0; i < std::ssize(walks); ++i) {
        SCOPED_TRACE(walks[i]);
        EXPECT_FALSE(walksOnInItsRest(actor + i));
        EXPECT_TRUE(walksOnInItsRest(actor + 10 + i));
    }
}

TEST(EnemyLoop, ARowChoosesItsAnimationsAndTheirPace)
{
    EnemyStage test(TestRows()
                        .step(900001, "action_anim=jump append_anim=run anim_time_scale=2 action_time=3000")
                        .step(900002, "action_type=17 action_data=200_3_200_1 action_time=500 complete_condition=2 "
                                      "action_spec_anim=attack,jump")
                        .enemy(actor, "once_loop=900001#900002"));
    BaseAnimController* skeleton = test.enterWith(actor, {6, 5})->getAnimController();
    const auto timeUntil = [&](CharacterState state) {
        return test.timeUntil([&] { return skeleton->getCurCharacterState() == state; }, 4);
    };
    // The result is dropped on purpose. The call only brings the clock to the start of the jump,
    // from which the next line measures.
    timeUntil(CharacterState::jump);
    // A time scale of 2 stretches the animation to twice its length, and the appended one follows
    // only after that.
    EXPECT_NEAR(timeUntil(CharacterState::run), 2 * skeleton->getStateAnimDuration(CharacterState::jump), slack);
    EXPECT_GT(timeUntil(CharacterState::attack), 0);
    // The first of the two special animations covers the 200 ms wait before the dash, the second
    // the dash itself.
    EXPECT_NEAR(timeUntil(CharacterState::jump), 0.2f, slack);
}

// After the faulty step, or in spite of the faulty loops, the enemy must still shoot, and no faster than its rows say.
struct BadRow {
    const char* step;
    const char* logged;
    // These cells are put behind the enemy's usual ones. The first case names normal_loop01 a
    // second time and relies on the later cell taking effect.
    const char* loops = "";
};

// Some texts depend on the place in the table, so new cases belong at the end. Case 0 is enemy
// 900000, case 9 has step 900009, and case 2 is enemy 900002, whose chapter row 9000021 is its id
// with a 1 behind it.
const BadRow badRows[] = {
    {"", "Step 7 of enemy 900000", "normal_loop01=7#900100"},
    {"", "has no normal loop 5", "normal_loop_transition=1_5"},
    {"", "chapter row 9000021 can't be read", "normal_loop_transition=7_1"},
    {"", "can't be read", "normal_loop_transition=2_600_1"},
    {"", "not in its list", "normal_loop_transition=1_1_4"},
    {"", "half an exclusion", "normal_loop_transition=1_1_1_1"},
    {"action_type=8 barrage_id=7", "Barrage 7 has no row"},
    {"action_type=8 barrage_id=900001", "fires bullet 777"},
    {"action_type=8 barrage_id=900002", "Barrage 900002 has no fan"},
    {"action_type=4", "Step 900009 has no speed"},
    {"action_type=12", "has no speed"},
    {"action_type=14 action_data=100 action_time=0", "has no speed"},
    {"action_type=15", "has no speed"},
    {"action_type=16 action_data=-5", "has no speed"},
    {"action_type=17 action_data=0_0_0_1 complete_condition=2", "has no speed"},
    {"action_type=9 complete_condition=2", "can't end as its row says"},
    {"action_type=17 action_data=50_0_0_1", "can't end as its row says"},
    {"action_type=10_9 complete_condition=2", "9"},
    {"action_type=11 action_data=7_2", "7"},
    {"action_type=24 action_data=7_0_0_0", "7"},
};

TEST(EnemyLoop, ABadRowIsLoggedAndTheFightGoesOn)
{
    TestRows rows = withShot().barrage(900001, "bullet_id=777").barrage(900002, "scatter_count=");
    for (int i = 0; i < std::ssize(badRows); ++i)
        rows.step(actor + i, badRows[i].step)
            .enemy(actor + i, "normal_loop01=" + idText(actor + i) + "#900100 " + badRows[i].loops);
    EnemyStage test(rows);
    test.enter();

    for (int i = 0; i < std::ssize(badRows); ++i) {
        SCOPED_TRACE(i);
        BaseEnemy* enemy = test.begin(actor + i, {9, 5});
        // A shot step takes half a second, so two seconds hold four at most. Fewer than three
        // would mean that the bad step holds up the loop.
        EXPECT_THAT(test.watchShots(2).size(), AllOf(Ge(3u), Le(4u)));
        EXPECT_THAT(test.takeLog(), HasSubstr(badRows[i].logged));
        // All cases share one room. The enemy and its last bullets have to be gone, or they would
        // count as shots of the next case.
        enemy->deadWithType(BaseEnemy::DeadType::removed);
        test.until([&] { return test.bullets().empty(); }, 3);
    }
}

TEST(EnemyLoop, ALoopOfMissingStepsTellsOfEachOnlyOnce)
{
    EnemyStage test(TestRows().enemy(actor, "normal_loop01=7#8"));
    test.enterWith(actor, {8, 5});
    test.wait(1);
    // The loop has no step that can be played and comes round again and again within the second.
    // The whole log is compared, so a single repeated line fails the test.
    EXPECT_EQ(test.takeLog(), "Step 7 of enemy 900000 has no row.\nStep 8 of enemy 900000 has no row.\n");
}

TEST(EnemyLoop, ABreederStopsAtFiveAndWaitsWhileTheRoomIsCrowded)
{
    EnemyStage test(TestRows()
                        .step(900001, "action_type=24 action_data=900002_-110_0")
                        .enemy(actor, "normal_loop01=900001", 51)
                        .enemy(900002, ""));
    const BaseEnemy* tower = test.enterWith(actor, {8, 5});
    test.wait(2);
    // The tower and its five young. Two seconds leave time for more, so the number shows that it
    // has stopped.
    EXPECT_EQ(GameHelper::getLiveEnemies().size(), 1u + 5);
    EXPECT_EQ(GameHelper::getLiveEnemies().back()->getPosition(), tower->getPosition() - Vec2(110, 0));

    BaseEnemy* visitor = nullptr;
    for (int column = 0; column < 5; ++column)
        visitor = test.spawnDummy({12, column});
    // Six are there already; five dummies and this second tower make twelve, and at twelve it may
    // not breed.
    test.begin(actor, {8, 8});
    test.wait(1);
    EXPECT_EQ(GameHelper::getLiveEnemies().size(), 12u);
    visitor->deadWithType(BaseEnemy::DeadType::removed);
    test.wait(0.5f);
    // Removing the visitor leaves eleven, so twelve again means that one was born. It must be the
    // second tower's, since the first has had its five.
    EXPECT_EQ(GameHelper::getLiveEnemies().size(), 12u);
}

TEST(EnemyLoop, TransitionsChooseAsTheirTextSays)
{
    EnemyStage test;
    test.enter();
    BaseEnemy* enemy = test.spawnDummy({6, 5}); // 600 from the mage
    // Set to exactly 600, because the texts with 600 and 601 below test both sides of that limit.
    enemy->setPosition(test.mage()->getPosition() + Vec2(0, 600));
    // Each call makes a new transition, so no draw depends on an earlier text. The ids are strung
    // together without a separator, which works only while they have one digit.
    const auto draws = [&](const char* text, int count) {
        const Strong<EnemyLoopTransitionBase> transition =
            EnemyLoopTransitionFactory::createEnemyLoopTransition(enemy, text);
        std::string drawn;
        while (count-- > 0)
            drawn += std::to_string(transition->generateNextId());
        return drawn;
    };

    EXPECT_EQ(draws(" ", 3), "111");
    EXPECT_EQ(draws("1_4", 3), "444");
    // The last field is a place in the list, counted from one, not an id: the second entry, 7,
    // comes first. No id follows itself, so two ids must alternate.
    EXPECT_EQ(draws("1_5,7_2", 5), "75757");
    EXPECT_EQ(draws("1_1,2_1_1,2", 4), "1212"); // an exclusion that leaves nothing
    // The start is the second entry, and 3 may not follow 1, so only 2 can come after 1. The order
    // is random; 300 draws make it practically certain that each of the other pairs turns up.
    EXPECT_THAT(draws("1_1,2,3_2_1,3", 300), AllOf(StartsWith("2"), Not(ContainsRegex("11|22|33|13")), HasSubstr("31"),
                                                   HasSubstr("23"), HasSubstr("21")));
    // At 600 the mage is not nearer than 600, so the far list applies. With 601 he is, and the
    // near list alternates from either end.
    EXPECT_EQ(draws("2_600_1,2_3", 3), "333");
    EXPECT_THAT(draws("2_601_1,2_3", 4), AnyOf("1212", "2121"));
    // The flag is static and reaches every transition, so it is set only after the random draws.
    // The list then runs in its written order and starts again: 3, 1, 2, 3, 1.
    TestData::s_bossLoopInOrder = true;
    EXPECT_EQ(draws("1_3,1,2", 5), "31231");
}

TEST(EnemyLoop, UnderTheCurseAnEnemyKilledInMidStrideLeavesItsLasersAndNothingElse)
{
    EnemyStage test;
    for (const int walker : {40, 70, 80, 60, 50}) {
        SCOPED_TRACE(walker);
        BaseEnemy* enemy = test.enterWith(walker, {8, 0});
        NegativeArtifactSystem::getInstance()->getPlayerData()->setShootLaserOnEnemyDead(true);
        test.wait(0.3f);
        HurtEnemy::hurtEnemyWithAngle(enemy, {.hurt = 1000000, .repelType = RepelType::normal}, 0);

        ASSERT_TRUE(test.until([&] { return test.find<LaserBase>(); }, 2));
        const Vec2 grave = enemy->getPosition();
        // The lasers are counted a little after the first one is seen, so that all four have time
        // to appear. A second later none may be left.
        test.wait(0.4f);
        EXPECT_EQ(findAll<LaserBase>(test.scene()).size(), 4u);
        test.wait(1);
        EXPECT_EQ(test.find<LaserBase>(), nullptr);
        // The blow fell in mid-stride; the body must not walk on with the speed it had.
        EXPECT_LT(grave.distance(enemy->getPosition()), 10);
        EXPECT_TRUE(test.bullets().empty());
    }
}

TEST(EnemyLoop, AnAttackThatEndsWhileItsBossIsHeldStartsNothing)
{
    EnemyStage test(TestRows()
                        .step(900001, "action_type=10_1 complete_condition=2")
                        .step(900002, "action_type=13_2 complete_condition=2")
                        .enemy(actor, "once_loop=900001#900002", 62));
    BaseEnemy* clock = test.enterWith(actor, {9, 2});
    test.frames(5);
    // Five frames in, the attack is still running. It runs out during the second in which the boss
    // is held, and the jump that follows must wait until the boss is released.
    clock->pauseAll(true);
    test.wait(1);
    EXPECT_NE(clock->getAnimController()->getCurCharacterState(), CharacterState::bigJumpUp);
    clock->resumeAll();
    EXPECT_TRUE(test.until([&] { return clock->getMapPos() == MapPos{6, 5}; }, 2));
}

// The three steps take 50 + 500 + 300 = 850 ms. Holding the enemy once at each of sixty successive
// frames catches it before, in and between them, also at the very moment a step changes.
TEST(EnemyLoop, WhoIsCaughtInAnyFrameBeginsNothingAndThenGoesOnOnce)
{
    EnemyStage test(TestRows()
                        .step(900001, "action_time=50")
                        .step(900002, "action_type=5 action_time=500 action_data=2_100_300")
                        .step(900003, "action_type=24 action_time=300 action_anim=attack action_data=900002_0_0")
                        .enemy(actor, "once_loop=900001#900002#900003", 10, "anim_delay=attack-0.1")
                        .enemy(900002, ""));
    const auto countYoung = [] { return GameHelper::getLiveEnemyCountWithEnemyID(900002); };
    for (int frame = 0; frame < 60; ++frame) {
        SCOPED_TRACE(frame);
        BaseEnemy* enemy = test.enterWith(actor, {8, 5});
        test.frames(frame);
        // Both are read before the pause and must be the same after it: a jump neither starts nor
        // lands, and nothing is born.
        const bool jumping = enemy->getJumping();
        const int young = countYoung();
        enemy->pauseAll(true);
        test.wait(0.5f);
        EXPECT_EQ(enemy->getJumping(), jumping);
        EXPECT_EQ(countYoung(), young);
        enemy->resumeAll();
        test.wait(1.5f);
        EXPECT_FALSE(enemy->getJumping());
        // Exactly one: none would mean that the hold swallowed the birth, two that the step was
        // played again after it.
        EXPECT_EQ(countYoung(), 1);
    }
}

const TestRoom bossRoom = {.type = GuankiaType::boss, .rows = 16, .columns = 13};

TEST(JellyBoss, BouncesShedsAndBlinksWhileItHasCompany)
{
    EnemyStage test;
    test.enter(bossRoom);
    // The company has to be there before the boss begins, since the blinking depends on it.
    test.spawnDummy({15, 0}, 1000, 82);
    BaseEnemy* jelly = test.begin(82, {8, 6});

    ASSERT_TRUE(test.until([&] { return !jelly->isVisible(); }, 15));
    EXPECT_EQ(GameHelper::getLiveEnemyCountWithEnemyID(80), 1);
    EXPECT_FALSE(jelly->isEnableHurt());
    EXPECT_NEAR(jelly->getCurrentVelocity().length(), 1000, 1);

    // Bullets come and go during the blink, so they are gathered at every check, each counted
    // once. A new bullet at the address of an old one is not counted, hence a lower bound.
    std::set<BaseBullet*> fired;
    ASSERT_TRUE(test.until(
        [&] {
            for (BaseBullet* bullet : test.bullets())
                fired.insert(bullet);
            // While it blinks the boss can't be paused, so this turning true marks the end of the
            // blink.
            return jelly->getEnablePause();
        },
        10));
    EXPECT_GE(fired.size(), 8u);
    EXPECT_FALSE(jelly->isPaused());
    EXPECT_TRUE(jelly->isVisible() && jelly->isEnableHurt());
    test.frames(2);
    EXPECT_NEAR(jelly->getCurrentVelocity().length(), 500, 1);
}

TEST(JellyBoss, IsAtOnceAsWideAsItHurtsWhenItIsBack)
{
    EnemyStage test;
    test.enter(bossRoom);
    test.spawnDummy({15, 0}, 1000, 82);
    const BaseEnemy* jelly = test.begin(82, {8, 6});
    // The distance of the face bone from the middle stands for the width; the absolute value makes
    // it independent of the side the boss faces.
    const auto width = [jelly] { return std::abs(jelly->getAnimController()->getBonePoint("face").x); };
    const float usual = width();
    ASSERT_TRUE(test.until([&] { return !jelly->isVisible(); }, 15));
    // Both in one condition, to stop at the first moment when it is seen and can hurt. A later
    // look could miss a body that is still narrow.
    ASSERT_TRUE(test.until([&] { return jelly->isVisible() && jelly->enableHurtPlayer(); }, 5));
    EXPECT_GT(width(), 0.9f * usual);
}

TEST(JellyBoss, ShedsNothingInACrowdedRoomOrTheFirstRun)
{
    EnemyStage test;
    // Eleven others and the boss make twelve, the number at which the breeder waits too. The
    // novice case comes second because its setting is made on the same stage and would otherwise
    // reach the crowded case.
    for (const auto& [novice, others] : {std::pair{false, 11}, {true, 1}}) {
        if (novice)
            test.beNovice(false);
        test.enter(bossRoom);
        for (int column = 0; column < others; ++column)
            test.spawnDummy({15, column}, 1000, 82);
        const BaseEnemy* jelly = test.begin(82, {8, 6});
        ASSERT_TRUE(test.until([&] { return !jelly->isVisible(); }, 15));
        EXPECT_THAT(GameHelper::getLiveEnemies(), SizeIs(others + 1));
    }
}

TEST(JellyBoss, LeftAloneInMidBlinkItGivesBackOnlyItsOwnPause)
{
    EnemyStage test;
    for (const int blinksBefore : {0, 2}) {
        test.enter(bossRoom);
        BaseEnemy* other = test.spawnDummy({15, 0}, 1000, 82);
        BaseEnemy* jelly = test.begin(82, {8, 6});
        for (int blink = 0; blink <= blinksBefore; ++blink) {
            // It must be seen again before the next vanishing is awaited, or one blink would be
            // counted several times. The inner loop thus ends in the first blink or in the third.
            ASSERT_TRUE(test.until([&] { return jelly->isVisible(); }, 3));
            ASSERT_TRUE(test.until([&] { return !jelly->isVisible(); }, 15));
        }
        other->deadWithType(BaseEnemy::DeadType::removed);
        // A second pause from outside, on top of the one the boss holds for its blink. When the
        // blink ends, the boss may take back only its own, so it is visible but still paused.
        jelly->pauseAll(false);

        ASSERT_TRUE(test.until([&] { return jelly->getEnablePause(); }, 2.5f));
        EXPECT_TRUE(jelly->isVisible() && jelly->isPaused());
        jelly->resumeAll();
        // One resume answers the one pause from outside. If the blink had left its own behind, the
        // boss would still be held here.
        EXPECT_FALSE(jelly->isPaused());
        EXPECT_TRUE(test.until([&] { return jelly->getInBarrageLoop(); }, 4)); // its manual loop
        EXPECT_FALSE(jelly->isMoving());
    }
}

} // namespace
