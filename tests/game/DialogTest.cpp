/*
 * Checks who gets a touch or the back key while layers, boards, dialogs and blocks lie above each
 * other, and when they leave. The fixture opens boards and probes the stage with real taps and key
 * presses, while GlobalData's dialog count shows what is still open. Weak references tell whether
 * a closed node is really gone. Time matters throughout: many closings finish only after some
 * frames, and a second tap shortly after a closing one is held back. The later tests cover server
 * requests, titles and backgrounds.
 */
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Base/CommonTitleBanner.h"
#include "Classes/Base/ContentDialog.h"
#include "Classes/Base/InputTextBoard.h"
#include "Classes/Base/Widget/BaseInputNode.h"
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/Store/DiamondShopBoard.h"
#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Common/Store/WatchADToGetDiamondBoard.h"
#include "Classes/Game/Component/ClippingGuideLayer.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "engine/node/Layer.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/Edition.h"
#include "tests/support/UiStage.h"
#include <algorithm>
#include <gtest/gtest.h>

namespace {

// A point outside the panels of the boards and dialogs tested here.
constexpr Vec2 beside = {20, 2100};
constexpr Vec2 boardCenter = {621, 1164};
// The two answers lie 220 to the left and right of the board's center and 180 below it.
constexpr Vec2 leftAnswer = {401, 984};
constexpr Vec2 rightAnswer = {841, 984};

int openDialogs() { return GlobalData::getInstance()->getDialogCount(); }

class Dialogs : public testing::Test {
protected:
    // The tests look for the closing hint by its Chinese text, so the language must be fixed
    // first.
    Dialogs() { LanguageService::getInstance()->setCurrentLanguageType(LanguageType::chinese); }

    // The pointer does not own the board, so a test that closes it must watch it through a weak
    // reference.
    BaseBoard* enterBoard(bool touchEmpty)
    {
        auto* board = make<BaseBoard>();
        board->initWithTitle("Title", touchEmpty);
        board->runEnter();
        return board;
    }

    // This probe is a real tap beside the panel, so it also closes a board that closes on such
    // taps.
    bool touchesGetThrough()
    {
        // A reference, because the count is read after the tap; a copy would stay at zero.
        const int& touches = test.countTouchesBelow();
        test.tap(beside);
        return touches > 0;
    }

    bool backKeyWorks()
    {
        bool heard = false;
        Node* page = test.scene()->add(make<Node>());
        BackKeyHelper::getInstance()->push(page, [&] { heard = true; });
        test.pressBack();
        // The handler refers to a local variable and must be taken off before returning.
        BackKeyHelper::getInstance()->pop(page);
        return heard;
    }

