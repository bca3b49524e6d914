/*
 * Grants artifacts to a running game and checks what becomes of the run. describeRun flattens the
 * run into a map from number to value and expectRun compares two such maps, so a change that
 * nobody asked for shows up as well. The effects table holds the expected differences, measured
 * while no room is on the screen; the tests built on BattleStage cover what needs a room, time or
 * shots. Player, artifacts and config rows are reached through shared accessors, so each test sets
 * up its stage before it grants or reads anything.
 */
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationBall.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerAbsorb.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>
#include <map>

using enum ArtifactType;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// All that an artifact can change in a run: the numbered values, and under further numbers what lies elsewhere.
using Numbers = std::map<int, float>;
// The runValue numbers fill 1 to pdTypeCount - 1, so these keys must lie above them: with a
// pdTypeCount over 200, describeRun would overwrite the prices. The ranks come last, at 300 plus
// the skill's number, and can spread upwards freely.
enum : int { attackPrice = 200, speedPrice, critPrice, critDamagePrice, sidePrice, coinsHeld, rankOfSkill = 300 };
constexpr int rankOf(SkillType skill) { return rankOfSkill + int(skill); }

// Takes a snapshot with the same set of keys at each call, whatever the player holds. Both
// expectRun and the merge in the first test depend on that.
Numbers describeRun()
{
    const PlayerBarrageConfig* arrows = current::player()->getPlayerBarrageConfig();
    Numbers run = {
        {attackPrice, arrows->getPersistentAttackingCost()}, {speedPrice, arrows->getPersistentAttackSpeedCost()},
        {critPrice, arrows->getPersistentCritChanceCost()},  {critDamagePrice, arrows->getPersistentCritTimeCost()},
        {sidePrice, arrows->getPersistentBarrageCost()},     {coinsHeld, current::player()->getCoin()},
    };
    for (int value = 1; value < pdTypeCount; ++value)
        run[value] = runValue(PDType(value));
    // Skills that are not held get a 0, so that a skill gained later is compared with something
    // and its key is not missing from the older snapshot.
    for (int skill = 0; skill < skillTypeCount; ++skill)
        run[rankOfSkill + skill] = 0;
    // Ranks are added up, not assigned, so two entries of one type would count together.
    for (const SkillInfo* skill : current::player()->getGameSkillInfos())
        run[rankOf(skill->type)] += float(skill->rank);
    return run;
}

// Walks through the present run, not through the expected numbers: a key missing from expected
// makes at() throw, while a key found only in expected goes unnoticed. The tolerance lets the
// table above keep four decimals, as 8 x 1.51 / 240 is 0.05033 and stands there as 0.0503.
void expectRun(const Numbers& expected)
{
    for (const auto& [number, value] : describeRun())
        EXPECT_NEAR(value, expected.at(number), 0.0002) << "value " << number;
}

// Short names for the table, which mixes these three with the keys of the enum above.
constexpr PDType maxHP = PDTypeBaseHPCount, hp = PDTypeCurrentHPCount, armor = PDTypeArmorCount;

