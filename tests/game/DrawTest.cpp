/*
 * Draws skills and artifacts as a run would and checks what is offered, first in long sweeps
 * through each mode, then in single cases with a chosen bag. In the sweeps, inManyRooms seeds the
 * random numbers, starts or continues a run and then calls the test's function; what that function
 * takes stays with the player, so later rooms draw against a fuller bag. The single cases fill the
 * bag of a RunStage, or grant artifacts, and then read offers, weights or exclusions. The weights
 * also depend on static fields of DrawArtifactMgr, which outlive a stage, so whoever sets them has
 * to put them back.
 */
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/DayChallengeGuankiaManager.h"
#include "Classes/Game/Main/Draw/ArtifactSelectionLibrary.h"
#include "Classes/Game/Main/Draw/ArtifactSelector.h"
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Game/Main/Draw/SkillSelectionLibrary.h"
#include "Classes/Game/Main/Draw/SkillSelector.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/SkillStrategyManager.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/RandUtil.h"
#include "tests/support/RunStage.h"
#include <gmock/gmock.h>
#include <ranges>

using testing::Contains;
using testing::ElementsAre;

namespace {

using enum SkillType;

// Gives out the table itself and not a copy. Some tests change a row through it to set up their
// case.
ResConfigSer* tables() { return ResConfigSer::getInstance(); }
// Dereferences the lookup at once, so the type must have a row. Loops over offers check for the
// blank before they come here.
const ArtifactConfig& artifact(ArtifactType type) { return *tables()->getArtifactConfig(type); }
void grant(ArtifactType type)
{
    GameRoot::getInstance()->getPlayerArtifactManager()->activeArtifact(type, false, true);
}

// Draws anew and returns just the types in slot order, so that a result can be compared with later
// draws after the selector has moved on. The numbers in kept are slot indices, not skill types.
std::vector<SkillType> offerSkills(int count = 3, const std::set<int>& kept = {})
{
    SkillSelector* selector = GameRoot::getInstance()->getSkillSelector();
    selector->refreshSkillInfos(false, count, kept);
    std::vector<SkillType> types;
    for (const SkillInfo* offer : selector->getSkillInfos())
        types.push_back(offer->type);
    return types;
}

// Picks the first artifact that a normal run could draw, with a weight above zero and not reserved
// for endless, so the tests name a property instead of a certain row. If the table has none, the
// exception fails the test at once.
template <class Test>
ArtifactType findArtifact(Test fits)
{
    for (const ArtifactType type : tables()->getAllArtifactTypes())
        if (artifact(type).weight > 0 && !artifact(type).endlessOnly && fits(artifact(type)))
            return type;
    throw std::runtime_error("The table has no such artifact");
}

// One stage serves all 10,000 seeds of a test, so runs follow one another in the same game state,
// as they do for a player. The parameter is the name of the mode.
class EveryMode : public testing::TestWithParam<std::string> {
protected:
    // Calls the function for 10,000 seeds, each in the next room of a run; endless ones last twenty laps.
    void inManyRooms(Function<void()> function)
    {
        const std::string& mode = GetParam();
        if (mode == "novice")
            test.beNovice(false);
        // The number of rooms before a new run starts. With 300 rooms for twenty laps, a lap has
        // 15; easy and hard restart at seeds 0, 49, 98 and so on, which makes 205 runs.
        const int rooms = mode == "endless" ? 300 : mode == "challenge" ? 5 : mode == "novice" ? 15 : 49;
        // An ASSERT inside the function leaves just that function, not this loop, so the loop has
        // to look for the failure itself.
        for (int seed = 0; seed < 10000 && !HasFailure(); ++seed) {
            SCOPED_TRACE(seed);
            // The seed fixes the draws of this room, but the bag comes from the rooms before it.
            // To replay a failure at seed 130 in easy mode, begin with seed 98, where that run
            // started.
            RandUtil::seed(seed);
            if (seed % rooms == 0 && mode == "challenge") {
                test.game->setGameType(GameType::dayChallenge);
                test.root->getDayChallengeGuankiaManager()->createNewDayChallengeGuankiaDatas();
                test.root->startGameForDayChallenge();
            } else if (seed % rooms == 0) {
                test.start(mode == "endless" ? GameDifficulty::endless
                           : mode == "hard"  ? GameDifficulty::hard
                                             : GameDifficulty::easy);
            }
            // The challenge does not walk: its room is simply declared a boss room. In the other
            // modes the walk decides the type of the room, and with it what may be drawn.
            if (mode == "challenge")
                test.room.type = GuankiaType::boss;
            else
                test.walk();
            function();
            if (seed % 100 == 0)
                test.frames(1); // lets go of the old offers
        }
    }

