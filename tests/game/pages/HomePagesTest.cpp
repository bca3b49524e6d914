/*
 * Plays through the shop, the magic array, the encyclopedia, the settings and the developer page
 * with taps, drags and typed text, then compares stored values, labels, picture counts and calls
 * to the Java side with what each step should leave behind. Each test builds its own Player, and
 * the small helpers read the game's singletons, so they are called after that Player exists. Many
 * checks depend on waits: some look at the middle of an animation, others at its end. Loops often
 * carry state from one round to the next, so the order of their values matters.
 */
#include "Classes/Base/Widget/BaseInputNode.h"
#include "Classes/Base/Widget/NumberEditor.h"
#include "Classes/Base/Widget/QzCheckBox.h"
#include "Classes/Common/DiamondButton.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Game/Game/Artifact/ArtifactDetailsLayer.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/DifficultyHelper.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Home/Challenge/HPELeaderBoard.h"
#include "Classes/Home/Endless/HPEEndlessInfoMail.h"
#include "Classes/Home/Endless/HPEFaMatrixView.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/HomePageInstructions.h"
#include "Classes/Home/Settings/HomePageSet.h"
#include "Classes/Home/Shop/ShopSkillBookSelectorBoard.h"
#include "Classes/Home/Shop/ShopSkinSelectorBoard.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Main/Gemstone/View/GSFamatrixGemstoneView.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/EnterBGFuncMgr.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Test/TestRunData.h"
#include "Classes/Test/TestSelectionEditor.h"
#include "engine/node/Events.h"
#include "engine/picture/Picture.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/test/SilentMachine.h"
#include "engine/text/Label.h"
#include "engine/widget/ScrollView.h"
#include "tests/support/Edition.h"
#include "tests/support/Player.h"
#include "tests/support/ScratchFolder.h"
#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;

