/*
 * Checks how buttons, menus, scroll views and text inputs react to simulated fingers and typing.
 * The stage turns screen points into touches, and the widgets answer through callbacks that the
 * tests collect in a string or a counter. Several steps share one scene, so the order of touches
 * matters.
 */
#include "engine/app/Host.h"
#include "engine/node/Layer.h"
#include "engine/test/SilentMachine.h"
#include "engine/test/TestStage.h"
#include "engine/widget/Button.h"
#include "engine/widget/ScrollView.h"
#include "engine/widget/TextInput.h"
#include <gtest/gtest.h>

namespace {

// Writes each callback into a string owned by the test, after the base class has done its part.
// The click handler may remove the button from the scene, so the button has to outlive that call
// for the word to be added.
class TellingButton : public Button {
public:
    explicit TellingButton(std::string& story) : Button(make<ColorLayer>(Color4B{}, Size(100, 100))), m_story(story) {}
    void onPress() override { Button::onPress(), m_story += "press "; }
    void onRelease() override { Button::onRelease(), m_story += "release "; }
    void onClick() override { Button::onClick(), m_story += "click "; }

private:
    std::string& m_story;
};

class Widgets : public testing::Test {
protected:
    Button* addButton(Node* parent, Vec2 at)
    {
        return parent->add(make<Menu>())->add(make<TellingButton>(story), {.at = at});
    }

    // Declared before the stage, so it is still there while the stage and the buttons referring to
    // it are destroyed.
    std::string story;
    TestStage test;
};

TEST_F(Widgets, AButtonFollowsTheFingerAndClicksOnlyUnderIt)
{
    Button* button = addButton(test.scene(), {200, 200});
    test.press({200, 200});
    test.drag({400, 200});
    test.lift();
    EXPECT_EQ(std::exchange(story, ""), "press release ");

    button->setOnClick([] { stage::scene()->removeChildren(); });
    test.frames(1);
    test.press({200, 200});
    // A second finger on a pressed button adds nothing to the story. The first one leaves, which
    // releases, comes back, which presses again, and lifts on the button, which clicks.
    test.press({210, 200}, 1);
    test.drag({400, 200});
    test.drag({240, 240});
    test.lift();
    EXPECT_EQ(story, "press release press release click ");
}

TEST_F(Widgets, AMenuSwallowsOnlyWhatLandsOnAUsableButton)
{
    int below = 0;
    // The count is also the answer: being above zero, it claims the touch.
    test.scene()->listenToTouches({.began = [&] { return ++below; }});
    Button* button = addButton(test.scene(), {200, 200});
    Node* grey = make<Node>();
    button->setDisabledPicture(grey);
    test.tap({200, 200});
    EXPECT_EQ(below, 0);
    EXPECT_FALSE(grey->isVisible());

    test.tap({300, 200});
    button->setEnabled(false);
    test.tap({200, 200});
    EXPECT_EQ(below, 2);
    EXPECT_TRUE(grey->isVisible());
    EXPECT_FALSE(button->getNormalPicture()->isVisible());
}

TEST_F(Widgets, AListHidesWhatLiesOutsideAndADragCancelsThePress)
{
    auto* list = test.scene()->add(make<ScrollView>(Size(400, 300), Size(400, 1000)), {.at = {0, 100}, .scale = 2});
    addButton(list->getContainer(), {100, 100});
    addButton(list->getContainer(), {100, 400});
    // The second button lies at 100 + 2 * 400 = 900 on the screen, but the view ends at 100 + 2 *
    // 300 = 700, so it must not react.
    test.tap({200, 900});
    EXPECT_EQ(story, "");

    test.press({200, 300});
    // 15 points are still a tap and do not scroll; the 40 points further down are a drag, which at
    // scale 2 moves the content by 20.
    test.drag({200, 285});
    test.lift();
    EXPECT_EQ(std::exchange(story, ""), "press release click ");
    EXPECT_EQ(list->getOffset(), 0);

    test.press({200, 300});
    test.drag({200, 260});
    EXPECT_EQ(list->getOffset(), -20);
    test.frames(1);
    test.lift();
    EXPECT_EQ(story, "press release ");
    test.wait(2);
    EXPECT_LT(list->getOffset(), -50); // it glides on

    list->setOffset(-5000);
    // The lowest offset is the view's height less the content's: 300 - 1000 = -700.
    EXPECT_EQ(list->getOffset(), -700);
    list->setContentSize({400, 100});
    EXPECT_EQ(list->getOffset(), 200); // short content hangs at the top
}

TEST_F(Widgets, AnInputTakesWholeCharactersAndReportsEveryClosing)
{
    auto* input =
        test.scene()->add(make<TextInput>(TextInput::Style{.size = {400, 100}, .longest = 3}), {.at = {300, 300}});
    int closings = 0;
    input->setOnEvent([&](TextInput::Event event) { closings += event == TextInput::Event::closed; });
    test.type("unheard");
    test.tap({300, 300});
    EXPECT_TRUE(test.silent().graphics.keyboardShown);
    // Text still being composed must not end up in the input.
    host::type(host::Typing::composing, "fa");
    // The limit of three counts characters, not bytes, as the result takes five bytes in UTF-8.
    // The backspace removes a whole character, and the line feed closes the input.
    test.type("a法😀师\bb\n");
    EXPECT_EQ(input->getText(), "a法b");

    input->open();
    // A tap elsewhere must close the input even when another listener swallows it.
    test.scene()->add(make<Node>())->listenToTouches({.began = [] { return true; }, .swallow = true});
    test.tap({900, 900});
    input->open();
    input->removeSelf();
    EXPECT_EQ(closings, 3);
    EXPECT_FALSE(test.silent().graphics.keyboardShown);
}

} // namespace
