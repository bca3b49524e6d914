/*
 * Checks how the mage walks past obstacles, how his bars and staff follow his state, and how he
 * picks and leads an enemy. The walking tests share a helper that sets him at a point, holds the
 * stick for a time and returns how far he came, to be compared with full speed over that time. The
 * other tests change player data, aim angles or enemies and then read the nodes, after a wait
 * where these need time to follow. Cells are 100 wide.
 */
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Entity/Player/PlayerMover.h"
#include "Classes/Game/Game/Entity/Player/PlayerPointer.h"
#include "Classes/Game/Game/Entity/Player/PlayerStaff.h"
#include "Classes/Game/Game/GameNode/AimEnemyCounter.h"
#include "Classes/Game/Game/GameNode/Hud/HPBarPlayer.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/PlayerAimSign.h"
#include "Classes/Game/Game/GameNode/PlayerAttackEnemyAngle.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "tests/support/BattleStage.h"
#include <cmath>
#include <gtest/gtest.h>

namespace {

constexpr float fullSpeed = 580;

// The way that he goes in that time with the stick pushed so.
Vec2 walk(BattleStage& test, Vec2 from, float heading, float seconds, float strength = 1)
{
    test.mage()->setPosition(from);
    test.steer(heading, strength);
    test.wait(seconds);
    test.letGo();
    return test.mage()->getPosition() - from;
}

} // namespace

TEST(MageWalk, HeGoesAsTheStickSaysWithAlternatingSteps)
{
    BattleStage test;
    test.enter();
    const Vec2 start = test.pointOf({6, 9});
    EXPECT_AT(walk(test, start, pi, 1.1f), -1.1f * fullSpeed, 0);
    EXPECT_TRUE(test.mage()->isFlippedX());
    EXPECT_EQ(test.countSounds("主角脚步1.mp3"), 2);
    EXPECT_EQ(test.countSounds("主角脚步2.mp3"), 1);
    EXPECT_FALSE(test.mage()->getPlayerPointer()->isVisible());

    EXPECT_AT(walk(test, start, -pi / 2, 0.5f, 0.25f), 0, -0.25f * fullSpeed); // half the speed
    EXPECT_TRUE(test.mage()->getPlayerMover()->getClockWise()) << "down the right side";
    walk(test, start, pi / 2, 0.1f);
    EXPECT_FALSE(test.mage()->getPlayerMover()->getClockWise());
    test.wait(1);
    // The first walk left this count at 2. The half second down and the 0.1 seconds up add just
    // one between them, and standing adds none.
    EXPECT_EQ(test.countSounds("主角脚步1.mp3"), 3) << "each walk begins with the first, and standing is silent";
}

TEST(MageWalk, HeSlidesAlongBricksAndPitsWithoutCatchingOnTheirSeams)
{
    // A wall in column 7 from row 1 to row 10, with a pit in the middle of it.
    TestRoom layout;
    for (int row = 1; row <= 10; ++row)
        layout.obstacles.push_back({row, 7, row == 6 ? 2 : 0, 1});
    BattleStage test;
    test.enter(layout);
    // Half a cell left of the column's middle is the wall's face. His own middle stays another 40
    // away when his feet touch it.
    const float face = test.pointOf({0, 7}).x - 50;

    for (const float degrees : {12.f, 45.f, 70.f, 88.f})
        for (const float gap : {0.f, 0.2f, 25.f}) { // flush with the wall, nearly so, and coming from the open floor
            SCOPED_TRACE(testing::Message() << degrees << " degrees, gap " << gap);
            const Vec2 start = {face - 40 - gap, test.pointOf({1, 6}).y};
            const float rise = fullSpeed * std::sin(toRadians(degrees));
            // Rounded to whole sixtieths of a second. At 12 degrees he rises 120.6 a second, so
            // 700 would take 5.805 seconds, which becomes 348 sixtieths or 5.8.
            const float seconds = std::round(700 / rise * 60) / 60;
            const Vec2 way = walk(test, start, toRadians(degrees), seconds);
            // Sliding must keep the upward part of his speed in full, while sideways he may only
            // close the gap. After 700 he is near row 8, still beside the wall.
            EXPECT_NEAR(way.y, rise * seconds, 1);
            EXPECT_LE(way.x, gap + 0.02f);
        }

    // Critical hits rock the whole map while he is at it.
    test.battle()->every(0.15f, "rock", [] { ShakeScreen::rotateShake(); });
    EXPECT_GT(walk(test, {face - 45, test.pointOf({1, 6}).y}, toRadians(80), 1.2f).y, 0.9f * 1.2f * fullSpeed);
}