// What is different afterwards, for a mage with 300 of 400 HP and 300 armour. Worked out from the shipped table.
// clang-format off
const std::map<ArtifactType, Numbers> effects = {
    {damageUp1, {{PDTypeHurtUp, 0.0503}}}, // 8 x 1.51 / 240
    {damageUp2, {{PDTypeHurtUp, 0.1007}}},
    {hpUp1, {{maxHP, 480}, {hp, 380}}},
    {hpUp2, {{maxHP, 560}, {hp, 460}}},
    {armorUp1, {{armor, 360}}}, // 8 x 0.6, up to 5; 50, up to 60
    {armorUp2, {{armor, 420}}},
    {moveSpeedUp, {{PDTypeMoveSpeed, 1.1}}},
    {attackSpeedUp, {{speedPrice, 16}}},
    {damageAndAttackSpeedUp, {{attackPrice, 8}, {speedPrice, 8}}},
    {hpAndArmorUp, {{maxHP, 500}, {hp, 400}, {armor, 360}}},
    {moreBurns, {{PDTypeFireHurtTimes, 5}}},
    {freezeChanceUp, {{PDTypeIceChanceUp, 0.2}}},
    {fasterPoison, {{PDTypePoisonInterval, 0.5}}},
    {critOnBurning, {{PDTypeBurningCritChance, 0.16}}},
    {critOnFrozen, {{PDTypeFrozenCritChance, 0.32}}},
    {critOnPoisoned, {{PDTypePoisonedCritChance, 0.12}}},
    {critChanceUp, {{critPrice, 10}}},
    {critDamageUp, {{critDamagePrice, 10}}},
    {everyThirdShotCrits, {{PDTypeSureCritInterval, 3}}},
    {critChanceAndDamageUp, {{critPrice, 9}, {critDamagePrice, 9}}},
    {orbDamageUp, {{PDTypeRingHurtUp, 0.1204}}}, // 8 x 2.71 / 180
    {orbSizeUp, {{PDTypeRotationBallSize, 1.25}}},
    {extraOrb, {{PDTypeRotationBallAddOne, 1}}},
    {orbSpeedUp, {{PDTypeRotationCircleSpeed, 1.1204}}},
    {healInBar, {{PDTypeBarRecoverHP, 100}}},
    {fullHeal, {{hp, 400}}},
    {healBeforeBoss, {{PDTypeBossRecoverHP, 30}}},
    {hpUpAndFullHeal, {{maxHP, 600}, {hp, 600}}},
    {coinsForElites, {{PDTypeEliteKillCoin, 5}}},
    {coinsInBar, {{PDTypeBarCoin, 12}}},
    {cheaperUpgrades, {{PDTypeUnlockPriceCut, 10}}},
    {lastCoins, {{PDTypeNoMoreCoin, 1}}},
    {coinsForIdling, {{PDTypeSkipSkillCoin, 18}}},
    {coinInterest, {{PDTypeCoinInterest, 10}}},
    {damageFromCoins, {{PDTypeCoinHurtUp, 0.002}}},
    {damageForHp, {{PDTypeHurtUp, 0.221}, {maxHP, 340}}},
    {reviveOnce, {{PDTypeReliveTimes, 1}}},
    {twoEliteArtifacts, {{PDTypeEliteChestTwo, 1}}},
    {shorterCooldown, {{PDTypeTimeCountCut, 1}}},
    {extraEliteChoice, {{PDTypeEliteChestAddOne, 1}}},
    {sureUpgradeCard, {{PDTypeSureUpgradeCard, 1}}},
    {extraMissile, {{PDTypeMissileAddCount, 1}}},
    {missileDamageUp, {{PDTypeMissileHurtUp, 0.1204}}},
    {missilesSeekWeakest, {{PDTypeMissileLowHPFirst, 1}}},
    {oneKillChance, {{PDTypeOneKillChance, 0.02}}},
    {damageAtFullHp, {{PDTypeFullHPHurtUp, 0.1003}}},
    {cooldownAtFullHp, {{PDTypeFullHPTimeCountCut, 1}}},
    {cooldownAtLowHp, {{PDTypeLowHPTimeCountCut, 2}}}, // 8 x 3.9 / 16, up to 2
    {recastChance, {{PDTypeSkillRecastChance, 0.251}}},
    {healAfterBattle, {{PDTypePassRecoverHP, 5}}},
    {coinsAtFullHp, {{PDTypeFullHPPassReward, 3}}},
    {damageAtLowHp, {{PDTypeLowHPHurtUp, 0.2503}}},
    {healOnCrit, {{PDTypeCritRecoverHP, 1}}},
    {dodgeAtLowHp, {{PDTypeLowHPDodgeRate, 0.3}}},
    {damageFromMixedElements, {{PDTypeDiffAttributeHurtUp, 0.1507}}},
    {damageFromSameElement, {{PDTypeSameAttributeHurtUp, 0.2407}}},
    {narrowStreams, {{PDTypeBarrageInOne, 1}}},
    {upgradeStreams, {{PDTypeBarrageRankUp, 1}}},
    {orbsLeaveOrbit, {{PDTypeRotationBallLeave, 1}}},
    {tinyHitBox, {{PDTypeSmallHitArea, 1}}},
    {runeMissiles, {{PDTypeRuneMissile, 1}, {PDTypeRuneMissileHurt, 576}}},
    {runeAtBattleStart, {{PDTypeRuneInBattle, 1}}},
    {lastingRunes, {{PDTypeRuneKeep, 1}}},
    {runesToCoins, {{PDTypeRuneToCoin, 1}}},
    {runesFromKills, {{PDTypeKillCreateRune, 0.151}}},
    {fasterRunes, {{PDTypeTimeCountCut, 1}}},
    {skillRefresh, {{PDTypeFreeSkillRefresh, 1}}},
    {poisonCapUp, {{PDTypePoisonLayerMax, 2160}}},
    {allMainStreams, {{PDTypeAllMainBarrage, 1}}},
    {ignoreObstacles, {{PDTypeBulletIgnoreObstacle, 1}}},
    {streamsToOrbs, {{PDTypeBulletToRing, 3.0027}}},
    {widerOrbit, {{PDTypeRotationCircleWide, 1}}},
    {orbitSpeedUp, {{PDTypeRotationBallSpeed, 1.2204}}},
    {attackFromOrbs, {{PDTypeRingBarrageUp, 1.0007}}},
    {armorFromOrbs, {{PDTypeRingArmor, 240}}},
    {missileSpeedUp, {{PDTypeMissileSpeed, 1.3}}},
    {missileDamageFromStreams, {{PDTypeBulletMissileHurtUp, 0.8009}}},
    {surerMissiles, {{PDTypeMissileFollowTime, 1.2}}},
    {maxArmorFromHits, {{PDTypeArmorLoseGain, 5}, {PDTypeArmorLoseGainMax, 180}}},
    {maxHpFromHits, {{PDTypeHPLoseGain, 10}, {PDTypeHPLoseGainMax, 300}}},
    {attackFromKills1, {{PDTypeKillDilunATK, 0.24}, {PDTypeDilunATKCostMax, 30}}},
    {attackFromKills2, {{PDTypeKillNiluATK, 0.96}, {PDTypeNiluATKCostMax, 50}}},
    {strongerBombs, {{PDTypeBombSkillUp, 0.25}}},
    {poisonStreams, {{PDTypeBulletPoison, 7}}}, // 16 x 360 / (29.5 x 30.5), up to 7
    {doublePoison, {{PDTypePoisonHurtTimes, 2}}},
    {upgradeInBar, {{PDTypeBarUpgradeSkill, 1}}},
    {strongerStreams, {{sidePrice, 30}}},
    {greatCrit, {{critDamagePrice, 35}}},
    {attackArmorAndHpUp, {{maxHP, 600}, {hp, 500}, {armor, 420}, {attackPrice, 19.84}}},
    {heartChanceUp, {{PDTypeDropHPChance, 0.1}}},
    {healingUp, {{PDTypeDropHPValue, 1}}},
    {fireDamageUp, {{PDTypeFireHurtUp, 0.2507}}},
    {iceDamageUp, {{PDTypeIceHurtUp, 0.2507}}},
    {thunderDamageUp, {{PDTypeThunderHurtUp, 0.2507}}},
    {darkDamageUp, {{PDTypeDarkHurtUp, 0.2507}}},
    {greatBurns, {{PDTypeFireHurtTimes, 8}}},
    {greatFreezeChance, {{PDTypeIceChanceUp, 0.8}}},
    {greatChainRange, {{PDTypeLightningDistance, 1000}}},
    {greatDarkDamage, {{PDTypeDarkHurtUp, 0.5013}}},
    {fireNecklace, {{rankOf(SkillType::fireNecklace), 2}}},
    {iceNecklace, {{rankOf(SkillType::iceNecklace), 2}}},
    {thunderNecklace, {{rankOf(SkillType::thunderNecklace), 2}}},
    {poisonNecklace, {{rankOf(SkillType::poisonNecklace), 2}}},
    {darkNecklace, {{rankOf(SkillType::darkNecklace), 2}}},
    {missileRateUp, {{PDTypeMissileFrequency, 1.3507}}},
    {runeMagnet, {{PDTypeRuneAbsorbRange, 200}}},
    {steelBall, {{PDTypeBombHurtUp, 0.1204}}},
    {chewingGum, {{PDTypeSkillTimeDivisor, 1.1204}}},
    {cologne, {{PDTypeBombAttEffect, 1}}},
    {poppingCandy, {{PDTypeElfHurtUp, 0.1204}}},
    {metronome, {{PDTypeElfHurtFrequency, 1.2204}}},
    {horn, {{PDTypeElfCritChance, 0.3}}},
    {bowlingBall, {{PDTypeElfCritTime, 3}}},
    {whistle, {{PDTypeElfFollowAim, 1}}},
    {slingshot, {{PDTypeElfShoot, 1}}},
    {magnifier, {{PDTypeSameTargetHurtUp, 0.1203}}},
    {iceGem, {{PDTypeIceHurtUp, 0.1007}}},
    {fireGem, {{PDTypeFireHurtUp, 0.1007}}},
    {thunderGem, {{PDTypeThunderHurtUp, 0.1007}}},
    {darkGem, {{PDTypeDarkHurtUp, 0.1007}}},
    {poisonGem, {{PDTypePoisonHurtUp, 0.1007}}},
    {orbGem, {{PDTypeRingHurtUp, 0.1007}}},
    {missileGem, {{PDTypeMissileHurtUp, 0.1007}}},
    {bombGem, {{PDTypeBombHurtUp, 0.1007}}},
    {elfGem, {{PDTypeElfHurtUp, 0.1007}}},
    {runeGem, {{PDTypeRuneHurtUp, 0.1007}}},
    {armorBreakGem, {{PDTypeArmorHurtUp, 0.1007}}},
    {hpGem, {{maxHP, 460}, {hp, 360}}},
    {armorGem, {{armor, 340}}},
    {attackGem, {{attackPrice, 4.8}}},

    // These need a room, and change nothing without one. The tests below give them one.
    {coins, {}}, {doubleCoins, {}}, {biggerSkillBook, {}}, {upgradeRandomSkill, {}},
    {dice1, {}}, {dice2, {}}, {dice3, {}}, {dice4, {}},
    {poisonEverySecond, {}}, {drainArmor, {}}, {sportsHeadphones, {}}, {aloeBranch, {}}, {smallBattery, {}},
    {turtleShell, {}},
};
// clang-format on