    // Takes or merges a skill, and now and then throws one away.
    void take(SkillType type)
    {
        // A skill already held goes up one rank and stops at 3, the rank at which it may no longer
        // be offered.
        if (HoldingSkillInfo* held = test.player->getBagSkillInfo(type))
            held->rank = std::min(held->rank + 1, 3);
        else
            test.player->insertSkill(type, 1);
        // Read after the skill went in, so there is at least one entry and the highest index below
        // is at least 0. The throw happens one time in four, since both bounds of randInt count,
        // and it may empty the bag.
        const std::vector<HoldingSkillInfo*> bag = test.player->getHoldingSkillInfos();
        if (RandUtil::randInt(0, 3) == 0)
            test.player->removeSkill(bag[RandUtil::randInt(0, int(bag.size()) - 1)]);
    }

    RunStage test;
};

// Offers must be distinct and as many as asked for. Outside the novice's run at most one of them
// may upgrade a held skill, and that skill must still be below rank 3. A novice may see more
// repeats, but just skills marked for him.
TEST_P(EveryMode, SkillOffersAlwaysFill)
{
    const bool novice = GetParam() == "novice";
    const std::size_t count = GetParam() == "challenge" ? 9 : 3;
    inManyRooms([&] {
        const std::vector<SkillType> offers = offerSkills(int(count));
        // Duplicates collapse in the set, so this one comparison catches both a short list and a
        // repeated skill.
        ASSERT_EQ(std::set(offers.begin(), offers.end()).size(), count);
        int upgrades = 0;
        for (const SkillType type : offers) {
            ASSERT_TRUE(!novice || tables()->getSkillConfig(type)->novice);
            if (const HoldingSkillInfo* held = test.player->getBagSkillInfo(type); held && !novice) {
                ASSERT_LT(held->rank, 3);
                // Counts and checks in one step: the second upgrade makes the value 2 and fails.
                ASSERT_EQ(++upgrades, 1);
            }
        }
        // Chooses among the first three slots even when the challenge offers nine.
        take(offers[RandUtil::randInt(0, 2)]);
    });
}

// The table is finite, so this holds only for what a run can hand out. The player here takes all of it: every ware of
// every bar and two of four from each elite chest, always what cannot come again, and redraws each choice. Endless laps
// after the sixth have no bars and no chests.
TEST_P(EveryMode, ArtifactChoicesFillForTheGreediestPlayer)
{
    const bool novice = GetParam() == "novice";
    const bool challenge = GetParam() == "challenge";
    // A reference to the live list, so that grants and new runs show up in it without asking
    // again.
    const auto& held = test.root->getPlayerArtifactManager()->getHoldingArtifactTypes();
    // Draws one choice, checks every artifact in it and returns it. The result is empty when a
    // blank turned up or when the check does not apply, and the caller then grants nothing.
    const auto draw = [&](int count, bool boss) {
        const ArtifactSelector* selector = test.root->getAritfactSelector();
        const std::vector<ArtifactType> choice = test.room.isBonfire()
                                                     ? selector->createGuankiaArtifactChoice(count)
                                                     : selector->createChestArtifactChoice(count, boss);
        if (held.size() >= 90 && std::ranges::count(held, ArtifactType::lastCoins))
            return std::vector<ArtifactType>(); // he could not buy the gold ones, so the others may run out
        // A single blank would still count as a distinct entry and pass here, which is why the
        // loop looks for it separately.
        EXPECT_EQ(int(std::set(choice.begin(), choice.end()).size()), count);
        for (const ArtifactType type : choice) {
            if (type == ArtifactType::none) {
                ADD_FAILURE() << "a blank, with " << held.size() << " artifacts held";
                return std::vector<ArtifactType>();
            }
            const ArtifactConfig& offered = artifact(type);
            EXPECT_TRUE(offered.reusable || !std::ranges::count(held, type));
            EXPECT_TRUE(offered.novice || !novice);
            EXPECT_TRUE(offered.dayChallenge || !challenge);
            EXPECT_TRUE(!offered.endlessOnly || GetParam() == "endless");
            // Works in both directions: a boss choice holds nothing but boss artifacts, and no
            // other choice holds one.
            EXPECT_EQ(offered.occasion == ArtifactOccasion::boss, boss);
            EXPECT_FALSE(test.room.isBonfire() && offered.occasion == ArtifactOccasion::elite);
            EXPECT_FALSE(test.room.isElie() && offered.occasion == ArtifactOccasion::bar);
        }
        return choice;
    };

    std::size_t mostHeld = 0;
    inManyRooms([&] {
        // Turns count from zero, so 5 is the sixth lap. The curse is set before the draw, so it
        // already applies to this room.
        if (test.statistics.getGameTurn() == 5) // the last lap with wares: a curse takes the gold artifacts away
            NegativeArtifactSystem::getInstance()->getPlayerData()->setPlayerCanNotGetCoinForever(true);
        // Every room draws and is checked, but just bonfires and, in turns with items, the rooms
        // that are not normal also give something away.
        const bool handsOut = test.room.isBonfire() || (!test.room.isNormal() && CommonHelper::isItemFeasibleTurn());
        const bool boss = test.room.isBoss() && !novice && (!challenge || RandUtil::rand0_1());
        const int offers = challenge ? 5 : boss ? 3 : 4;
        // A bar sells all its wares, a boss chest gives one artifact and other chests two. The
        // challenge gives two of five, whether or not the choice is one for a boss.
        const int picks = test.room.isBonfire() ? offers : boss && !challenge ? 1 : 2;

        std::vector<ArtifactType> choice = draw(offers, boss);
        if (!handsOut)
            return;
        // The first choice gets weight zero for the redraw, so the second has to be filled from
        // what remains. The list is cleared at once, or it would also bar these artifacts from
        // later rooms.
        DrawArtifactMgr::s_zeroWeightArtifactTypes = choice;
        choice = draw(offers, boss);
        DrawArtifactMgr::s_zeroWeightArtifactTypes.clear();
        // Moves what cannot come again to the front, so that take below prefers it. This drains
        // the pool as fast as a player could.
        std::ranges::stable_partition(choice, [](ArtifactType type) { return !artifact(type).reusable; });
        for (const ArtifactType type : choice | std::views::take(picks))
            grant(type);
        mostHeld = std::max(mostHeld, held.size());
    });
    if (GetParam() == "endless") {
        // Adds up to 98: twelve bars with four wares, 22 elite chests with two picks and six
        // bosses with one. The exact number proves that the player really took everything; without
        // it, a run that handed out too little would pass unnoticed.
        EXPECT_EQ(mostHeld, 12u * 4 + 22 * 2 + 6) << "from bars, elites and bosses";
    }
}

// The function turns the mode into the end of the test's name, as in
// Draws/EveryMode.SkillOffersAlwaysFill/endless.
INSTANTIATE_TEST_SUITE_P(Draws, EveryMode, testing::Values("novice", "easy", "hard", "endless", "challenge"),
                         [](const auto& info) { return info.param; });

TEST(SkillOffers, ANoviceWhoThrowsACardAwayIsStillOfferedThree)
{
    RunStage test;
    test.beNovice(true);
    test.start();
    EXPECT_EQ(offerSkills()[0], rapidFire);
    test.hold({{rapidFire, 1}});
    EXPECT_EQ(offerSkills()[0], frontArrow);
    // Now rapidFire is missing from the bag, but the first slot goes on to scatterShot and does
    // not turn back.
    test.hold({{frontArrow, 1}});
    EXPECT_EQ(offerSkills()[0], scatterShot);
    test.hold({{rapidFire, 1}, {frontArrow, 1}, {scatterShot, 1}, {wallBounce, 1}, {ricochet, 1}, {attackUp, 1}});
    EXPECT_EQ(offerSkills().size(), 3u);

    test.hold({{rapidFire, 1}, {frontArrow, 1}, {scatterShot, 1}});
    EXPECT_TRUE(test.player->isSkillTypeInBag(offerSkills()[0])) << "one of three comes again";
}

TEST(SkillOffers, ANoviceIsNeverOfferedWhatCannotRise)
{
    RunStage test;
    test.beNovice(true);
    test.start();
    // At rank 3 frontArrow cannot rise, yet it still counts as held, so the first slot moves on.
    test.hold({{frontArrow, 3}}); // dice raise skills in the first run too
    EXPECT_EQ(offerSkills()[0], scatterShot);

    test.hold({{fireMissile, 3}, {iceMissile, 1}});
    // Leaves a novice just two missile skills. One is full at rank 3, so the slot for missiles has
    // a single useful answer, which thirty draws must all give.
    for (const SkillType type : tables()->getSkillTypesWithStragety(StrategyType::missile))
        tables()->getSkillConfig(type)->novice = type == fireMissile || type == iceMissile;
    for (int i = 0; i < 30; ++i)
        ASSERT_EQ(offerSkills()[1], iceMissile) << "the only repeat that is of use";
}

TEST(SkillOffers, AnUpgradeComesMoreOftenWithMoreSkills)
{
    RunStage test;
    test.start();
    // Offers of one draw are distinct, so this counts the draws that contained the skill.
    const auto countUpgrades = [&test](SkillType type) {
        int times = 0;
        for (int i = 0; i < 3000; ++i)
            times += int(std::ranges::count(offerSkills(), type));
        return times;
    };
    test.hold({{fireOrb, 1}, {iceOrb, 2}, {darkOrb, 2}, {ricochet, 3}});
    // About 664 of 3000 draws: an upgrade comes with a chance of 0.31, and fireOrb at rank 1
    // weighs five against one each for the two orbs at rank 2. The full ricochet has no share. The
    // tolerance is a little over three standard deviations of about 23.
    EXPECT_NEAR(countUpgrades(fireOrb), 3000 * 0.31 * 5 / 7, 75);
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeSureUpgradeCard, 1);
    // Once an upgrade is sure, the chance of 0.31 drops out and iceOrb keeps its one part in
    // seven, about 429 draws.
    EXPECT_NEAR(countUpgrades(iceOrb), 3000 / 7., 65);
}