TEST(MageWalk, HeRoundsCornersFindsGapsOfOneCellAndStopsOnlyInANook)
{
    // A wall across row 5, open in column 5.
    TestRoom layout;
    for (int column = 0; column < layout.columns; ++column)
        if (column != 5)
            layout.obstacles.push_back({5, column, 0, 1});
    BattleStage test;
    test.enter(layout);
    const float beyond = test.pointOf({6, 5}).y;

    for (const float degrees : {15.f, 30.f, 45.f, 60.f, 75.f})
        for (const float offset : {0.f, 3.f, 7.f}) {
            const Vec2 start = test.pointOf({4, 4}) + Vec2(offset - 50, 0);
            walk(test, start, toRadians(degrees), 2);
            EXPECT_GT(test.mage()->getY(), beyond) << degrees << " degrees, offset " << offset;
        }

    // The opening is 100 wide and his feet 80. At 35 off the middle they reach 75 out, 25 past the
    // edge, so he has to be led round the corner.
    for (const float offset : {-35.f, 35.f}) {
        walk(test, test.pointOf({4, 5}) + Vec2(offset, 0), pi / 2, 0.5f);
        EXPECT_GT(test.mage()->getY(), beyond) << "straight up, offset " << offset;
    }

    const Rect floor = current::map()->getMapBrickNodeBoundBox();
    // 200 degrees is left and slightly down, into the floor's lower left corner, where both ways
    // are closed.
    walk(test, test.pointOf({2, 2}), toRadians(200), 2);
    const Vec2 gap = test.mage()->getGroundBoundBox().origin - floor.origin;
    EXPECT_TRUE(gap.x > -0.02f && gap.x < 10 && gap.y > -0.02f && gap.y < 10) << gap.x << ", " << gap.y;
}

TEST(MageWalk, AFootThatClipsACornerDoesNotStopHimButABrickInHisWayDoes)
{
    BattleStage test;
    test.enter({.obstacles = {{6, 5, 0, 1}}});
    const Vec2 brick = test.pointOf({6, 5});

    for (const int degrees : {0, 90, 180, 270})
        for (const float side : {-1.f, 1.f}) {
            const Vec2 ahead = Vec2::polar(toRadians(float(degrees)));
            const Vec2 outward = Vec2(-ahead.y, ahead.x) * side;
            // Half the brick plus half his feet across the path: 90 when he goes up or down, 70
            // when he goes sideways. Starting clip closer than that makes his feet overlap the
            // brick's edge by clip.
            const float clear = 50 + (degrees % 180 ? 40 : 20); // from the brick's middle: his feet are 80 by 40
            const auto advance = [&](float clip, float leanInward) {
                const Vec2 start = brick - ahead * 100 + outward * (clear - clip);
                return walk(test, start, toRadians(float(degrees) - side * leanInward), 0.5f).dot(ahead);
            };
            SCOPED_TRACE(testing::Message() << degrees << " degrees, side " << side);
            // Unhindered he makes 290 in half a second, so getting round the corner may cost less
            // than 50.
            for (const float clip : {1.f, 20.f})
                for (const float lean : {-3.f, 0.f, 8.f})
                    EXPECT_GT(advance(clip, lean), 0.5f * fullSpeed - 50) << "clip " << clip << ", lean " << lean;

            // He starts 100 before the brick's middle. His feet touch it after 10 when he goes
            // sideways (100 - 50 - 40) and after 30 when he goes up or down (100 - 50 - 20), so
            // less than 31 means that he was stopped.
            EXPECT_LT(advance(45, 0), 31);
            EXPECT_NEAR((test.mage()->getPosition() - brick).dot(outward), clear - 45, 0.1f) << "nor is he pushed";
        }
}

TEST(MageEntity, HisBarsFollowTheRunAndComeBackWithHim)
{
    BattleStage test;
    test.enter();
    PlayerEntity* mage = test.mage();
    EXPECT_EQ(mage->getPhysicsSize(), Size(50, 50));
    const int full = PlayerBaseData::getBaseHPCount();
    test.player->addArmorCountValue(100);
    // The armour is used up and the other 30 come off his health. The 200 added next go to maximum
    // and health alike, which makes full + 170.
    test.player->isAttacked(test.player->getCurrentArmor() + 30);
    test.player->addHPCountValue(200, true);
    test.wait(0.2f);
    EXPECT_EQ(mage->getHPBar()->getFullHp(), full + 200);
    EXPECT_EQ(mage->getHPBar()->getCurrentHp(), full + 170);
    EXPECT_EQ(mage->getArmorBar()->getFullHp(), test.player->getFullArmor());
    EXPECT_EQ(mage->getArmorBar()->getCurrentHp(), 0);

    mage->dead();
    test.player->addHPCountValue(100, false);
    test.wait(3);
    EXPECT_FALSE(mage->getHPBar()->isVisible() || mage->isEnableHurt());
    EXPECT_EQ(mage->getAnimController()->getCurCharacterState(), CharacterState::die);
    mage->relive();
    EXPECT_TRUE(mage->getHPBar()->isVisible() && mage->getArmorBar()->isVisible() && mage->isEnableHurt());
    // Coming back must show the same two bars, not add new ones.
    EXPECT_EQ(findAll<HPBarBase>(mage).size(), 2u);

    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeSmallHitArea, 1);
    test.enter();
    EXPECT_EQ(test.mage()->getPhysicsSize(), Size(10, 10));
}