void grantNow(ArtifactType type) { current::artifacts()->activeArtifact(type, false, true); }
// Hands out the row itself and not a copy, so a test can alter what artifacts granted afterwards
// will read. The type must have a row, since the pointer is followed at once.
ArtifactConfig& rowOf(ArtifactType type) { return *ResConfigSer::getInstance()->getArtifactConfig(type); }

// Tells how many ranks were handed out in total, without regard to which skill got them. That is
// what a random upgrade allows to be checked.
int sumOfRanks()
{
    int ranks = 0;
    for (const HoldingSkillInfo* skill : current::player()->getSkillInfos(true))
        ranks += skill->rank;
    return ranks;
}

} // namespace

// Runs through the artifact numbers from 1 on, each on a freshly reset player, and compares the
// complete run before and after the grant.
TEST(Artifacts, EachChangesItsOwnNumbersAndNoOthers)
{
    RunStage test;
    test.start();
    test.scenes.clear(); // no room is on the screen
    for (int number = 1; number <= artifactTypeCount; ++number) {
        const auto type = ArtifactType(number);
        SCOPED_TRACE(testing::Message() << "artifact " << number);
        // The effects table and the shipped config must know the same artifacts. A new row without
        // an entry in effects stops the test here, as does an entry whose row is gone.
        ASSERT_EQ(effects.contains(type), ResConfigSer::getInstance()->getArtifactConfig(type) != nullptr);
        test.player->resetDataOnNewGame();
        // With full HP a healing artifact would have nothing to change; 300 of 400 leaves room for
        // it.
        test.player->subCurrentHP(100);
        Numbers expected = effects.contains(type) ? effects.at(type) : Numbers();
        // merge adds just the keys that expected lacks, so the listed effects win and the rest
        // must stay as it was. For hpUp1, 480 and 380 are kept from the table while armour 300
        // comes from the snapshot. The snapshot has to be taken before the grant.
        expected.merge(describeRun());
        grantNow(type);
        expectRun(expected);
    }
    // The resets in the loop empty the player but not the list of held artifacts, which has
    // gathered one of each row: 144 in all, of which 14 are gems.
    EXPECT_EQ(current::artifacts()->getHoldingArtifactTypes().size(), 144);
    EXPECT_EQ(current::artifacts()->getHoldingVisibleArtifactTypes().size(), 130); // without the wheel's gems
}