namespace {

// Used by the tests that go to the endless page without a developer setting of their own.
const GameStage::Options veteran = {.settings = {{"dev.passNormalMoode", "1"}}};

CommonData& game() { return *CommonData::getInstance(); }
int stored(LocalDataType value) { return LocalDataSer::getInstance()->getValue(value); }
int diamonds() { return stored(LocalDataType::diamonds); }
std::string text(const char* chinese) { return LanguageService::getText(chinese); }

// Counts the shown sprites below root whose frame is the very one that pictures::find() returns
// for the name. Hidden sprites are left out, so stars and pips that exist but are switched off do
// not count.
int countPictures(Node* root, const char* picture)
{
    return int(std::ranges::count_if(findAll<Sprite>(root), [&](const Sprite* sprite) {
        return sprite->isShown() && sprite->getFrame() == pictures::find(picture);
    }));
}

// The first argument of each call of that method of the Java side.
std::vector<std::string> told(Player& test, std::string_view method)
{
    // Keeps the order of the calls, which the ElementsAre checks below rely on. A matching call
    // must have a text as its first argument, otherwise at() or std::get throws and the test
    // fails.
    std::vector<std::string> texts;
    for (const SilentJava::Call& call : test.silent().java.calls)
        if (call.method == method)
            texts.push_back(std::get<std::string>(call.arguments.at(0)));
    return texts;
}

// Both taps go to the same point, 0.15 seconds apart. The second one lands on whatever is there by
// then, which is how the tests below find out whether a page that is changing or closing lets a
// tap through.
void doubleTap(Player& test, Vec2 point)
{
    test.tap(point);
    test.wait(0.15f);
    test.tap(point);
}

// The cloak tests and the book test press the same point, so a book bought there could also touch
// the cloaks if the wrong page answered.
const Vec2 shopButton = {936, 1463};
const Vec2 drawButton = {621, 600};

TEST(ShopPage, ACloakIsTriedOnBoughtAndUpgradedAndEachPriceIsTakenOnce)
{
    Player test;
    game().setDiamondValue(100000, true);
    test.openPage(HomeLayer::shop);
    const std::vector<ShopSkinItemNode*> cells = findAll<ShopSkinItemNode>(test.scene());
    ShopItemNodeBase* cell = cells[2];
    ShopItemInfoBase* cloak = cell->getShopItemInfoBase();

    test.tap(cell->getWorldPosition());
    test.wait(1);
    // Trying on selects the cell but does not put the cloak to use: the first cloak stays in use
    // and the stored index stays 0 until the purchase.
    EXPECT_TRUE(cell->isSelected() && !cell->isUsed() && cells[0]->isUsed() && !cells[0]->isSelected());
    EXPECT_EQ(stored(LocalDataType::skinIndex), 0);

    // Six rounds, one purchase and five upgrades. Up to rank 3 each rank adds a hollow star, after
    // that each rank fills one: rank 2 shows 2 hollow and 0 filled, rank 5 shows 1 hollow and 2
    // filled.
    constexpr std::pair<int, int> hollowAndFilled[] = {{1, 0}, {2, 0}, {3, 0}, {2, 1}, {1, 2}, {0, 3}};
    for (int rank = 1; const auto& stars : hollowAndFilled) {
        // The price is read anew in each round and before the taps, because it is the price of the
        // next rank. Two taps must lower the diamonds by this one amount.
        const int left = diamonds() - cloak->getUpgradePrice();
        doubleTap(test, shopButton);
        test.wait(1);
        EXPECT_EQ(diamonds(), left);
        EXPECT_EQ(cloak->getRank(), rank);
        EXPECT_EQ(
            std::pair(countPictures(cell, "shop_rank_star_hollow.png"), countPictures(cell, "shop_rank_star.png")),
            stars);
        // The gift pack appears after the third round alone. The rank is compared first and raised
        // afterwards, and this is the one place where the loop counts it up.
        EXPECT_EQ(test.find<GiftPackBoard>() != nullptr, rank++ == 3);
        if (test.find<GiftPackBoard>())
            test.goBack();
    }
    // Buying also put the cloak to use, with no further tap on the cell.
    EXPECT_TRUE(cell->isUsed() && !cells[0]->isUsed());
    EXPECT_EQ(stored(LocalDataType::skinIndex), 2);
    EXPECT_TRUE(findLabel(test.scene(), "MAX"));
    EXPECT_TRUE(findAll<DiamondButton>(test.find<ShopSkinDetailNode>()).empty());
    EXPECT_EQ(std::ranges::count(told(test, "event_bw"), cloak->getEventName() + "_buy"), 1);
    EXPECT_EQ(std::ranges::count(told(test, "event_bw"), cloak->getEventName() + "_upgrade"), 5);

    // The first cloak is already owned, so a tap on its cell is enough to wear it again, without
    // the shop button.
    test.tap(cells[0]->getWorldPosition());
    EXPECT_EQ(stored(LocalDataType::skinIndex), 0);
}

TEST(ShopPage, TheOldButtonIsDeadWhileTheMageChangesAndOnlyTheLastChangeIsHeard)
{
    Player test;
    game().setDiamondValue(100000, true);
    test.openPage(HomeLayer::shop);
    const std::vector<ShopSkinItemNode*> cells = findAll<ShopSkinItemNode>(test.scene());
    Node* panel = test.find<ShopSkinDetailNode>();
    // The change of clothes is timed by this animation, so the waits below are fractions of its
    // length and stay right if the length changes.
    const float half = findAll<SkeletonNode>(panel)[0]->getSkeleton()->getDuration("dressing2") / 2;
    test.tap(cells[2]->getWorldPosition());
    test.wait(1);

    test.tap(cells[3]->getWorldPosition());
    test.wait(half * 0.7f);
    test.tap(cells[4]->getWorldPosition());
    test.wait(half * 0.7f); // the first change would be half over by now
    // The button is pressed at 1.4 halves after the first change began but only 0.7 halves after
    // the second. If the half were 1 second, the first change would have passed its middle at 1.0
    // and the second would reach it at 1.7. The untouched diamonds show that the press bought
    // nothing.
    test.tap(shopButton);
    EXPECT_EQ(diamonds(), 100000);
    EXPECT_EQ(findAll<SkeletonNode>(panel).size(), 2u);

    test.wait(1);
    EXPECT_TRUE(findLabel(panel, cells[4]->getShopItemInfoBase()->getName()));
    ASSERT_EQ(findAll<SkeletonNode>(panel).size(), 1u);
    EXPECT_TRUE(findAll<SkeletonNode>(panel)[0]->isVisible());
    // Three cloaks were chosen but two sounds are expected, one for the change that was left to
    // finish and one for the last. The change to cells[3] was overtaken before its middle.
    EXPECT_EQ(test.countSounds("商店换皮肤.mp3"), 2);
}

TEST(ShopPage, ABookNeedsItsPriceAndADoubleTapBuysOneRank)
{
    Player test;
    test.openPage(HomeLayer::shop);
    test.choose("魔法书");
    ShopItemNodeBase* cell = findAll<ShopSkillBookItemNode>(test.scene())[1];
    ShopItemInfoBase* book = cell->getShopItemInfoBase();
    test.tap(cell->getWorldPosition());
    test.wait(0.4f);
    EXPECT_FALSE(findAll<ShopSkinItemNode>(test.scene())[1]->isSelected()); // which lies hidden at the same place

    // One diamond short: the press opens a dialog and the book stays locked.
    game().setDiamondValue(book->getUpgradePrice() - 1, true);
    test.tap(shopButton);
    test.wait(0.35f);
    EXPECT_FALSE(book->isUnlocked());
    EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), 1);
    test.goBack();

    // The extra 5000 must be left over exactly, so the second tap of the pair took nothing.
    game().setDiamondValue(book->getUpgradePrice() + 5000, true);
    doubleTap(test, shopButton);
    EXPECT_EQ(diamonds(), 5000);
    EXPECT_EQ(book->getRank(), 1);
    EXPECT_EQ(stored(LocalDataType::skillBookIndex), 1);
    // The book was bought at the point where the cloak page has its button too, and the stored
    // cloak has not moved.
    EXPECT_EQ(stored(LocalDataType::skinIndex), 0);
}

