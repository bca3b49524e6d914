// From a row of the table to a skill's numbers, the clocks that set skills off, and tables that make no sense.
#include "Classes/Game/Game/Battle/FollowingElf/ElfSpriteBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationCircle.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerArmorNodes.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerWanouxia.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeInfo.h"
#include "Classes/Game/Game/Battle/PlayerAction/SkillDetails.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusPoison.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "tests/support/SkillStage.h"
#include <gtest/gtest.h>

using enum SkillType;

namespace {

// Works from the rows and values as they stand at the call, so changes to them have to come first.
SkillDetails detailsOf(SkillType type, int rank = 1) { return getSkillDetails(*make<SkillInfo>(type, rank)).value(); }

} // namespace

// Only values of the skill's own groups count: the fire bomb gets 384 x 1.5 = 576 from fire and
// 384 x 1.25 = 480 from bombs, but nothing from ice. A negative value leaves the bomb alone, yet
// halves the orb's hit. Fractions are dropped, so 52.5 gives 52.
TEST(SkillNumbers, BonusesOfItsGroupsRaiseASkillAndOnlyOrbsMissilesAndElvesCanFall)
{
    const struct {
        SkillType skill;
        PDType value;
        float amount;
        int hurt;
    } cases[] = {
        {fireBomb, PDTypeFireHurtUp, 0.5f, 576}, // 384 without
        {fireBomb, PDTypeBombHurtUp, 0.25f, 480},
        {fireBomb, PDTypeIceHurtUp, 1, 384},
        {fireBomb, PDTypeFireHurtUp, -0.5f, 384},
        {darkOrb, PDTypeDarkHurtUp, -0.5f, 52}, // 70 x 1.5 x 0.5
        {darkOrb, PDTypeBulletToRing, 1, 210},
        {darkMissile, PDTypeBulletToRing, 1, 126},
        {darkMissile, PDTypeBulletMissileHurtUp, 8, 126}, // it grows only with the arrows' attack
        {darkElf, PDTypeElfShoot, 1, 92},                 // 42 x 2.2
    };
    RunStage test;
    test.start();
    for (const auto& one : cases) {
        SkillStage::setValue(one.value, one.amount);
        EXPECT_EQ(detailsOf(one.skill).hurt, one.hurt) << int(one.skill) << " with value " << one.value;
        // Values outlast a case: with the 0.5 for fire still set, the next one would not give 480.
        SkillStage::setValue(one.value, 0);
    }

    // A plain arrow has 160 / 3.2 = 50 points, so its share is (1 - 1) / 8 = 0 and even the 8 in
    // the table above moves nothing. Here the share is 2.2 / 8 = 0.275.
    test.hold({{attackUp, 3}}); // 160 an arrow: (3.2 - 1) / 8 of the bonus counts
    // 2 x 0.275 = 0.55, and 126 x 1.55 = 195.3 comes out as 195.
    SkillStage::setValue(PDTypeBulletMissileHurtUp, 2);
    EXPECT_EQ(detailsOf(darkMissile).hurt, 195);
}

TEST(SkillNumbers, EachElementsExtraHasItsOwnRule)
{
    RunStage test;
    test.start();
    EXPECT_EQ(detailsOf(fireballSpell, 2).additionHurt, 160); // 6 x 6 x 10 s / 0.75 / 3 balls
    // The quotient is about 39.1, yet 40 is expected: this extra goes up to the next whole point.
    EXPECT_EQ(detailsOf(poisonBomb).additionHurt, 40);        // 12 points a second: 4320 / (3.25 x 4.25) / 8 s

    SkillStage::setValue(PDTypeIceChanceUp, 0.5f);
    SkillStage::setValue(PDTypeIceTimeUp, 1);
    EXPECT_FLOAT_EQ(detailsOf(blizzard).chance, 0.6f); // 50 % x 0.8 x 1.5
    EXPECT_FLOAT_EQ(detailsOf(blizzard).time, 3);
    // The dodge has a chance too, but the ice values, still set here, must not raise it.
    EXPECT_FLOAT_EQ(detailsOf(dodgeUp).chance, 0.08f);

    SkillStage::row(chargedArmor).starHurts = {10};
    SkillStage::row(chargedArmor).starNumbers = {0};
    EXPECT_EQ(detailsOf(chargedArmor).hurt, 120); // four shots are worth two seconds
}