TEST(MageEntity, HisStaffPointsWhereHeShootsWhicheverWayHeLooks)
{
    BattleStage test;
    test.holdFire();
    test.enter();
    PlayerAnimController* skeleton = test.mage()->getPlayerAnimController();
    for (const float angle : {0.3f, 2.5f, -2.f, -0.8f}) {
        test.mage()->setFlippedXWithAngle(angle);
        skeleton->setCharacterState(CharacterState::attack);
        skeleton->attackWithAngle(angle);
        // The shoot point is in the space of the mage's parent and the staff head in world space,
        // so one is converted before they are subtracted.
        const Vec2 hand = test.mage()->getParent()->toWorld(test.mage()->getShootPoint());
        EXPECT_NEAR((skeleton->getStaffHeadWorldPoint() - hand).heading(), angle, 0.01f);
    }
}

TEST(MageEntity, HeHoldsHisStaffBehindHimWhenHeFiresUpward)
{
    // The change lies between 25 and 35 degrees above the horizontal, and mirrored on the left
    // between 145 and 155. -270 is the same direction as 90 and must give the same answer.
    const std::pair<float, bool> aims[] = {{90, true},  {25, false},  {35, true},  {155, false},
                                           {145, true}, {-90, false}, {-270, true}};
    BattleStage test;
    test.holdFire();
    test.enter();
    PlayerAnimController* skeleton = test.mage()->getPlayerAnimController();
    for (const auto& [degrees, behind] : aims) {
        test.mage()->setFlippedXWithAngle(toRadians(degrees));
        skeleton->attackWithAngle(toRadians(degrees));
        EXPECT_EQ(test.find<PlayerStaff>()->getZ() < 0, behind) << degrees;
    }
}

TEST(MageAim, StandingHeKeepsToHisEnemyAndRunningHeTakesTheBest)
{
    BattleStage test;
    test.holdFire();
    test.enter();
    const auto aim = [&] { return test.frames(2), test.battle()->getPlayerAimEnemy(); };
    const PlayerAimSign* sign = test.battle()->getPlayerAimSign();
    EXPECT_FALSE(aim() || sign->isVisible());

    BaseEnemy* first = test.spawnDummy({6, 5});
    EXPECT_EQ(aim(), first);
    EXPECT_TRUE(sign->isVisible());
    EXPECT_EQ(sign->getPosition(), first->getPosition());
    BaseEnemy* nearer = test.spawnDummy({5, 5});
    EXPECT_EQ(aim(), first) << "600 against 500";

    AimEnemyCounter* elves = test.battle()->getAimEnemyCounter();
    elves->addAimEnemy(first, 0.5f);
    elves->addAimEnemy(nearer, 5);
    // Both enemies are on record, but the answer goes by the one he aims at: once the 0.5 seconds
    // for first are over it is no, though the 5 for nearer still run.
    EXPECT_TRUE(elves->isPlayerElfAttackingSameEnemy());
    test.wait(0.6f);
    EXPECT_FALSE(elves->isPlayerElfAttackingSameEnemy());

    test.steer(-pi / 2, 0.1f);
    EXPECT_EQ(aim(), nearer);
    EXPECT_FALSE(elves->isPlayerElfAttackingSameEnemy());
    test.letGo();
    BaseEnemy* close = test.spawnDummy({3, 5});
    // Standing, he kept his enemy when another was 100 nearer, but 200 nearer is enough to make
    // him switch.
    EXPECT_EQ(aim(), close) << "500 against 300";
    close->deadWithType(BaseEnemy::DeadType::killed);
    EXPECT_EQ(aim(), nearer);
    nearer->turnSheep(1);
    EXPECT_TRUE(aim() && !sign->isVisible());
}

TEST(MageAim, HeLeadsAWalkingEnemySoThatASlowShotMeetsIt)
{
    BattleStage test;
    test.holdFire();
    test.enter();
    BaseEnemy* enemy = test.spawnDummy({8, 1});
    // Taken once, straight below the enemy. No frames pass in this test, so it stays valid while
    // the recorded moves change.
    const Vec2 from = enemy->getAimedPoint() - Vec2(0, 800);
    EXPECT_FLOAT_EQ(PlayerAttackEnemyAngle::find(from, 1000, enemy), pi / 2);

    // 600 sideways and 800 ahead is 1000 away. Three guesses come near that.
    enemy->runMoveActionWithRecord({900, 0}, 1.5f);
    // The enemy goes 600 a second. Starting from a flight of 0.8 seconds, three guesses put it
    // 480, 560 and 586 sideways. The last gives 0.939 against the exact 0.927, within the 0.02
    // allowed.
    EXPECT_NEAR(PlayerAttackEnemyAngle::find(from, 1000, enemy), std::atan2(800, 600), 0.02f);
    // This move is over after 0.25 seconds, long before the shot's 0.81, so the lead has to end at
    // 150 and not run on at 600 a second.
    enemy->runMoveActionWithRecord({150, 0}, 0.25f);
    EXPECT_NEAR(PlayerAttackEnemyAngle::find(from, 1000, enemy), std::atan2(800, 150), 0.01f) << "where it will stop";
}