// Two copies of damageUp1 add up to 2 x 12.08 / 240 = 0.1007 and two of surerMissiles to 2.4,
// fasterPoison halves the interval twice to 0.25, and the last two keep the value of a single
// copy.
TEST(Artifacts, ASecondOneAddsScalesOrChangesNothing)
{
    RunStage test;
    test.start();
    for (const ArtifactType type : {damageUp1, surerMissiles, fasterPoison, damageAtFullHp, maxHpFromHits})
        for (int copy = 0; copy < 2; ++copy)
            grantNow(type);
    EXPECT_NEAR(runValue(PDTypeHurtUp), 0.1007, 0.0001);
    EXPECT_FLOAT_EQ(runValue(PDTypeMissileFollowTime), 2.4f);
    EXPECT_FLOAT_EQ(runValue(PDTypePoisonInterval), 0.25f);
    EXPECT_NEAR(runValue(PDTypeFullHPHurtUp), 0.1003, 0.0001);
    EXPECT_EQ(runValue(PDTypeHPLoseGainMax), 300);
}

TEST(Artifacts, CoinsRanksSlotsAndOrbsAreGivenOnTheSpotAlsoWhereThereIsNoBattle)
{
    BattleStage test;
    test.hold({{SkillType::fireOrb, 1}, {SkillType::iceElf, 1}, {SkillType::attackUp, 1}, {SkillType::armorUp, 1}});
    test.enter(CommonGuankiaID::s_lobbyGuankiaID);
    const int start = test.player->getCoin();
    // The sums build on one another, so the order matters: 40 more, then the double of start + 40,
    // then 150 more from lastCoins, after which another 40 are refused.
    const std::pair<ArtifactType, int> purses[] = {
        {coins, start + 40},
        {doubleCoins, 2 * start + 80},
        {lastCoins, 2 * start + 230},
        {coins, 2 * start + 230}, // the ticket was the last
    };
    for (const auto& [type, held] : purses) {
        grantNow(type);
        EXPECT_EQ(test.player->getCoin(), held);
    }

    const std::pair<ArtifactType, int> dice[] = {
        {upgradeRandomSkill, 1}, {dice1, 1}, {dice2, 2}, {dice3, 3}, {dice4, 4}};
    for (const auto& [type, raised] : dice) {
        // Back to four skills of rank 1 before each throw, so the sum afterwards is 4 plus the
        // ranks that were given.
        for (HoldingSkillInfo* skill : test.player->getSkillInfos(true))
            skill->rank = 1;
        grantNow(type);
        EXPECT_EQ(sumOfRanks(), 4 + raised);
    }
    // Ranks were raised while the room is running; the second gives it time to replace the orbs.
    test.wait(1);
    const auto orbs = [&] { return findAll<PlayerRotationBall>(test.scene()); };
    EXPECT_EQ(orbs().size(), 2); // of the new rank, and none of the old
    // Measured before the two grants, because these must reach the orbs that are already circling
    // and not just those of the next room.
    const float width = orbs()[0]->getCurrentSize().width;
    grantNow(extraOrb);
    grantNow(orbSizeUp);
    test.frames(2);
    ASSERT_EQ(orbs().size(), 3);
    EXPECT_GT(orbs()[0]->getCurrentSize().width, width);

    test.player->setLevel(4);
    grantNow(biggerSkillBook);
    EXPECT_EQ(test.player->getLevel(), 5);
}

