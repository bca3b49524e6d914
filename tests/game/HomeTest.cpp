/*
 * Plays the home screen through simulated taps, back presses and elapsed frames, then compares
 * node positions, labels, open dialogs, stored values and recorded Java calls with what a player
 * should meet. Each test builds its own stage, and one shares a store file between two launches on
 * purpose. The Counters tests add a single node to the scene and drive it directly, without
 * launching the home screen.
 */
#include "Classes/Base/BaseDialog.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseScrollLabel.h"
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/GiftPackButtonNode.h"
#include "Classes/Common/Store/RemoveADButtonNode.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/Battle/HomePageBattle.h"
#include "Classes/Home/Battle/HomeWind.h"
#include "Classes/Home/Endless/HPEEndlessInfoMail.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/HomePageMenu.h"
#include "Classes/Home/HomeSelectorItem.h"
#include "Classes/Home/Shared/DiamondNode.h"
#include "Classes/Home/Shared/ExpRankNode.h"
#include "Classes/Home/Shop/HomePageShop.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Main/DiamondCompensationBoard.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "engine/core/Clock.h"
#include "engine/data/Files.h"
#include "engine/node/Events.h"
#include "engine/picture/Picture.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/Player.h"
#include "tests/support/ScratchFolder.h"
#include "tests/support/UiStage.h"
#include <gmock/gmock.h>