// All values are set at once, and the cases show which of them each kind listens to. Of 10 s a
// fixed wait keeps all, a bomb's is halved by the divisor, and a rune's loses 1 + 2 s at full
// health.
TEST(SkillTimers, EachKindOfWaitIsShortenedByItsOwnValues)
{
    const struct {
        TimeCountType type;
        // The case with this set has to stay last, because the health it takes from the mage is
        // not given back.
        bool halfDead;
        float seconds;
    } cases[] = {
        {TimeCountType::fixed, false, 10},
        {TimeCountType::bomb, false, 5},
        {TimeCountType::rune, false, 7},
        {TimeCountType::rune, true, 7.5f}, // 1 s, and half of 3 whole seconds
    };
    RunStage test;
    test.start();
    SkillStage::setValue(PDTypeTimeCountCut, 1);
    SkillStage::setValue(PDTypeFullHPTimeCountCut, 2);
    // Cut down to 3 before use. At half health half of it applies and the 2 s for full health do
    // not: 10 - 1 - 1.5 = 7.5.
    SkillStage::setValue(PDTypeLowHPTimeCountCut, 3.9f);
    SkillStage::setValue(PDTypeSkillTimeDivisor, 2);
    for (const auto& one : cases) {
        if (one.halfDead)
            test.player->subCurrentHP(_getBaseHPCount() / 2);
        EXPECT_FLOAT_EQ((TimeCountActionExcuter{{.countType = one.type}}).adjustFullTime(10), one.seconds);
    }
    // A divisor of 0 counts as none, so the wait stays whole and nothing is divided by it.
    SkillStage::setValue(PDTypeSkillTimeDivisor, 0);
    EXPECT_EQ((TimeCountActionExcuter{{.countType = TimeCountType::bomb}}).adjustFullTime(10), 10);
}

TEST(SkillTimers, TheyStandStillWithTheBattle)
{
    SkillStage test;
    SkillStage::row(regenerate).typeStarArgs = {1000};
    test.enterWith({{regenerate, 1}});
    test.player->subCurrentHP(100);
    ASSERT_TRUE(test.until([&] { return test.hurtTaken() == 92; }, 1.1f));

    test.wait(0.5f);
    test.battle()->stopBattle();
    test.wait(2);
    test.battle()->resumeBattle();
    // 0.5 + 0.4 = 0.9 s of running battle, just short of the second heal. Had the 2 s standstill
    // counted, it would have come already.
    test.wait(0.4f);
    EXPECT_EQ(test.hurtTaken(), 92);
    test.wait(0.2f);
    EXPECT_EQ(test.hurtTaken(), 84);
}

// Entering and two refreshes go through the same bag. Whatever added up instead of being replaced
// would show, as a dodge of 0.24 in place of 0.08 or 300 more armour in place of 100.
TEST(SkillManager, ARefreshInMidRoomMakesOrbsAndElvesAnewAndNothingElseTwice)
{
    SkillStage test;
    test.enterWith({{fireOrb, 2}, {iceElf, 1}, {darkMissile, 1}, {burstArmor, 1}, {dodgeUp, 1}, {armorUp, 1}});
    test.player->pushSkill(true, darkOrb, 1, 6);
    SkillStage::setValue(PDTypeRotationBallAddOne, 1);
    test.battle()->getPlayerSkillManager()->refreshSkills(false);
    test.battle()->getPlayerSkillManager()->refreshSkills(false);
    test.frames(3);

    ASSERT_EQ(test.count<PlayerRotationCircle>(), 1);
    EXPECT_EQ(test.find<PlayerRotationCircle>()->getOrbs().size(), 3u + 2u);
    EXPECT_EQ(test.count<ElfSpriteBase>(), 1);
    EXPECT_EQ(current::roomData()->getPlayerAttributeInfos().size(), 1u);
    EXPECT_EQ(current::roomData()->getOnArmorLoseFuncList().size(), 1u);
    EXPECT_FLOAT_EQ(roomValue(PDTypeDodgeRate), 0.08f);
    EXPECT_EQ(test.player->getFullArmor(), _getBaseArmorCount() + 100);

    // The bonus has to go with its skill, so a refresh must not build on the armour it finds.
    test.player->removeSkill(test.player->getBagSkillInfo(armorUp));
    test.battle()->getPlayerSkillManager()->refreshSkills(false);
    EXPECT_EQ(test.player->getFullArmor(), _getBaseArmorCount());
}

