/*
 * Buys, redeems and claims on the store's boards, with the test playing both the store and the
 * server. A tap on a price becomes a recorded purchase call to Java; the test reports its success,
 * a receipt may have to be claimed, and the stored diamonds or gemstones show what was paid.
 * Redeem codes take a similar way through recorded net requests that the test answers. Many steps
 * are done twice or late, since goods must be paid for and handed out once.
 */
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Common/DiamondButton.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/IAPRecorder.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/AskCommentBoard.h"
#include "Classes/Common/Store/DiamondShopBoard.h"
#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Common/Store/GiftPackButtonNode.h"
#include "Classes/Common/Store/IAPGemstoneGiftBoard.h"
#include "Classes/Common/Store/OfferWidgets.h"
#include "Classes/Common/Store/RCodeInputBoard.h"
#include "Classes/Common/Store/RemoveADBoard.h"
#include "Classes/Common/Store/RemoveADButtonNode.h"
#include "Classes/Common/Store/WatchADToGetDiamondBoard.h"
#include "Classes/Home/Endless/HPEFaMatrixView.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Platform/AndroidIntermediary.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/app/Host.h"
#include "engine/test/SilentMachine.h"
#include "engine/widget/TextInput.h"
#include "tests/support/BattleStage.h"
#include "tests/support/Edition.h"
#include "tests/support/Player.h"
#include <climits>
#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

// Reads the stored number, not the one on display, so a payment that is merely shown does not
// count.
int savedDiamonds() { return LocalDataSer::getInstance()->getValue(LocalDataType::diamonds); }

// The ranks of all holes in the array in use, which is full at 78.
int gemstoneRanks()
{
    int sum = 0;
    for (const auto& hole : GemstoneSystem::getInstance()->getUsingFAMatrixGemstoneInfo()->getHoles())
        sum += hole.rank;
    return sum;
}

// Taps a price twice, lets the store accept, and answers what the store was asked to charge.
std::string buyImpatiently(UiStage& test, int offer = 0)
{
    SilentJava& java = test.silent().java;
    // Accepts the purchase but reports nothing yet. This answer stays in place after the function
    // returns.
    java.onCall = [](const SilentJava::Call& call, java::Argument*) { return call.method == "purchase"; };
    // countPurchases() reads the same record, so after this call it counts from this purchase on.
    java.calls.clear();
    // Looked up once, since the second tap must hit the same point even if the button has gone by
    // then.
    const Vec2 point = findAll<PriceButton>(test.scene()).at(offer)->getWorldPosition();
    test.tap(point);
    test.tap(point);

    std::string charged;
    // Charges are strung together, so a second purchase from the double tap would spoil the
    // comparison with a single one.
    for (const SilentJava::Call& call : java.calls)
        if (call.method == "purchase")
            charged += std::get<std::string>(call.arguments[0]) + ' ' + std::get<std::string>(call.arguments[1]);
    // An empty answer means that the store was not asked, and then no success is reported either.
    if (!charged.empty())
        AndroidIntermediary::getInstance()->onPurchaseSuccess();
    test.wait(0.2f);
    return charged;
}

// The short pause lets the second tap arrive while whatever the first one opened or closed may
// still be moving.
void tapTwice(UiStage& test, Vec2 point)
{
    test.tap(point);
    test.wait(0.15f);
    test.tap(point);
    test.wait(0.5f);
}

void takeReceipt(UiStage& test)
{
    test.tapOn("Claim");
    test.wait(0.35f);
}

// Counts over the whole record, which goes back to the start of the test unless buyImpatiently()
// has cleared it.
int countPurchases(UiStage& test)
{
    return int(std::ranges::count(test.silent().java.calls, "purchase", &SilentJava::Call::method));
}

