/*
 * Opens the two boards that hand out artifacts, the chest's and the bar's, and uses them by
 * tapping. A stage enters a quiet room, opens one board over it and counts how often the board
 * reports that it wants to close. The tests compare the cards on offer with the artifacts held
 * afterwards, before and after a refresh. What is on offer depends on the room, the mode and what
 * is unlocked, so these are set before a board is opened.
 */
#include "Classes/Base/Widget/QzCommonButton.h"
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBar.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardChest.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/data/Store.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <algorithm>
#include <gmock/gmock.h>
#include <set>

namespace {

using testing::ElementsAre;
using testing::SizeIs;

// A board of artifacts over a quiet room. Videos pay at once.
struct BoardStage : BattleStage {
    BoardStage() : BattleStage({.settings = {{"dev.noAD", "1"}}}) { enter(); }

    void openChest(bool ofBoss = false)
    {
        // The board only calls back and the stage counts, so a test can tell a board that closed
        // from one removed by hand, which does not count.
        board = make<ArtifactSelectBoardChest>(ofBoss, [this] { ++closings; });
        board->runEnter(BaseLayer::ENTER_FADE_IN);
        wait(0.3f);
    }

    void openBar()
    {
        if (board)
            board->removeSelf();
        board = make<ArtifactSelectBoardBar>([this] { ++closings; });
        board->runEnter();
        frames(1);
    }

    std::vector<ArtifactType> offer() const
    {
        std::vector<ArtifactType> types;
        for (const ArtifactItemSprite* card : board->getArtifactItems())
            types.push_back(card->getArtifactType());
        return types;
    }

    void pick(int index, float thenWait = 0.6f)
    {
        Node* card = board->getArtifactItems()[index];
        const std::vector<Button*> price = findAll<Button>(card);
        // A card at the bar has a button with its price, while one in a chest has none and is
        // tapped itself. The index refers to the cards still on offer.
        tap((price.empty() ? card : price[0])->getWorldPosition());
        wait(thenWait);
    }

    void refresh()
    {
        tap(find<QzVideoButton>()->getWorldPosition());
        wait(0.7f);
    }

    static const std::vector<ArtifactType>& held() { return current::artifacts()->getHoldingArtifactTypes(); }

    Strong<ArtifactSelectBoardBase> board;
    // May pass 1 for one board, since a bar that stays up reports each attempt to leave.
    int closings = 0;
};

const ArtifactConfig& configOf(ArtifactType type) { return *ResConfigSer::getInstance()->getArtifactConfig(type); }

TEST(ChestBoard, ThereIsNoWayRoundItAndOnePickEndsIt)
{
    BoardStage test;
    test.openChest(true);
    const std::vector<ArtifactType> offer = test.offer();
    ASSERT_THAT(offer, SizeIs(3));
    EXPECT_EQ(configOf(offer[1]).occasion, ArtifactOccasion::boss);
    EXPECT_EQ(findAll<ColorLayer>(test.board)[0]->getOpacity(), 200);

    test.pressBack();
    // The same spot beside the cards closes a bar, but here neither it nor back does anything.
    test.tap({621, 2150});
    EXPECT_EQ(test.closings, 0);
    test.pick(1);
    EXPECT_THAT(test.held(), ElementsAre(offer[1]));
    EXPECT_EQ(test.closings, 1);
    EXPECT_FALSE(test.board->getParent());
}

TEST(ChestBoard, ARefreshBringsAsManyOtherCardsAsWereLeftTwiceAtMost)
{
    BoardStage test;
    test.room.type = GuankiaType::elite;
    // With both values set, an elite chest has four cards and allows two picks.
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeEliteChestTwo, 1);
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeEliteChestAddOne, 1);
    test.openChest();
    const std::vector<ArtifactType> first = test.offer();
    ASSERT_THAT(first, SizeIs(4));
    // Waits just 0.05 s, so that the next tap comes while the first pick is still being shown.
    test.pick(0, 0.05f);
    test.pick(2); // too soon
    ASSERT_THAT(test.held(), ElementsAre(first[0]));

    test.refresh();
    // One of four was taken, so three new cards come, and none of the first four is among them.
    EXPECT_THAT(test.offer(), testing::AllOf(SizeIs(3), testing::Each(testing::Not(testing::AnyOfArray(first)))));
    EXPECT_THAT(findAll<ArtifactItemSprite>(test.board), SizeIs(3));
    // This list is static and so shared by all draws. A refresh must leave nothing behind in it.
    EXPECT_THAT(DrawArtifactMgr::s_zeroWeightArtifactTypes, testing::IsEmpty());
    test.refresh();
    EXPECT_FALSE(test.find<QzVideoButton>()->isShown());
    EXPECT_EQ(test.statistics.getRefreshArtifactTimes(), 2);
    test.pick(0);
    EXPECT_EQ(test.closings, 1);
}