// Checks the artifacts that work by a clock, by shots or by the way walked. The armour of 300 is
// lowered to 200 first, so that a gain and a loss can both be read from it.
TEST(Artifacts, SomeActAnewInEveryBattle)
{
    BattleStage test;
    // Entering twice proves two things at once: the effect starts again in the second room, and
    // the first room's clock is not still running beside it, which would double the gains expected
    // below.
    const auto enterWith = [&](ArtifactType type) {
        test.newRun();
        test.grant({type});
        test.enter();
        test.enter(); // the first room's doings end with it
        test.player->subCurrentArmor(100);
    };

    // The 3.2 s end before the eighth shot and the 4.7 s long before the sixteenth, so exactly one
    // gain of 18 may show. The dummy is there to be shot at.
    enterWith(smallBattery); // 6 % of 300 with every 8th shot, which leaves after 3.75 s
    test.spawnDummy({6, 5});
    test.wait(3.2f);
    EXPECT_EQ(test.player->getCurrentArmor(), 200);
    test.wait(1.5f);
    EXPECT_EQ(test.player->getCurrentArmor(), 218);

    // Two periods fit into 10.3 s, and 2 x 18 makes 236.
    enterWith(aloeBranch); // 6 % every 5 s
    test.wait(10.3f);
    EXPECT_EQ(test.player->getCurrentArmor(), 236);

    // The fifth is taken from the maximum: 300 / 5 = 60 leaves 140, while a fifth of the current
    // 200 would leave 160.
    enterWith(drainArmor); // a fifth every 5 s
    test.wait(5.3f);
    EXPECT_EQ(test.player->getCurrentArmor(), 140);

    // The first walk is too short for a gain and the second completes it, so the way is summed up
    // over several walks. The gain is 8 % of 300, which is 24.
    enterWith(sportsHeadphones); // 8 % for 2 s of walking, which are 1160 points
    test.walkTo(test.pointOf({10, 5}));
    EXPECT_EQ(test.player->getCurrentArmor(), 200);
    test.walkTo(test.pointOf({7, 5}));
    EXPECT_EQ(test.player->getCurrentArmor(), 224);

    // The four checks follow one another in time: no shield for 11 s, one by 12.5 s at the latest,
    // still there 1.9 s after it was seen, and gone half a second later.
    enterWith(turtleShell); // for 2 s every 12 s
    EXPECT_FALSE(test.until([&] { return test.mage()->isInvincible(); }, 11));
    EXPECT_TRUE(test.until([&] { return test.mage()->isInvincible(); }, 1.5f));
    EXPECT_FALSE(test.until([&] { return !test.mage()->isInvincible(); }, 1.9f));
    EXPECT_TRUE(test.until([&] { return !test.mage()->isInvincible(); }, 0.5f));

    enterWith(runeMagnet);
    test.walkTo(test.pointOf({2, 5}));
    // Exactly one area, although two rooms were entered, and it has gone along with the mage.
    ASSERT_EQ(findAll<PlayerAbsorbArea>(test.scene()).size(), 1);
    EXPECT_EQ(test.find<PlayerAbsorbArea>()->getPosition(), test.mage()->getPosition());

    test.newRun();
    test.grant({poisonEverySecond});
    // With the arrows held back, the poison can come from the artifact alone.
    test.holdFire();
    test.enter({.enemies = {{8, 5, 0, 191}}});
    EXPECT_TRUE(test.until([&] { return test.battle()->getEnemyies()[0]->isPoisoned(); }, 3));
}

