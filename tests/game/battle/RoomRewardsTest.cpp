// What a cleared room gives: coins, beads, pickups, the chest and the wheel.
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/Battle/CoinSprite.h"
#include "Classes/Game/Game/Effect/Banner/ArtifactGainEffect.h"
#include "Classes/Game/Game/Effect/Banner/NewNegaArtifactEffect.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Dialog/PassGuankiaSettlement.h"
#include "Classes/Game/Game/GameNode/Dialog/PauseLayer.h"
#include "Classes/Game/Game/GameNode/Hud/GameBeedNode.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Small/LobbyMissionTable.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/GameNode/Small/SmallTurntable.h"
#include "Classes/Game/Game/GameNode/Small/TreasureChest.h"
#include "Classes/Game/Game/GameNode/Turntable/LotteryTurntable.h"
#include "Classes/Game/Game/Helper/CollectCoinAction.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerBarrageConfig.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/app/Host.h"
#include "engine/picture/Picture.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

// A room that has been entered in Chinese, because the tests find the buttons by their captions.
// The purse of the player and the counter on the screen are separate figures here, and several
// tests rely on their differing for a while.
class RewardRoom : public BattleStage {
public:
    RewardRoom()
    {
        LanguageService::getInstance()->setCurrentLanguageType(LanguageType::chinese);
        enter();
    }

    // Empties the purse before filling it, since the player offers only steps up and down. Call it
    // before coins are forbidden, or the new sum could not be paid in.
    void setCoins(int coins)
    {
        player->subCoin(player->getCoin());
        player->addCoin(coins);
    }

    PlayerCoinUI* counter() const { return battle()->getPlayerCoinUI(); }
    // The text must be in the scene: the label is used without a check. Tests that tap a button
    // twice keep the place from before the first tap.
    Vec2 whereIs(std::string_view text) const { return findLabel(scene(), text)->getWorldPosition(); }

    // Tells whether a dialog holds the mage by steering him for five frames. He does move if he
    // can, so his place must be set again where it matters.
    bool canWalk()
    {
        const Vec2 from = mage()->getPosition();
        steer(-pi / 2);
        frames(5);
        letGo();
        return mage()->getPosition() != from;
    }

    // Creates the small wheel and puts the mage on it, so that the large one opens by itself.
    // Returns null if it has not come within 2 seconds.
    LotteryTurntable* stepOnWheel()
    {
        battle()->getDropItemHelper()->createLotteryTurntable();
        mage()->setPosition(pointOf({9, 5}));
        until([this] { return find<LotteryTurntable>(); }, 2);
        return find<LotteryTurntable>();
    }
};

// Two stores, and a value put into the wrong one would not be found: the conversion of runes and
// the ban on coins belong to the run, the other values used here to the progress.
void setRoomValue(PDType type, float value) { PlayerDataRe::getInstance()->setProgressPDTypeValue(type, value); }
void setRunValue(PDType type, float value) { PlayerDataRe::getInstance()->setBasePDTypeValue(type, value); }