TEST(SkillOffers, KeptSlotsStayAndNothingRunsDry)
{
    RunStage test;
    test.start();
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeSureUpgradeCard, 1);
    test.hold({{fireOrb, 1}});
    std::vector<SkillType> first = offerSkills(2);
    // The upgrade is sure and fireOrb is the one skill held, so it must be in one of the two
    // slots.
    const int keptSlot = first[0] == fireOrb ? 0 : 1;
    for (int i = 0; i < 50; ++i) { // the only upgrade is on offer already
        const std::vector<SkillType> next = offerSkills(2, {keptSlot});
        ASSERT_EQ(next[keptSlot], fireOrb);
        ASSERT_NE(next[1 - keptSlot], fireOrb);
    }

    const std::size_t pool = tables()->getAllNormalSkillTypes().size();
    // Five more than exist: all skills of the pool appear, and the surplus slots are filled with
    // repeats instead of staying empty.
    const std::vector<SkillType> all = offerSkills(int(pool) + 5);
    EXPECT_EQ(all.size(), pool + 5);
    EXPECT_EQ(std::set(all.begin(), all.end()).size(), pool);

    // Slot 20 lies beyond the nine asked for and must do no harm. With true as the first argument,
    // all offers come at rank 3.
    test.root->getSkillSelector()->refreshSkillInfos(true, 9, {20});
    for (const SkillInfo* offer : test.root->getSkillSelector()->getSkillInfos())
        EXPECT_EQ(offer->rank, 3);
}