namespace {

// Opens the day challenge page to a test that needs it; LockedPagesSayHowToEarnThem shows that a
// player without this setting is kept out.
const GameStage::Options veteran = {.settings = {{"dev.passNormalMoode", "1"}}};

// Looks the layer up on each call, because a test may go into a game and come back between two
// uses. It needs a living home layer, as the pointer is dereferenced unchecked.
HomeLayer& home() { return *HomeLayer::instanceHomeLayer.get(); }
CommonData& game() { return *CommonData::getInstance(); }
int openDialogs() { return GlobalData::getInstance()->getDialogCount(); }

TEST(Home, PagesSlideAndTheBarAlwaysNamesTheOneThatIsShown)
{
    Player test;
    Node* battle = test.find<HomePageBattle>();
    Node* shop = test.find<HomePageShop>();

    test.tapBar(HomeLayer::shop);
    // The pages lie 1242 apart, so halfway through both are 621 from their ends: battle leaves to
    // the right while shop comes in from the left.
    test.frames(7); // half of the slide, which begins in the next frame
    EXPECT_AT(battle->getPosition(), 621, 0);
    EXPECT_AT(shop->getPosition(), -621, 0);

    // This tap lands in the middle of the slide. The checks below expect it to change nothing:
    // shop arrives at 0 and stays the selected item.
    test.tapBar(HomeLayer::instructions);
    test.wait(0.3f);
    EXPECT_AT(shop->getPosition(), 0, 0);
    EXPECT_FALSE(battle->isVisible());
    EXPECT_EQ(test.find<HomePageMenu>()->getSelectedIndex(), HomeLayer::shop);

    // With shop selected the first gap is 440 - 165 = 275 and the others are 228, so the selected
    // item takes more room than its neighbours.
    std::vector<float> places;
    for (const Node* button : findAll<HomeSelectorItem>(test.scene()))
        places.push_back(button->getX());
    EXPECT_THAT(places, testing::ElementsAre(165, 440, 668, 896, 1124));

    test.openPage(HomeLayer::battle);
    EXPECT_AT(shop->getPosition(), -1242, 0);
    EXPECT_AT(battle->getPosition(), 0, 0);
    EXPECT_TRUE(battle->isVisible());
}

TEST(Home, LockedPagesSayHowToEarnThem)
{
    Player test({.language = int(LanguageType::chinese)});
    test.openPage(HomeLayer::endless);
    EXPECT_TRUE(findLabel(test.scene(), "通关或者达到10级解锁"));
    test.openPage(HomeLayer::dayChallenge);
    EXPECT_TRUE(findLabel(test.scene(), "通关后解锁"));
    // Both attempts only produced a message; the page shown is still the one from the start.
    EXPECT_EQ(home().getCurrentPageIndex(), HomeLayer::battle);
}

TEST(Home, EverySmallButtonOpensABoardThatTheBackKeyClosesAndThenTheKeyAsksToQuit)
{
    Player test;
    // The side buttons stand in two columns, at x 1140 and 102, with rows 190 apart (1713 and
    // 1523). Later tests rely on the same spots.
    const Vec2 buttons[] = {{1140, 1713}, {1140, 1523}, {102, 1713}, {102, 1523}, {922, 2128}, {1092, 1978}};
    for (const Vec2 button : buttons) {
        test.tap(button);
        EXPECT_EQ(openDialogs(), 1) << testing::PrintToString(button);
        test.goBack();
        EXPECT_EQ(openDialogs(), 0);
    }
    // A reference, not a copy: the second count below must see the call that the last back press
    // adds.
    const auto& calls = test.silent().java.calls;
    // Six back presses have closed six boards by now, and none of them may have reached the quit
    // request.
    EXPECT_EQ(std::ranges::count(calls, "quitGame", &SilentJava::Call::method), 0);
    test.goBack();
    EXPECT_EQ(std::ranges::count(calls, "quitGame", &SilentJava::Call::method), 1);
}

TEST(Home, PurchaseButtonsCloseRanksWhenAnOfferEnds)
{
    Player test;
    Node* pack = test.find<GiftPackButtonNode>();
    EXPECT_AT(pack->getPosition(), 102, 1523);

    // Delivers the purchase result directly, without going through a shop. The button it hides
    // stood at 1713, and the pack moves up from 1523 into that place.
    IAPResultFunctions::dealWithIAPResult("kx_removead");
    EXPECT_FALSE(test.find<RemoveADButtonNode>()->isVisible());
    EXPECT_AT(pack->getPosition(), 102, 1713);

    // Moving the clock changes nothing on the screen by itself; the wait after it runs the frames
    // in which the pack can notice that its time is over.
    wallclock::advance(24 * 3600);
    test.wait(1.1f);
    EXPECT_FALSE(pack->isVisible());
}

TEST(Home, TheMailGetsOutOfTheWayOfMoreGames)
{
    UiStage test;
    // Installed before the launch, so the answer is there whenever the home screen asks. Returning
    // false marks a call as not answered here; only the one method gets a value.
    test.silent().java.onCall = [](const SilentJava::Call& call, java::Argument* answer) {
        if (call.method != "isMoreGameButtonActive")
            return false;
        *answer = true;
        return true;
    };
    test.launchToHome();
    // The first start of a day opens the mail by itself. It has to be closed first, or the board
    // found at the end would prove nothing about the button.
    test.pressBack();
    test.frames(2);
    // With the extra button active, 1523 belongs to it and the mail is one row of 190 lower, at
    // 1333.
    test.tap({1140, 1523});
    EXPECT_EQ(test.silent().java.calls.back().method, "showMoreGamePage");
    test.tap({1140, 1333});
    EXPECT_EQ(findAll<HPEEndlessInfoMail>(test.scene()).size(), 1u);
}

TEST(Home, TheFirstStartOfADayBringsTheMailUnlessDiamondsAreDue)
{
    // The stage ends with each call, so only the store file can carry anything to the next one.
    // The debt is recorded before the launch because the boards are chosen on arrival. The pair
    // holds the number of mails, then of compensation boards.
    const auto boardsAfterStart = [](const std::string& storeFile, int unpaid) {
        UiStage test({.storeFile = storeFile});
        DiamondCompensation::recordUnrewardedDiamond(unpaid);
        test.launchToHome();
        return std::pair(findAll<HPEEndlessInfoMail>(test.scene()).size(),
                         findAll<DiamondCompensationBoard>(test.scene()).size());
    };
    const ScratchFolder folder;
    EXPECT_THAT(boardsAfterStart(folder.path("save.db"), 0), testing::Pair(1, 0));
    // The same file again: the mail has already been shown, so neither board appears.
    EXPECT_THAT(boardsAfterStart(folder.path("save.db"), 0), testing::Pair(0, 0));
    EXPECT_THAT(boardsAfterStart("", 300), testing::Pair(0, 1));
}

TEST(Home, TheQuickestStartDoesNotGetPastTheFirstChecks)
{
    UiStage test;
    DiamondCompensation::recordUnrewardedDiamond(300);
    test.launch();
    // Taps after every single frame, so a touch falls into each stage of the launch. The board
    // must still be there once, and the first page must be entered exactly once.
    for (int frame = 0; frame < 200; ++frame) {
        test.frames(1);
        test.tap({621, 500});
    }
    EXPECT_EQ(findAll<DiamondCompensationBoard>(test.scene()).size(), 1u);
    EXPECT_EQ(std::ranges::count(test.silent().java.calls, "onFirstPageEnter", &SilentJava::Call::method), 1);
}

TEST(Home, TheWholeLetterCanBeReadWithoutScrollingInEveryLanguage)
{
    // 590 less a margin of 20 at both ends leaves 550 for the text.
    constexpr float window = 590 - 2 * 20;
    for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos()) {
        UiStage test({.language = int(language.type)});
        const auto texts = findAll<BaseScrollLabel>(make<HPEEndlessInfoMail>());
        // The lower bound keeps the test from passing on a letter that is empty or was not laid
        // out.
        EXPECT_THAT(texts.at(0)->getTextLabel()->getHeight(), testing::AllOf(testing::Gt(200), testing::Le(window)))
            << language.code;
    }
}

