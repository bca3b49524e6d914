/*
 * Checks the rules that turn cloak, gemstones, skills and run values into the numbers a room is
 * played with, and how hits, coins, beads and the game mode change them. Most tests share a
 * fixture that starts an easy run, changes something, then has the stage walk to a new room, hold
 * a new set of skills or start again, because many values are worked out at those points.
 * Comparisons are often made against the values of a bare run, so that only the difference counts.
 * The last tests need no fixture and ask the mode, number, geometry and physics helpers directly.
 */
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Main/BattleDataMgr.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/DifficultyHelper.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Game/Main/PlayerSkillComboMgr.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "tests/support/RunStage.h"
#include <gmock/gmock.h>
#include <map>
#include <set>

using testing::ElementsAre;
using testing::FloatEq;
using testing::UnorderedElementsAre;

namespace {

using enum SkillType;

// Asked anew on each call, because game type and difficulty choose the mode. The result is null
// for a type that has no mode.
GameModeFeatureBase* mode() { return GameModeFeatureMgr::getCurrentGameModeFeature(); }
// Sets the base value of the run. Some rules, such as the one on coins, read it at once; those
// worked out per room need a walk, a hold or a start afterwards.
void setRunValue(PDType type, float value) { PlayerDataRe::getInstance()->setBasePDTypeValue(type, value); }

using Gains = std::map<PDType, float>;

// Reads each value type from 1 up, so that two snapshots can be compared key by key.
Gains roomValues()
{
    Gains all;
    for (int type = 1; type < pdTypeCount; ++type)
        all[PDType(type)] = roomValue(PDType(type));
    return all;
}

// Taking the gains by value matters: operator[] adds a 0 for each type not listed, so a type the
// caller left out is expected not to have changed. The snapshot must come from roomValues, or at()
// throws.
void expectGains(const Gains& before, Gains gains)
{
    gains[PDTypeCurrentHPCount] = gains[PDTypeBaseHPCount]; // he starts unhurt
    gains[PDTypeCurrentArmorCount] = gains[PDTypeArmorCount];
    for (const auto& [type, value] : roomValues())
        EXPECT_NEAR(value - before.at(type), gains[type], 0.001f) << "value " << int(type);
}

// A new easy run in the plain cloak.
class Mage : public testing::Test {
protected:
    Mage() { test.start(); }
    static std::pair<int, int> hpAndArmor() { return {_getCurrentHPCount(), _getCurrentArmorCount()}; }