TEST(SkillOffers, TheBookFavoursItsSkills)
{
    RunStage test;
    int index = 0;
    // Looks for the book by its strategy, not by a fixed position. The loop has no other end, so
    // the table must contain a magicArrow book.
    while (PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfo(index)->getStrategyType() !=
           StrategyType::magicArrow)
        ++index;
    test.game->setCurrentSkillBookIndex(index, false);
    test.game->getCurrentSkillBookInfo()->setRank(2);
    test.start();
    // The weight is 100 plus ten for each point of the book's value, so a value of 3 would give
    // 130. The next check makes sure that the value is above zero, since otherwise favoured and
    // other skills would look alike.
    const int favoured = 100 + 10 * test.game->getCurrentSkillBookInfo()->getCurrentValue(0);
    ASSERT_GT(favoured, 100);
    for (const auto& [type, weight] :
         {std::pair(ricochet, favoured), {attackUp, favoured}, {critChanceUp, favoured}, {fireOrb, 100}})
        EXPECT_EQ(test.root->getSkillSelectionLibrary()->getWeight(type), weight);
}

TEST(ArtifactDraws, WhatSuitsTheBagWeighsMore)
{
    RunStage test;
    test.start();
    const ArtifactType type =
        findArtifact([](auto& config) { return config.containsStrategyType(StrategyType::ring); });
    // Builds a new library for each call, so the weight reflects the bag and the switches as they
    // are at that moment.
    const auto weight = [type] { return ArtifactSelectionLibrary({type}, {}).getWeight(type); };
    test.hold({{fireOrb, 1}});
    EXPECT_EQ(weight(), artifact(type).weight);
    test.hold({{fireOrb, 1}, {iceOrb, 1}});
    // One matching skill changes nothing, and the second doubles the weight.
    EXPECT_EQ(weight(), 2 * artifact(type).weight);

    DrawArtifactMgr::s_bigStrengthenPlayerStrategyWeight = true;
    // The switch adds 500 instead of doubling. The zero list below wins over both.
    EXPECT_EQ(weight(), artifact(type).weight + 500);
    DrawArtifactMgr::s_zeroWeightArtifactTypes = {type};
    EXPECT_EQ(weight(), 0);
    // Both fields are static and would change the draws of whatever test runs next.
    DrawArtifactMgr::s_zeroWeightArtifactTypes.clear();
    DrawArtifactMgr::s_bigStrengthenPlayerStrategyWeight = false;
}

