// Draws the common screens with the shipped pictures and fonts. To look at them, name a folder:
//   GALLERY_FOLDER=shots build/test/game_tests --gtest_filter='Gallery*'
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseScrollLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Base/InputTextBoard.h"
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Base/Widget/QzCheckBox.h"
#include "Classes/Base/Widget/QzCheckBoxGroup.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/RewardDiamondForInterstitialAD.h"
#include "Classes/Game/Component/ButtonWipeLight.h"
#include "Classes/Game/Component/ClippingGuideLayer.h"
#include "Classes/Game/Component/CollectObjectAction.h"
#include "Classes/Game/Component/LightSpotRisingEffect.h"
#include "Classes/Game/Component/RingEffects.h"
#include "Classes/Game/Component/Rocker.h"
#include "Classes/Game/Component/SparkEffect.h"
#include "Classes/Service/LanguageService.h"
#include "engine/picture/Picture.h"
#include "tests/support/Folders.h"
#include "tests/support/Screen.h"
#include "tests/support/UiStage.h"
#include <algorithm>
#include <cstdlib>
#include <gtest/gtest.h>

namespace {

// The fill of a board. Tests compare pixels with it exactly, so they must pick points where
// nothing else is drawn.
constexpr Color3B panelColor = {40, 37, 65};

// Ranges from 0 to 765; a grey of 200 in each channel gives 600.
int brightness(Color3B color) { return color.r + color.g + color.b; }

// The width of a label as its parent sees it. A label shrunk to fit still reports its full width,
// so the scale has to be counted in.
float widthOf(const Label* label) { return label->getWidth() * label->getScale(); }

// Each test gets a fresh screen with an empty page, adds widgets to it, lets shoot draw a frame
// and then reads single pixels of the result.
class Gallery : public testing::Test {
protected:
    Gallery()
    {
        // Has to come before the atlases are loaded, which need the folder with the pictures.
        findShippedAssets();
        for (const char* atlas : {"init", "init_light", "common", "common_big", "common_light", "home", "home_light",
                                  "game_ui_1", "game_common"})
            pictures::loadAtlas(atlas);
        // The language is set before any widget is made. Tests that switch it later also make
        // their widgets after the switch.
        speak(LanguageType::chinese);
        page = make<BaseLayer>()->runEnter();
        page->addHatBackground();
    }

    static void speak(LanguageType language) { LanguageService::getInstance()->setCurrentLanguageType(language); }

    // Drawing is slow without a graphics card, so time passes with the scene hidden.
    void skip(float seconds)
    {
        test.scene()->setVisible(false);
        test.wait(seconds);
        test.scene()->setVisible(true);
    }

    // Lets time pass and then draws one visible frame, which is the picture that later pixel
    // checks look at. After skip alone they would see an older one.
    void shoot(const std::string& name, float afterSeconds = 0)
    {
        skip(afterSeconds);
        test.frames(1);
        // Looks through the log for reports of missing pictures, so a test fails on them even when
        // no folder is named and nobody looks at the result.
        EXPECT_EQ(test.log().find("is missing."), std::string::npos) << name << ": " << test.log();
        // With the folder shots, the picture board ends up as shots/board.png.
        if (const char* folder = std::getenv("GALLERY_FOLDER"))
            test.savePicture((std::string(folder) + '/' + name + ".png").c_str());
    }

    void expectCaptionsFit()
    {
        for (const QzCommonButton* button : findAll<QzCommonButton>(test.scene()))
            EXPECT_LT(widthOf(button->getTextLabel()), button->getWidth()) << button->getTextLabel()->getText();
    }

