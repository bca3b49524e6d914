/*
 * Drives the widgets as a player would, with presses, drags and waits on a UiStage, and then
 * checks scales, positions, texts and sounds. The fixture sets the language and provides pictures
 * and sound files before each test. Callbacks append words to one shared string, so a single
 * comparison shows which of them ran, how often and in what order. Movements and delayed calls
 * need time to pass, which is why many checks come after a wait or a few frames.
 */
#include "Classes/Base/BaseScrollLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Base/Widget/BaseInputNode.h"
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Base/Widget/QzCheckBox.h"
#include "Classes/Base/Widget/QzCheckBoxGroup.h"
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Component/Rocker.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Service/EffectType.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "engine/app/Host.h"
#include "engine/app/Loop.h"
#include "engine/widget/ScrollView.h"
#include "tests/support/UiStage.h"
#include <gtest/gtest.h>

namespace {

constexpr Vec2 here = {600, 1000};
constexpr const char* clickSound = "确认按钮.mp3";
constexpr const char* coinSound = "金币收集.mp3";

// The language belongs to a shared service and outlives a test. The fixture sets it to Chinese
// each time, so a test may change it without putting it back.
void speak(LanguageType language) { LanguageService::getInstance()->setCurrentLanguageType(language); }

class Widgets : public testing::Test {
protected:
    Widgets()
    {
        speak(LanguageType::chinese);
        // The two pictures differ in size so that the width of a widget, 200 or 100, tells which
        // of them it shows.
        test.addPicture("on.png", {200, 200});
        test.addPicture("off.png", {100, 100});
        test.writeFile(clickSound, "");
        test.writeFile(coinSound, "");
    }

    // Puts the button into a menu of its own at the common point, where test.tap(here) will hit
    // it.
    template <class T>
    T* addButton(T* button)
    {
        return test.scene()->add(make<Menu>())->add(button, {.at = here});
    }
    BaseSprite* addCard(Vec2 point = here) { return test.scene()->add(BaseSprite::create("on.png"), {.at = point}); }
    // Makes a callback that appends its word to heard. It keeps just the pointer to the word, so
    // pass it literals.
    auto note(const char* word)
    {
        return [this, word] { heard += word; };
    }

    // The setting is stored before the rocker is created, so that the new rocker finds it. Each
    // move overwrites steering with the heading in radians as x and the strength as y.
    Rocker* addRocker(bool fixed)
    {
        LocalDataSer::getInstance()->setValue(LocalDataType::fixedJoystick, fixed);
        const auto onMove = [this](float heading, float strength) { steering = {heading, strength}; };
        return test.scene()->add(Rocker::create("on.png", "off.png", note("begin "), onMove, note("end ")),
                                 {.at = {621, 300}});
    }