TEST(ArtifactDraws, WhatSuitsOnlyAnotherBagDoesNot)
{
    RunStage test;
    test.start();
    // The multiplier that the bag puts on the table's weight: 1 means that the artifact gains
    // nothing from it.
    const auto factor = [](ArtifactType type) {
        return ArtifactSelectionLibrary({type}, {}).getWeight(type) / artifact(type).weight;
    };
    test.hold({{frontArrow, 1}, {scatterShot, 1}});
    EXPECT_EQ(factor(ArtifactType::attackFromOrbs), 1);
    EXPECT_EQ(factor(ArtifactType::missileDamageFromStreams), 1);
    test.hold({{fireMissile, 1}, {iceMissile, 1}});
    EXPECT_EQ(factor(ArtifactType::runeMissiles), 1);
    test.hold({{blizzard, 1}, {iceArrow, 1}});
    // The counterpart to the cases above: this pair does suit the artifact, which therefore counts
    // double.
    EXPECT_EQ(factor(ArtifactType::cooldownAtLowHp), 2);
}

TEST(ArtifactDraws, WhatWouldBeOfNoUseIsLeftOut)
{
    RunStage test;
    test.start();
    EXPECT_THAT(createExcludeArtifactTypes(), Contains(ArtifactType::dice3));
    test.hold({{fireMissile, 2}});
    EXPECT_THAT(createExcludeArtifactTypes(), ElementsAre(ArtifactType::streamsToOrbs));
    test.hold({{fireOrb, 2}});
    EXPECT_THAT(createExcludeArtifactTypes(), ElementsAre());

    const ArtifactType common =
        findArtifact([](auto& a) { return a.reusable && a.occasion != ArtifactOccasion::boss; });
    const ArtifactType ofBoss = findArtifact([](auto& a) { return a.occasion == ArtifactOccasion::boss; });
    // Boss artifacts are made reusable here to show that the limit of three copies applies to the
    // common one and not to them.
    tables()->getArtifactConfig(ofBoss)->reusable = true;
    for (int copies = 1; copies <= 3; ++copies) {
        grant(common);
        grant(ofBoss);
        EXPECT_EQ(createExcludeArtifactTypes(), copies < 3 ? std::set<ArtifactType>() : std::set{common});
    }
    NegativeArtifactSystem::getInstance()->getPlayerData()->setPlayerCanNotGetCoinForever(true);
    EXPECT_THAT(createExcludeArtifactTypes(),
                Contains(tables()->getArtifactTypesWithStragety(StrategyType::gold).at(0)));

    // A new run drops the curse set above, so coins are allowed again until lastCoins is held.
    test.start();
    EXPECT_EQ(createExcludeArtifactTypes().count(ArtifactType::coins), 0u);
    grant(ArtifactType::lastCoins);
    EXPECT_THAT(createExcludeArtifactTypes(), Contains(ArtifactType::coins));
}