TEST(RewardBoard, EachReasonPaysOnceAndAtOnce)
{
    // The sums follow the order of the lines. Interest at 50 gives nothing for 40 coins, 4 for 240
    // and no more than 5 for 1000. A streak of 1 has no line, 2 pays 1 and 7 pays 3. Fractions are
    // dropped: 2.9 pays 2 and 1.5 pays 1. Two elites at 10 make 20, and the third room pays 37
    // together.
    const struct {
        GuankiaType room;
        int coins;
        int streak;
        std::vector<std::pair<PDType, float>> values;
        std::vector<std::string> lines;
        int pay;
    } cases[] = {
        {GuankiaType::normal, 40, 1, {{PDTypeCoinInterest, 50}, {PDTypeEliteKillCoin, 4}}, {"通关奖励"}, 1},
        {GuankiaType::boss, 240, 2, {{PDTypeCoinInterest, 50}}, {"通关奖励", "无损通关x2", "利息收入"}, 10 + 1 + 4},
        {GuankiaType::elite,
         1000,
         7,
         {{PDTypeFullHPPassReward, 2.9f},
          {PDTypeEliteKillCoin, 10},
          {PDTypeCoinInterest, 50},
          {PDTypeRuneToCoin, 1},
          {PDTypeGemstoneCoin, 1.5f}},
         {"通关奖励", "满血通关", "无损通关x7", "击杀精英怪", "利息收入", "符文变金币", "金币宝石"},
         3 + 2 + 3 + 20 + 5 + 3 + 1},
    };
    RewardRoom test;
    for (const auto& [room, coins, streak, values, lines, pay] : cases) {
        test.enter({.type = room});
        test.setCoins(coins);
        // One lost point is enough to miss the reward for full health, so the elite room loses
        // none and is the only one that has this line.
        test.player->subCurrentHP(room == GuankiaType::elite ? 0 : 1);
        test.player->setNoDamageStreak(streak);
        test.statistics.setGuankiaKillEliteEnemyCount(2);
        current::roomData()->setNumberOfRunesLeft(3);
        for (const auto& [type, value] : values)
            (type == PDTypeRuneToCoin ? setRunValue : setRoomValue)(type, value);

        int finished = 0;
        auto* board = make<PassGuankiaSettlement>();
        board->show([&] { ++finished; });
        // The purse is full as soon as show returns, though no coin has moved yet. Leaving the
        // room early therefore costs the player nothing.
        EXPECT_EQ(test.player->getCoin(), coins + pay);

        // The counter appears when the lines are written, which makes it the moment to read the
        // captions and count the coins.
        ASSERT_TRUE(test.until([&] { return test.counter()->isVisible(); }, 10));
        std::vector<std::string> captions;
        for (const Label* label : findAll<Label>(board))
            captions.push_back(label->getText());
        EXPECT_EQ(captions, lines);
        // One sprite for each coin paid, 37 in the longest case, and none may reach beyond the
        // right edge of the screen.
        EXPECT_EQ(int(findAll<CoinSprite>(board).size()), pay);
        for (const CoinSprite* coin : findAll<CoinSprite>(board))
            EXPECT_LT(coin->getWorldPosition().x + coin->getWidth() / 2, stage::size().width);
        // The counter still shows the old sum, while the purse already holds the new one; it
        // catches up as the coins arrive.
        EXPECT_EQ(test.counter()->getCoin(), coins);

        // The end is neither too early nor repeated: no call after 1.4 seconds, and exactly one
        // after 2.9.
        test.wait(1.4f);
        EXPECT_EQ(finished, 0);
        test.wait(1.5f);
        EXPECT_EQ(finished, 1);
        EXPECT_EQ(test.counter()->getCoin(), coins + pay);
        EXPECT_EQ(test.player->getCoin(), coins + pay);
    }
}

TEST(Coins, NoneArePaidOrShownWhereTheyAreForbidden)
{
    RewardRoom test;
    // The two bans are tested apart. Each round begins a new run, so that the ban of the first
    // does not do the work of the second.
    for (const bool cursed : {false, true}) {
        test.newRun();
        test.enter();
        test.setCoins(5);
        if (cursed)
            NegativeArtifactSystem::getInstance()->getPlayerData()->setPlayerCanNotGetCoinForever(true);
        else
            setRunValue(PDTypeNoMoreCoin, 1);

        bool finished = false;
        // The three ways to hand out coins: by number, from points on the map, and by the board.
        CollectCoinAction::collectWithNumber(9);
        CollectCoinAction::collectWithPoints({{100, 100}}, true);
        make<PassGuankiaSettlement>()->show([&] { finished = true; });
        EXPECT_FALSE(test.until([&] { return test.find<CoinSprite>() || test.counter()->isVisible(); }, 2.6f));
        // Though there is nothing to show, the board must still call back, or the room would wait
        // for it for ever.
        EXPECT_TRUE(finished);
        EXPECT_EQ(test.player->getCoin(), 5);
    }
}