TEST(ShopPage, TheChristmasCloakCostsMoneyAndArrivesWhileThePageIsHidden)
{
    Player test;
    test.openPage(HomeLayer::shop);
    const int index = PlayerSkinInfoSer::getInstance()->getXmasSkinInfo()->getIndex();
    ShopItemNodeBase* cell = findAll<ShopSkinItemNode>(test.scene())[index];
    ScrollView* grid = findAll<ScrollView>(test.find<ShopSkinSelectorBoard>())[0];
    // Scrolls by the distance between the cell and y 600, so that the cell is on the screen when
    // it is tapped. A cell at y 100 adds 500 to the offset and ends at 600.
    grid->setOffset(grid->getOffset() + 600 - cell->getWorldPosition().y);
    test.tap(cell->getWorldPosition());
    test.wait(1);
    test.tap(shopButton);
    test.wait(1); // without a Java side the store says no
    // Searches the arguments of any call, whatever its method, for the product's name. The name is
    // wrapped in java::Argument because the arguments are compared in that type.
    const auto asksForCloak = [](const SilentJava::Call& call) {
        return std::ranges::count(call.arguments, java::Argument(std::string("kx_christmas"))) > 0;
    };
    EXPECT_EQ(std::ranges::count_if(test.silent().java.calls, asksForCloak), 1);
    EXPECT_FALSE(cell->getShopItemInfoBase()->isUnlocked());

    HomeLayer::instanceHomeLayer.get()->moveHomePageToCenter(HomeLayer::battle, false);
    // Hands in the store's result directly, while the battle page is in the centre. The cloak must
    // be put to use and the hidden page brought up to date all the same.
    IAPResultFunctions::dealWithIAPResult("kx_christmas");
    test.wait(1);
    EXPECT_EQ(stored(LocalDataType::skinIndex), index);
    EXPECT_TRUE(findLabel(test.find<ShopSkinDetailNode>(), "MAX"));
}

TEST(ShopPage, AFingerThatScrollsChoosesNothing)
{
    Player test;
    test.openPage(HomeLayer::shop);
    ShopItemNodeBase* cell = findAll<ShopSkinItemNode>(test.scene())[1];
    // The 10 has to come last. It selects the cell, and a cell that is already selected would fail
    // the rounds that expect no selection.
    for (const float way : {-100.f, 30.f, 10.f}) { // against the list's end; a little; not enough to be a scroll
        // Asked for in each round, since the drag before may have moved the list.
        const Vec2 point = cell->getWorldPosition();
        test.press(point);
        test.drag(point + Vec2(0, way));
        test.lift();
        test.wait(1);
        EXPECT_EQ(cell->isSelected(), way == 10) << way;
    }
}