TEST(Artifacts, RowsWithAPeriodOrDivisorOfZeroAreLoggedAndDoNothing)
{
    BattleStage test({.settings = {{"dev.logEnable", "1"}}});
    // The rows must be changed before the grant below. A zero here would otherwise be divided by,
    // or make a period that is over at once.
    for (const ArtifactType type : {damageFromCoins, sportsHeadphones, aloeBranch, smallBattery, turtleShell})
        rowOf(type).value1 = 0;
    test.grant({damageFromCoins, sportsHeadphones, aloeBranch, smallBattery, turtleShell, baseHp1, ArtifactType(999)});
    EXPECT_THAT(test.log(), HasSubstr("artifact_45"));
    EXPECT_THAT(test.log(), HasSubstr("Artifact 999 has no row"));

    test.enter();
    test.player->subCurrentArmor(100);
    const BaseEnemy* dummy = test.spawnDummy({6, 5});
    test.walkTo(test.pointOf({2, 5}));
    test.wait(2);
    // The arrows must still hurt by a sensible amount: a bonus divided by zero coins would leave
    // the dummy unhurt or push the loss far beyond 500.
    EXPECT_GT(dummy->getTotalHPLost(), 0);
    EXPECT_LT(dummy->getTotalHPLost(), 500);
    // Neither walking, waiting nor shooting has moved the armour from 300 - 100.
    EXPECT_EQ(test.player->getCurrentArmor(), 200);
    EXPECT_FALSE(test.mage()->isInvincible());
}