// His spells are arrows, missiles and runes.
TEST(ArtifactDraws, ANoviceIsOfferedNoneThatCanDoNothing)
{
    RunStage test;
    test.beNovice(false);
    test.start();
    // Gathers the groups that his skills belong to from a hundred draws without taking anything.
    // Artifacts of a group that never turned up must weigh nothing.
    std::set<StrategyType> met;
    for (int i = 0; i < 100; ++i)
        for (const SkillType type : offerSkills())
            for (const StrategyType group : tables()->getSkillConfig(type)->strategies)
                met.insert(group);

    const auto expectNone = [](ArtifactType type) {
        EXPECT_EQ(ArtifactSelectionLibrary({type}, {}).getWeight(type), 0) << artifact(type).displayName;
    };
    using enum StrategyType;
    for (const StrategyType group : {missile, rune, ring, bomb, elf}) // the others' artifacts need no spell
        if (!met.contains(group))
            std::ranges::for_each(tables()->getArtifactTypesWithStragety(group), expectNone);
    expectNone(ArtifactType::sureUpgradeCard); // his offers have rules of their own
}

TEST(ArtifactDraws, WhenTheArtifactsRunOutOtherLevelsAndThenBlanksFillUp)
{
    RunStage test;
    test.expectAssertion("drawArtifactTypesWithOccasionList");
    test.start(); // whose first room has no odds for level 3
    const DrawArtifactMgr* draw = test.root->getDrawArtifactMgr();
    const ArtifactType rare =
        findArtifact([](auto& a) { return a.level == 2 && a.occasion == ArtifactOccasion::common; });
    const ArtifactType epic =
        findArtifact([](auto& a) { return a.level == 3 && a.occasion != ArtifactOccasion::common; });
    test.hold({{fireOrb, 1}});
    // Unlocks just these two, so that the pool runs dry after two draws.
    for (const ArtifactType type : tables()->getAllArtifactTypes())
        LocalDataSer::getInstance()->setArtifactUnlocked(type, type == rare || type == epic);
    // The room's odds find rare first. Then epic fills in although its level has no odds here, and
    // a blank takes the third place.
    EXPECT_THAT(draw->drawArtifactTypesWithLevel(3), ElementsAre(rare, epic, ArtifactType::none));
    // Bound to the common occasion, the draw may not fall back on epic, so the blank already comes
    // second.
    EXPECT_THAT(draw->drawArtifactTypesWithOccasion(2, ArtifactOccasion::common),
                ElementsAre(rare, ArtifactType::none));
}

TEST(ArtifactDraws, ADevelopersStrategyComesFirst)
{
    RunStage test;
    test.expectAssertion("getStrategyInfo");
    test.start();
    SkillStrategyManager::getInstance()->setCurrentIndex(99); // the last row, poison, is nearest
    for (const ArtifactType type : test.root->getAritfactSelector()->createGuankiaArtifactChoice(2))
        EXPECT_TRUE(artifact(type).containsStrategyType(StrategyType::poison));
}

} // namespace