TEST(Coins, TheCounterNeverShowsMoreThanThePurseAndEndsOnIt)
{
    RewardRoom test;
    test.setCoins(100); // behind the back of the hidden counter
    CollectCoinAction::collectWithNumber(30);
    // The counter starts from the purse as it was before the payment, not from the 130 that it
    // holds now.
    EXPECT_EQ(test.counter()->getCoin(), 100);
    test.wait(0.3f);
    // The second group starts while the first is still flying. Together they make 100 + 30 + 2 =
    // 132, and at no frame in between may the counter go beyond that.
    CollectCoinAction::collectWithPoints({{100, 100}, {900, 300}}, true);
    EXPECT_FALSE(test.until([&] { return test.counter()->getCoin() > 132; }, 3.1f));
    EXPECT_EQ(test.counter()->getCoin(), 132);
    EXPECT_FALSE(test.find<CoinSprite>());

    test.player->subCoin(50); // on the skill page
    test.frames(1);
    // Spending is shown at once, without flying coins: 132 - 50 = 82 after a single frame.
    EXPECT_EQ(test.counter()->getCoin(), 82);
}

TEST(Beads, AFullRowGivesWayToTheNextAlsoWhenItWasFullAlready)
{
    RewardRoom test;
    auto* row = test.scene()->add(make<GameBeedNode>());
    // The unlit picture stays under a lit bead, so the second number counts all slots of the row
    // and not just the empty ones.
    const auto litOfSlots = [&] {
        const auto count = [&](const char* picture) {
            return int(std::ranges::count(findAll<Sprite>(row), pictures::find(picture), &Sprite::getFrame));
        };
        return std::pair(count("game_beed_on.png"), count("game_beed_off.png"));
    };
    // The rows have 1, 2, 3 and 3 slots. Three beads fill the first and then show 2 of 2. One more
    // finds that row full already, and only later appears as 1 of 3. The next makes 2 of 3, and
    // the last three complete it and leave 2 in a new row.
    const struct {
        int beads;
        std::pair<int, int> lit, later;
    } rooms[] = {{3, {1, 1}, {2, 2}}, {1, {2, 2}, {1, 3}}, {1, {2, 3}, {2, 3}}, {3, {3, 3}, {2, 3}}};
    for (const auto& [beads, lit, later] : rooms) {
        PlayerRankManager::getInstance()->addBead(beads);
        row->addNewOnBeed(beads);
        test.wait(0.8f);
        EXPECT_EQ(litOfSlots(), lit);
        test.wait(0.4f);
        EXPECT_EQ(litOfSlots(), later);
    }
}

TEST(Pickups, EachHealsOnceWhenTheMageIsNearEnough)
{
    // The bottle needs its trigger created by hand, while the hearts do this through show. The
    // three lambdas capture nothing, so they fit the function pointer in the table.
    const auto bottle = [](Vec2 point) {
        current::mapParent()->addChildWithPoint(make<BloodBottle>(), point)->createTrigger();
    };
    const auto barHeart = [](Vec2 point) { make<BarBonusHeart>()->show(120, 50, point); };
    const auto heart = [](Vec2 point) { make<BonusHeart>()->show(30, point, 0.7f); };
    // The bar heart has two effects. It heals up to 120, cut off at the maximum, so 499 becomes
    // 500; at full health it raises the maximum by 50 instead. That case has to stay last, since
    // nothing in the loop takes the statistic back to 0.
    const struct {
        void (*drop)(Vec2);
        int hp, hpAfter, maximumAfter;
    } cases[] = {{bottle, 10, 110, 500},
                 {heart, 10, 40, 500},
                 {barHeart, 10, 130, 500},
                 {barHeart, 499, 500, 500},
                 {barHeart, 500, 550, 550}};

    RewardRoom test;
    for (const auto& [drop, hp, hpAfter, maximumAfter] : cases) {
        _setBaseHPCount(500);
        _setCurrentHPCount(hp);
        test.place({6, 5});
        // At 101 units the pickup must lie untouched. The mage is then moved 2 units towards it,
        // to 99, so the reach is pinned down to lie between the two.
        drop(test.mage()->getPosition() + Vec2(101, 0));
        test.frames(3);
        EXPECT_EQ(PlayerBaseData::getCurrentHPCount(), hp);
        test.mage()->setX(test.mage()->getX() + 2);
        test.wait(1.1f);
        EXPECT_EQ(PlayerBaseData::getCurrentHPCount(), hpAfter);
        EXPECT_EQ(PlayerBaseData::getBaseHPCount(), maximumAfter);
        EXPECT_EQ(test.statistics.getBarBaseHpUpValue(), maximumAfter - 500);
        EXPECT_FALSE(test.find<BloodBottle>() || test.find<BonusHeart>() || test.find<BarBonusHeart>());
    }
}