TEST(Store, TheShopSellsEachHeapForItsPriceAlsoOnTheResults)
{
    BattleStage test;
    test.enter({.index = 0}); // no floor is done, so the results pay nothing themselves
    AppRoot::getInstance()->gotoScene(SceneType::settlement);
    // Written as buyImpatiently() answers: the product, a space and the price. Their order is that
    // of the price buttons, which are picked by index.
    const std::pair<const char*, int> offers[] = {
        {"kx_diamond_1 $0.99", 60},    {"kx_diamond_2 $4.99", 330},   {"kx_diamond_3 $9.99", 700},
        {"kx_diamond_4 $19.99", 1500}, {"kx_diamond_5 $49.99", 4000}, {"kx_diamond_6 $99.99", 9000},
    };
    test.wait(8); // the page has shown all that it shows by itself
    GlobalHelper::showAddingDiamondViewOnPlusButton();
    for (int index = 0; const auto& [charge, diamonds] : offers) {
        const int before = savedDiamonds();
        EXPECT_EQ(buyImpatiently(test, index++), charge);
        takeReceipt(test);
        EXPECT_EQ(savedDiamonds(), before + diamonds);
    }
    // Gives the number on display time to catch up with the stored one.
    test.wait(4);
    EXPECT_EQ(test.game->getDiamondValue(), savedDiamonds());
    EXPECT_THAT(test.log(), testing::Not(testing::HasSubstr(".png")));
}

TEST(Store, AnOfferThatIsBoughtGoesWithItsButton)
{
    Player test({.settings = {{"dev.passNormalMoode", "1"}}}); // the endless page has a pack of its own
    test.tapButton("home_btn_removead.png");
    EXPECT_EQ(buyImpatiently(test), "kx_removead $2.99");
    EXPECT_FALSE(test.find<RemoveADBoard>());
    EXPECT_FALSE(test.find<RemoveADButtonNode>()->isVisible());

    test.tapButton("iap_btn_gift_0.png");
    EXPECT_EQ(buyImpatiently(test), "kx_gift_0 $1.99");
    // The back key is used here where other tests tap Claim; the 240 diamonds must be stored all
    // the same.
    test.goBack();
    EXPECT_EQ(savedDiamonds(), 240);
    EXPECT_FALSE(test.find<GiftPackBoard>());
    const std::vector<GiftPackButtonNode*> buttons = findAll<GiftPackButtonNode>(test.scene());
    // The first button belongs to the pack just bought. The other pack is still for sale and keeps
    // its button.
    EXPECT_FALSE(buttons.at(0)->isVisible());
    EXPECT_TRUE(buttons.at(1)->isVisible());
}

TEST(Store, GemstoneRanksThatFindNoRoomArePaidInDiamonds)
{
    Player test;
    make<IAPGemstoneGiftBoard>()->runEnter();
    // Four large packs of 18 ranks and a small one of 5 make 77, one short of a full array, so
    // nothing is paid back yet.
    for (int pack = 0; pack < 4; ++pack) {
        EXPECT_EQ(buyImpatiently(test, 1), "kx_gemstone_2 $14.99");
        takeReceipt(test);
    }
    EXPECT_EQ(buyImpatiently(test, 0), "kx_gemstone_1 $4.99");
    takeReceipt(test);
    EXPECT_EQ(gemstoneRanks(), 77);
    EXPECT_EQ(savedDiamonds(), 0);
    EXPECT_EQ(LocalDataSer::getInstance()->getValue(LocalDataType::gemstoneDraws), 0) << "draws get no dearer";

    EXPECT_TRUE(findLabel(test.find<IAPGemstoneGiftBoard>(), "260")) << "the offer says so";
    buyImpatiently(test, 0);
    takeReceipt(test);
    EXPECT_EQ(gemstoneRanks(), 78);
    // One of the five ranks fits and four do not, each paid with 65 diamonds: the 260 that the
    // offer announced beforehand.
    EXPECT_EQ(savedDiamonds(), 4 * 65);
    EXPECT_EQ(buyImpatiently(test, 0), "") << "a full array";
}