// A saved run has places for 99 artifacts, so it takes two runs to try them all.
TEST(Artifacts, AResumedRunHasTheVeryNumbersOfTheSavedOne)
{
    BattleStage test;
    // Odd and even artifact numbers take turns, so each half stays below the limit of places.
    for (const int half : {0, 1}) {
        test.newRun();
        test.hold({{SkillType::fireOrb, 1}, {SkillType::attackUp, 1}, {SkillType::scatterShot, 1}});
        test.enter({.type = GuankiaType::boss}); // whose start heals, but not on a resume
        for (const auto& [type, effect] : effects)
            if (int(type) % 2 == half)
                grantNow(type);
        // The hit uses up the armour and 70 more, so that both armour and HP are lost.
        test.player->isAttacked(test.player->getCurrentArmor() + 70); // feeds those that grow from hits
        test.spawnDummy({6, 5});                                      // and from kills
        test.clearRoom();
        test.savedRun->recordGameProgress();
        // The snapshot is taken in the same state that was just recorded, before the reset below
        // touches the player.
        const Numbers saved = describeRun();
        const std::vector<ArtifactType> held = current::artifacts()->getHoldingArtifactTypes();
        test.player->resetDataOnNewGuankia();
        const int arrowHurt = test.player->getPlayerBarrageConfig()->getMainBarrageHurt();
        const float killPrices =
            test.statistics.getDilunAttackingAdditionPrice() + test.statistics.getNiluAttackingAdditionPrice();
        // Without these two checks the comparison could pass with nothing having grown. The kill
        // prices are added together because it is enough if one of the two kinds grew in this
        // half.
        ASSERT_GT(killPrices, 0);
        ASSERT_GT(saved.at(PDTypeArmorLoseGained) + saved.at(PDTypeHPLoseGained), 0);

        ASSERT_TRUE(test.resume());
        test.waitUntilReady();
        expectRun(saved);
        // Compared as lists, so the order in which the artifacts were gained has to survive too.
        EXPECT_EQ(current::artifacts()->getHoldingArtifactTypes(), held);
        EXPECT_EQ(test.player->getPlayerBarrageConfig()->getMainBarrageHurt(), arrowHurt);
        EXPECT_EQ(test.statistics.getDilunAttackingAdditionPrice() + test.statistics.getNiluAttackingAdditionPrice(),
                  killPrices);
    }
}