TEST(SkillManager, OnlyTheArmourComesIntoTheBar)
{
    SkillStage test;
    test.hold({{fireOrb, 1}, {iceElf, 1}, {armorUp, 1}, {swiftArmor, 1}});
    test.enter({.type = GuankiaType::bar});
    EXPECT_EQ(test.count<PlayerRotationCircle>() + test.count<ElfSpriteBase>(), 0);
    EXPECT_EQ(test.player->getFullArmor(), _getBaseArmorCount() + 100);
}

TEST(ArmorNodes, ArmourDripsAwayOrComesBackOnlyWhileTheBattleRuns)
{
    SkillStage test;
    test.enterWith({});
    test.player->addArmorCountValue(1000 - test.player->getFullArmor());
    make<PlayerAutoLoseArmor>()->show();
    make<PlayerHuifuhujia>()->show(7, 5.5f);
    // At 5.2 s the drip has cost 200, while the recovery is due only at 5.5 s. At 5.7 s its 7
    // points are in: 200 - 7 = 193.
    test.wait(5.2f);
    EXPECT_EQ(test.hurtTaken(), 200);
    test.wait(0.5f);
    EXPECT_EQ(test.hurtTaken(), 193);

    make<PlayerAutoRecoverArmor>()->show(1, 3);
    test.battle()->stopBattle();
    test.wait(5.5f);
    EXPECT_EQ(test.hurtTaken(), 193);
}

// Standing for 1 s earns nothing. Walking for 0.8 s holds two full spells of 0.3 s at 10 points
// each, so 100 - 20 = 80; a third would be full at 0.9 s.
TEST(ArmorNodes, WalkingEarnsArmourAndStandingDoesNot)
{
    SkillStage test;
    test.enterWith({});
    test.loseArmor(100);
    make<PlayerSkillYidonghujia>()->show(0.3f, 10);
    test.wait(1);
    EXPECT_EQ(test.hurtTaken(), 100);
    test.steer(pi / 2);
    test.wait(0.8f);
    EXPECT_EQ(test.hurtTaken(), 80);
}

TEST(PoisonAura, AlsoReachesEnemiesThatComeLater)
{
    SkillStage test;
    BaseEnemy* first = test.enterWith({});
    // The aura is there before the second dummy, so a list of enemies drawn up once at its start
    // would miss that one.
    test.battle()->add(make<PlayerWanouxia>(5));
    BaseEnemy* later = test.spawnDummy({10, 2});
    ASSERT_TRUE(test.until([&] { return first->isPoisoned(); }, 1.1f));
    ASSERT_TRUE(later->isPoisoned());
    EXPECT_EQ(later->getEnemyStatusPoison()->getCurrentPoisonLayer(), 5);
}

// Six of the eight skills cannot work, for want of a known type, a valid rank or a period. The
// dark bomb and the lightning armour still have to.
TEST(BadSkills, AreLoggedAndTheRestOfTheBagWorks)
{
    SkillStage test;
    test.expectAssertion("secondsBetweenUses");
    // One entry for each rank, so rank 2 looks for a second one that is not there.
    SkillStage::row(chargedArmor).typeStarArgs = {4};   // too short for rank 2
    SkillStage::row(poisonPotion).typeStarArgs.clear(); // no period at all
    SkillStage::row(darkNecklace).typeStarArgs.clear();
    SkillStage::row(swiftArmor).starTimes.clear();
    // The largest int: a further factor takes it out of range, yet the bomb still has to lay its
    // rune.
    SkillStage::row(darkBomb).starHurts = {2147483647};
    SkillStage::row(lightningArmor).hitRate = 0.35f; // however the table is tuned
    BaseEnemy* dummy = test.enterWith({{SkillType(77), 1},
                                       {chargedArmor, 2},
                                       {poisonPotion, 1},
                                       {darkNecklace, 1},
                                       {swiftArmor, 1},
                                       {iceWheel, 9},
                                       {darkBomb, 1},
                                       {lightningArmor, 1}});
    test.battle()->getPlayerSkillManager()->shootAttackCountAction(4);
    test.loseArmor(100);
    test.wait(1);

    // None of the 100 comes back, as the swift armour has no time to go by. The 68 below are the
    // lightning armour's answer to this loss and rest on the hit rate set above.
    EXPECT_EQ(test.hurtTaken(), 100);
    EXPECT_EQ(test.runes().size(), 1u); // the bomb
    EXPECT_EQ(dummy->getTotalHPLost(), 68);
    for (const char* line :
         {"Skill 77", "every 0 shots", "action that would come every 0 seconds", "Armour that would come"})
        EXPECT_NE(test.log().find(line), std::string::npos) << line;
}