TEST(Store, ADoubleTapOnAReceiptBuysNothingMore)
{
    Player test;
    make<IAPGemstoneGiftBoard>()->runEnter();
    buyImpatiently(test);
    const Vec2 point = findLabel(test.scene(), "Claim")->getWorldPosition() + Vec2(80, 30);
    // The point must lie on a price button beneath the receipt too, or a stray second tap could
    // buy nothing and the test would prove nothing.
    ASSERT_TRUE(findAll<PriceButton>(test.scene()).at(1)->covers(point));
    tapTwice(test, point);
    EXPECT_FALSE(findLabel(test.scene(), "Claim"));
    EXPECT_EQ(countPurchases(test), 1);
}

TEST(Store, ADoubleTapThatOpensOrClosesAnOfferPaysNothing)
{
    Player test;
    make<HPEFaMatrixView>()->runEnter();
    const Button* draw = findAll<DiamondButton>(test.find<HPEFaMatrixView>()).at(0);
    const Vec2 point = draw->getWorldPosition() + Vec2(120, -30);

    // Enough for a draw: the first tap closes the pack, and the second must not reach the draw
    // button behind it and spend any of this.
    CommonData::getInstance()->setDiamondValue(5000, true);
    make<GiftPackBoard>(GiftPackType::endlessPage)->runEnter();
    tapTwice(test, point); // beside the pack
    EXPECT_FALSE(test.find<GiftPackBoard>());
    EXPECT_EQ(savedDiamonds(), 5000);

    // Now the draw cannot be paid, so the first tap opens the shop, which has its sixth price
    // right under the finger. The second tap must not buy it.
    CommonData::getInstance()->setDiamondValue(0, true);
    tapTwice(test, point);
    ASSERT_TRUE(test.find<DiamondShopBoard>());
    ASSERT_TRUE(findAll<PriceButton>(test.scene()).at(5)->covers(point));
    EXPECT_EQ(countPurchases(test), 0);
}

TEST(Store, OneThatIsSilentGivesTheGameBackAndItsLateReportPaysForWhatWasAskedOnce)
{
    Player test;
    test.silent().java.onCall = [](const SilentJava::Call& call, java::Argument*) { return call.method == "purchase"; };
    // Goes past the boards straight to the purchase. The id must be a known product, as the result
    // is used unchecked.
    const auto buy = [](const char* id) { IAPResultFunctions::buy(*IAPResultFunctions::findProduct(id)); };
    const auto apologises = [&] { return findLabel(test.scene(), LanguageService::getText("购买失败，请稍后再试")); };
    buy("kx_diamond_1");
    // The store gets about a minute: at 59 s the game still waits, at 60.1 s it has given up and
    // apologises.
    test.wait(59);
    EXPECT_TRUE(test.find<LoadingAnimation>());
    EXPECT_FALSE(apologises());
    test.wait(1.1f);
    EXPECT_FALSE(test.find<LoadingAnimation>());
    EXPECT_TRUE(apologises());
    // Lets the apology fade, so that the next one found is a new one.
    test.wait(5);

    // The success report names no product. While one purchase is unsettled, others are therefore
    // turned away at once, even for the same product, and the store hears of the first alone.
    for (const char* id : {"kx_diamond_1", "kx_removead"}) { // whose would the store's next report be?
        buy(id);
        EXPECT_TRUE(apologises());
        test.wait(5);
    }
    EXPECT_EQ(countPurchases(test), 1);

    // The late report must not take away a loading sign that it did not put up.
    GlobalHelper::showLoadingAnimation(); // somebody else's
    // The first report pays the 60 diamonds and settles the purchase; the second finds nothing
    // open and pays nothing.
    for (int report = 0; report < 2; ++report) {
        AndroidIntermediary::getInstance()->onPurchaseSuccess();
        test.wait(0.2f);
        EXPECT_EQ(savedDiamonds(), 60);
    }
    EXPECT_FALSE(IAPResultFunctions::isADRemoved());
    EXPECT_TRUE(test.find<LoadingAnimation>());
    EXPECT_FALSE(apologises());

    GlobalHelper::hideLoadingAnimation();
    // With the old purchase settled, the next one reaches the store again.
    buy("kx_removead");
    EXPECT_EQ(countPurchases(test), 2);
}