    Screen test{{.assetFolder = folders::assets()}};
    BaseLayer* page;
};

TEST_F(Gallery, Boards)
{
    auto* board = make<BaseBoard>();
    board->initWithTitle("来自开发者的礼物", true);
    board->createBottomStrips();
    board->createContentText("非常感谢收看广告", 280);
    board->createDiamondGroup(50, 50);
    board->createDefaultButton("收下", nullptr, -240, 0.9f);
    board->runEnter();
    shoot("board");
    // The board has to go before the next dialog appears, or both would be in one picture.
    board->runLeave();

    speak(LanguageType::english);
    auto* tips = make<BaseTipsDialog>();
    tips->show("Give up?", "This run will end, and you keep the diamonds that you have earned so far.", "Give up",
               "Keep going", nullptr, nullptr);
    shoot("tips");
    EXPECT_EQ(test.pixelAt({130, 1100}), panelColor);
    const Color3B left = test.pixelAt({401, 940});
    const Color3B right = test.pixelAt({841, 940});
    // The button to give up, on the left, must be reddish and the one to go on, on the right,
    // greenish. Comparing channels instead of exact colours leaves room for shading in the
    // picture.
    EXPECT_TRUE(left.r > left.g && right.g > right.r);
    tips->runLeave();

    GlobalHelper::showLoadingAnimation();
    shoot("loading", 1.6f);
}

TEST_F(Gallery, LongTranslations)
{
    for (const auto& [language, name] : {std::pair{LanguageType::french, "french"},
                                         {LanguageType::russian, "russian"},
                                         {LanguageType::japanese, "japanese"}}) {
        // Captions are looked up when the widgets are made, so the switch comes first.
        speak(language);
        auto* thanks = make<RewardDiamondForInterstitialAD>();
        thanks->show({});
        Menu* menu = thanks->getChildCreator().checkCreateMenu();
        // The exchange hands out the old value and moves on by 400, which puts the buttons at 220,
        // 620 and 1020.
        for (float x = 220; const char* caption : {"复活", "刷新", "双倍"})
            menu->add(QzVideoButton::create(LanguageService::getText(caption), nullptr),
                      {.at = {std::exchange(x, x + 400), 300}});
        shoot(name);
        for (const Label* line : findAll<Label>(thanks))
            if (line->getParent() == thanks) {
                const bool isTitle = line->getY() > thanks->getBoardRect().maxY();
                // A line above the upper edge of the board is the title, which has less room than
                // the text inside.
                EXPECT_LE(widthOf(line), isTitle ? 550.f : 930.5f) << line->getText();
            }
        expectCaptionsFit();
        // Leaves before the next language, so that the searches above find labels of one language
        // at a time.
        thanks->runLeave();
    }
}

TEST_F(Gallery, InputBoard)
{
    tryMake<InputTextBoard>(20, "输入昵称", "最多二十个字")->runEnter();
    shoot("input_empty");
    // The field takes typed text only after a tap has selected it.
    test.tap({621, 1284});
    test.type("Merlin 法师 마법사");
    shoot("input_typed");
    // The first text has 13 characters and this one 12, which is more than the 20 allowed.
    test.type("甜品法师甜品法师甜品法师");
    shoot("input_full");
    // Samples 21 points from 110 to 210, just left of the text. A full line that spilled over the
    // edge of its box would colour some of them.
    for (float x = 110; x < 215; x += 5)
        EXPECT_EQ(test.pixelAt({x, 1284}), panelColor) << "the text stays in its box";
}

TEST_F(Gallery, ButtonsAndTabs)
{
    page->createTitle("设置");
    page->createTitle("一个很长很长很长的标题", {621, 1720});
    const char* on = "ui_common_selector_button_on.png";
    const char* off = "ui_common_selector_button_off.png";
    page->add(
        QzCheckBoxGroup::create({{on, off, {300, 1420}, "今日"}, {on, off, {620, 1420}, "Бесконечный"}}, nullptr));
    page->add(QzScale9CheckBoxGroup::create({{on, off, {330, 1270}, "皮肤"}, {on, off, {870, 1270}, "魔法书"}}, nullptr,
                                            {500, 120}));
    Menu* menu = page->getChildCreator().checkCreateMenu();
    for (const float x : {250, 800})
        menu->add(QzCheckBox::create("ui_common_button_green.png", "ui_common_button_red.png", "", nullptr),
                  {.at = {x, 1110}, .scale = 0.7f})
            ->createAppendText("音效");
    // Three to a row: type 4 lands in column 1 of the second row, at (620, 740). The video button
    // added next takes the place left free at (1020, 740).
    for (int type = 0; type < 5; ++type)
        menu->add(QzCommonButton::create("确定", nullptr, QzCommonButton::ButtonType(type)),
                  {.at = {220.f + type % 3 * 400, 930.f - type / 3 * 190}});
    menu->add(QzVideoButton::create("复活", nullptr), {.at = {1020, 740}});
    menu->add(QzVideoButton::create("免费刷新一次", nullptr, {380, 170}, QzCommonButton::GREEN), {.at = {220, 550}});
    menu->add(QzCommonButton::create("Восстановить покупки", nullptr), {.at = {620, 550}});
    menu->add(QzScaleButton::create("home_selector_setting.png", nullptr), {.at = {1020, 550}})->createBubble();
    // Brackets mark the coloured parts: plain ones take the default colour, and one with a code
    // after the # brings its own.
    page->add(EffectLabel::create("火球造成(120%)伤害，并使敌人(燃烧#ff6040)。Burns for (3 s).", 50, true,
                                  {255, 220, 60}, {900, 0}),
              {.at = {621, 300}});
    // Picks the second tab and switches the second check box, so the picture shows both states of
    // each side by side.
    test.tap({870, 1270});
    test.tap({800, 1110});
    shoot("buttons");
    expectCaptionsFit();
}

TEST_F(Gallery, Lists)
{
    page->add(CommonBackground::create());
    // The list calls this for each of its nine items; the segments of four and five below add up
    // to the same nine.
    const auto makeItem = [] { return BaseSprite::create("com_diamond_group.png"); };
    page->add(make<QzScrollView>(Vec2(100, 800), Size(1042, 1200), 9,
                                 QzScrollView::ScrollArrangeInfo{3, 190, 80, 150, 330, 300}, makeItem,
                                 QzScrollView::SegmentInfo{{4, 5}, {"火", "冰"}, {{255, 120, 60}, {120, 200, 255}}}));
    page->add(BaseScrollLabel::create({100, 300, 1042, 300},
                                      "A mage runs through rooms of dessert enemies, fires when standing still, and "
                                      "gains skills, runes and artifacts on the way to the top of the building, where "
                                      "the queen of all sweets is waiting.",
                                      55, {20, 10, true, 700, 1042}));
    shoot("lists");

    // What lies below the list's lower edge is cut off.
    std::vector<Vec2> inside, outside;
    // Sorts the items by whether their middle lies above 800, the lower edge of the list. Those
    // below exist as nodes but must not be visible.
    for (const Sprite* item : findAll<Sprite>(page))
        if (const Vec2 middle = item->getWorldPosition(); item->getFrame() == pictures::get("com_diamond_group.png"))
            (middle.y > 800 ? inside : outside).push_back(middle);
    ASSERT_EQ(inside.size() + outside.size(), 9u);
    // Without items on both sides the checks below would pass without testing anything.
    ASSERT_FALSE(inside.empty() || outside.empty());
    // The threshold is a little under half of the full 765, between the bright diamonds and the
    // dark page.
    const auto isLit = [this](Vec2 point) { return brightness(test.pixelAt(point)) > 350; };
    EXPECT_TRUE(std::ranges::all_of(inside, isLit));
    EXPECT_TRUE(std::ranges::none_of(outside, isLit));
}

TEST_F(Gallery, JoystickAndCoins)
{
    page->add(Rocker::create("rocker_bg.png", "rocker_ball.png", nullptr, nullptr, nullptr), {.at = {621, 300}})
        ->add(BaseSprite::create("rocker_toward.png"), {.rotation = 45});
    PlayerCoinUI* counter = page->addPlayerCoinUI();
    counter->setZ(BaseLayer::enteredZ + 1);
    // Otherwise the counter could follow the player's real coins. Now it counts just the calls of
    // collectCoin.
    counter->setAutoUpdateCoin(false);
    // Fourteen icons scatter from the first point and fly to the counter, and each adds one on
    // arrival. The three pictures show them apart, partly home and fully counted.
    CollectObjectAction(
        {500, 1100}, counter->getCoinPoint(), 14,
        [this] { return page->add(BaseSprite::create("com_diamond_icon.png")); },
        [counter] { counter->collectCoin(); });
    shoot("coins_scatter", 0.3f);
    skip(0.55f);
    test.press({400, 450});
    // The finger is not lifted, so the stick stays pushed to the upper right in the pictures that
    // follow.
    test.drag({600, 650});
    shoot("coins_home");
    shoot("coins_counted", 1.5f);
    EXPECT_EQ(counter->getCoin(), 14);
}

TEST_F(Gallery, GuideMask)
{
    // Three channels of 200 make 600, which is the brightness expected wherever the mask leaves
    // the page clear.
    page->addBackgroundWithColor({200, 200, 200, 255});
    page->getChildCreator().createTextButton("开始", nullptr, {621, 1400});
    ClippingGuideLayer* guide = ClippingGuideLayer::create({100, 300, 1042, 1600});
    guide->addVisibleScale9Sprite("mask_round_square.png", {621, 1400}, {460, 250}, false);
    guide->addVisibleSprite("circle.png", {400, 800}, 2, false);
    guide->addVisibleRect({700, 700, 200, 200});
    guide->runEnter();
    shoot("guide");

    // The holes are drawn where they let touches through, although the mask does not begin at the origin.
    for (const Vec2 clear : {Vec2(400, 800), Vec2(710, 710), Vec2(410, 1400), Vec2(50, 800)})
        EXPECT_EQ(brightness(test.pixelAt(clear)), 600);
    // If the square hole were shifted by the mask's origin of (100, 300), it would begin at (800,
    // 1000) and reach the second of these points. The last lies just inside the mask's own corner.
    for (const Vec2 dark : {Vec2(290, 690), Vec2(920, 1000), Vec2(110, 310)})
        EXPECT_LT(brightness(test.pixelAt(dark)), 150);
}

TEST_F(Gallery, Effects)
{
    page->getChildCreator().createTextButton("购买", nullptr, {350, 1800});
    page->add(make<ButtonWipeLight>(Vec2(350, 1800), "ui_common_button_yellow.png", Size(380, 170)), {.z = 101});
    LightSpotRisingEffect::create()->show({700, 1600, 400, 200}, 0, 0.05f, page);
    // The light spots need a head start, since the effects below are over much sooner and all have
    // to be in one picture.
    skip(0.4f);

    SparkEffect::create()->show(page->getChildCreator().createChildSprite("com_diamond_group.png", {350, 1300}));
    page->add(make<CircleToRing>(), {.at = {900, 1300}, .scale = 3})->runDisappearAction();
    page->add(make<EfficientCircleToRing>(Color3B{255, 140, 60}, 200), {.at = {350, 700}});
    RingNode* ring = page->add(RingNode::create(100, 20), {.at = {900, 700}});
    ring->setColor({0, 200, 255});
    // The radius reaches 200 after 0.1 seconds, so the ring stands still when the picture is taken
    // at 0.17.
    ring->runRadiusAction(0.1f, 100, 200, false);
    shoot("effects", 0.17f);
    // This point is 190 from the centre and lies within the 20 wide band that ends at 200. The
    // next one, at 160, is in the hole.
    EXPECT_EQ(test.pixelAt({900, 890}), (Color3B{0, 200, 255}));
    EXPECT_NE(test.pixelAt({900, 860}), (Color3B{0, 200, 255}));
}

} // namespace