// Adds up the ranks of the holes. An upgrade raises the sum by one, so it can be compared with the
// number of draws and with the pips on the screen.
int countRanks()
{
    int ranks = 0;
    for (const auto& hole : GemstoneSystem::getInstance()->getUsingFAMatrixGemstoneInfo()->getHoles())
        ranks += hole.rank;
    return ranks;
}

// Goes through the home page and its button each time, so it also works after the view was closed
// or the home scene was built anew. The endless page must be open to the player, which the callers
// arrange in their settings.
void openMagicArray(Player& test)
{
    test.openPage(HomeLayer::endless);
    test.tapButton("home_endless_famatrix_btn.png");
}

TEST(MagicArray, DrawsCostMoreEachTimeAndOnceHoweverImpatientThePlayer)
{
    Player test(veteran);
    game().setDiamondValue(1000, true);
    openMagicArray(test);
    EXPECT_TRUE(findLabel(test.scene(), text("随机提升魔法阵中的宝石")));
    // The prices are 20, 30 and 40, so 1000 diamonds become 980, 950 and 910.
    for (int draws = 0; const int left : {980, 950, 910}) {
        doubleTap(test, drawButton);
        // Pressed while the draw is still running. The view must stay, since its pips are counted
        // below and the next round draws in it again.
        test.pressBack();
        EXPECT_EQ(diamonds(), left);
        EXPECT_EQ(countPictures(test.scene(), "gs_rank_pip.png"), draws); // the result is not given away
        // In the second and third round this also shows that the draws before brought up no gift
        // pack. It is expected after the third draw, once the loop is over.
        EXPECT_FALSE(test.find<GiftPackBoard>());
        test.wait(1.5f);
        // The count goes up here, so the check before the wait uses the old number and the checks
        // after it the new one.
        EXPECT_EQ(countPictures(test.scene(), "gs_rank_pip.png"), ++draws);
        EXPECT_EQ(countRanks(), draws);
        EXPECT_EQ(stored(LocalDataType::gemstoneDraws), draws);
    }
    EXPECT_TRUE(test.find<GiftPackBoard>());
    EXPECT_EQ(std::ranges::count(told(test, "event_bw"), "act_gem_upgrade"), 3);
}

TEST(MagicArray, ADrawThatIsCutShortCountsAndGivesTheScreenBack)
{
    Player test(veteran);
    game().setDiamondValue(1000, true);
    // The first way closes the view itself, the second replaces the whole scene under it. Both
    // come half a second into a draw, before the result is shown.
    const Function<void()> interruptions[] = {
        [&] { test.find<HPEFaMatrixView>()->runLeave(); },
        [] { AppRoot::getInstance()->gotoScene(SceneType::home); },
    };
    for (const auto& interrupt : interruptions) {
        openMagicArray(test);
        test.tap(drawButton);
        test.wait(0.5f);
        interrupt();
        test.wait(0.3f);
    }
    EXPECT_EQ(countRanks(), 2);
    // Two draws at 20 and 30 were paid for, and both gave their rank. The next price on the button
    // is therefore 40.
    EXPECT_EQ(diamonds(), 950);
    openMagicArray(test);
    EXPECT_TRUE(findLabel(test.find<HPEFaMatrixView>(), "40"));
    // A draw holds back the back button while it runs. This shows that a draw cut short does not
    // leave it blocked.
    test.goBack();
    EXPECT_FALSE(test.find<HPEFaMatrixView>());
}