TEST(Store, GoodsThatComeDuringAFightHoldIt)
{
    BattleStage test;
    test.makeMageTough();
    test.holdFire();
    test.enter({.enemies = {{3, 2, 0, 21}, {3, 5, 0, 31}, {3, 8, 0, 61}}});
    // Starts a purchase and settles it in mid-fight, without a board or a tap.
    IAPRecorder::getInstance()->onIAPStart("kx_diamond_1");
    IAPRecorder::getInstance()->checkUnsettledIAP("kx_diamond_1");
    const int hurt = test.hurtTaken();
    test.wait(20);
    EXPECT_EQ(test.hurtTaken(), hurt);

    takeReceipt(test);
    // Claiming alone does not let the fight go on; it is resumed from here. The hurt that follows
    // shows that these enemies do strike, so the quiet 20 s before were a real pause.
    test.tapOn("Continue");
    test.wait(20);
    EXPECT_GT(test.hurtTaken(), hurt);
}

TEST(Store, WhoTapsNotNowBeforeTheRatingPageIsUpIsThankedAllTheSame)
{
    Player test;
    make<AskCommentBoard>()->runEnter();
    test.tapOn("Rate Us");
    test.wait(0.5f);
    test.tapOn("Not now");
    // Plays the return from the rating page, after the board was already told "Not now". The 20
    // diamonds must come even so.
    notices::post(GameEvent::ENTER_FORGROUND);
    EXPECT_EQ(savedDiamonds(), 20);
}

TEST(Store, WildStoredCountsGiveSanePricesAndLimits)
{
    Player test;
    // A count below zero must not make a draw free, and the largest int must not overflow into a
    // wild price. The view is made after the count is stored, so that it shows that count.
    for (const auto& [draws, price] : {std::pair{-50, "20"}, {INT_MAX, "10020"}}) {
        LocalDataSer::getInstance()->setValue(LocalDataType::gemstoneDraws, draws);
        EXPECT_TRUE(findLabel(make<HPEFaMatrixView>(), price)) << draws;
    }
    // Five minus this count does not fit an int, yet the board must offer the usual five videos
    // and no more.
    LocalDataSer::getInstance()->setValue(DailyDataManager::videoDiamondCountKey, INT_MIN);
    make<WatchADToGetDiamondBoard>()->show();
    EXPECT_TRUE(findLabel(test.scene(), QzStringUtil::format(LanguageService::getText("剩余%d次").c_str(), 5)));
}

TEST(Store, TheFundPaysEachStepOnceWhenItIsBoughtAndReached)
{
    Player test;
    CommonData::getInstance()->setCurrentExpRankInfo({10, 0});
    test.tapButton("iap_btn_growthfund.png");
    // Rank 10 has reached some steps, but nothing can be claimed before the fund is bought.
    EXPECT_FALSE(findLabel(test.scene(), "Claim"));
    EXPECT_EQ(buyImpatiently(test), "kx_growthfund $9.99");
    EXPECT_FALSE(test.find<PriceButton>());

    for (const int total : {200, 500}) {
        // Looked up anew for each step, then tapped twice at one point. The first step pays 200
        // and the next 300, so a second tap that paid as well would show in the total.
        const Vec2 point = findLabel(test.scene(), "Claim")->getWorldPosition();
        test.tap(point);
        test.tap(point);
        EXPECT_EQ(savedDiamonds(), total);
    }
    EXPECT_FALSE(findLabel(test.scene(), "Claim"));

    test.goBack();
    // Rank 19 reaches one more step, worth 400, and 900 in all is also what the display must
    // arrive at.
    CommonData::getInstance()->setCurrentExpRankInfo({19, 99});
    test.tapButton("iap_btn_growthfund.png");
    test.tapOn("Claim");
    EXPECT_FALSE(findLabel(test.scene(), "Claim"));
    test.wait(4);
    EXPECT_EQ(CommonData::getInstance()->getDiamondValue(), 900);
}