    // The declaration order is needed: the player comes from the stage, and his barrage config
    // from the player. Both are taken before start() runs and are used across later starts and
    // resumes.
    RunStage test;
    PlayerData* const player = test.player;
    PlayerBarrageConfig& fire = *player->getPlayerBarrageConfig();
};

TEST_F(Mage, AHitTakesArmourFirstAndTheRoomHearsOfIt)
{
    std::vector<std::string> heard;
    player->setBattleLinks({
        .showChangeTips = [&](bool hp,
                              bool loss) { heard.push_back(std::string(hp ? "hp" : "armour") + (loss ? "-" : "+")); },
        .showHeal = [&](int amount,
                        bool raised) { heard.push_back((raised ? "raised " : "healed ") + std::to_string(amount)); },
        .onArmorLost = [&](int amount) { heard.push_back("lost " + std::to_string(amount)); },
    });
    // He starts with 400 HP and 300 armour. 297 leaves 3 armour; the next hit of 5 takes those 3
    // and 2 HP, which gives 398.
    player->isAttacked(297);
    player->isAttacked(5);
    EXPECT_EQ(hpAndArmor(), std::pair(398, 0));
    player->isAttacked(5);
    // 393 HP rise to the limit of 400, yet the heal is announced as the full 50. Raising the limit
    // by 20 brings the same 20 as HP. The armour stops at 300, and its false argument keeps it
    // silent.
    player->addCurrentHP(50, true);
    player->addHPCountValue(20, true);
    player->addCurrentArmor(999, false);
    EXPECT_EQ(hpAndArmor(), std::pair(420, 300));
    EXPECT_THAT(heard, ElementsAre("armour-", "lost 297", "armour-", "lost 3", "hp-", "hp-", "hp+", "healed 50", "hp+",
                                   "raised 20"));

    // 420 HP fall to 320. The hit of 350 takes 300 armour and 50 HP, which leaves 270.
    player->subHPCountValue(100);
    player->isAttacked(350);
    EXPECT_TRUE(player->getHurtInGuankia());
    player->resetDataOnDataChanged();
    EXPECT_EQ(hpAndArmor(), std::pair(270, 0));
    test.walk();
    EXPECT_EQ(hpAndArmor(), std::pair(270, 300)) << "armour comes back, HP does not";
    EXPECT_FALSE(player->getHurtInGuankia());
    // Neither too large a hit, a negative heal nor too large a cut of the limit may bring HP below
    // 0.
    player->isAttacked(9999);
    EXPECT_EQ(hpAndArmor(), std::pair(0, 0));
    player->addCurrentHP(-5, false);
    player->subHPCountValue(9999);
    EXPECT_EQ(hpAndArmor(), std::pair(0, 0));
}

TEST_F(Mage, GrowthFromHitsStopsAtItsCapAndComesBackAfterAResume)
{
    const auto grantBoth = [] {
        for (const auto& [type, value] : {std::pair(PDTypeArmorLoseGain, 20),
                                          {PDTypeArmorLoseGainMax, 30},
                                          {PDTypeHPLoseGain, 7},
                                          {PDTypeHPLoseGainMax, 100}})
            setRunValue(type, float(value));
    };
    grantBoth();
    // The first hit on armour adds 20, the second only 10 because of the cap of 30, and the third
    // nothing: 300 + 30 = 330. The 301 is the one hit that gets through to HP, so that gain comes
    // once: 400 + 7.
    for (const int damage : {10, 10, 10, 301})
        player->isAttacked(damage);
    EXPECT_EQ(_getBaseArmorCount(), 330);
    EXPECT_EQ(_getBaseHPCount(), 407);

    test.savedRun->recordGameProgress();
    ASSERT_TRUE(test.resume());
    // The run values are set again before the two recover calls, which have to arrive at the same
    // 330 and 407 as before the save.
    grantBoth();
    player->recoverAilunArmorCount();
    player->recoverLunaHPCount();
    EXPECT_EQ(_getBaseArmorCount(), 330);
    EXPECT_EQ(_getBaseHPCount(), 407);
}

TEST_F(Mage, CoinsAndBag)
{
    player->addCoin(10);
    player->subCoin(4);
    setRunValue(PDTypeNoMoreCoin, 1);
    // Refused coins reach neither the purse nor the statistics. The total of 10 also shows that
    // spending 4 is not taken off what was collected.
    player->addCoin(10);
    EXPECT_EQ(player->getCoin(), 6);
    EXPECT_EQ(test.statistics.getTotalCoinCollectCount(), 10);
    player->upgrade();
    EXPECT_EQ(player->getLevel(), 8);

    // Level 3 gives three places in play. Ricochet takes 0 and the fire orb 2, so the dark orb
    // finds just place 1 free, and a second one is turned away with null.
    player->setLevel(3);
    player->pushArtifactSkill(blizzard);
    player->pushBuffSkill(iceOrb, 1);
    player->pushSkill(false, fireOrb, 2, 0);
    player->pushSkill(true, fireOrb, 3, 2);
    player->pushSkill(true, ricochet, 3, 0);
    EXPECT_FALSE(player->hasSkillToUpgrade());
    EXPECT_EQ(player->insertSkill(darkOrb, 1)->slot, 1);
    EXPECT_EQ(player->insertSkill(darkOrb, 1), nullptr);
    // Counts ranks, not skills: 2 for the orb in the bag and 3 for the one in play.
    EXPECT_EQ(player->getSkillTypeDrawNumber(fireOrb), 5);
    const auto inPlay = [this] {
        std::vector<SkillType> types;
        for (const SkillInfo* skill : player->getGameSkillInfos())
            types.push_back(skill->type);
        return types;
    };
    // Skills in play come in the order they were added, not by place, then buffs, then artifact
    // skills. The fire orb in the bag is left out.
    EXPECT_THAT(inPlay(), ElementsAre(fireOrb, ricochet, darkOrb, iceOrb, blizzard));
    player->removeSkill(player->getSkillInfo(true, 0));
    // The next room drops the buff and keeps the artifact skill.
    test.walk();
    EXPECT_THAT(inPlay(), ElementsAre(fireOrb, darkOrb, blizzard));
}

TEST_F(Mage, EachCloakAddsItsLinesAndNothingElse)
{
    const auto all = [](float attack, float armor, float hp) {
        return Gains{{PDTypeAttack, attack}, {PDTypeArmorCount, armor}, {PDTypeBaseHPCount, hp}};
    };
    // Keyed by the cloak's tag and read with at(), so a cloak missing here throws instead of
    // passing unchecked. A zero from all() means the same as no entry.
    const std::map<std::string, Gains> atTopRank = {
        {"fire", {{PDTypeFireHurtUp, 0.3f}}},
        {"ice", {{PDTypeIceHurtUp, 0.3f}}},
        {"poison", {{PDTypePoisonHurtUp, 0.3f}}},
        {"thunder", {{PDTypeThunderHurtUp, 0.3f}}},
        {"dark", {{PDTypeDarkHurtUp, 0.3f}}},
        {"armor", all(0, 150, 0)},
        {"hp", all(0, 0, 230)},
        {"armor_hp", all(0, 120, 120)},
        {"attack", all(30, 0, 0)},
        {"money", {{PDTypeSkinDiamondUp, 0.4f}}},
        {"atk__arm__hp__", all(35, 60, 70)},
        {"atk___arm_hp_", all(15, 130, 160)},
        {"atk_arm___hp_", all(30, 50, 160)},
        {"xmas",
         {{PDTypeFireHurtUp, 0.25f},
          {PDTypeIceHurtUp, 0.25f},
          {PDTypePoisonHurtUp, 0.25f},
          {PDTypeThunderHurtUp, 0.25f},
          {PDTypeDarkHurtUp, 0.25f}}},
    };
    // Index 0 is the plain cloak that the fixture wears, hence the loop from 1. Rank and index
    // must be set before start(), which brings the cloak's lines into the room.
    const Gains bare = roomValues();
    for (int index = 1; index < PlayerSkinInfoSer::getInstance()->getPlayerSkinCount(); ++index) {
        PlayerSkinInfo* cloak = PlayerSkinInfoSer::getInstance()->getPlayerSkinInfo(index);
        SCOPED_TRACE(cloak->getTag());
        cloak->setRank(6);
        test.game->setCurrentPlayerIndex(index, false);
        test.start();
        expectGains(bare, atTopRank.at(cloak->getTag()));
    }
}

TEST_F(Mage, GemstonesStrengthenHimInEndlessRunsOnly)
{
    // The base is read from an endless run without stones, so that differences between the modes
    // don't get mixed into the 120. The second start is needed for the stones to count.
    test.start(GameDifficulty::endless);
    const auto [hp, armor] = hpAndArmor();
    GemstoneSystem::getInstance()->setFullGemstones();
    test.start(GameDifficulty::endless);
    EXPECT_EQ(hpAndArmor(), std::pair(hp + 120, armor + 120));
    EXPECT_FLOAT_EQ(roomValue(PDTypeMissileHurtUp), 0.3f);

    test.start(GameDifficulty::easy);
    EXPECT_EQ(roomValue(PDTypeMissileHurtUp), 0);
}

TEST_F(Mage, EachKindOfComboAddsItsOwnValue)
{
    // Just the listed values are compared, as a skill can belong to two strategies at once; a fire
    // bomb counts for both fire and bomb.
    const std::pair<StrategyType, Gains> withTwoSkills[] = {
        {StrategyType::missile, {{PDTypeMissileHurtUp, 0.1f}}}, {StrategyType::magicArrow, {{PDTypeAttack, 10}}},
        {StrategyType::ring, {{PDTypeRingHurtUp, 0.1f}}},       {StrategyType::armor, {{PDTypeAutoRecoverArmor, 1}}},
        {StrategyType::bomb, {{PDTypeBombSkillUp, 0.15f}}},     {StrategyType::rune, {{PDTypeTimeCountCut, 1}}},
        {StrategyType::poison, {{PDTypePoisonHurtUp, 0.1f}}},   {StrategyType::fire, {{PDTypeFireHurtUp, 0.1f}}},
        {StrategyType::thunder, {{PDTypeThunderHurtUp, 0.1f}}}, {StrategyType::dark, {{PDTypeDarkHurtUp, 0.1f}}},
        {StrategyType::elf, {{PDTypeElfHurtUp, 0.1f}}},
    };
    const Gains bare = roomValues();
    for (const auto& [strategy, gains] : withTwoSkills) {
        const std::vector<SkillType> skills = ResConfigSer::getInstance()->getSkillTypesWithStragety(strategy);
        test.hold({{skills.front(), 1}, {skills.back(), 1}});
        for (const auto& [type, gain] : gains)
            EXPECT_NEAR(roomValue(type) - bare.at(type), gain, 0.001f) << int(strategy);
    }
}

TEST_F(Mage, OrbsBringArmourByTheirShareOfAFullRing)
{
    setRunValue(PDTypeRingArmor, 240);
    // Five orb skills at rank 3 bring three orbs each, so 15 of 20, and 240 * 15 / 20 = 180.
    // Holding nothing afterwards must take this armour away again.
    test.hold({{fireOrb, 3}, {iceOrb, 3}, {poisonOrb, 3}, {thunderOrb, 3}, {darkOrb, 3}});
    EXPECT_EQ(hpAndArmor(), std::pair(400, 300 + 180)) << "15 orbs of 20";
    test.hold({});
    EXPECT_EQ(hpAndArmor(), std::pair(400, 300));
}

TEST_F(Mage, ElementsAndCombosAddToEachRoomOnce)
{
    setRunValue(PDTypeDiffAttributeHurtUp, 0.5f);
    setRunValue(PDTypeSameAttributeHurtUp, 0.4f);
    test.hold({{iceOrb, 1}, {iceMissile, 1}, {fireBomb, 1}});
    // After two more rooms the values are still those of one: they are worked out afresh and don't
    // pile up. The two ice skills make a combo, the single fire skill does not.
    test.walk(2);
    EXPECT_FLOAT_EQ(roomValue(PDTypeHurtUp), 0.3f);
    for (const PDType type : {PDTypeIceHurtUp, PDTypeIceChanceUp, PDTypeIceTimeUp})
        EXPECT_FLOAT_EQ(roomValue(type), 0.1f);
    EXPECT_FALSE(PlayerSkillComboMgr::getInstance()->hasCombo(StrategyType::fire));

    // Counts between two steps keep the lower rank: five skills give rank 2, and nine stay at the
    // top rank of 3.
    for (const auto& [skills, rank] : {std::pair(1, 0), {2, 1}, {5, 2}, {9, 3}}) // two, four and six are needed
        EXPECT_EQ(getComboRank(StrategyType::ice, skills), rank);
    EXPECT_EQ(getComboRank(StrategyType::general, 9), 0);
    EXPECT_EQ(getComboRank(StrategyType(77), 9), 0);

    test.hold({{SkillType(999), 1}, {iceOrb, 3}}); // one that the table lacks counts for nothing
    EXPECT_EQ(player->getDiffAttributeCount(), 1);
    EXPECT_EQ(CommonHelper::getPlayerTotalCircleBallCount(),
              ResConfigSer::getInstance()->getSkillConfig(iceOrb)->getRankNumber(3));
}

// The ranks of every skill cost 6, 12 and 18.
TEST_F(Mage, TheBagBecomesStreamsAndDamage)
{
    const auto shots = [this] {
        return std::vector{fire.getForwardCount(), fire.getScatterCount(), fire.getConShootCount(),
                           fire.getReboundCount(), fire.getEjectionCount()};
    };
    // The last number is per second, the others per shot. At an interval of 0.5 seconds, the plain
    // 50 make 100.
    const auto damage = [this] {
        return std::vector{fire.getMainBarrageHurt(), fire.getBarrageHurt(), fire.getEjectionHurt(),
                           fire.getTotalBarrageDPS()};
    };
    EXPECT_THAT(shots(), ElementsAre(1, 1, 1, 0, 1));
    EXPECT_THAT(damage(), ElementsAre(50, 0, 12, 100));
    EXPECT_FLOAT_EQ(fire.getCritChance(), 0.1f);
    EXPECT_FLOAT_EQ(fire.getCritTime(), 2);
    EXPECT_FLOAT_EQ(fire.getShootInterval(), 0.5f);

    test.hold({{scatterShot, 1}});
    EXPECT_THAT(shots(), ElementsAre(1, 3, 1, 0, 1));
    // One cost point is worth 6 damage per second, so scatter's 6 points add 36 to the 100.
    EXPECT_THAT(damage(), ElementsAre(50, 18, 12, 136));
    test.hold({{frontArrow, 1}});
    // A cost set by hand shows once computeAttackData has run. The ejection is not held to the
    // main stream's 50 and reaches 60.
    fire.setPersistentBarrageCost(200);
    fire.computeAttackData();
    EXPECT_EQ(fire.getBarrageHurt(), 50) << "never above the main stream";
    EXPECT_EQ(fire.getEjectionHurt(), 60);
    fire.setPersistentBarrageCost(0);

    // Lifts each barrage skill by one rank, up to rank 3.
    setRunValue(PDTypeBarrageRankUp, 1);
    test.hold({{frontArrow, 3}, {rapidFire, 1}, {wallBounce, 1}, {ricochet, 2}});
    EXPECT_THAT(shots(), ElementsAre(4, 1, 3, 2, 4));
    // The ratio uses the ranks as held: 36 for all three ranks of the front arrow, 6 for each
    // skill at rank 1, and 6 + 12 for ricochet at rank 2.
    EXPECT_FLOAT_EQ(fire.getBarrageRatio(), (36 + 6 + 6 + 18) / 216.f);
    const int attack = 100 + 2 * 40; // the combo of four magic arrows
    // The damage uses the lifted ranks: the front arrow stays at 36, rank 1 becomes 18 and
    // ricochet gets its full 36. That makes 108 points, so 180 + 648 = 828 per second.
    EXPECT_THAT(damage(), ElementsAre(attack / 2, 15, 12, attack + 6 * (36 + 18 + 18 + 36)));

    const int total = fire.getTotalBarrageDPS();
    // Merges all streams into one shot that carries the earlier total: 828 / 2 = 414. The two
    // costs of 500 add 1000 * 6 to the damage per second, but not to that shot.
    setRunValue(PDTypeBarrageInOne, 1);
    fire.addPersistentAttackSpeedCost(500);
    fire.addPersistentCritChanceCost(500);
    test.walk();
    EXPECT_THAT(shots(), ElementsAre(1, 1, 1, 0, 1));
    EXPECT_THAT(damage(), ElementsAre(total / 2, 0, 12, total + 6000));
    EXPECT_EQ(fire.getShootSpeedRatio(), 1.5f);
    EXPECT_EQ(fire.getCritChance(), 1);
}

TEST_F(Mage, AttackFromKillsHasACap)
{
    // No maximum is set for this one, so its 5 points count for nothing, as the statistics show.
    // Of the other 25, 10 pass: 10 * 6 per second is 30 a shot, hence 50 + 30.
    fire.addDilunATKCost(5);
    setRunValue(PDTypeNiluATKCostMax, 10);
    fire.addNiluATKCost(25);
    test.walk();
    EXPECT_EQ(fire.getMainBarrageHurt(), 80);
    EXPECT_EQ(test.statistics.getDilunAttackingAdditionPrice(), 0);
    EXPECT_EQ(test.statistics.getNiluAttackingAdditionPrice(), 10);
    test.start();
    EXPECT_EQ(fire.getMainBarrageHurt(), 50);
}

TEST_F(Mage, BeadsRaiseOneRankAtATime)
{
    PlayerRankManager* ranks = PlayerRankManager::getInstance();
    // The first rank costs one bead and two stay over. They would pay for the second rank, but one
    // call raises one rank at most.
    EXPECT_TRUE(ranks->addBead(3));
    EXPECT_EQ(ranks->getCurrentBeadNumber(), 2);
    std::string targets;
    while (ranks->getCurrentRank() < 20)
        if (const int target = ranks->getTargetBeedCount(); ranks->addBead(1))
            targets += std::to_string(target);
    EXPECT_EQ(targets, "2333333444444444455");
}

TEST_F(Mage, BattleStartFunctionsLastARunOrARoom)
{
    BattleDataMgr* battle = BattleDataMgr::getInstance();
    std::string called;
    // This function adds another while the list is being run, and the new one is still called in
    // the same pass. The list therefore has to stand growing during the loop.
    battle->pushSkillBattleStartFunc([&] {
        battle->pushSkillBattleStartFunc([&] { called += 'l'; });
        called += 's';
    });
    battle->pushArtifactBattleStartFunc([&] { called += 'a'; });
    // Artifact functions go first, so this start gives "asl". After the walk the skill functions
    // are gone and just "a" is added; after a new run nothing is left to call.
    battle->onBattleStart();
    test.walk();
    battle->onBattleStart();
    test.start();
    battle->onBattleStart();
    EXPECT_EQ(called, "asla");
}

TEST_F(Mage, TheMainStrategyIsTheMostCompleteOne)
{
    StrategyType strategy;
    float rate;
    // Two bombs are too few for a main strategy, so the answer is the general one with rate 0.
    // Both out parameters are set in that case too, which matters as they start uninitialised.
    test.hold({{fireBomb, 1}, {iceBomb, 1}});
    CommonHelper::getPlayerMainStrategyCompleteRate(strategy, rate);
    EXPECT_EQ(std::pair(strategy, rate), std::pair(StrategyType::general, 0.f));
    // The fire bomb counts twice, which gives bombs and fire three skills each. Both are listed as
    // current, and bomb is the main one.
    test.hold({{fireBomb, 1}, {iceBomb, 1}, {darkBomb, 1}, {fireOrb, 1}, {fireMissile, 1}});
    CommonHelper::getPlayerMainStrategyCompleteRate(strategy, rate);
    EXPECT_EQ(std::pair(strategy, rate), std::pair(StrategyType::bomb, 0.6f));
    EXPECT_THAT(CommonHelper::getPlayerCurrentStrategys(), ElementsAre(StrategyType::bomb, StrategyType::fire));
    EXPECT_EQ(CommonHelper::getAttributeWithStrategyType(StrategyType::thunder), SkillAttribute::thunder);
    EXPECT_FALSE(CommonHelper::isAttributeStrategy(StrategyType::general));
}

TEST(Modes, AnOnlineMultipleIsClampedAndOneWhenItIsNoNumber)
{
    RunStage test;
    EXPECT_EQ(getOnlineMultiple("key", 1.5f), 1) << "without a Java side";
    // Results are held between 0.5 and the given 1.5, and a leading space is allowed. Text that is
    // no number, and values that are not finite as a float, give a neutral 1 instead of a bound.
    for (const auto& [text, multiple] : {std::pair("2.5", 1.5f),
                                         {"0.1", 0.5f},
                                         {" 1.25", 1.25f},
                                         {"", 1},
                                         {"many", 1},
                                         {"nan", 1},
                                         {"inf", 1},
                                         {"1e99", 1}}) {
        test.setOnline({{"key", text}});
        EXPECT_EQ(getOnlineMultiple("key", 1.5f), multiple) << text;
    }
}

TEST(Modes, EnemiesGrowByModeAndRoom)
{
    RunStage test;
    test.setOnline(
        {{"enemy_hurt_multiple", "1.5"}, {"endless_hp_ratio_phase_2", "5"}, {"endless_hp_ratio_phase_3", "0.75"}});
    test.start();
    EXPECT_EQ(mode()->getGuankiaEnemyHPMultiple(0, 0), 1);
    // Room 100 counts as 48 of 49, so growth stops at the last room instead of running on.
    EXPECT_FLOAT_EQ(mode()->getGuankiaEnemyHPMultiple(0, 100), 1 + 19.8f * (1 + 48.f / 49 * 0.15f));
    EXPECT_FLOAT_EQ(mode()->getEnemyHurtMultiple(0, 30), 2.5f);
    test.start(GameDifficulty::hard);
    EXPECT_FLOAT_EQ(mode()->getEnemyHurtMultiple(0, 30), 2);
    EXPECT_FLOAT_EQ(mode()->getGuankiaEnemyHPMultiple(0, 100), 41.32f);

    test.start(GameDifficulty::endless);
    // Chapters have 15 rooms, so chapter 3 begins at room 45 and chapter 6 at room 90.
    const float atRoom45 = 1 + 18 * (1 + 45.f / 49 * 0.5f);
    // The second phase adds a fixed amount per room. The online 5 is cut to 2, so 45 such rooms
    // make the 90 below; from chapter 6 on each room adds 0.75.
    EXPECT_FLOAT_EQ(mode()->getGuankiaEnemyHPMultiple(3, 1), atRoom45 + 2);
    EXPECT_FLOAT_EQ(mode()->getGuankiaEnemyHPMultiple(6, 1), atRoom45 + 90 + 0.75f);
    EXPECT_FLOAT_EQ(mode()->getEnemyHurtMultiple(1, 10), 2);
    test.beNovice(false);
    EXPECT_FLOAT_EQ(mode()->getEnemyHurtMultiple(1, 10), 1.5f);
    // The factor of 0.7 applies to the growth above 1, not to the whole multiple.
    EXPECT_FLOAT_EQ(mode()->getGuankiaEnemyHPMultiple(3, 0), 1 + (atRoom45 - 1) * 0.7f);
}

TEST(Modes, TypeAndDifficultyChooseTheMode)
{
    RunStage test;
    // Announced first, because the unknown game type at the end trips this assertion before null
    // comes back.
    test.expectAssertion("getCurrentGameModeFeature");
    LanguageService::getInstance()->setCurrentLanguageType(LanguageType::chinese);
    const GuankiaProgressManager* easyRooms = mode()->getGuankiaProgressManager();
    EXPECT_EQ(mode()->getChapterFloorTitles(6) + mode()->getChapterBossTitles(6), "低层中将");
    test.game->setGameDifficulty(GameDifficulty(5));
    // Chapters count from 0, so chapter 11 is shown as floor 12.
    EXPECT_EQ(mode()->getChapterFloorTitles(11), "第12层");
    EXPECT_AT(mode()->getPlayerBagInfo().getBagSkillPoints().at(8), 150, -110);
    test.game->setGameType(GameType::test);
    // A test run uses the rooms of the easy mode although the difficulty is still 5, and it has
    // curses but no gemstones.
    EXPECT_EQ(mode()->getGuankiaProgressManager(), easyRooms);
    EXPECT_TRUE(mode()->isNegaArtiActive());
    EXPECT_FALSE(mode()->isGemstoneActive());
    test.game->setGameType(GameType(3));
    EXPECT_EQ(mode(), nullptr);
}

TEST(Numbers, DiamondsAndPoison)
{
    RunStage test;
    test.game->setCurrentExpRankInfo({.rank = 40});
    EXPECT_FLOAT_EQ(NumericalHelper::getCurrentDiamondMultiple(), 2.4935f);
    // 805 * 2.4935 is 2007.27, of which the fraction is dropped.
    EXPECT_EQ(NumericalHelper::getDiamondWithSettleScore(805), 100); // 2007, a tenth, halved

    EXPECT_EQ(GameNumberalHelper::calPoisonLayerWithDPS(600), 41);
    // Two layers is the least that comes back, also for a time of zero or less and for a price of
    // 0.
    for (const float seconds : {0.f, -1.f, 1.f})
        EXPECT_EQ(GameNumberalHelper::calPoisonLayerWithPrice(1, seconds), 2);
    EXPECT_EQ(GameNumberalHelper::calPoisonLayerWithPrice(0, 60), 2);
    EXPECT_GT(GameNumberalHelper::calPoisonLayerWithPrice(1, 60), 10800);
}

TEST(CommonRules, GridsAnglesAndDraws)
{
    RunStage test;
    // Cells and gaps give steps of 120 and 60 around the centre (10, 0): x is 10 - 60 and 10 + 60,
    // y is 30 and -30. The points run left to right, the upper row first.
    EXPECT_THAT(CommonHelper::getGridPoints({10, 0}, 2, 2, Size(100, 50), 20, 10),
                ElementsAre(Vec2(-50, 30), Vec2(70, 30), Vec2(-50, -30), Vec2(70, -30)));
    // A step of 0 shares out the full circle from the first angle. With a step, the angles are
    // centred on it: three at 0.5 around 1.
    EXPECT_THAT(CommonHelper::createDisAngles(0, 4, 0),
                ElementsAre(0, FloatEq(pi / 2), FloatEq(pi), FloatEq(pi * 1.5f)));
    EXPECT_THAT(CommonHelper::createDisAngles(1, 3, 0.5f), ElementsAre(0.5f, 1, 1.5f));
    // Draws don't repeat, so asking for 10 from a range of three gives each number once. A range
    // that runs backwards gives nothing.
    EXPECT_THAT(CommonHelper::createRandIndexs(4, 6, 10), UnorderedElementsAre(4, 5, 6));
    EXPECT_THAT(CommonHelper::createRandIndexs(6, 4, 1), ElementsAre());

    const auto mysteryEnemies = [&test](int chapter, int map) {
        test.room = {.mapId = map, .chapter = chapter};
        std::set<int> ids;
        // One draw gives one id, so many are needed to see the whole pool. The set also sorts
        // them, which lets the check below rely on their order.
        for (int i = 0; i < 500; ++i)
            ids.insert(CommonHelper::createQuestionEnemyId());
        return ids;
    };
    EXPECT_THAT(mysteryEnemies(1, 2), ElementsAre(20, 40, 90, 110));
    EXPECT_EQ(mysteryEnemies(9, 6).size(), 12u);
}

TEST(PhysicsKinds, EachMeetsItsPartnersAndPushesNone)
{
    // The pairs are mutual: if one kind lists another, that one lists it back, as 0x1 and 0x8000
    // do. A new partner has to be entered on both sides.
    const std::map<int, unsigned> partners = {
        {0x1, 0x18060},   {0x2, 0x100080},  {0x4, 0x10060},    {0x8, 0x40},     {0x10, 0x40100},   {0x20, 0x5},
        {0x40, 0xd},      {0x80, 0xe86002}, {0x100, 0x600010}, {0x2000, 0x80},  {0x4000, 0x80},    {0x8000, 0x1},
        {0x10000, 0x5},   {0x40000, 0x10},  {0x80000, 0x80},   {0x100000, 0x2}, {0x200000, 0x180}, {0x400000, 0x180},
        {0x800000, 0x80}, {0, 0},           {0x200, 0},        {0x3, 0}};
    for (const auto& [kind, meets] : partners) {
        const GLBitmask masks = BitmaskHelper::getBitmask(kind);
        EXPECT_THAT((std::vector{masks.category, masks.contactTest, masks.collision}),
                    ElementsAre(meets ? kind : 0, meets, 0));
    }
}

} // namespace