TEST(ChestBoard, InTheDailyChallengeItGivesTwoPicks)
{
    BoardStage test;
    test.game->setGameType(GameType::dayChallenge);
    test.openChest();
    test.pick(0);
    ASSERT_EQ(test.closings, 0);
    test.pick(0);
    EXPECT_EQ(test.closings, 1);
}

TEST(ChestBoard, ItClosesItselfWhenTheArtifactsRunOut)
{
    BoardStage test;
    test.game->setGameType(GameType::dayChallenge);
    test.openChest();
    const std::vector<ArtifactType> offer = test.offer();
    ASSERT_THAT(offer, SizeIs(5));
    test.board->removeSelf();

    // Unlocks one type and locks all others. Given none, it leaves nothing to draw.
    const auto leaveOnly = [](ArtifactType kept) {
        for (const ArtifactType type : ResConfigSer::getInstance()->getAllArtifactTypes())
            LocalDataSer::getInstance()->setArtifactUnlocked(type, type == kept);
    };
    // A card for bosses could not come from the plain chest opened below, so the one kept must be
    // of another kind.
    const ArtifactType last = *std::ranges::find_if(
        offer, [](ArtifactType type) { return configOf(type).occasion != ArtifactOccasion::boss; });
    test.expectAssertion("drawArtifactTypesWithOccasionList");
    leaveOnly(last);
    test.openChest();
    test.refresh(); // finds nothing else
    ASSERT_THAT(test.offer(), ElementsAre(last));
    test.pick(0); // one of two
    EXPECT_EQ(test.closings, 1);

    leaveOnly(ArtifactType::none);
    test.openChest();
    // Nothing can be drawn, so the board closes without a pick and the count goes from 1 to 2.
    EXPECT_EQ(test.closings, 2);
}

TEST(BarBoard, ItSellsForCoinsAndClosesBesideItsCards)
{
    BoardStage test;
    test.openBar();
    const std::vector<ArtifactType> offer = test.offer();
    ASSERT_THAT(offer, SizeIs(4));
    // A novice pays 1.4 times the listed price, rounded: 45 becomes 63. One coin less buys
    // nothing, and the exact sum leaves 0.
    const int price = int(std::lround(configOf(offer[2]).sellPrice * 1.4));
    test.player->addCoin(price - 1);
    test.pick(2);
    EXPECT_THAT(test.held(), testing::IsEmpty());
    test.player->addCoin(1);
    test.pick(2);
    EXPECT_THAT(test.held(), ElementsAre(offer[2]));
    EXPECT_THAT(test.offer(), ElementsAre(offer[0], offer[1], offer[3]));
    EXPECT_EQ(test.player->getCoin(), 0);

    test.refresh();
    test.tap(test.board->getArtifactItems()[0]->getWorldPosition());
    EXPECT_EQ(test.closings, 0);
    test.tap({621, 2150});
    test.pressBack();
    EXPECT_EQ(test.closings, 2);

    // Past the novice stage there are three cards at the plain price and no refresh.
    test.beNovice(false);
    test.openBar();
    EXPECT_THAT(test.offer(), SizeIs(3));
    EXPECT_FALSE(test.find<QzVideoButton>());
    EXPECT_TRUE(findLabel(test.board->getArtifactItems()[0], std::to_string(configOf(test.offer()[0]).sellPrice)));
}

TEST(BarBoard, TheFirstRoomAfterAResumeOffersWhatIsStoredIfThatIsSound)
{
    BoardStage test;
    test.openBar();
    const std::vector<ArtifactType> offer = test.offer();
    // The bar takes the room right after this index as the first since the resume, and only there
    // reads the stored offer.
    test.game->setRecoverGuankiaIndex(test.room.index - 1);
    test.openBar();
    EXPECT_EQ(test.offer(), offer);

    const auto offerAfterStoring = [&](std::vector<std::int32_t> words) {
        store::setBytes("BarArtifactListDataKey_1_0",
                        {reinterpret_cast<const std::uint8_t*>(words.data()), 4 * words.size()});
        test.openBar();
        return test.offer();
    };
    // The first number says how many follow. Here 99 is more than there are, but the rest is still
    // read: 0, 7777 and -1 are no artifacts and drop out.
    EXPECT_THAT(offerAfterStoring({99, 9, 0, 7777, -1, 10}), ElementsAre(ArtifactType(9), ArtifactType(10)));
    // A negative count makes the whole offer useless, so four cards are drawn anew.
    EXPECT_THAT(offerAfterStoring({-1, 9, 0, 0, 0, 0}), SizeIs(4));
    // Two numbers instead of six are too few, even though a count of 1 and the artifact 9 would
    // make sense by themselves.
    EXPECT_THAT(offerAfterStoring({1, 9}), SizeIs(4));
    test.grant({ArtifactType::lastCoins});
    EXPECT_THAT(offerAfterStoring({3, 41, 46, 9, 0, 0}), ElementsAre(ArtifactType(9))) << "no coins can come";

    ++test.room.index;
    EXPECT_THAT(offerAfterStoring({2, 9, 10, 0, 0, 0}), SizeIs(4)) << "a later bar draws anew";
}

} // namespace