TEST(MagicArray, AFullOneSellsNothingWhetherADrawOrAPackFilledIt)
{
    Player test(veteran);
    GemstoneSystem* gemstones = GemstoneSystem::getInstance();
    game().setDiamondValue(1000, true);
    // The draw comes first and costs 20, which leaves 980. The pack costs no diamonds here, so the
    // same 980 is right at the end of both rounds.
    for (const bool byPack : {false, true}) {
        gemstones->clearAll();
        // Stops one rank short of the full 78, so that a single draw or a single upgrade fills the
        // array. The loop ends only because each upgrade adds to the sum.
        while (countRanks() < 77)
            gemstones->upgradeRandomGemstone();
        openMagicArray(test);
        if (byPack) {
            gemstones->upgradeRandomGemstone();
            // The rank is raised before the notice goes out, because the open view brings itself
            // up to date when it hears the notice.
            notices::post(GameEvent::PURCHASE_GEMSTONE_COMPLETE);
        } else {
            test.tap(drawButton);
        }
        test.wait(2);
        EXPECT_EQ(countPictures(test.scene(), "gs_rank_pip.png"), 78);
        // findLabel() also finds hidden labels, so the text is still in the scene and has to be
        // asked whether it is shown.
        EXPECT_FALSE(findLabel(test.scene(), text("随机提升魔法阵中的宝石"))->isShown());
        test.tap(test.find<GSFamatrixGemstoneView>()->getWorldPosition());
        EXPECT_TRUE(
            findLabel(test.scene(), gemstones->getUsingFAMatrixGemstoneInfo()->getHoles()[12].gemstone->name + "  12"));
        doubleTap(test, drawButton); // now beside the array, and over the button that starts a run
        test.wait(0.3f);
        // The first tap closes the view and the second must not start a run, or the next round
        // would find no home page to open the array from.
        EXPECT_FALSE(test.find<HPEFaMatrixView>());
        EXPECT_EQ(diamonds(), 980);
    }
}

TEST(MagicArray, DevelopersFillAndClearItAndSetTheLateDifficulty)
{
    Player test({.settings = {{"dev.openEndlessMode", "1"}}});
    // Seven draws would have raised the price. The 20 expected after the clearing shows that the
    // price starts again as well.
    LocalDataSer::getInstance()->setValue(LocalDataType::gemstoneDraws, 7);
    openMagicArray(test);
    test.tapOn("满级宝石");
    EXPECT_EQ(countPictures(test.scene(), "gs_rank_pip.png"), 78);
    test.tapOn("清空钻石");
    EXPECT_EQ(countRanks(), 0);
    EXPECT_TRUE(findLabel(test.find<HPEFaMatrixView>(), "20")->isShown());
    test.tapOn("+");
    // After one press the third phase stands at 1.1 while the second is at 1, so the button acts
    // on the later phase. The values are floats and are compared with a small tolerance.
    EXPECT_FLOAT_EQ(DifficultyHelper::getInstance()->getEndlessPhaseTwoRatio(), 1);
    EXPECT_FLOAT_EQ(DifficultyHelper::getInstance()->getEndlessPhaseThreeRatio(), 1.1f);
}

TEST(EndlessPage, ItsLeaderboardWaitsHiddenAndAPressBeforeItIsThereIsIgnored)
{
    // Made before the Player and destroyed after it, so the edition is set for the whole life of
    // the game it runs.
    Edition velmora(GameDefineData::velmora);
    Player test(veteran);
    game().setGameDifficulty(GameDifficulty::endless);
    const Weak<HomeLayer> old = HomeLayer::instanceHomeLayer;
    AppRoot::getInstance()->gotoScene(SceneType::home);
    // Steps one frame at a time until the old home layer is gone, so that the press below reaches
    // the new page as early as possible, before its leaderboard has been made. The loop relies on
    // the scene change releasing the old layer.
    while (old)
        test.frames(1);
    test.tapButton("home_endless_lb_btn.png");
    test.wait(0.2f);
    EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), 0);

    // The same press, 0.2 seconds later, now finds the board and shows it.
    test.tapButton("home_endless_lb_btn.png");
    EXPECT_TRUE(test.find<HPELeaderBoard>()->isShown());
    test.tap({900, 100}); // beside the board, and on the bar below it
    test.wait(0.35f);
    EXPECT_FALSE(test.find<HPELeaderBoard>()->isShown());
    // The tap that closed the board also lay over the bar, and the page must not have changed.
    EXPECT_EQ(HomeLayer::instanceHomeLayer.get()->getCurrentPageIndex(), HomeLayer::endless);
    test.tapButton("home_endless_mail_btn.png"); // in this edition in place of the packs
    EXPECT_TRUE(test.find<HPEEndlessInfoMail>());
    EXPECT_EQ(countPictures(test.scene(), "home_btn_gs_gift.png"), 0);
}