TEST(Home, ALongTitleKeepsBothRibbonsOnTheScreen)
{
    Player test(veteran);
    test.openPage(HomeLayer::dayChallenge);
    Node* banner = findLabel(test.scene(), "Daily Challenge")->getParent();
    const Sprite* ribbon = findAll<Sprite>(banner).at(0);
    // Makes sure the title really is a long one; with a short ribbon the next check would hold
    // without proving anything.
    ASSERT_GT(ribbon->getWidth(), 900);
    // The tolerance of 0.1 allows for float rounding at the very edge of the screen.
    EXPECT_GT(ribbon->toWorld({0, 0}).x, -0.1f);
}

TEST(Home, TheWindOfTheFlightSceneryBlowsBothWaysAndDoesNotPileUp)
{
    Player test;
    test.find<HomePageBattle>()->initPlayer();
    test.find<HomePageBattle>()->initFlows();
    test.wait(20);
    const auto lines = findAll<Sprite>(test.find<PlayerWindLine>());
    // The count settles at lifetime divided by spacing: 2 / 0.15 is about 13. Were lines kept for
    // the whole 20 seconds, there would be about 133.
    EXPECT_NEAR(lines.size(), 2 / 0.15, 2);
    // About half of the lines must lie left of the middle. The division is in whole numbers, so 13
    // lines give 6, well within the tolerance of 2.
    EXPECT_NEAR(std::ranges::count_if(lines, [](const Node* line) { return line->getX() < 0; }), lines.size() / 2, 2);
    EXPECT_NEAR(findAll<Sprite>(test.find<HomePageFlows>()).size(), 5 / 0.5, 3);
}

TEST(Home, AnotherLanguageBringsItsOwnWordsAndPictures)
{
    Player test;
    // Kept only to compare addresses: after the switch the same picture name must lead to another
    // texture.
    const Texture* englishTitle = pictures::get("os_home_title.png")->getTexture();
    test.tap({1140, 1713});
    test.tapOn(LanguageInfoManager::getCurrentLanguageInfo().name);
    test.tapOn("简体中文");
    test.wait(0.2f);

    // Choosing a language closes the dialogs without a back press.
    EXPECT_EQ(openDialogs(), 0);
    EXPECT_TRUE(findLabel(test.scene(), "开始"));
    EXPECT_THAT(files::findPath("home_endless_title.png"), testing::HasSubstr("/lan/lan/"));
    EXPECT_NE(pictures::get("os_home_title.png")->getTexture(), englishTitle);
    EXPECT_EQ(LocalDataSer::getInstance()->getValue(LocalDataType::language), int(LanguageType::chinese));
}