TEST(Props, ChestBookAndTableAnswerOnceAndInOrder)
{
    RewardRoom test;
    test.place({6, 5});
    // Within reach of the mage from the start, so the props are set off by their own timing and
    // not by a step of his.
    const Vec2 beside = test.mage()->getPosition() + Vec2(0, 70);
    std::string heard;
    // Every callback adds its word to one string, which therefore shows the order as well as any
    // answer given twice.
    const auto say = [&](const char* word) { return [&heard, word] { heard += word; }; };

    make<TreasureChest>()->show(true, beside, say("lid "), say("open "));
    make<GamePassSkillCard>()->show(beside, say("book "));
    test.wait(0.3f);
    EXPECT_EQ(heard, ""); // neither while it is still coming
    test.wait(4);
    // The chest and the book are independent, so the book may come anywhere, but the lid must
    // precede the opening in every order.
    EXPECT_THAT(heard, testing::AnyOf("book lid open ", "lid book open ", "lid open book "));
    EXPECT_FALSE(test.find<TreasureChest>() || test.find<GamePassSkillCard>());

    heard.clear();
    make<LobbyMissionTable>()->show(beside, say("near "), say("missions"));
    test.frames(3);
    EXPECT_EQ(heard, "near ");
    test.wait(4);
    EXPECT_EQ(heard, "near missions");
}

TEST(Turntable, ThePrizeAtTheTopIsGivenForFreeThenFor48Coins)
{
    constexpr int spins = 8;
    RewardRoom test;
    // The first spin is free and seven cost 48 each, 336 in all. The 47 left over are one coin
    // short of a ninth.
    test.setCoins(48 * (spins - 1) + 47);
    LotteryTurntable* wheel = test.stepOnWheel();
    ASSERT_TRUE(wheel);
    EXPECT_FALSE(findLabel(wheel, "关闭")->isShown());

    for (int spin = 1; spin <= spins; ++spin) {
        test.tapOn("开始");
        test.tapOn("开始"); // a double tap
        // Neither the second tap nor the back key may count during a spin: a second start would
        // cost coins, and closing would lose the prize.
        test.pressBack();
        test.wait(4.1f);
        const std::vector<LotteryItemNodeBase*> prizes = findAll<LotteryItemNodeBase>(wheel);
        // The prizes are read from the wheel after it has stopped, and the one with the greatest
        // height on the screen must be the artifact that was added last.
        const auto* top =
            *std::ranges::max_element(prizes, {}, [](Node* prize) { return prize->getWorldPosition().y; });
        const std::vector<ArtifactType>& held = current::artifacts()->getHoldingArtifactTypes();
        ASSERT_EQ(int(held.size()), spin);
        EXPECT_EQ(int(held.back()), top->getInfo().type);
        EXPECT_TRUE(test.find<ArtifactGainEffect>());
    }
    // The ninth attempt must be refused: no artifact is added and the 47 coins stay.
    test.tapOn("开始");
    test.wait(4.1f);
    EXPECT_EQ(int(current::artifacts()->getHoldingArtifactTypes().size()), spins);
    EXPECT_EQ(test.counter()->getCoin(), 47);
    EXPECT_TRUE(test.counter()->isShown());

    test.tapOn("关闭");
    test.wait(0.6f);
    // The back key was pressed in eight spins, so this also proves that none of those presses
    // opened the pause page underneath.
    EXPECT_FALSE(test.find<LotteryTurntable>() || test.find<SmallTurntable>() || test.find<PauseLayer>());
    EXPECT_EQ(test.battle()->getDropItemHelper()->getDropsLeft(), 0);
    EXPECT_TRUE(test.canWalk());
}