TEST(Encyclopedia, UnlockedArtifactsOpenLockedOnesSaySoAndClippedOnesTakeNoTap)
{
    Player test;
    test.openPage(HomeLayer::instructions);
    Node* page = test.find<HomePageInstructions>();
    ScrollView* skills = findAll<ScrollView>(page)[0];
    skills->setOffset(skills->getOffset() + 300);
    test.tap(findAll<SkillLogo>(page)[1]->getWorldPosition()); // behind the title
    EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), 0);

    test.tapButton("home_instro_box_off.png");
    EXPECT_TRUE(findLabel(page, text("神器全书")));
    ScrollView* list = findAll<ScrollView>(page)[1];
    const std::vector<ArtifactSprite*> icons = findAll<ArtifactSprite>(page);
    for (const bool unlocked : {false, true}) {
        // Finds the first icon whose unlocked state equals the wanted one. The check below stops
        // the test if there is none, before the iterator is used.
        const auto icon = std::ranges::find(icons, unlocked, [](const ArtifactSprite* sprite) {
            return LocalDataSer::getInstance()->isArtifactUnlocked(sprite->getArtifactType());
        });
        ASSERT_NE(icon, icons.end());
        // Moves the list so that the icon stands at y 1000, clear of the edges that cut the list
        // off. An icon at y 400 adds 600 to the offset.
        list->setOffset(list->getOffset() + 1000 - (*icon)->getWorldPosition().y);
        test.tap((*icon)->getWorldPosition());
        EXPECT_EQ(test.find<ArtifactDetailsLayer>() != nullptr, unlocked);
        EXPECT_EQ(countPictures(*icon, "common_lock.png"), unlocked ? 0 : 1);
        // The locked icon is tapped first, so its message has been put up by the time the second
        // round looks for the same text.
        EXPECT_TRUE(findLabel(test.scene(), text("该神器尚未解锁")));
    }
}

TEST(Settings, EachSwitchStoresItsValueAndShowsItWhenThePageIsOpenedAgain)
{
    using enum LocalDataType;
    Player test;
    // Music is recognised as a voice that loops. The wait gives the speaker 1.2 seconds to follow
    // the switch.
    const auto musicPlays = [&] {
        test.wait(1.2f);
        return std::ranges::any_of(test.silent().speaker.voices, [](const auto& voice) { return voice.second.loop; });
    };
    // The order of these values must match the order of the switches on the page, since place
    // picks both the check box and the point to tap.
    for (int place = 0; const LocalDataType value : {shakeOn, damageNumbersOn, soundOn, musicOn, fixedJoystick}) {
        const bool atFirst = value != fixedJoystick;
        // Each switch is turned over and back again, so the sound is on again when the music
        // switch has its turn.
        for (const bool before : {atFirst, !atFirst}) {
            test.tapButton("home_selector_setting.png");
            QzCheckBox* plate = findAll<QzCheckBox>(test.find<HomePageSet>())[place];
            EXPECT_TRUE(findLabel(plate, text(before ? "开启" : "关闭OFF")));
            test.tap(test.find<HomePageSet>()->getButtonPoint(place));
            EXPECT_EQ(stored(value), !before);
            EXPECT_TRUE(findLabel(plate, text(before ? "关闭OFF" : "开启")));
            // Asked after each switch, not just the one for music: turning the sound off must
            // leave the music playing.
            EXPECT_EQ(musicPlays(), stored(musicOn));
            doubleTap(test, findLabel(test.find<HomePageSet>(), text("关闭"))->getWorldPosition());
            EXPECT_FALSE(test.find<HomePageSet>());
            test.wait(0.3f); // had it started a run, the next round would find no settings
        }
        ++place;
    }
}