    UiStage test;
};

TEST_F(Dialogs, ALayerFadesWithItsChildrenAndLeavesOnce)
{
    auto* layer = make<BaseLayer>();
    const Weak<Node> watched = layer;
    QzCommonButton* button = layer->getChildCreator().createTextButton("OK", nullptr, {500, 500});
    layer->runEnter(BaseLayer::ENTER_FADE_IN);
    EXPECT_EQ(button->getTextLabel()->getOpacity(), 0);
    test.wait(0.3f);
    EXPECT_EQ(button->getTextLabel()->getOpacity(), 255);

    layer->runLeave(BaseLayer::LEAVE_FADE_OUT);
    // The second call asks for leaving at once and must be ignored, or the fade already running
    // would be cut short.
    layer->runLeave(BaseLayer::LEAVE_NONE);
    test.wait(0.2f);
    ASSERT_TRUE(watched);
    EXPECT_LT(button->getOpacity(), 100);
    test.wait(0.1f);
    EXPECT_FALSE(watched);
}

TEST_F(Dialogs, TheTopmostThingGetsTheTouch)
{
    std::string heard;
    BaseLayer* page = make<BaseLayer>()->runEnter();
    page->getChildCreator().createTextButton(
        "page", [&] { heard += "page "; }, boardCenter);
    BaseBoard* board = enterBoard(false);
    board->createDefaultButton(
        "board", [&] { heard += "board "; }, 0, 1);

    test.tap(boardCenter);
    GlobalHelper::blockTouch();
    // A board that comes and goes during the block must not lift it.
    enterBoard(false)->runLeave();
    test.tap(boardCenter);
    GlobalHelper::unblockTouch();
    board->setVisible(false);
    test.tap(boardCenter);
    EXPECT_TRUE(touchesGetThrough());
    board->setVisible(true);
    test.tap(boardCenter);
    EXPECT_FALSE(touchesGetThrough());
    // The middle tap fell on the block and is missing. Hiding the board lets the page button
    // beneath it answer, and showing it again covers that button.
    EXPECT_EQ(heard, "board page board ");
}

TEST_F(Dialogs, EachShowingIsCountedAndClosedOnce)
{
    int closed = 0;
    auto* dialog = make<BaseDialog>();
    dialog->setOnCloseFunc([&] { ++closed; });
    // Showing and hiding before the dialog enters must not change the count, and entering while
    // hidden does not count either.
    dialog->setVisible(false);
    dialog->setVisible(true);
    dialog->setVisible(false);
    dialog->runEnter();
    EXPECT_EQ(openDialogs(), 0);
    dialog->setVisible(true);
    EXPECT_EQ(openDialogs(), 1);
    dialog->setVisible(false);
    EXPECT_EQ(openDialogs(), 0);
    dialog->runLeave();
    EXPECT_EQ(closed, 1);

    enterBoard(true)->setOnCloseFunc([&] { ++closed; });
    // A scene that goes takes its board along, which must still run the close function and leave
    // the count.
    test.replaceScene();
    EXPECT_EQ(closed, 2);
    EXPECT_EQ(openDialogs(), 0);
}

TEST_F(Dialogs, ABoardClosesBesideItsPanelAndOnTheBackKeyOnlyWhenAsked)
{
    const Weak<Node> stays = enterBoard(false);
    const Weak<Node> lower = enterBoard(true);
    const Weak<Node> upper = enterBoard(true);
    test.tap(boardCenter);
    test.frames(2);
    ASSERT_TRUE(upper);
    // Only the topmost board may react, so the lower one stays.
    test.tap(beside);
    test.frames(2);
    EXPECT_FALSE(upper);
    test.tap(beside); // the second of a double tap
    test.wait(0.35f);
    EXPECT_TRUE(lower);
    test.pressBack();
    test.frames(1);
    EXPECT_FALSE(lower);

    // The board left over was opened without closing by touch, so neither the key nor a tap beside
    // it closes it, and it still keeps the tap from what lies below.
    test.pressBack();
    EXPECT_FALSE(touchesGetThrough());
    test.frames(2);
    EXPECT_TRUE(stays);
}

TEST_F(Dialogs, TheStandardBoardStandsInItsPlace)
{
    BaseBoard* board = enterBoard(true);
    EXPECT_AT(board->getBoardRect().origin, 96, 764);
    EXPECT_AT(findLabel(board, "Title")->getPosition(), 621, 1622.05f);
    EXPECT_AT(findLabel(board, "点击空白处关闭")->getPosition(), 621, 300);

    auto* flat = make<BaseVariableBoard>();
    flat->initWithDefault("", 400, false, 1000);
    flat->createBottomStrips();
    EXPECT_EQ(findAll<NineSlice>(flat).size(), 3u);
}

TEST_F(Dialogs, TheTapThatClosesADialogAtOnceReachesNothingBelow)
{
    const int& below = test.countTouchesBelow();
    for (const bool hides : {true, false}) {
        auto* dialog = make<BaseDialog>();
        // Either action ends the dialog in the middle of the touch, when nothing is left to cover
        // the scene. The captures are copies, as the function is kept by the dialog.
        dialog->createTouchEmptyToClose({100, 900, 1000, 500},
                                        [=] { hides ? dialog->setVisible(false) : dialog->removeSelf(); });
        dialog->runEnter();
        test.tap(beside);
        test.wait(0.15f);
        test.tap(beside); // nor does the second of a double tap
        EXPECT_EQ(below, 0) << hides;
        test.wait(0.2f);
        EXPECT_EQ(openDialogs(), 0);
    }
}

TEST_F(Dialogs, AMaskThatFadesInEndsAsDarkAsAnyOther)
{
    auto* dialog = make<BaseDialog>();
    dialog->addGrayLayer();
    dialog->runEnter(BaseLayer::ENTER_FADE_IN);
    test.wait(2);
    // The fade must stop at the mask's own opacity of 200 instead of going on to 255.
    EXPECT_EQ(findAll<ColorLayer>(dialog).at(0)->getOpacity(), 200);
}

TEST_F(Dialogs, APlainDialogClosesBesideItsContent)
{
    for (const bool byKey : {false, true}) {
        auto* dialog = make<BaseDialog>();
        const Weak<Node> watched = dialog;
        dialog->setPosition({0, 50});
        dialog->createTouchEmptyToClose({100, 900, 1000, 500});
        dialog->runEnter();
        // The hint is centered under the content: 100 + 1000 / 2 = 600.
        EXPECT_AT(findLabel(dialog, "点击空白处关闭")->getWorldPosition(), 600, 200);
        test.tap({600, 1000});
        test.frames(2);
        // Without the key, the probe's own tap beside the content does the closing.
        if (byKey)
            test.pressBack();
        else
            EXPECT_FALSE(touchesGetThrough());
        // Closing is not immediate, so the dialog is still alive right after the tap or key.
        EXPECT_TRUE(watched);
        test.frames(2);
        EXPECT_FALSE(watched);
        test.wait(0.3f); // a double tap's second half is held back
    }
}

TEST_F(Dialogs, AQuestionHasLeftButIsAliveWhileItsAnswerRuns)
{
    auto* tips = make<BaseTipsDialog>();
    const Weak<Node> watched = tips;
    std::string heard;
    // Notes the button's text and whether the dialog was still in the scene when the answer ran.
    // It reads the dialog itself, which therefore has to live until the answer returns.
    const auto answer = [&, tips](Object* sender) {
        heard += static_cast<QzCommonButton*>(sender)->getTextLabel()->getText();
        heard += tips->getParent() ? " open " : " closed ";
    };
    tips->setLeaveOnTouchRight(false);
    tips->show("Title", "Shall I?", "no", "yes", answer, answer);
    test.frames(1);

    // A question needs an answer, so the back key does nothing. The right button answers but stays
    // open as set above, and the left one takes the dialog out before its answer runs.
    test.pressBack();
    test.tap(rightAnswer);
    test.tap(leftAnswer);
    test.frames(1);
    EXPECT_EQ(heard, "yes open no closed ");
    EXPECT_FALSE(watched);
}

TEST_F(Dialogs, NotesCloseByTheirButtonAndTipsByTheBackKeyToo)
{
    make<BaseTipsDialog>()->show("Title", "Text");
    make<BaseTipsDialog>()->show("Title", "Text");
    ContentDialog::create("Title", "Text")->runEnter();
    test.frames(1);
    // The dialog shown last is on top and goes first. Its button lies 180 below the center, that
    // of the tips 220 below.
    test.tap(boardCenter - Vec2(0, 180));
    EXPECT_EQ(openDialogs(), 2);
    test.tap(boardCenter - Vec2(0, 220));
    EXPECT_EQ(openDialogs(), 1);
    test.pressBack();
    EXPECT_EQ(openDialogs(), 0);
}

TEST_F(Dialogs, BlocksAreCountedAndEndWithTheirScene)
{
    using Verb = void (*)();
    // Touch blocks and the loading animation must keep the same rules, so both pairs of functions
    // go through the same steps.
    for (const auto& [show, hide] :
         {std::pair<Verb, Verb>{GlobalHelper::blockTouch, GlobalHelper::unblockTouch},
          std::pair<Verb, Verb>{GlobalHelper::showLoadingAnimation, GlobalHelper::hideLoadingAnimation}}) {
        const auto expectBlocked = [this](bool blocked, const char* when) {
            EXPECT_EQ(touchesGetThrough(), !blocked) << when;
            EXPECT_EQ(backKeyWorks(), !blocked) << when;
            // However many requests are open, they show as a single dialog, so true compares as 1.
            EXPECT_EQ(openDialogs(), blocked) << when;
        };
        // A release without a request must not be saved up, or it would cancel one of the two that
        // follow.
        hide();
        show();
        show();
        hide();
        expectBlocked(true, "one of two requests is left");
        hide();
        hide();
        expectBlocked(false, "none is left");

        show();
        // Keeps the old block alive beyond its scene, so that it dies only after a new one has
        // been shown.
        Strong<Node> old = findAll<BlockingDialog>(test.scene()).back();
        test.replaceScene();
        expectBlocked(false, "the scene took it along");
        hide();
        show();
        // The late end of the old block must not release the new one.
        old = nullptr;
        test.frames(1);
        expectBlocked(true, "the old one died late");
        hide();
        expectBlocked(false, "the new one was released");

        // The board closes while its scene is being replaced, so the request comes at a moment
        // when it must not carry over into the new scene.
        enterBoard(false)->setOnCloseFunc(show);
        test.replaceScene();
        expectBlocked(false, "it was asked for as the scene went");

        show();
        test.scene()->removeChildren();
        hide();
        expectBlocked(false, "the scene was emptied");
    }
}

TEST_F(Dialogs, ATimedBlockEndsAlthoughItsLayerHasLeft)
{
    BaseLayer* layer = make<BaseLayer>()->runEnter();
    layer->disableAnyTouch(0.5f);
    // The block lasts its own half second and does not depend on the layer that asked for it.
    layer->runLeave();
    test.wait(0.4f);
    EXPECT_FALSE(touchesGetThrough());
    test.wait(0.2f);
    EXPECT_TRUE(touchesGetThrough());
}

TEST_F(Dialogs, TheLoadingDotsRunInACycle)
{
    GlobalHelper::showLoadingAnimation();
    // The dots change every half second. Starting a quarter in puts each check in the middle of a
    // step, away from the changes.
    test.wait(0.25f);
    for (const char* dots : {"", ".", ". .", ". . .", ""}) {
        EXPECT_TRUE(findLabel(test.scene(), dots)) << dots;
        test.wait(0.5f);
    }
}

TEST_F(Dialogs, TheTouchThatPutsTheKeyboardAwayLeavesTheInputBoardOpen)
{
    struct NameBoard : InputTextBoard {
        std::string name;
        void onSureCallback(const std::string& text) override { name = text; }
    };
    auto* board = tryMake<NameBoard>(7, "Name", "Type here");
    const Weak<Node> watched = board->runEnter();
    test.tap(boardCenter + Vec2(0, 120));
    // These are six characters, so the limit of seven leaves room only for the space that starts
    // the next text. The name comes without the spaces at its ends.
    test.type("  甜bc ");
    test.type(" too long");
    // With the keyboard open, a tap beside the board only puts the keyboard away. The same tap
    // closes the board later on.
    test.tap(beside);
    test.wait(0.2f);
    ASSERT_TRUE(watched);

    test.tap(boardCenter - Vec2(0, 180));
    EXPECT_EQ(board->name, "甜bc");
    test.tap(beside);
    test.frames(2);
    EXPECT_FALSE(watched);
}

TEST_F(Dialogs, AGuideLetsTouchesThroughItsHolesOnly)
{
    test.addPicture("hole.png", {100, 100});
    std::string heard;
    const int& below = test.countTouchesBelow();
    ClippingGuideLayer* guide = ClippingGuideLayer::create({100, 100, 1000, 1000});
    const Weak<Node> watched = guide->runEnter();
    guide->setOnTouchVisibleAreaFunc([&] { heard += "hole "; });
    guide->setOnTouchInVisibleAreaFunc([&] { heard += "mask "; });
    guide->addVisibleRect({200, 200, 100, 100});
    // Scaled by 2, the picture covers 200 to 400 both ways and overlaps the first hole. Its
    // function clears the holes while a touch is being handled.
    guide->addVisibleSprite("hole.png", {300, 300}, 2, true, [&, guide] {
        guide->clearVisibleRect();
        heard += "cleared ";
    });

    // The first hole added answers, so the sprite's function does not run, and the touch goes on
    // to the scene below.
    test.tap({250, 250}); // in both holes
    EXPECT_EQ(below, 1);
    test.tap({900, 900});
    // Only the sprite's hole covers this point. It answers but keeps the touch, so the count below
    // stays at 1, and once the holes are cleared, the next tap meets the mask.
    test.tap({390, 390});
    test.tap({250, 250});
    EXPECT_EQ(heard, "hole mask hole cleared mask ");
    EXPECT_EQ(below, 1);

    // This lies outside the guide's own area, so it passes through without a word from either
    // function. Once closing is switched on, such a tap still passes but also ends the guide.
    test.tap(beside);
    guide->setCloseOnTouchOutside(true);
    test.tap(beside);
    test.frames(1);
    EXPECT_EQ(below, 3);
    EXPECT_FALSE(watched);
}

TEST_F(Dialogs, TheWayToMoreDiamondsDependsOnThePublisherAndThePacks)
{
    // Four requests, but one pack counts as shown today and must not come up again, so only one
    // shop and one gift pack open.
    const auto askAll = [] {
        GlobalHelper::showAddingDiamondViewOnNoEnough(false);
        GlobalHelper::showAddingDiamondViewOnNoEnough(true);
        GlobalHelper::checkShowGiftPack();
        GlobalHelper::checkShowGiftPack_2();
    };
    DailyDataManager::getInstance();
    GiftPackManager::getInstance()->markShownToday(GiftPackType::battlePage);
    askAll();
    EXPECT_EQ(findAll<DiamondShopBoard>(test.scene()).size(), 1u);
    EXPECT_EQ(findAll<GiftPackBoard>(test.scene()).size(), 1u) << "once a day";

    DailyDataManager::getInstance()->setNewDateData();
    EXPECT_TRUE(GiftPackManager::getInstance()->canShowGiftPackView(GiftPackType::endlessPage));
    // From here on another publisher applies, and both requests for diamonds lead to the
    // advertising board.
    const Edition edition(GameDefineData::velmora);
    askAll();
    EXPECT_EQ(findAll<WatchADToGetDiamondBoard>(test.scene()).size(), 2u);
    test.wait(0.35f);
    // The two boards from before and the two new ones. No gift pack was added, although one could
    // be shown again.
    EXPECT_EQ(openDialogs(), 4);
}

TEST(GlobalHelper, KnowsTheServerTheUserAndWhatIsWorthUploading)
{
    {
        UiStage test({.settings = {{"server_host", "example.org"}}});
        EXPECT_EQ(GlobalHelper::getHttpReqBase(), "http://example.org:8801");
    }
    UiStage test;
    const std::string code = GlobalHelper::getUserIDCode();
    EXPECT_EQ(code.find("__"), 13u);
    test.wait(1);
    // The code must be kept rather than made anew from one call to the next.
    EXPECT_EQ(GlobalHelper::getUserIDCode(), code);

    LocalDataSer::getInstance()->setStringValue("UsernameKey3", "Ann&Bo");
    // Nothing is sent while there is no score, so the later check expects a single request.
    GlobalHelper::uploadMaxScoreToServer();
    LocalDataSer::getInstance()->setValue(LocalDataType::bestEndlessRoom, 42);
    GlobalHelper::uploadMaxScoreToServer();
    const auto& requests = test.silent().net.requests;
    ASSERT_EQ(requests.size(), 1u);
    EXPECT_TRUE(requests[0].url.ends_with("&state=2"));
    // The name's ampersand has to be escaped, or it would end the field in the form data.
    EXPECT_TRUE(requests[0].body.starts_with("type=2&user=Ann%26Bo&score=42&code=")) << requests[0].body;
}

TEST(Layers, TitlesAndCountersKeepTheirPlacesOnATallScreen)
{
    UiStage test({.design = {1242, 2688}});
    BaseLayer* layer = make<BaseLayer>()->runEnter();
    EXPECT_AT(layer->createTitle("Shop")->getPosition(), 346, 2237);
    EXPECT_AT(layer->addPlayerCoinUI()->getPosition(), 1062, 2518);

    // Nine characters do not fit at the full size in Chinese, so the title shrinks to 48, while
    // English keeps 60.
    for (const auto& [language, fontSize] : {std::pair{LanguageType::chinese, 48}, {LanguageType::english, 60}}) {
        LanguageService::getInstance()->setCurrentLanguageType(language);
        EXPECT_EQ(layer->createTitle("一二三四五六七八九")->getTitleLabel()->getStyle().size, fontSize);
    }
}

TEST(Layers, MissingBackgroundsAreLeftOut)
{
    TestStage test;
    // Without the pictures the background is still created, but with no sprites, and the log names
    // the file.
    EXPECT_TRUE(findAll<Sprite>(CommonBackground::create()).empty());
    EXPECT_NE(test.log().find("bg_grid.png"), std::string::npos);
}

TEST(Layers, TheHatsDriftForEverWithoutAGap)
{
    UiStage test;
    const auto hats = findAll<BaseSprite>(test.scene()->add(HatBackground::createWithCommonBgColor()));
    // Six rows of six and five rows of five, set between each other, give eleven rows.
    ASSERT_EQ(hats.size(), 6u * 6 + 5 * 5);
    test.wait(50); // more than one whole round

    // Collects one height per row. It compares only with the height before, so it relies on the
    // hats of a row following each other.
    std::vector<float> rows;
    for (const Node* hat : hats)
        if (rows.empty() || std::abs(rows.back() - hat->getY()) > 0.1f)
            rows.push_back(hat->getY());
    std::ranges::sort(rows);
    ASSERT_EQ(rows.size(), 11u);
    // The drift moves the lowest row within one spacing of 400, so it may be up to about 200 to
    // either side of the middle.
    EXPECT_NEAR(rows.front(), -696, 201);
    // A row that jumped back to the wrong place would show as a wrong distance between two
    // neighbors.
    for (std::size_t row = 1; row < rows.size(); ++row)
        EXPECT_NEAR(rows[row] - rows[row - 1], 400, 2);
}

} // namespace
