/*
 * Checks when skill runes and bombs appear in a battle, where they may lie, how long they stay and
 * what sets them off. Tests set skill rows and artifact values first and then enter a room, where
 * the battle's rune manager places SkillRuneNodes on free cells, either by itself or through
 * createSkillRune(). At most three lie there at a time, and further ones wait. A rune goes off
 * through onPlayerTriggerSelf(), which runs its callback once. Several artifacts treat bombs
 * differently from other runes, so tests often hold one of both.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/PlayerSkillRuneMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneLogo.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneNode.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/LocalDataSer.h"
#include "tests/support/SkillStage.h"
#include <gtest/gtest.h>

using enum SkillType;

namespace {

// Looked up on every call, as entering another room changes the current battle.
PlayerSkillRuneMgr* manager() { return current::battle()->getPlayerSkillRuneMgr(); }

void kill(BaseEnemy* enemy) { enemy->deadWithType(BaseEnemy::DeadType::killed); }

} // namespace

// A cell counts as inactive while a rune lies on it and becomes free again when the rune goes off.
TEST(Runes, OneAppearsAFewStepsAwayAndGoesOffWhenTheMageWalksOntoIt)
{
    SkillStage test;
    test.hold({{arcaneMissile, 1}});
    test.holdFire();
    test.enter();
    BaseEnemy* dummy = test.spawnDummy({12, 0});
    test.frames(2);
    ASSERT_EQ(test.runes().size(), 1u);
    const MapPos cell = GameHelper::getMapPosWithMapPoint(test.runes()[0]->getPosition());
    EXPECT_FALSE(manager()->isRunePosActive(cell));
    EXPECT_TRUE(LocalDataSer::getInstance()->isRuneSKillVisited(arcaneMissile));

    // Puts him two cells away in the same row and towards the middle, so he stays inside the room:
    // from column 9 to 7, or from 1 to 3.
    test.place({cell.row, cell.column > 5 ? cell.column - 2 : cell.column + 2});
    test.wait(1);
    // His own fire is held, so lost health could only mean that the rune went off too early.
    EXPECT_EQ(dummy->getTotalHPLost(), 0);
    test.walkTo(cell);
    test.wait(0.3f);
    EXPECT_EQ(test.count<SkillRuneNode>(), 0);
    EXPECT_EQ(test.count<PlayerSkillEffectBase>(), 1);
    EXPECT_EQ(test.countSounds("符文触发.mp3"), 1);
    EXPECT_TRUE(manager()->isRunePosActive(cell));
}

TEST(Runes, TheyKeepOffBordersObstaclesAndTheMage)
{
    SkillStage test;
    test.enterWith({}, {.obstacles = {{3, 5, 0, 1}, {9, 4, 0, 1}, {9, 5, 0, 1}, {9, 6, 0, 1}}});
    // The cell is drawn at random, so one draw would prove little.
    for (int draw = 0; draw < 100; ++draw) {
        const MapPos cell = manager()->createNewRunePos().value();
        EXPECT_TRUE(cell.row > 0 && cell.row < 12 && cell.column > 0 && cell.column < 10);
        EXPECT_TRUE(GameHelper::isActivePos(cell));
        // Two cells straight away are 200 and too near, while two across and one up are about 224
        // and far enough.
        EXPECT_GT(test.pointOf(cell).distance(test.pointOf(SkillStage::middle)), 220);
    }
}

TEST(Runes, WithoutAFreeCellNoneAppears)
{
    SkillStage test;
    test.hold({{blizzard, 1}});
    test.enter({.rows = 3, .columns = 3});
    // Row and column -1 leave the choice of the cell to the manager. The only cell off the border
    // is {1, 1}, at most about 141 from any other, so none is far enough from the mage.
    manager()->createSkillRune({blizzard, {}, {-1, -1}});
    test.wait(0.5f);
    EXPECT_EQ(test.count<SkillRuneNode>(), 0);
    EXPECT_FALSE(manager()->isRunePosActive({-1, -1}));
}

TEST(Runes, AKnownOneComesWithinItsPeriodOrWithTheArtifactAtOnce)
{
    SkillStage test;
    test.enterWith({{blizzard, 1}, {iceBomb, 1}});
    // The skills are known from the room before, so this one starts without runes.
    test.enter();
    EXPECT_TRUE(test.runes().empty());

    SkillStage::setValue(PDTypeRuneInBattle, 1);
    test.enter();
    test.frames(2);
    ASSERT_EQ(test.runes().size(), 1u);
    EXPECT_EQ(test.runes()[0]->getSkillType(), blizzard); // bombs do not care
    EXPECT_TRUE(test.until([&] { return test.count<SkillRuneLogoSkeleton>() == 1; }, 8));
}

TEST(Runes, ArtifactsTakeSecondsOffARunesWaitAndDivideABombs)
{
    SkillStage test;
    SkillStage::setValue(PDTypeTimeCountCut, 1);
    SkillStage::setValue(PDTypeSkillTimeDivisor, 2);
    // The wait is 4000 ms. The rune loses one second and comes after 3, while the bomb's wait is
    // halved to 2. Neither may get both cuts, though both artifacts are held.
    for (const auto& [skill, seconds] : {std::pair{blizzard, 3.f}, {iceBomb, 2.f}}) {
        SkillStage::row(skill).typeStarArgs = {4000};
        test.enterWith({{skill, 1}});
        // Checks 0.3 s before the second one is due and 0.1 s after. The first is there from the
        // start.
        test.wait(seconds - 0.3f);
        EXPECT_EQ(test.runes().size(), 1u) << seconds;
        test.wait(0.4f);
        EXPECT_EQ(test.runes().size(), 2u) << seconds;
    }
}

TEST(Runes, AFourthWaitsUntilOneExpiresAndNoneExpiresWhileTheBattleStands)
{
    SkillStage test;
    test.enterWith({});
    int uses = 0;
    // Only the first gets a lifetime of its own, 1 s. The fourth finds three on the floor and has
    // to wait.
    for (int column : {1, 2, 3, 4})
        manager()->createSkillRune({blizzard, [&] { ++uses; }, {10, column}, column == 1 ? 1.f : 0});
    const Strong<SkillRuneNode> first = test.runes()[0];
    // These 2 s must not count. After the resume 0.8 s leave the first rune alive, and 0.7 s more
    // make 1.5 and end it.
    test.battle()->stopBattle();
    test.wait(2);
    test.battle()->resumeBattle();
    test.wait(0.8f);
    EXPECT_EQ(test.count<SkillRuneNode>(), 3);
    EXPECT_EQ(test.runes()[0], first);

    test.wait(0.7f);
    EXPECT_FALSE(first->getParent());
    ASSERT_EQ(test.runes().size(), 3u);
    EXPECT_EQ(test.runes()[2]->getPosition(), test.pointOf({10, 4}));
    // The strong reference keeps the node usable after it left the scene; an expired rune must no
    // longer run its callback.
    first->onPlayerTriggerSelf();
    EXPECT_EQ(uses, 0);

    const Strong<SkillRuneNode> second = test.runes()[0];
    second->onPlayerTriggerSelf();
    // A second trigger before the node is gone must not count again.
    second->onPlayerTriggerSelf();
    test.wait(0.5f);
    EXPECT_EQ(uses, 1);
    EXPECT_FALSE(second->getParent());
}

TEST(Runes, WithTheArtifactRunesLastButBombsStillExpire)
{
    SkillStage test;
    SkillStage::row(blizzard).typeStarArgs = SkillStage::row(iceBomb).typeStarArgs = {1000};
    SkillStage::setValue(PDTypeRuneKeep, 1);
    test.enterWith({{blizzard, 1}, {iceBomb, 1}});
    // Weak, so that the test itself does not keep an expired node alive.
    const Weak<SkillRuneNode> rune = test.runes().at(0);
    const Weak<SkillRuneNode> bomb = test.runes().at(1);
    test.wait(1.5f);
    EXPECT_TRUE(rune.get());
    EXPECT_FALSE(bomb.get());
}

TEST(Runes, AWonRoomCountsThoseLeftLetsOneInFlightArriveAndShowsNoMore)
{
    SkillStage test;
    test.enterWith({});
    int uses = 0;
    int column = 0;
    // The first three are shown and shadowRay waits.
    for (SkillType skill : {blizzard, iceBomb, iceArrow, shadowRay})
        manager()->createSkillRune({skill, [&] { ++uses; }, {10, ++column}, 0});
    const Strong<SkillRuneNode> flying = test.runes()[2];
    flying->setObsorbing(true);

    test.clearRoom();
    // Only the blizzard counts: the ice arrow is already on its way to the mage and shadowRay was
    // never shown.
    EXPECT_EQ(current::roomData()->getNumberOfRunesLeft(), 1); // bombs do not count
    flying->onPlayerTriggerSelf();
    test.wait(0.5f);
    EXPECT_EQ(uses, 1);
    EXPECT_EQ(test.count<SkillRuneNode>(), 0);
}

TEST(Runes, WithTheArtifactTheRoomsOwnEnemiesLeaveOne)
{
    SkillStage test;
    SkillStage::setValue(PDTypeKillCreateRune, 1);
    // A skill not yet visited could bring a rune of its own accord and spoil the count.
    LocalDataSer::getInstance()->setRuneSKillVisited(blizzard, true);
    SkillStage::row(blizzard).typeStarArgs = {100000000}; // none comes by time
    test.hold({{blizzard, 1}});
    test.holdFire();
    test.enter({.enemies = {{8, 2, 0, 10}, {12, 5, 0, 10}, {8, 8, 0, 501}, {9, 5, 0, 10}}});
    const std::vector<BaseEnemy*> placed = test.battle()->getLiveEnemyies();

    kill(placed[0]);
    ASSERT_EQ(test.runes().size(), 1u);
    EXPECT_EQ(test.runes()[0]->getPosition(), test.pointOf({8, 2}));

    // None of these four may leave a rune. The last placed enemy has to die at the end, as its
    // death wins the room.
    kill(test.spawn(10, {5, 5})); // bred in the battle
    kill(placed[1]);              // on the border
    kill(placed[2]);              // one of the queen's hearts
    kill(placed[3]);              // the last
    EXPECT_EQ(test.runes().size(), 1u);
}

TEST(Runes, WithTheArtifactARuneButNoBombFiresMissiles)
{
    SkillStage test;
    SkillStage::setValue(PDTypeRuneMissile, 1);
    SkillStage::setValue(PDTypeRuneMissileHurt, 30);
    for (SkillType skill : {poisonBomb, polymorph}) {
        test.enterWith({{skill, 1}});
        test.takeRune();
        // until() returns false when the time runs out, so the bomb passes only if no bullet
        // appears for the whole half second.
        EXPECT_EQ(test.until([&] { return test.count<PlayerBullet>() > 0; }, 0.5f), skill == polymorph);
    }
}