TEST(Settings, CommunityButtonsOpenWebPagesOnlyAndReportTheVisitOnLeaving)
{
    // The first button has a general address and one for Korean, the second has an address that is
    // not a web page, and the third has none. Three buttons in two languages should therefore open
    // two pages.
    Player test({.settings = {{"community.1", "https://example.org/all"},
                              {"community.1.ko", "https://example.org/ko"},
                              {"community.2", "file:///etc/passwd"}}});
    for (const LanguageType language : {LanguageType::english, LanguageType::korean}) {
        LanguageService::getInstance()->setCurrentLanguageType(language);
        test.tapButton("home_selector_setting.png");
        EXPECT_FALSE(findLabel(test.scene(), text("兑换码"))); // not before the first run is over
        for (const char* button : {"btn_community_1.png", "btn_community_2.png", "btn_community_3.png"})
            test.tapButton(button);
        test.goBack();
    }
    EXPECT_THAT(told(test, "openURL"), ElementsAre("https://example.org/all", "https://example.org/ko"));
    // Forgets the calls made so far, so that the check below sees just what is reported when the
    // app goes to the background: one entry for each of the two pages opened.
    test.silent().java.calls.clear();
    EnterBGFuncMgr::getInstance()->onEnterBG();
    EXPECT_THAT(told(test, "event_bw"), ElementsAre("act_fb_setup", "act_fb_setup"));
}

TEST(Settings, StoresThatAskForThemGetTheTermsAndARatingButton)
{
    Edition velmora(GameDefineData::velmora);
    Player test({.settings = {{"terms.host", "https://example.org"},
                              {"terms.game", "Sugar spell"},
                              {"terms.company", "A&B"},
                              {"service_mail", "help@example.org"}}});
    for (const std::string channel : {"xiaomi", "oppo"}) {
        // The channel is captured by value because the function stays with the Player after the
        // loop's own variable is gone. Returning true only for getChannelName leaves the other
        // calls unanswered.
        test.silent().java.onCall = [channel](const SilentJava::Call& call, java::Argument* answer) {
            if (call.method == "getChannelName")
                *answer = channel;
            return call.method == "getChannelName";
        };
        test.tapButton("home_selector_setting.png");
        EXPECT_EQ(findLabel(test.scene(), "客服邮箱 help@example.org") != nullptr, channel == "oppo");
        test.tapOn("用户协议");
        test.choose("去评论");
        test.goBack();
    }
    // The names are encoded for the address: the space becomes a plus sign and the ampersand
    // becomes %26, which keeps it from starting a new parameter.
    EXPECT_THAT(told(test, "openURL"),
                Contains("https://example.org/game_sdk/fe/dealNew?game=Sugar+spell&company=A%26B"));
    // One rating request for each of the two channels.
    EXPECT_EQ(std::ranges::count(test.silent().java.calls, "comment", &SilentJava::Call::method), 2);
}

TEST(Settings, CommunityButtonsStandClearOfWhatAStoreAddsBelow)
{
    Player test;
    test.silent().java.onCall = [](const SilentJava::Call& call, java::Argument* answer) {
        if (call.method == "getChannelName")
            *answer = "oppo";
        return call.method == "getChannelName";
    };
    test.tapButton("home_selector_setting.png");
    const HomePageSet* page = test.find<HomePageSet>();
    const Sprite* disc = nullptr;
    // Keeps the last sprite with this picture, and the assertion below stops the test if there was
    // none.
    for (const Sprite* sprite : findAll<Sprite>(test.scene()))
        if (sprite->getFrame() == pictures::find("btn_community_1.png"))
            disc = sprite;
    ASSERT_TRUE(disc);
    constexpr float radius = 70, halfTextHeight = 20, halfButtonHeight = 85;
    const float y = disc->getParent()->getWorldPosition().y;
    // The y axis points up, so the disc must begin above the top of the mail text and end below
    // the lower edge of button 8. With the text at y 200 and the button's point at 500, the middle
    // of the disc has to lie between 290 and 400.
    EXPECT_GT(y - radius, findLabel(test.scene(), "客服邮箱 ")->getWorldPosition().y + halfTextHeight);
    EXPECT_LT(y + radius, page->getButtonPoint(8).y + 55 - halfButtonHeight);
}

// Two quick taps at one spot open the page, and the wait lets it arrive before the caller looks
// for its buttons.
void openDeveloperPage(Player& test)
{
    doubleTap(test, {621, 1100});
    test.wait(0.4f);
}