    std::string heard;
    Vec2 steering;
    // Declared last and therefore destroyed first: callbacks of widgets that are still in the
    // scene write to the members above, which must outlive them.
    UiStage test;
};

TEST_F(Widgets, FontsFollowTheLanguage)
{
    // Two rows break the pattern: Vietnamese shares the Chinese fonts, and Korean takes its
    // numbers from the Chinese title font.
    const struct {
        LanguageType language;
        const char* title;
        const char* text;
        const char* number;
    } cases[] = {
        {LanguageType::vietnamese, "font_cn_title.ttf", "font_cn_text.ttf", "font_cn_title.ttf"},
        {LanguageType::korean, "font_ko_title.ttf", "font_ko_text.ttf", "font_cn_title.ttf"},
        {LanguageType::japanese, "font_ja_title.ttf", "font_ja_text.ttf", "font_ja_title.ttf"},
        {LanguageType::turkish, "font_tr_title.ttf", "font_tr_text.ttf", "font_tr_title.ttf"},
    };
    for (const auto& row : cases) {
        speak(row.language);
        EXPECT_EQ(BaseLabel::create("a", 50)->getStyle().font, row.title);
        EXPECT_EQ(EffectLabel::create("a", 50, false, {})->getStyle().font, row.text);
        EXPECT_EQ(QzNumberLabel::create(1, 50, false)->getStyle().font, row.number);
        // This label goes by its text: Korean letters get the Korean font whichever language is
        // set.
        EXPECT_EQ(BaseLabelLan::create("마법사", 50, false)->getStyle().font, "font_ko_title.ttf");
    }
    // A font file that does not exist must not leave the label without a size.
    EXPECT_GT(BaseLabel::create("still shown", 50, Size::ZERO, true, "missing.ttf")->getWidth(), 0);
}

// To save lines, a label gets a wider box and is scaled down by the same factor, so its width on
// the screen stays as asked. Breaks written in the text cannot be saved that way: three short
// lines with 2 allowed stay three and are not shrunk, while a long third line shrinks until it no
// longer wraps.
TEST_F(Widgets, ALabelIsWidenedToItsLinesAsFarAsThatCanHelp)
{
    const struct {
        const char* text;
        float width;
        int allowed;
        int lines;
        bool shrinks;
    } cases[] = {
        {"short", 400, 1, 1, false},
        {"a text that needs a good many lines in so narrow a box", 300, 2, 2, true},
        {"one\ntwo\nthree", 400, 2, 3, false},
        {"one\ntwo\nand a third that is far too long", 400, 2, 3, true},
        {"one\ntwo", 0, 1, 2, false},
        {"one", 400, 0, 1, false},
    };
    for (const auto& row : cases) {
        BaseLabel* label = BaseLabel::create(row.text, 50, Size(row.width, 0));
        label->limitLineNumber(row.allowed);
        EXPECT_EQ(label->getLineCount(), row.lines) << row.text;
        EXPECT_EQ(label->getScale() < 1, row.shrinks) << row.text;
        EXPECT_NEAR(label->getStyle().box.width * label->getScale(), row.width, 0.1f) << row.text;
    }
}

TEST_F(Widgets, MarkupBecomesColouredLetters)
{
    // An effect holds whether a colour was given, the index of its letter and the colour. The
    // index counts UTF-16 units in the text without markup, so the x after the emoji has index 2.
    const struct {
        const char* marked;
        const char* plain;
        std::vector<EffectInfo> effects;
    } cases[] = {
        {"plain", "plain", {}},
        {"(a)(b)", "ab", {{false, 0, ""}, {false, 1, ""}}},
        {"伤害（+5）点", "伤害+5点", {{false, 2, ""}, {false, 3, ""}}},
        {"😀(x#ff0000)", "😀x", {{true, 2, "ff0000"}}},
        {"(()b)", "(b)", {{false, 0, ""}}},
        {"a(#00ff00)b", "ab", {}},
        {"(a)）（b", "(a)）（b", {}},
    };
    for (const auto& row : cases) {
        std::string plain;
        std::vector<EffectInfo> effects;
        dealWithEffectText(row.marked, plain, effects);
        EXPECT_EQ(plain, row.plain);
        EXPECT_EQ(effects, row.effects) << row.marked;
    }

    // The letters are a, line break, b, space and c, so b has index 2 and c index 4. A marked
    // letter without a colour of its own takes the one passed to create.
    const EffectLabel* label = EffectLabel::create("a\n(b) (c#41cc23)", 50, true, {255, 200, 0});
    EXPECT_EQ(label->getLetterColor(0), (Color3B{255, 255, 255}));
    EXPECT_EQ(label->getLetterColor(2), (Color3B{255, 200, 0}));
    EXPECT_EQ(label->getLetterColor(4), (Color3B{0x41, 0xcc, 0x23}));
}

// The function answers the time that the count will really take, which can differ from the time
// asked for. Callers that wait for the end should go by the answer.
TEST_F(Widgets, ANumberCountsToItsTargetInTheTimeThatItAnswers)
{
    // A rise of 100 asked to last one second is over after 50 frames, and the same way down takes
    // 100. An unchanged number, or a time too short to count in, gives 0.
    const struct {
        int from;
        int to;
        float asked;
        float takes;
    } cases[] = {
        {0, 100, 1, 50 * frameInterval},
        {100, 0, 1, 100 * frameInterval},
        {0, 1000, 0.5f, 29 * frameInterval},
        {0, 30, 1, 1},
        {10, 0, 1, 1},
        {7, 7, 1, 0},
        {0, 50, 0.01f, 0},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(std::to_string(row.from) + " to " + std::to_string(row.to));
        QzNumberLabel* label = test.scene()->add(QzNumberLabel::create(row.from, 50, false));
        int stops = 0;
        label->setStopChangeFunc([&] { ++stops; });
        EXPECT_NEAR(label->changeNumberWithDuration(row.to, row.asked), row.takes, 0.001f);
        int frames = 0;
        // The limit of 200 frames lets a count that does not stop fail the test instead of hanging
        // it.
        for (; stops == 0 && frames < 200; ++frames)
            test.frames(1);
        EXPECT_NEAR(frames, row.takes / frameInterval, 1.5);
        // Ten more frames show that the number stays at its target and that the stop function,
        // which also runs for a time of 0, is not called again.
        test.frames(10);
        EXPECT_EQ(label->getText(), std::to_string(row.to));
        EXPECT_EQ(stops, 1);
    }

    QzNumberLabel* late = test.scene()->add(QzNumberLabel::create(0, 50, false));
    // The third argument is a delay in seconds. After 0.9 s nothing has moved, and at 1.1 s the
    // first of the two steps has been made.
    late->changeNumberWithDuration(2, 1, 1);
    test.wait(0.9f);
    EXPECT_EQ(late->getText(), "0");
    test.wait(0.2f);
    EXPECT_EQ(late->getText(), "1");

    // The last argument shows the number in hundredths, so -5 reads -0.05. The prefix goes in
    // front of the sign.
    QzNumberLabel* price = QzNumberLabel::create(-5, 50, false, true);
    price->setPrependString("x");
    price->setAppendString("%");
    EXPECT_EQ(price->getText(), "x-0.05%");
}

TEST_F(Widgets, TheCoinCounterFollowsTheRunUnlessCoinsAreFlying)
{
    PlayerData* mage = GameRoot::getInstance()->getPlayerData();
    mage->addCoin(12);
    PlayerCoinUI* counter = test.scene()->add(PlayerCoinUI::create());
    EXPECT_EQ(counter->getCoin(), 12);

    // With the automatic update off, the counter stays at 12 while the run already holds 20. Each
    // collected coin then adds one, which makes 15, and switching the update on again brings the
    // counter to 20.
    counter->setAutoUpdateCoin(false);
    mage->addCoin(8);
    counter->startCollectCoin();
    for (int i = 0; i < 3; ++i)
        counter->collectCoin();
    test.frames(2);
    EXPECT_TRUE(findLabel(counter, "15"));
    // Three coins collected at once make two sounds.
    EXPECT_EQ(test.countSounds(coinSound), 2);

    counter->setAutoUpdateCoin(true);
    test.frames(1);
    EXPECT_TRUE(findLabel(counter, "20"));
}

// Each click stores how many click sounds had been played when the function ran. The first entry
// is 0, so the sound follows the function; the second is 1, left over from the first click,
// because the button was silent by then.
TEST_F(Widgets, AButtonShrinksUnderTheFingerAndClicksAfterItsFunction)
{
    std::vector<int> soundsAtClick;
    QzScaleButton* button =
        addButton(QzScaleButton::create("on.png", [&] { soundsAtClick.push_back(test.countSounds(clickSound)); }));
    button->setInitScale(2);
    test.press(here);
    test.wait(0.15f);
    // The button shrinks to nine tenths of its own base scale, here 2 * 0.9, and not to a fixed
    // size.
    EXPECT_FLOAT_EQ(button->getScale(), 1.8f);
    test.lift();
    test.wait(0.15f);
    EXPECT_FLOAT_EQ(button->getScale(), 2);

    button->setSoundType(EffectType::none);
    test.tap(here);
    EXPECT_EQ(soundsAtClick, (std::vector{0, 1}));
    EXPECT_EQ(test.countSounds(clickSound), 1);

    button->addAttachSprite("off.png", {1, 1});
    button->setRotation(30);
    // The attached picture turns against the button and so stays upright on the screen.
    EXPECT_EQ(findAll<BaseSprite>(button).at(0)->getRotation(), -30);
}

TEST_F(Widgets, CaptionsFitTheirButton)
{
    const auto caption = [](const char* text) { return QzCommonButton::create(text, nullptr)->getTextLabel(); };
    // The more characters a caption has, the smaller its letters: 65 for two, down to 45 for
    // eight.
    for (const auto& [text, size] :
         {std::pair{"确定", 65}, {"一二三", 60}, {"一二三四五", 50}, {"一二三四五六七八", 45}})
        EXPECT_FLOAT_EQ(caption(text)->getStyle().size, size) << text;
    // Ten characters are still too long at their size and are squeezed to a length of 330.
    EXPECT_NEAR(caption("一二三四五六七八九十")->getLength(), 330, 0.1f);
    EXPECT_EQ(QzVideoButton::create("一二三四", nullptr)->getTextLabel()->getStyle().size, 55);
    EXPECT_EQ(QzVideoButton::create("一二三四五", nullptr)->getTextLabel()->getAnchor().y, 0);
    speak(LanguageType::english);
    // English captions get 0.85 of the size: 65 * 0.85 = 55.25.
    EXPECT_FLOAT_EQ(caption("OK")->getStyle().size, 55.25f);

    test.addPicture("logo_video.png", {80, 60});
    QzVideoButton* video = QzVideoButton::create("WWWWWW", nullptr);
    // Each round measures the caption set before it and then sets the next: first the six letters,
    // then the single W. The empty caption is set at the end but not measured.
    for (const char* next : {"W", ""}) {
        const BaseLabel* label = video->getTextLabel();
        const float left = findAll<BaseSprite>(video).at(0)->getX() - 50;
        EXPECT_GE(left, 25) << "mark and caption share the plate";
        // The left and right ends of mark and caption add up to 385, so their common middle stays
        // at 192.5 however long the caption is.
        EXPECT_NEAR(left + label->getX() + label->getLength() / 2, 385, 0.1f) << "and are centred together";
        video->setLabelString(next);
    }
}

TEST_F(Widgets, ACheckBoxFlipsWithEachPress)
{
    const auto onChange = [this](Object*, bool open) { heard += open ? "on " : "off "; };
    // If a picture is missing, create answers null instead of a box that cannot be drawn.
    EXPECT_FALSE(QzCheckBox::create("missing.png", "off.png", "off.png", onChange));
    // A new box is switched on, so the first tap turns it off and brings up the smaller picture.
    QzCheckBox* box = addButton(QzCheckBox::create("on.png", "off.png", "off.png", onChange));
    test.tap(here);
    EXPECT_EQ(box->getWidth(), 100);
    // From here on a tap can switch the box on but not off: the first of the two taps flips it and
    // the second changes nothing, yet it still clicks, which makes three sounds.
    box->setCanUnSelect(false);
    test.tap(here);
    test.tap(here);
    EXPECT_EQ(box->getWidth(), 200);
    // A change made by code does not call the function, so heard gains no further "off".
    box->setStatus(false);
    EXPECT_EQ(heard, "off on ");
    EXPECT_EQ(test.countSounds(clickSound), 3);
}

TEST_F(Widgets, OneTabIsChosenAtATime)
{
    // This refers to a running counter, so below has the newest value at each check.
    const int& below = test.countTouchesBelow();
    const auto onSelect = [this](int index) { heard += std::to_string(index); };
    const Vec2 second = here + Vec2(400, 0);
    // The first tab is chosen at the start without a call to onSelect.
    TabGroup* tabs = test.scene()->add(
        QzCheckBoxGroup::create({{"on.png", "off.png", here}, {"on.png", "off.png", second}}, onSelect));
    const auto widths = [&] {
        return Vec2(findAll<Button>(tabs)[0]->getWidth(), findAll<Button>(tabs)[1]->getWidth());
    };
    EXPECT_AT(widths(), 200, 100);
    test.tap(second);
    // A tap on the tab that is already chosen reports it again, which gives the second 1 in "110".
    test.tap(second);
    EXPECT_AT(widths(), 100, 200);
    EXPECT_EQ(below, 0);
    // The old group has to go first, as the next one is placed at the same points and would share
    // its taps.
    tabs->removeSelf();

    tabs = test.scene()->add(QzScale9CheckBoxGroup::create({{"on.png", "off.png", here}, {"on.png", "off.png", second}},
                                                           onSelect, {300, 100}));
    // With false as second argument the choice is not reported, so the next digit heard is the 0
    // from the tap.
    tabs->setSelected(1, false);
    // 140 lies beyond the half width of the picture, 100, but within that of the stretched tab,
    // 150. Unlike the first group, this one lets the touch through to what lies below.
    test.tap(here + Vec2(140, 0));
    EXPECT_EQ(heard, "110");
    EXPECT_EQ(below, 1);
}

TEST_F(Widgets, ATextFieldCutsWholeCharactersAndKeepsNumbersInRange)
{
    BaseTextField* name = test.scene()->add(BaseTextField::create("a", {400, 100}, ""), {.at = here});
    // The length counts bytes in UTF-8: a takes 1 and 甜 takes 3, which makes 4. 品 would make 7, so
    // it is left out whole and not cut in the middle.
    name->setMaxLength(6);
    // The tap is close to a corner, which shows that the whole box of 400 by 100 opens the
    // keyboard.
    test.tap(here + Vec2(-190, -40));
    test.type("甜品法师");
    EXPECT_EQ(name->getText(), "a甜");

    BaseTextField* field = test.scene()->add(BaseTextField::create("9", {400, 100}, ""));
    field->enableNumber(1, 50);
    field->setOnTextChangedFunc([&] { heard += '<' + field->getText() + '>'; });
    field->showKeyBoard();
    // 57 would go beyond 50 and 甜 is no digit. In both cases the field keeps the 5, but the
    // function is called all the same.
    for (const char* key : {"\b", "5", "7", "甜", "\b", "9", "\b", "\n"})
        test.type(key);
    EXPECT_EQ(heard, "<><5><5><5><><>");
    EXPECT_EQ(field->getNumber(), 9);
}

// A short touch is a tap, a long one a long press, and one in between is neither if there is an
// end function. Without one, the touch of 0.4 s still counts as a tap. The end function comes
// first whatever the outcome. Moving 40 leaves a tap intact, and moving 60 spoils it.
TEST_F(Widgets, ATouchOnASpriteIsATapALongPressOrNeither)
{
    const struct {
        float seconds;
        float way;
        bool draggable;
        bool withEnd;
        const char* heard;
    } cases[] = {
        {0.2f, 0, false, true, "end tap "},  {0.4f, 0, false, true, "end "},   {0.4f, 0, false, false, "tap "},
        {0.6f, 0, false, true, "end long "}, {0.1f, 150, false, true, "end "}, {0.1f, 40, true, true, "end tap "},
        {0.1f, 60, true, true, "end "},
    };
    for (const auto& row : cases) { // the cards stay, so that one which kept the finger would refuse the later ones
        // The place of the row in the table, taken from its address, gives each card its own
        // height. This works because the loop uses references and not copies.
        const Vec2 place = {600, 150.f + 250 * (&row - cases)};
        BaseSprite* card = addCard(place);
        TouchSpriteNode* node =
            card->createTouchEvent(nullptr, row.withEnd ? note("end ") : TouchSpriteNode::Callback(), row.draggable);
        node->setOnShortTouchFunc(note("tap "));
        node->setOnLongTouchFunc(note("long "));
        test.press(place);
        test.wait(row.seconds);
        test.drag(place + Vec2(row.way, 0));
        test.lift();
        EXPECT_EQ(std::exchange(heard, ""), row.heard) << "case " << &row - cases;
        // A card that may be dragged ends where the finger left it; the others stay where they
        // were.
        EXPECT_NEAR(card->getX(), place.x + row.draggable * row.way, 0.1f);
    }
}

TEST_F(Widgets, ACallThatComesWhileAFingerHoldsACardDropsItAndIsNoTap)
{
    BaseSprite* card = addCard();
    TouchSpriteNode* node = card->createTouchEvent(nullptr, note("dropped "), true);
    node->setOnShortTouchFunc(note("tap "));
    node->setOnLongTouchFunc(note("long "));
    node->showTouchAction();
    // One interruption falls within the time of a tap and the other within that of a long press.
    // Both must give just the end call and bring the card back to full scale.
    for (const float seconds : {0.1f, 0.6f}) {
        test.press(here);
        test.wait(seconds);
        host::toBackground();
        host::toForeground();
        test.wait(0.2f);
        EXPECT_EQ(std::exchange(heard, ""), "dropped ");
        EXPECT_EQ(card->getScale(), 1);
    }
    // The stage never lifted the interrupted fingers, and yet a new tap is served as usual.
    test.tap(here);
    EXPECT_EQ(heard, "dropped tap ");
}

TEST_F(Widgets, TouchSpritesServeOneFingerAndNeverKeepIt)
{
    const Vec2 there = {200, 200};
    BaseSprite* other = addCard(there);
    other->add(TouchSpriteNode::create(other, note("tap ")));
    // Taps the other card with a second finger while the first may still be down, and tells
    // whether it answered. Emptying heard prepares the next question.
    const auto otherAnswers = [&] {
        test.press(there, 1);
        test.lift(1);
        return !std::exchange(heard, "").empty();
    };

    // The strong reference keeps the card alive after removeSelf, because its scale is read and it
    // is added to the scene again.
    const Strong<BaseSprite> card = addCard();
    card->createTouchEvent(nullptr, nullptr, false)->showTouchAction();
    test.press(here);
    test.wait(0.15f);
    EXPECT_FLOAT_EQ(card->getScale(), 0.9f);
    // While one card holds a finger, no other card takes a second. Taking the holder out of the
    // scene has to free this place at once, even though the first finger is still down.
    EXPECT_FALSE(otherAnswers());
    card->removeSelf();
    EXPECT_TRUE(otherAnswers());
    EXPECT_EQ(card->getScale(), 1);
    test.lift();

    test.scene()->add(card.get());
    test.press(here);
    // Hiding the card during a touch must also free the place for the others.
    card->setVisible(false);
    test.frames(1);
    test.lift();
    EXPECT_TRUE(otherAnswers());
}

TEST_F(Widgets, ACardHearsOnlyTouchesInItsRectangleAndReturnsToItsRestScale)
{
    BaseSprite* card = addCard();
    // Here the node is not a child of the card but stands in the scene by itself, and takes its
    // touches on behalf of the card.
    auto* node = test.scene()->add(TouchSpriteNode::create(card, nullptr, nullptr));
    node->setOnShortTouchFunc(note("tap "));
    // The card reaches from y 900 to 1100 and the rectangle begins at 1000, so the tap at 950 is
    // refused and the one at 1050 is heard.
    node->setTouchRect({0, here.y, 1242, 500}); // the lower half has scrolled out of a list
    node->showTouchAction();
    node->setRestScale(1);
    // The card is enlarged when the touch begins. The rest scale decides what it returns to, so it
    // ends at 1 and not at 1.35.
    card->setScale(1.35f);
    test.frames(1);
    test.tap(here - Vec2(0, 50));
    EXPECT_EQ(heard, "");
    test.tap(here + Vec2(0, 50));
    test.wait(1);
    EXPECT_EQ(heard, "tap ");
    EXPECT_FLOAT_EQ(card->getScale(), 1);
}

TEST_F(Widgets, ATouchNodeSurvivesItsSprite)
{
    BaseSprite* card = addCard();
    // The end function takes the card out of the scene before the tap function reads its width.
    // The sprite must therefore live until both calls are done.
    auto* node = test.scene()->add(TouchSpriteNode::create(card, nullptr, [](BaseSprite* it) { it->removeSelf(); }));
    node->setOnShortTouchFunc([this](BaseSprite* it) { heard += std::to_string(int(it->getWidth())); });
    test.scene()->add(PressSpriteNode::create(card, note("pressed ")));
    test.frames(1);
    node->setEnableMove(false);
    test.press(here);
    // 49 is still near enough for a tap, and with moving switched off the card does not follow.
    test.drag(here + Vec2(49, 0));
    test.lift();
    test.frames(1);
    // By now the card is gone, and this tap must not call either of the two nodes.
    test.tap(here);
    EXPECT_EQ(heard, "pressed 200");
}

TEST_F(Widgets, TheFollowingJoystickJumpsUnderTheFingerAndBack)
{
    const int& below = test.countTouchesBelow();
    Rocker* rocker = addRocker(false);
    rocker->setVisible(false);
    const Node* knob = findAll<BaseSprite>(rocker).back();
    // The joystick that follows the finger can be hidden; the fixed one in the next test stays
    // visible after the same call.
    EXPECT_FALSE(knob->isVisible());

    test.press({100, 2000});
    EXPECT_AT(rocker->getPosition(), 100, 2000);
    test.drag({100, 2025});
    // 25 out of a reach of 50 gives a strength of one half, and straight up is a quarter turn.
    EXPECT_AT(steering, pi / 2, 0.5f);
    test.drag({400, 1600});
    // The finger is 300 to the right and 400 below, a distance of 500. The knob keeps this
    // direction but stops at its reach of 50, at (30, -40), and the strength stops at 1.
    EXPECT_AT(knob->getPosition(), 30, -40);
    EXPECT_EQ(steering.y, 1);
    test.lift();
    EXPECT_AT(knob->getWorldPosition(), 621, 300);
    EXPECT_EQ(heard, "begin end ");
    // The touch also reaches what lies below, so the joystick does not swallow it.
    EXPECT_EQ(below, 1);
}

TEST_F(Widgets, TheFixedJoystickStaysAndTakesOnlyTouchesNearIt)
{
    Rocker* rocker = addRocker(true);
    rocker->setVisible(false);
    EXPECT_TRUE(findAll<BaseSprite>(rocker).back()->isVisible());
    // The joystick stands at y 300, so this tap is 621 away and just out of range, while the press
    // at 920.9 is just inside.
    test.tap({621, 921});
    EXPECT_EQ(heard, "");
    test.press({621, 920.9f});
    test.drag({596, 300});
    EXPECT_AT(steering, pi, 0.5f);
    EXPECT_AT(rocker->getPosition(), 621, 300);
}

TEST_F(Widgets, ADisabledJoystickStopsInItsPlace)
{
    Rocker* rocker = addRocker(false);
    rocker->setEnabled(false, false); // before any touch
    EXPECT_AT(rocker->getPosition(), 621, 300);
    // A disabled joystick ignores touches, so this tap adds nothing to heard.
    test.tap(here);
    rocker->setEnabled(true, false);

    test.press(here);
    rocker->setEnabled(false, true);
    // Disabling during a touch ends it and calls the end function. The second call finds no touch
    // to end and must not report it again.
    rocker->setEnabled(false, true);
    test.drag({0, 10});
    rocker->setEnabled(true, false); // the touch that was cut off stays so
    test.drag({0, 0});
    test.lift();
    EXPECT_EQ(heard, "begin end ");
    EXPECT_AT(steering, 0, 0);
    EXPECT_AT(rocker->getPosition(), 621, 300);
}

TEST_F(Widgets, AListLaysOutItsSegmentsUnderTheirTitles)
{
    std::vector<Node*> items;
    // Records the items in the order in which the list asks for them, so items[i] is entry i.
    const auto makeItem = [&] { return items.emplace_back(make<Node>()); };
    const QzScrollView::ScrollArrangeInfo grid = {2, 100, 50, 60, 300, 200};
    // Two items belong to Fire and three to Ice. In two columns Fire fills one row and Ice takes
    // two, so items 2 and 4 both start at the left. Each title is centred between the columns at
    // 100 and 400, which gives 250.
    auto* list = test.scene()->add(make<QzScrollView>(Vec2(0, 1000), Size(600, 400), 5, grid, makeItem,
                                                      QzScrollView::SegmentInfo{{2, 3}, {"Fire", "Ice"}, {}}));
    EXPECT_AT(findLabel(list, "Fire")->getWorldPosition(), 250, 1350);
    EXPECT_AT(items[1]->getWorldPosition(), 400, 1210);
    EXPECT_AT(findLabel(list, "Ice")->getWorldPosition(), 250, 1070);
    EXPECT_AT(items[2]->getWorldPosition(), 100, 930);
    EXPECT_AT(items[4]->getWorldPosition(), 100, 730);

    test.press({300, 1010});
    // The finger moves by 990 but the list by just 330: it stops when the last row is 60 above the
    // lower edge, at 1060.
    test.drag({300, 2000});
    EXPECT_AT(items[4]->getWorldPosition(), 100, 1060);

    // The list above keeps its nodes; clearing just lets the indices start again for the next one.
    items.clear();
    auto* brief = make<QzScrollView>(Vec2(), Size(600, 1000), 3, grid, makeItem);
    // Three items fit into a window of 1000, so there is nothing to scroll.
    EXPECT_EQ(brief->getScrollView()->getOffset(), 0);
    EXPECT_AT(items[2]->getWorldPosition(), 100, 750);
}

TEST_F(Widgets, ALongTextOpensAtItsBeginningAndAShortOneSitsAtTheBottom)
{
    const Rect window = {100, 1000, 400, 200};
    const Label* text = BaseScrollLabel::create(window, "1\n2\n3\n4\n5\n6", 50, {.margin = 20})->getTextLabel();
    // The upper edge is at 1200, and the margin of 20 puts the first line at 1180.
    EXPECT_AT(text->getWorldPosition(), 100, 1180);
    text = BaseScrollLabel::create(window, "1", 50, {.margin = 20})->getTextLabel();
    // The short text rests on the lower margin at 1020, so its top lies one text height above
    // that.
    EXPECT_AT(text->getWorldPosition(), 100, 1020 + text->getHeight());
}

} // namespace
