/*
 * Plays short battles on a test stage and compares the shots, beams, marks and damage that come
 * out with numbers worked out from table rows. The barrage tests and most laser tests write rows
 * of their own, start an enemy on them and watch it for a set time; fire and describe turn the
 * shots seen into text that can be compared. Several boss tests go through Duel, which starts an
 * attack by its number and counts the reports of its end. Waits, moves and checks follow one
 * another in stage time, so their order is part of each test.
 */
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/DoupengGearAttack.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionLaser.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyRepelHelper.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/picture/Picture.h"
#include "tests/support/EnemyStage.h"
#include <gmock/gmock.h>

using namespace testing;

namespace {

// Base of the ids that the tests give to their own rows; a table's entry i becomes enemy actor +
// i.
constexpr int actor = 900000;
// Tolerance in seconds for measured times, between three and four frames at 60 a second.
constexpr float slack = 0.06f;
const TestRoom bossRoom = {.type = GuankiaType::boss, .rows = 16, .columns = 13};

std::string idText(int id) { return std::to_string(id); }

// "0.0: 300 270; 0.2: 300 270": the angles of each volley, after its time from the first.
std::string describe(const std::vector<Shot>& shots)
{
    std::string text;
    for (std::size_t i = 0; i < shots.size(); ++i) {
        // A new label starts when the time differs at all from the shot before, so the shots must
        // come in order of time. Labels are rounded to 50 ms: 0.149 s after the first gives
        // lround(2.98) * 50 = 150.
        if (i == 0 || shots[i].seconds != shots[i - 1].seconds)
            text +=
                (i > 0 ? "; " : "") + idText(int(std::lround((shots[i].seconds - shots[0].seconds) * 20)) * 50) + ":";
        text += " " + idText(shots[i].degrees);
    }
    return text;
}

// The shooter stands straight above the mage. Times are milliseconds.
struct Pattern {
    // Columns of the barrage row, then the text that describe must return for it, then a part of
    // the message expected in the log. An empty message means that the log must stay empty.
    const char* barrage;
    const char* volleys;
    const char* logged = "";
};

// Straight down at the mage is 270. A fan lists its shots from the highest angle down, and a gap
// of 0 spreads them round the circle, three shots lying 120 apart. The type 2 rows share a full
// turn among the waves less one: five waves step by 360 / 4 = 90, four by 120, and both end where
// they began. A single wave leaves nothing to divide by and still fires once, at 30.
const Pattern patterns[] = {
    {"type=1_0_200_2 con_count=2 scatter_count=3_15",
     "0: 285 270 255; 150: 285 270 255; 200: 285 270 255; 350: 285 270 255"},
    {"scatter_count=4_90 toward_type=1_10", "0: 190 100 10 280"},
    {"scatter_count=3_0 toward_type=1_0", "0: 180 60 300"},
    {"scatter_count=4_20_1_2", "0: 300 240"},
    {"type=1_0_0_3 offset_stable=10", "0: 270; 100: 280; 200: 270"},
    {"type=1_0_100_3 scatter_count=1_0#2_20 offset_stable=10", "0: 270; 100: 280 260; 200: 280 260"},
    {"type=2_0_100_5 toward_type=4_0", "0: 0; 100: 90; 200: 180; 300: 270; 400: 0"},
    {"type=2_0_100_4 toward_type=4_30", "0: 30; 100: 270; 200: 150; 300: 30"},
    {"type=2_0_100_1 toward_type=4_30", "0: 30"},
    {"type=2_0_100_2", "0: 270; 100: 270", "its aim does not let it"},
    {"toward_type=5", "0: 270", "there was none"},
    {"toward_type=6", "0: 270"},
};

// Shots are read as they fly, so that their motion has turned them.
std::vector<Shot> fire(EnemyStage& test, int id, float seconds, MapPos cell = {8, 5})
{
    // Bullets of the case before may still be flying, and would be counted among the new enemy's
    // shots.
    test.until([&] { return test.bullets().empty(); }, 5);
    BaseEnemy* enemy = test.begin(id, cell);
    const std::vector<Shot> shots = test.watchShots(seconds);
    // Without this the enemy would stay in the room and could go on shooting into the next case.
    // Its bullets in flight are left to the wait at the start of the next call.
    enemy->deadWithType(BaseEnemy::DeadType::removed);
    return shots;
}

// Writes the barrage, the step that fires it and the enemy that runs this step, all under one id,
// so a test needs just the enemy's id. The text in step is added to the step's own columns.
void addShooter(TestRows& rows, int id, const std::string& barrage, const std::string& step = "")
{
    rows.barrage(id, barrage)
        .step(id, "action_type=8 barrage_id=" + idText(id) + " " + step)
        .enemy(id, "once_loop=" + idText(id));
}

TEST(EnemyBarrage, WavesAndFansLieAsTheirRowsSay)
{
    TestRows rows;
    // Rows are written before the stage is built from them, one shooter for each pattern.
    for (int i = 0; i < std::ssize(patterns); ++i)
        addShooter(rows, actor + i, patterns[i].barrage);
    EnemyStage test(rows);
    test.enter();

    for (int i = 0; i < std::ssize(patterns); ++i) {
        SCOPED_TRACE(patterns[i].barrage);
        // The latest volley in the table comes at 400 ms, so 0.6 s also shows a wave too many.
        EXPECT_EQ(describe(fire(test, actor + i, 0.6f)), patterns[i].volleys);
        // Taken once per pattern: the last row expects an empty log right after a row that leaves
        // a message, so the text must not carry over.
        const std::string log = test.takeLog();
        EXPECT_TRUE(*patterns[i].logged ? log.find(patterns[i].logged) != log.npos : log.empty()) << log;
    }
}

TEST(EnemyBarrage, DelaysRowsStraysAndKeptAims)
{
    TestRows rows;
    addShooter(rows, 900000, "type=1_200_0_1 row_count=3_40", "action_anim=attack action_data=1_100");
    addShooter(rows, 900001, "type=1_0_100_5 offset_random=40");
    addShooter(rows, 900002, "toward_type=5");
    // Runs its own step and then that of 900002, whose barrage has no aim of its own and must take
    // over the 33 degrees of the shot before.
    rows.barrage(900003, "toward_type=1_33")
        .step(900003, "action_type=8 barrage_id=900003")
        .enemy(900003, "once_loop=900003#900002");
    EnemyStage test(rows);
    test.enter();

    const std::vector<Shot> abreast = fire(test, 900000, 0.8f);
    // The lines below index three shots, so a wrong number has to end the test here.
    ASSERT_EQ(abreast.size(), 3u);
    // The delay of 200 ms in the barrage row and the 100 ms in the step row are both part of this
    // sum; leaving out either misses by more than the slack.
    EXPECT_NEAR(abreast[0].seconds, 0.2f + 0.3f + 0.1f, slack);
    for (int i = 0; i < 3; ++i) // from its feet, not its muzzle
        EXPECT_LT(abreast[i].point.distance(test.pointOf({8, 5}) + Vec2(float(40 - 40 * i), 0)), 1);

    // Both ends belong to the range, so between(270, 270) asks for exactly 270.
    const auto between = [](int least, int most) { return Field(&Shot::degrees, AllOf(Ge(least), Le(most))); };
    // The first wave is not turned. With offset_random=40 the second lies 20 to 40 above the aim,
    // the third 20 to 40 below, the fourth within 20 on either side, and the fifth is far above
    // again.
    EXPECT_THAT(fire(test, 900001, 0.6f), ElementsAre(between(270, 270), between(290, 310), between(230, 250),
                                                      between(250, 290), between(290, 310)));
    EXPECT_THAT(fire(test, 900003, 0.4f), ElementsAre(between(33, 33), between(33, 33)));
}

TEST(EnemyBarrage, WavesWaitForAHeldEnemyButItsVolleysDoNot)
{
    TestRows rows;
    // Two waves a second apart, each of three volleys. Fired along the row from column 0, they
    // have left the room before the last check looks for new bullets.
    addShooter(rows, actor, "type=1_0_1000_2 con_count=3 toward_type=1_0");
    EnemyStage test(rows);
    BaseEnemy* enemy = test.enterWith(actor, {8, 0});
    test.frames(4);
    enemy->pauseAll(true);
    // Held twice and released once, the enemy is still held, so the second wave must not come
    // during the next 2.8 s.
    enemy->pauseAll(true);
    enemy->resumeAll();
    // The wave that had begun still fires all its volleys; six shots here would mean that the
    // second wave did not wait.
    EXPECT_EQ(test.watchShots(2.8f).size(), 3u);
    enemy->resumeAll();
    // Four frames of the gap had passed before the hold, so nearly the whole second is still owed.
    // A gap that ran on during the hold would give about 0.
    EXPECT_NEAR(test.timeUntil([&] { return !test.bullets().empty(); }, 2), 1, slack);
}

TEST(EnemyBarrage, BulletsBurstBlastAndNeverReflectWithoutTheirData)
{
    TestRows rows;
    // The index ties the tests below to these rows: entry i is bullet 900 + i, fired by enemy
    // 900000 + i.
    const char* bullets[] = {"split=3_211_500",
                             "split=1_211",
                             "move_type=2 hurt_type=1_120 hurt=70",
                             "move_type=3 reflect_times=2",
                             "move_type=6_1 reflect_times=2",
                             "move_type=6_0"};
    for (int i = 0; i < std::ssize(bullets); ++i)
        addShooter(rows.bullet(900 + i, bullets[i] + std::string(" shadow_enable=0")), actor + i,
                   "bullet_id=" + idText(900 + i) + (i == 1 ? " toward_type=1_0" : ""));
    EnemyStage test(rows);
    test.enter();

    const std::vector<Shot> mine = fire(test, 900000, 0.7f);
    // The bullet waits out its 500 ms and is replaced by four shots a quarter turn apart, seen in
    // the step that rounds to 550.
    EXPECT_EQ(describe(mine), "0: 270; 550: 225 135 45 315");
    // The first part appears exactly where the bullet was first seen, so it lay still until it
    // burst.
    EXPECT_EQ(mine.at(0).point, mine.at(1).point);

    const std::vector<Shot> splitter = fire(test, 900001, 0.2f);
    EXPECT_FLOAT_EQ(splitter.at(0).bullet.get()->getMoveVelocity(), 480 * 0.8f);
    // watchShots also reports what is already flying when it starts: the splitter itself is the 1,
    // its parts are the 4.
    EXPECT_EQ(test.watchShots(1.6f).size(), 1u + 4u);

    test.enter();
    // The blast needs time to fly and go off, hence a far longer watch than for the other bullets.
    fire(test, 900002, 2.2f);
    EXPECT_GT(test.hurtTaken(), 0);

    // The row asks for two reflections, but under this move type the bullet must start with none.
    EXPECT_EQ(fire(test, 900003, 0.1f).at(0).bullet.get()->getCurrentReflectTimes(), 0);
    // Returns how far the bullet has gone sideways after 0.6 s. It was fired straight down, so any
    // change in x is its bend.
    const auto firstBend = [&](int id) {
        const Shot shot = fire(test, id, 0.6f).at(0);
        EXPECT_EQ(shot.bullet.get()->getCurrentReflectTimes(), 0);
        return shot.bullet.get()->getX() - shot.point.x;
    };
    // The side is left open here; what counts is that 6_1 and 6_0 bend equally far to opposite
    // sides.
    const float mirrored = firstBend(900004);
    EXPECT_NEAR(std::abs(mirrored), 225, 15);
    EXPECT_NEAR(firstBend(900005), -mirrored, 1);
}

TEST(EnemyBarrage, CursedExtraWavesUseTheLastFan)
{
    TestRows rows;
    // Without the curse this gives a wave of one and a wave of three, four shots in all.
    addShooter(rows, actor, "bullet_id=8 type=1_0_100_2 scatter_count=1_0#3_20");
    EnemyStage test(rows);
    test.enter();
    NegativeArtifactSystem::getInstance()->getPlayerData()->setEnemyParabolaBulletPlusValue(1);
    // The added value both widens the last fan from three to four and appends a wave, which
    // repeats that fan: 1 + 4 + 4 = 9.
    EXPECT_EQ(fire(test, actor, 0.5f).size(), 1u + 4u + 4u);
}

// Whole degrees from 0 to 359, in the order in which the beams are found. The 720 lifts negative
// angles before the remainder is taken: -45 becomes 675 and then 315.
std::vector<int> beamDegrees(EnemyStage& test)
{
    std::vector<int> degrees;
    for (const LaserBase* beam : findAll<LaserBase>(test.scene()))
        degrees.push_back(int(std::lround(toDegrees(beam->getAngle())) + 720) % 360);
    return degrees;
}

TEST(EnemyLaser, BeamsFollowTheirWarningsSweepAndAreCutByAHit)
{
    TestRows rows;
    // The first entry has a warning of 500 ms. The others burn without that column, and the last
    // asks for no beams.
    const char* lasers[] = {"1_1_0_2500_500", "1_1_60_300", "2_2_0", "1_4_0", "1_0_0"};
    for (int i = 0; i < std::ssize(lasers); ++i)
        rows.step(actor + i, std::string("action_type=18 action_time=1200 action_data=") + lasers[i])
            .enemy(actor + i, "once_loop=" + idText(actor + i));
    EnemyStage test(rows);

    // He steps out of the warned line, and the beam comes where the line was.
    test.enterWith(900000, {8, 5});
    // At 0.3 s the warning of 0.5 s still runs; after the next wait, at 0.6 s, the beam must have
    // replaced it.
    test.wait(0.3f);
    EXPECT_TRUE(test.find<HintLine>() && !test.find<LaserBase>());
    test.place({0, 7});
    test.wait(0.3f);
    EXPECT_FALSE(test.find<HintLine>());
    EXPECT_THAT(beamDegrees(test), ElementsAre(270));
    // Checked while he stands two columns aside. Back in column 5 the same beam must hurt him,
    // which shows that it was the distance that spared him.
    EXPECT_EQ(test.hurtTaken(), 0);
    test.place({0, 5});
    test.frames(5);
    EXPECT_GT(test.hurtTaken(), 0);

    test.enterWith(900001, {8, 5});
    test.wait(0.15f);
    // A sweep of 60 is laid around the aim: 270 - 30 = 240 at the start and 270 + 30 = 300 at the
    // end.
    EXPECT_THAT(beamDegrees(test), ElementsAre(240));
    EXPECT_NEAR(test.find<LaserBase>()->getLength(), 300, 0.1f);
    test.wait(1.15f);
    // The sweep is read shortly before its end, so a few degrees may still be missing.
    EXPECT_THAT(beamDegrees(test), ElementsAre(AllOf(Ge(297), Le(300))));

    // It sweeps the way he last ran: here to the left, which is clockwise about the room.
    test.enter();
    test.walkTo(test.pointOf({0, 4}));
    // Puts him back below the enemy, so that the aim is 270 again while his last run, to the left,
    // still decides the direction.
    test.place({0, 5});
    test.begin(900001, {8, 5});
    test.wait(0.15f);
    EXPECT_THAT(beamDegrees(test), ElementsAre(300));
    test.wait(1.15f);
    EXPECT_THAT(beamDegrees(test), ElementsAre(AllOf(Ge(240), Le(243))));

    // Two beams lean 30 degrees to either side of the aim. With square cells the left one has
    // moved 3 / tan 60, about 1.7 columns, after three rows, which brings it onto the obstacle in
    // row 5, column 3.
    test.enterWith(900002, {8, 5}, {.obstacles = {{5, 3, 0, 1}}});
    test.frames(5);
    EXPECT_THAT(beamDegrees(test), ElementsAre(240, 300));
    EXPECT_LT(test.find<LaserBase>()->getLength(), 400);

    BaseEnemy* enemy = test.enterWith(900003, {8, 5});
    test.frames(5);
    EXPECT_THAT(beamDegrees(test), ElementsAre(315, 45, 135, 225));
    // A knock-back that does no damage must be enough to cut the beams.
    EnemyRepelHelper::normalRepel(enemy, RepelType::normal, 0);
    test.wait(0.3f);
    EXPECT_THAT(beamDegrees(test), IsEmpty());

    enemy = test.enterWith(900003, {8, 5});
    test.frames(5);
    // Far more damage than the enemy has health, so this is a death and not just a hit.
    HurtEnemy::hurtEnemyWithAngle(enemy, {.hurt = 10000000}, 0);
    test.wait(0.3f);
    EXPECT_THAT(beamDegrees(test), IsEmpty()) << "the beams lie on the map, and must not outlast their enemy";

    test.enterWith(900004, {8, 5});
    test.frames(5);
    // A count of zero must pass without a beam and without trouble for the step.
    EXPECT_THAT(beamDegrees(test), IsEmpty());
}

TEST(EnemyLaser, ABeamThatOnlyFadesBurnsNobody)
{
    EnemyStage test(TestRows()
                        .step(actor, "action_type=18 action_time=600 action_data=1_1_0_2500_200")
                        .enemy(actor, "once_loop=" + idText(actor)));
    test.enterWith(actor, {8, 5});
    ASSERT_TRUE(test.until([&] { return test.find<HintLine>(); }, 1));
    // Out of the line while the beam burns, so that any damage at the end must come from the
    // fading.
    test.place({0, 8});
    ASSERT_TRUE(test.until([&] { return test.find<EnemyActionLaser>(); }, 1));
    ASSERT_TRUE(test.until([&] { return !test.find<EnemyActionLaser>(); }, 1));
    // The action is over but its beam is still drawn. Without this check the test would pass even
    // if nothing were left to stand in.
    ASSERT_TRUE(test.find<LaserBase>());
    test.place({0, 5});
    test.wait(0.3f);
    EXPECT_EQ(test.hurtTaken(), 0);
}

TEST(EnemyLaser, AnEnemyThatIsCaughtTakesBackItsWarningAndItsBeam)
{
    EnemyStage test(TestRows()
                        .step(actor, "action_type=18 action_time=1500 action_data=1_1_0_2500_1000")
                        .enemy(actor, "once_loop=" + idText(actor)));
    // Three ways of being caught: frozen, turned into a sheep and killed. The lambdas capture
    // nothing, so plain function pointers can hold them.
    constexpr void (*catches[])(BaseEnemy*) = {
        [](BaseEnemy* enemy) { enemy->checkTurnFrozen(100, 0.3f); },
        [](BaseEnemy* enemy) { enemy->turnSheep(0.3f); },
        [](BaseEnemy* enemy) { HurtEnemy::hurtEnemyWithAngle(enemy, {.hurt = 10000000}, 0); },
    };
    for (const auto& capture : catches) {
        BaseEnemy* enemy = test.enterWith(actor, {8, 5});
        ASSERT_TRUE(test.until([&] { return test.find<HintLine>(); }, 1));
        capture(enemy);
        test.frames(2);
        EXPECT_FALSE(test.find<HintLine>());
        EXPECT_FALSE(test.until([&] { return test.find<LaserBase>(); }, 1.5f)); // not even if it is free again by then
    }

    // Up to the very frame in which the beam is due.
    int lastFrame = 0;
    // The warning lasts 1000 ms, 60 frames. Rounds hold a fresh enemy 56, 57, ... frames after the
    // line shows, until a round finds the beam already there. The round just before that one held
    // the enemy a single frame before its beam.
    for (int frame = 1; lastFrame == 0; ++frame) {
        ASSERT_LT(frame, 20) << "no beam comes";
        BaseEnemy* enemy = test.enterWith(actor, {8, 5});
        ASSERT_TRUE(test.until([&] { return test.find<HintLine>(); }, 1));
        test.frames(55 + frame);
        if (test.find<LaserBase>())
            lastFrame = frame;
        else
            enemy->pauseAll(true);
        test.frames(1);
        // In a round that held the enemy the next frame must bring no beam; in the last one the
        // beam must still stand.
        EXPECT_EQ(test.find<LaserBase>() != nullptr, lastFrame != 0) << frame;
    }
}

TEST(EnemyLaser, ADyingEggDrawsItsCrossBeforeItBurns)
{
    EnemyStage test;
    HurtEnemy::hurtEnemyWithAngle(test.enterWith(101, {8, 5}), {.hurt = 10000000}, 0);
    ASSERT_TRUE(test.until([&] { return test.find<HintLine>(); }, 2));
    EXPECT_EQ(findAll<HintLine>(test.scene()).size(), 4u);
    // Timed from the moment the lines are seen, not from the death.
    EXPECT_NEAR(test.timeUntil([&] { return test.find<LaserBase>(); }, 2), 0.5f, slack);
    EXPECT_FALSE(test.find<HintLine>());
}

// Knows the mark by its picture, whichever attack laid it, and returns null when there is none.
// Callers search again each time, because the mark goes when the shell lands.
Sprite* findBlastMark()
{
    for (Sprite* sprite : findAll<Sprite>(current::mapParent()))
        if (sprite->getFrame() == pictures::find("biggun_target.png"))
            return sprite;
    return nullptr;
}

TEST(EnemyBarrage, ALobbedBombHurtsOnlyWithinTheRingThatAwaitsIt)
{
    TestRows rows;
    addShooter(rows.bullet(900, "move_type=2 hurt_type=1_120 hurt=70 shadow_enable=0"), actor, "bullet_id=900");
    EnemyStage test(rows);
    // One distance on either side of the limit of 150. The second round expects no damage at
    // first, so entering again must also clear what the first one did.
    for (const float distance : {140.f, 160.f}) {
        test.enterWith(actor, {8, 5});
        ASSERT_TRUE(test.until(findBlastMark, 1));
        // The mark lies where he stood when the bomb was thrown, so moving him by this distance
        // puts him that far from its centre.
        test.mage()->setPosition(test.mage()->getPosition() + Vec2(distance, 0));
        test.wait(0.7f);
        ASSERT_TRUE(findBlastMark());
        EXPECT_EQ(test.hurtTaken(), 0);
        EXPECT_TRUE(test.until([] { return !findBlastMark(); }, 2));
        EXPECT_EQ(test.hurtTaken() > 0, distance < 150);
    }
    test.enterWith(actor, {8, 5});
    ASSERT_TRUE(test.until(findBlastMark, 1));
    // A bomb that is taken away in flight must take its mark along.
    test.bullets().at(0)->bulletDead(false);
    test.frames(2);
    EXPECT_FALSE(findBlastMark());
}

// A boss that does nothing by itself, and counts the completions of its own attack.
struct Duel {
    explicit Duel(int bossId, MapPos cell = {8, 6})
    {
        test.enter(bossRoom);
        // The dummy has 1000 health; the heart tests reckon with that number.
        boss = test.spawnDummy(cell, 1000, bossId);
        test.frames(1);
    }
    void attack(int type)
    {
        // The report writes into this object, so a Duel has to stay in place as long as its attack
        // runs.
        boss->uniqueAttack(type, [this] { ++completions; });
    }
    float timeToComplete()
    {
        // Measures from this call, not from the start of the attack, and ends at once if a report
        // has already come. Set completions to 0 before timing another attack.
        return test.timeUntil([this] { return completions > 0; }, 20);
    }