TEST(DeveloperPage, ATestRunStartsWithWhatWasSelectedAlsoAfterARestart)
{
    const ScratchFolder data;
    // Both Players are built from these options and so share the store file. The first one ends
    // with its block, before the second starts, and that makes the restart.
    const GameStage::Options developer = {.storeFile = data.path("save.db"), .settings = {{"dev.devConfig", "1"}}};
    std::vector<SkillType> skills;
    ArtifactType artifact;
    {
        Player test(developer);
        openDeveloperPage(test);
        test.tapOn("Skills");
        const std::vector<SkillLogo*> cards = findAll<SkillLogo>(test.find<TestSkillEditor>());
        // Card 2 is tapped three times and reaches rank 3. Card 1 is tapped four times, which
        // takes it past the highest rank and out of the selection again. Card 0 is tapped once.
        for (const int card : {2, 2, 2, 1, 1, 1, 1, 0})
            test.tap(cards[card]->getWorldPosition());
        // The types are copied out because the cards belong to the first Player and are gone after
        // the block.
        skills = {cards[2]->getSkillType(), cards[0]->getSkillType()};
        test.tapOn("Done");

        test.tapOn("Artifacts");
        const std::vector<ArtifactSprite*> icons = findAll<ArtifactSprite>(test.find<TestArtifactEditor>());
        // Icon 3 is tapped twice and ends up unselected, so icon 4 is the one artifact left.
        for (const int icon : {3, 4, 3})
            test.tap(icons[icon]->getWorldPosition());
        artifact = icons[4]->getArtifactType();
        test.goBack();

        test.tapOn("Curses");
        test.tapOn("全选");
        test.tapOn("确定");

        test.tap(test.find<BaseTextField>()->getWorldPosition());
        test.type("3 5500\n");
        test.choose("开始");
        EXPECT_TRUE(findLabel(test.scene(), "There is no room 5500"));
        test.tap(test.find<BaseTextField>()->getWorldPosition());
        // The field still holds the text from before. The backspace takes off the last digit, so 3
        // 5500 becomes 3 550, and the line end confirms it.
        test.type("\b\n");
    }
    Player test(developer);
    openDeveloperPage(test);
    test.tap(findLabel(test.scene(), "No damage")->getParent()->getWorldPosition());
    test.choose("开始");
    // Stops here if no test run has started, because the lines below read the player and artifacts
    // of that run.
    ASSERT_TRUE(game().isTestingGame());
    EXPECT_TRUE(TestData::s_disableHurtPlayer);
    EXPECT_EQ(current::player()->getBagSkillTypes(), skills);
    EXPECT_THAT(current::player()->getBagSkillTypesWithRank(3), ElementsAre(skills[0]));
    EXPECT_THAT(current::artifacts()->getHoldingArtifactTypes(), ElementsAre(artifact));
    EXPECT_TRUE(NegativeArtifactSystem::getInstance()->getPlayerHoldingMgr()->getPlayerHolding(1));
    // The run takes the typed rooms in turn and begins again with the first when the list is used
    // up.
    for (const int room : {3, 550, 3}) {
        GameRoot::getInstance()->gotoNextGuankia(GuankiaType::normal);
        test.wait(0.2f);
        EXPECT_EQ(game().getRoom().id, room);
    }
}

TEST(DeveloperPage, TheBagTakesEightSkillsAndLockedModesCanBeOpened)
{
    Player test({.settings = {{"dev.devConfig", "1"}}});
    openDeveloperPage(test);
    test.tapOn("Skills");
    // Nine different cards are tapped and eight skills are kept, so the ninth tap adds nothing.
    for (int card = 0; card < 9; ++card)
        test.tap(findAll<SkillLogo>(test.find<TestSkillEditor>())[card]->getWorldPosition());
    EXPECT_EQ(GameRoot::getInstance()->getTestSkillData()->getSkills().size(), 8u);
    test.goBack();

    // This Player has no setting that opens the endless mode, so the button has to do it before
    // the page is opened below.
    test.tapOn("Open all modes");
    test.wait(0.5f);
    test.openPage(HomeLayer::endless);
    test.choose("开始");
    EXPECT_TRUE(game().isEndlessMode());
    EXPECT_TRUE(current::player()->getBagSkillTypes().empty()); // play takes nothing of the selection
}

} // namespace