TEST(Turntable, ItCoversTheLinesOfCoinsThatAreStillBeingCounted)
{
    RewardRoom test;
    auto* lines = make<PassGuankiaSettlement>();
    lines->show();
    const LotteryTurntable* wheel = test.stepOnWheel();
    ASSERT_TRUE(wheel);
    const std::vector<BaseLayer*> drawn = findAll<BaseLayer>(test.scene());
    // The list follows the order of drawing, so a smaller place means lying further below: first
    // the room, then the lines of coins, then the wheel over both.
    EXPECT_LT(std::ranges::find(drawn, test.battle()), std::ranges::find(drawn, lines));
    EXPECT_LT(std::ranges::find(drawn, lines), std::ranges::find(drawn, wheel));
}

TEST(Turntable, ASecondFingerOrTheBackgroundCannotCutASpinOff)
{
    RewardRoom test;
    // Exactly one paid spin after the free one, so two artifacts are due at the end if neither
    // spin is cut off.
    test.setCoins(48);
    test.stepOnWheel();
    test.tapOn("开始");
    host::toBackground();
    host::toForeground();
    test.wait(4.1f);
    EXPECT_FALSE(test.find<PauseLayer>());

    // Finger 1 is down on the close button before the second spin starts and lifts while it turns.
    // That release must not close the wheel.
    test.press(test.whereIs("关闭"), 1);
    test.tapOn("开始");
    test.lift(1);
    test.wait(4.1f);
    EXPECT_EQ(current::artifacts()->getHoldingArtifactTypes().size(), 2u);

    test.tapOn("关闭");
    EXPECT_TRUE(test.canWalk());
    test.pressBack();
    EXPECT_TRUE(test.find<PauseLayer>());
}

TEST(Turntable, TooFewPrizesRepeatAndNoneBecomeHearts)
{
    RewardRoom test;
    // The cast changes the table from which the wheel takes its prizes, to reach cases that the
    // shipped data does not have. A single artifact has to fill all 6 places.
    auto& lottery = const_cast<std::vector<ArtifactType>&>(ResConfigSer::getInstance()->getVecLotteryArtifactTypes());
    lottery.resize(1);
    const auto prizes = findAll<LotteryItemNodeBase>(LotteryTurntable::create(TurntableType::normal));
    ASSERT_EQ(prizes.size(), 6u);
    for (const LotteryItemNodeBase* prize : prizes)
        EXPECT_EQ(prize->getInfo().type, int(lottery[0]));

    // With no artifact left every place holds a heart, so the result is the same wherever the
    // wheel stops: 1 + 100 = 101.
    lottery.clear();
    _setCurrentHPCount(1);
    test.stepOnWheel();
    test.tapOn("开始");
    test.wait(4.1f);
    EXPECT_EQ(PlayerBaseData::getCurrentHPCount(), 101);
    EXPECT_TRUE(findLabel(test.scene(), "生命值恢复100"));
}

TEST(Turntable, TheDevilTakesMaximumHPForOneSpinAndLeaves)
{
    RewardRoom test;
    // The prize is a matter of chance, so several visits make it likely that both kinds come up.
    // The health is set back each time, because the price is taken from the maximum.
    for (int visit = 0; visit < 4; ++visit) { // boosts and artifacts
        _setBaseHPCount(500);
        _setCurrentHPCount(35);
        LotteryTurntable::create(TurntableType::devil)->runEnter();
        EXPECT_TRUE(findLabel(test.scene(), "- 3"));
        const Vec2 start = test.whereIs("开始");
        test.tap(start);
        // The price is due at the tap and not at the end of the spin: 500 - 3 = 497.
        EXPECT_EQ(PlayerBaseData::getBaseHPCount(), 497);
        test.wait(4.1f);
        // The devil gives one spin, so a tap at the same place must not keep the wheel, which has
        // to leave by itself within 1.6 seconds.
        test.tap(start);
        test.wait(1.6f);
        EXPECT_FALSE(test.find<LotteryTurntable>());
        EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), 0);
    }
}