TEST(Home, DevelopersHaveADoubleTapAndATouchCode)
{
    Player test({.settings = {{"dev.devConfig", "1"}, {"touch.code", "1431"}}});
    // The taps follow the code 1431 digit by digit, so the first and the last share a point.
    const Vec2 quarters[] = {{500, 1300}, {700, 900}, {500, 900}, {500, 1300}};
    for (const Vec2 point : quarters) {
        // Checked before each tap, so that three correct digits alone must not pay anything yet.
        EXPECT_EQ(LocalDataSer::getInstance()->getValue(LocalDataType::diamonds), 0);
        test.tap(point);
        // Long enough that two taps do not count as a double tap. The pair further down is only
        // 0.28 apart and does count.
        test.wait(0.32f);
    }
    EXPECT_GT(LocalDataSer::getInstance()->getValue(LocalDataType::diamonds), 0);
    EXPECT_EQ(home().getCurrentPageIndex(), HomeLayer::battle);

    test.tap(quarters[0]);
    test.wait(0.28f);
    test.tap(quarters[0]);
    test.wait(0.3f);
    test.choose("开始");
    EXPECT_TRUE(game().isTestingGame());
    test.goBack();
    test.choose("首页");
    EXPECT_EQ(home().getCurrentPageIndex(), HomeLayer::devConfig);
}

TEST(Counters, DiamondsFollowEveryChangeAndPulseBackToTheirSize)
{
    UiStage test({.design = {1242, 2688}});
    auto* counter = test.scene()->add(make<DiamondNode>());
    // 50 from the right edge and 170 from the top: 1242 - 50 = 1192 and 2688 - 170 = 2518.
    EXPECT_AT(counter->getPosition(), 1192, 2518);
    game().setDiamondValue(12345, false);
    test.frames(1);
    // An assertion rather than an expectation, since the next line dereferences the label.
    ASSERT_TRUE(findLabel(counter, "12345"));
    EXPECT_FLOAT_EQ(findLabel(counter, "12345")->getScale(), 0.725f);

    const Node* icon = nullptr;
    for (const Node* child : counter->getChildren())
        if (child->getZ() == 10)
            icon = child;
    // The notices come faster than one pulse ends, so the pulses overlap. The icon must still
    // return to exactly 1.2 instead of keeping some of the growth.
    for (int diamond = 0; diamond < 10; ++diamond) {
        notices::post(GameEvent::DYNAMIC_ADD_DIAMOND);
        test.frames(2);
    }
    EXPECT_GT(icon->getScale(), 1.5f);
    test.wait(0.2f);
    EXPECT_FLOAT_EQ(icon->getScale(), 1.2f);
}

TEST(Counters, TheRankBarFillsAtAnEvenPaceAndNeverWaitsToGoBack)
{
    UiStage test;
    auto* badge = test.scene()->add(make<ExpRankNode>("frame.png", "bar.png", 3, 20));
    // Returns how many frames pass before the callback reports the end. The limit of 100 stops the
    // loop if the callback does not come.
    const auto framesTo = [&](float percent) {
        bool done = false;
        badge->runChangingPercent(percent, [&done] { done = true; });
        int frames = 0;
        for (; !done && frames < 100; ++frames)
            test.frames(1);
        EXPECT_EQ(findAll<ProgressBar>(badge)[0]->getPercent(), percent);
        return frames;
    };
    // From 20 to 70 is 50 percent in 15 frames, about 3.3 a frame. Going back to 60 takes a single
    // frame.
    EXPECT_NEAR(framesTo(70), 15, 1);
    EXPECT_EQ(framesTo(60), 1);
    badge->setNewRank(4);
    EXPECT_TRUE(findLabel(badge, "4"));
    // 40 percent in 12 frames is the same 3.3 a frame, which shows that a new rank starts the bar
    // from zero. From 60 it would have dropped back in one frame.
    EXPECT_NEAR(framesTo(40), 12, 1);
}

} // namespace