    EnemyStage test;
    BaseEnemy* boss;
    int completions = 0;
};

TEST(BossAttack, TheCobwebClosesIntoFiveKnotsALineAndDriftsBack)
{
    Duel duel(62, {3, 3});
    duel.test.place({0, 12});
    duel.attack(1);
    EXPECT_NEAR(duel.timeToComplete(), 0.5f, slack);
    duel.test.wait(2.5f); // 1.5 s of drift

    const Vec2 start = duel.boss->getGunMuzzleShootPointWithAngle(pi / 4);
    std::vector<int> alongTheMiddleLine;
    int shown = 0;
    for (const BaseBullet* bead : duel.test.bullets()) {
        // Both points are in the map's coordinates, so the length and heading of way are those
        // seen from the muzzle.
        const Vec2 way = current::mapParent()->toLocal(bead->getWorldPosition()) - start;
        // Hidden beads are still among the bullets; just the visible ones count as knots.
        shown += bead->isVisible();
        if (bead->isVisible() && std::abs(way.heading() - pi / 4) < 0.01f)
            alongTheMiddleLine.push_back(int(std::lround(way.length() / 5)) * 5);
    }
    // Three lines of five knots. On the middle one they lie 300 apart from 125 on, the last at 125
    // + 4 * 300 = 1325, each rounded to 5.
    EXPECT_EQ(shown, 15);
    EXPECT_THAT(alongTheMiddleLine, ElementsAre(125, 425, 725, 1025, 1325));
    duel.test.wait(2.1f);
    EXPECT_THAT(duel.test.bullets(), IsEmpty());
}

TEST(BossAttack, TheSwirlComesBackAndRingsEndAtTheWalls)
{
    Duel duel(132, {13, 6});
    duel.attack(1);
    EXPECT_EQ(duel.test.bullets().size(), 72u);
    // 1.283 + 0.5 + 1.753, about 3.54 s in all.
    EXPECT_NEAR(duel.timeToComplete(), 1.283f + 0.5f + 1052.f / 600,
                slack); // out, rest, and back from the farthest point
    duel.test.wait(0.6f);
    EXPECT_THAT(duel.test.bullets(), IsEmpty());

    // Cleared so that the check at the end counts the reports of the rings alone.
    duel.completions = 0;
    duel.attack(3);
    EXPECT_EQ(duel.test.bullets().size(), 30u);
    EXPECT_TRUE(duel.test.until([&] { return duel.test.bullets().empty(); }, 15));
    // Leaves time for a second report, which would make the count wrong.
    duel.test.wait(3);
    EXPECT_EQ(duel.completions, 1);
}

TEST(BossAttack, AMortarShellHurtsOnlyWithinItsMark)
{
    Duel duel(92);
    // The mark is 400 wide, so its radius is 200 and the two distances lie 10 inside and 10
    // outside.
    for (const float distance : {190.f, 210.f}) {
        duel.test.enter(bossRoom);
        duel.test.place({5, 6});
        duel.boss = duel.test.spawnDummy({12, 6}, 1000, 92);
        duel.attack(1);
        duel.test.frames(2);
        // The hold stops further shells but not the one in the air, whose landing is tested.
        duel.boss->pauseAll(false); // one shell only
        duel.test.mage()->setPosition(findBlastMark()->getPosition() + Vec2(distance, 0));
        duel.test.wait(1.4f);
        ASSERT_TRUE(findBlastMark());
        EXPECT_EQ(findBlastMark()->getOpacity(), 255);
        EXPECT_NEAR(findBlastMark()->getWidth() * findBlastMark()->getScale(), 400, 1);
        EXPECT_EQ(duel.test.hurtTaken(), 0);
        // until returns whether he was hurt in time; together with the wait this puts the blast
        // between about 1.4 and 1.55 s.
        EXPECT_EQ(duel.test.until([&] { return duel.test.hurtTaken() > 0; }, 0.15f), distance < 200);
        duel.test.frames(2);
        EXPECT_FALSE(findBlastMark());
    }
    // Goes on with the boss of the second round, whose attack was held after its first shell.
    // Eight half seconds and one more make 5 s.
    duel.boss->resumeAll();
    EXPECT_NEAR(duel.timeToComplete(), 8 * 0.5f + 1, slack);
}

// The living enemies with id 501. A dead heart drops out of the list and the others move up, so an
// index holds for one call only.
std::vector<BaseEnemy*> smallHearts()
{
    std::vector<BaseEnemy*> hearts = GameHelper::getLiveEnemies();
    std::erase_if(hearts, [](const BaseEnemy* enemy) { return enemy->getEnemyId() != 501; });
    return hearts;
}

TEST(BossAttack, TheHeartsDrawTheirLinesBeforeBulletsStandOnThem)
{
    constexpr void (*fates[])(BaseEnemy*) = {
        [](BaseEnemy*) {},
        [](BaseEnemy* heart) { HurtEnemy::hurtEnemyWithAngle(heart, {.hurt = 5000}, 0); },
        [](BaseEnemy* heart) { heart->turnSheep(1); },
    };
    for (const auto& fate : fates) {
        // Compares function pointers: the first fate does nothing, both others take one heart out
        // of the attack.
        const bool oneFalls = fate != fates[0];
        Duel duel(502, {12, 3});
        const auto lines = [&] { return findAll<HintLine>(duel.test.scene()); };
        duel.attack(1);
        // One line joins each pair of the three hearts.
        ASSERT_TRUE(duel.test.until([&] { return lines().size() == 3; }, 4));
        fate(smallHearts()[0]);
        duel.test.frames(1);
        // Two of the three lines end at the lost heart, so one remains.
        EXPECT_EQ(lines().size(), oneFalls ? 1u : 3u);
        EXPECT_NEAR(duel.test.timeUntil([&] { return !duel.test.bullets().empty(); }, 1), 0.5f, slack);
        // Ten bullets stand on a line: 3 * 10 with all hearts, 10 with two.
        EXPECT_EQ(duel.test.bullets().size(), oneFalls ? 10u : 30u);
        EXPECT_THAT(lines(), IsEmpty());
    }
}

TEST(BossAttack, TheHeartReturnsWithWhatItsPartsHaveLeft)
{
    Duel duel(502, {12, 3});
    duel.attack(1);
    ASSERT_TRUE(duel.test.until([] { return !smallHearts().empty() && smallHearts()[0]->getLoopStarted(); }, 3));
    // Keeps its own list, so hearts[0] still means the same heart after hearts[1] has been killed.
    const std::vector<BaseEnemy*> hearts = smallHearts();
    const auto hasHp = [](int hp) { return Property(&BaseEnemy::getFullHP, hp); };
    // 1000 does not divide by three; the last part gets the remainder, 1000 - 2 * 333 = 334.
    ASSERT_THAT(hearts, ElementsAre(hasHp(333), hasHp(333), hasHp(334)));
    EXPECT_LT(hearts[2]->getPosition().distance(duel.test.pointOf({12, 6})), 5);
    EXPECT_FALSE(duel.boss->isVisible() || duel.boss->isEnableHurt());

    HurtEnemy::hurtEnemyWithAngle(hearts[1], {.hurt = 5000}, 0);
    HurtEnemy::hurtEnemyWithAngle(hearts[0], {.hurt = 100}, 0);
    ASSERT_TRUE(duel.test.until([&] { return !duel.test.bullets().empty(); }, 1));
    EXPECT_EQ(duel.test.bullets().size(), 10u); // one line between the two

    EXPECT_GT(duel.timeToComplete(), 0);
    // The killed part costs its whole 333, not the 5000 of the blow, and the wounded one its 100,
    // which leaves 567.
    EXPECT_EQ(duel.boss->getCurrentHP(), 1000 - 333 - 100);
    EXPECT_TRUE(duel.boss->isVisible() && duel.boss->isEnableHurt());
    EXPECT_THAT(smallHearts(), IsEmpty());

    duel.boss->setCurrentHp(199); // too weak to split
    duel.attack(1);
    // One report from the first attack, and one that comes at once because no split takes place.
    EXPECT_EQ(duel.completions, 2);
}

TEST(BossAttack, TheHeartDiesWithItsLastPart)
{
    Duel duel(502);
    duel.attack(1);
    ASSERT_TRUE(duel.test.until([] { return !smallHearts().empty() && smallHearts()[0]->getLoopStarted(); }, 3));
    // The loop runs over the list as it was at the start, so killing hearts does not disturb it.
    for (BaseEnemy* heart : smallHearts())
        HurtEnemy::hurtEnemyWithAngle(heart, {.hurt = 5000}, 0);
    EXPECT_TRUE(duel.test.until([&] { return duel.boss->isDead(); }, 2));
    duel.test.wait(8);
    // A dead boss must not report its attack as finished, however long one waits.
    EXPECT_EQ(duel.completions, 0);
}

TEST(BossAttack, TheDumplingsSweepHasALongerWindUpOfItsOwn)
{
    TestRows rows;
    // Copies of enemies 21 and 22 whose loop is a single step. Even ids get the scatter and the
    // odd id after it the sweep, which is why id + 1 is used below.
    for (const auto& [id, like, step] : {std::tuple(0, 21, 2103), {1, 21, 2105}, {2, 22, 2205}, {3, 22, 2206}})
        rows.enemy(actor + id, "once_loop=" + idText(step), like);
    EnemyStage test(rows);
    const auto windUpOf = [&](int id) {
        BaseEnemy* dumpling = test.enterWith(actor + id, {8, 5});
        test.frames(2);
        const CharacterState pose = dumpling->getAnimController()->getCurCharacterState();
        // Returns the pose held while winding up, and how long it takes until the gears leave.
        return std::pair(pose, test.timeUntil([&] { return test.find<DoupengGearAttack>(); }, 2));
    };
    for (const int id : {0, 2}) {
        const auto [scatterPose, scatterSeconds] = windUpOf(id);
        const auto [sweepPose, sweepSeconds] = windUpOf(id + 1);
        EXPECT_NE(sweepPose, scatterPose);
        EXPECT_GT(sweepSeconds, scatterSeconds + 0.3f);
    }
}

TEST(BossAttack, ThrownGearsAllComeHome)
{
    Duel duel(22);
    duel.boss->onLoopStart();
    duel.test.wait(0.5f);
    // Collected before any throw, since the copies that fly are EnemyWeapons too.
    const std::vector<EnemyWeapon*> gears = findAll<EnemyWeapon>(duel.test.scene());
    const auto countAtHome = [&] {
        return std::ranges::count_if(
            gears, [](EnemyWeapon* gear) { return gear->isVisible() && gear->getBody()->isEnabled(); });
    };
    for (const int type : {2, 3}) {
        duel.completions = 0;
        duel.attack(type);
        duel.test.wait(0.9f);
        // While copies fly, the ten gears on the boss are hidden or have no working body.
        EXPECT_EQ(countAtHome(), 0);
        float reach = 0;
        // A copy's position is relative to the attack it hangs on, so its length is the distance
        // from the centre.
        for (const EnemyWeapon* copy : findAll<EnemyWeapon>(duel.test.find<DoupengGearAttack>()))
            reach = std::max(reach, copy->getPosition().length());
        if (type == 3) {
            EXPECT_NEAR(reach, 150 + 4 * 300, 1);
        }
        EXPECT_GT(duel.timeToComplete(), 4);
        duel.test.wait(0.5f);
        EXPECT_EQ(countAtHome(), 10);
        // Ten in the whole scene means that no flying copy was left behind.
        EXPECT_EQ(findAll<EnemyWeapon>(duel.test.scene()).size(), 10u);
        EXPECT_EQ(duel.completions, 1);
    }
    DoupengEnemyLuandanfantan::show(duel.boss, {}, 3, [&] { ++duel.completions; });
    // A throw without any gears must still report at once, or a loop would wait for it forever.
    EXPECT_EQ(duel.completions, 2);
}

TEST(BossAttack, ThePopcornBurstsAfterItsWarningUnlessItIsKilled)
{
    EnemyStage test;
    for (const auto& [distance, killed, hurts] :
         {std::tuple(140, false, true), {160, false, false}, {140, true, false}}) {
        test.enter();
        BaseEnemy* popcorn = test.spawnDummy({2, 5}, 10, 160);
        popcorn->setPosition(test.mage()->getPosition() + Vec2(float(distance), 0));
        popcorn->uniqueAttack(1, {});
        // The warning still runs at 0.7 s, so nothing may hurt yet.
        test.wait(0.7f);
        EXPECT_EQ(test.hurtTaken(), 0);
        if (killed)
            popcorn->deadWithType(BaseEnemy::DeadType::killed);
        EXPECT_TRUE(test.until([&] { return !popcorn->isVisible(); }, 2));
        EXPECT_EQ(test.hurtTaken() > 0, hurts);
    }

    test.enter();
    BaseEnemy* sheep = test.spawnDummy({2, 5}, 10, 160);
    sheep->setPosition(test.mage()->getPosition() + Vec2(140, 0));
    sheep->uniqueAttack(1, {});
    test.wait(0.5f);
    sheep->turnSheep(2);
    test.wait(2);
    EXPECT_EQ(test.hurtTaken(), 0);
    // The warning was held at 0.5 s and goes on from there. Started afresh it would need more than
    // 0.7 s and could not burst within these 0.4 s.
    test.wait(0.4f);
    EXPECT_GT(test.hurtTaken(), 0);
}

} // namespace