TEST(Store, FiveVideosADayPayDiamondsWhereNothingIsSold)
{
    // Made before the player, so that the whole game starts in this edition, and it outlives the
    // player at the end.
    const Edition edition(GameDefineData::noPublisher);
    Player test;
    LocalDataSer::getInstance()->setValue("dLDKeyRemoveAD", 1); // a video is over at once
    // Five videos pay 100 each; the sixth round goes through the same taps and leaves the total at
    // 500.
    for (const int total : {100, 200, 300, 400, 500, 500}) {
        test.tapButton("ui_diamond_plus_btn.png");
        test.choose("领取");
        EXPECT_EQ(savedDiamonds(), total);
    }
    EXPECT_TRUE(findLabel(test.find<WatchADToGetDiamondBoard>(), "剩余0次")); // that edition has one language
}

struct RedeemCodes : testing::Test {
    // Answers the requests that it causes.
    std::vector<SilentNet::Request> enter(const std::string& code)
    {
        // The board stays open after a wrong code and is used again. After a reward or a change of
        // scene it is gone, and a new one is opened.
        if (!test.find<RCodeInputBoard>())
            make<RCodeInputBoard>()->runEnter();
        test.find<TextInput>()->setText(code);
        test.tapOn("Done");
        // An impatient second tap; answer() insists that both together caused a single request.
        test.tapOn("Done");
        // Empties the record too, so the next call returns nothing but its own requests.
        return std::exchange(test.silent().net.requests, {});
    }

    void answer(const std::vector<SilentNet::Request>& requests, int status, const std::string& body)
    {
        // Also guards the access below. A failure leaves this function, but the calling test goes
        // on.
        ASSERT_EQ(requests.size(), 1u);
        host::answer(requests[0].ticket, status, body, "");
        test.frames(1);
        EXPECT_FALSE(test.find<LoadingAnimation>());
    }

    UiStage test{{.settings = {{"server_host", "example.org"}}}};
};

TEST_F(RedeemCodes, OnlyLettersAndDigitsAreSentAndOnlyAKnownRewardPays)
{
    // Nothing is sent for an empty code, for signs that would add to the query, for letters beyond
    // ASCII or for 33 characters.
    for (const std::string& code : {std::string(), std::string("a&type=2"), std::string("甜"), std::string(33, 'a')})
        EXPECT_THAT(enter(code), IsEmpty()) << code;
    // Answers that are no known reward, although some come close: "2 errors" begins with a real
    // one, and 4294967298 is 2^32 + 2, which would become 2 if cut to 32 bits.
    for (const char* body : {"", "0", "99", "2 errors", "-2", "4294967298", "<html>"}) {
        answer(enter("Abc1"), 200, body);
        EXPECT_TRUE(findLabel(test.scene(), "Invalid code")) << body;
    }
    // The body names a real reward, but the status says that the request failed, so it must not
    // pay.
    answer(enter("Abc1"), 500, "2");
    EXPECT_TRUE(findLabel(test.scene(), "No connection"));
    EXPECT_EQ(savedDiamonds(), 0);

    // Blanks around the code are dropped before it is sent, and a line break after the reward's
    // number does no harm. Once it has paid, the same code is not sent again.
    const std::vector<SilentNet::Request> requests = enter(" Abc1 ");
    EXPECT_EQ(requests.at(0).url, "http://example.org:8801/common?type=11&rcode=Abc1");
    answer(requests, 200, "2\n");
    EXPECT_EQ(savedDiamonds(), 100);
    EXPECT_FALSE(test.find<RCodeInputBoard>());
    EXPECT_THAT(enter("Abc1"), IsEmpty());
}

TEST_F(RedeemCodes, AnAnswerThatOutlivesItsBoardPaysOnce)
{
    const std::vector<SilentNet::Request> first = enter("Abc1");
    test.replaceScene();
    // The code may be sent again, since no answer has settled it yet. Both answers then arrive
    // without their boards, and the reward of 200 is paid once, not 400.
    const std::vector<SilentNet::Request> second = enter("Abc1");
    test.replaceScene();
    answer(first, 200, "3");
    answer(second, 200, "3");
    EXPECT_EQ(savedDiamonds(), 200);
}

} // namespace