TEST(Turntable, TheDevilsBoostsHaveNoRowAndLeaveTheRunAsItWas)
{
    // The messages checked at the end are written only if logging is enabled, and this setting has
    // to be passed when the stage is built.
    BattleStage test({.settings = {{"dev.logEnable", "1"}}});
    test.enter();
    const auto figures = [&] {
        const PlayerBarrageConfig* shots = test.player->getPlayerBarrageConfig();
        return std::tuple(shots->getMainBarrageHurt(), shots->getCritChance(), PlayerBaseData::getBaseHPCount(),
                          current::artifacts()->getHoldingArtifactTypes());
    };
    const auto before = figures();
    // Goes through each boost with one and with two arrows. Together they ask for the types 1 to
    // 8, for which the table has no row: each must be logged, and damage, critical chance, maximum
    // health and artifacts must stay as they were.
    for (int boost = 0; boost <= int(BasePlayerDataType::speed); ++boost)
        for (const int arrows : {1, 2})
            make<LotteryItemNodeBase>(LotteryItemInfo{LotteryItemInfo::BASE_PLAYER_DATA, boost, arrows})->activate();

    EXPECT_EQ(figures(), before);
    for (int type = 1; type <= 8; ++type)
        EXPECT_THAT(test.log(), testing::HasSubstr("Artifact " + std::to_string(type) + " has no row"));
}

TEST(Announcements, AGainGoesByItselfAndAnUnlockWaits)
{
    RewardRoom test;
    test.place({6, 5});
    const ArtifactType artifact = ResConfigSer::getInstance()->getAllArtifactTypes().front();
    int closed = 0;
    make<ArtifactGainEffect>()->show(artifact, ArtifactGainEffect::GAIN, [&] { ++closed; });
    make<ArtifactGainEffect>()->show(ArtifactType(1), ArtifactGainEffect::GAIN); // the table has no such row
    // A gain is a mere notice and must not stop the mage, not even with two of them on the screen.
    // The one without a row in the table has to go away as well.
    EXPECT_TRUE(test.canWalk());
    test.wait(1.3f);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(test.find<ArtifactGainEffect>());

    make<ArtifactGainEffect>()->show(artifact, ArtifactGainEffect::UNLOCK, [&] { ++closed; });
    test.wait(2);
    // Unlike the gain, an unlock holds the room until it is confirmed, however long that takes.
    EXPECT_FALSE(test.canWalk());
    // The place is kept because the label may be gone after the first tap. The second tap must not
    // call back again, so closed ends at 2, one for each announcement.
    const Vec2 button = test.whereIs("确定");
    test.tap(button);
    test.tap(button);
    EXPECT_EQ(closed, 2);
    EXPECT_TRUE(test.canWalk());
}

TEST(Announcements, ACurseIsInForceBeforeItsPanelHasCome)
{
    RewardRoom test;
    NegativeArtifactSystem* curses = NegativeArtifactSystem::getInstance();
    test.statistics.setGameTurn(1);
    make<NewNegaArtifactEffect>()->checkShow(test.battle());
    // Checked before a frame has passed: the curse counts from the call on, and the panel only
    // reports it.
    EXPECT_EQ(curses->getHoldingRankTotal(), 1);
    test.wait(1);
    // After one second the panel rests 262 units below 2208, at 1946, and 2.9 seconds after the
    // call it must have removed itself.
    EXPECT_AT(test.find<NewNegaArtifactEffect>()->getPosition(), 621, 2208 - 262);
    test.wait(1.9f);
    EXPECT_FALSE(test.find<NewNegaArtifactEffect>());
}

} // namespace
