/*
 * Checks how labels measure, wrap, colour and align text. Sizes and line counts can be asked for
 * straight after a change, while colours and positions are found by drawing a frame and looking
 * for pixels of one exact colour. Boxes are often made as wide as another piece of text, so that
 * the cases hold without knowing the widths of the glyphs.
 */
#include "engine/text/Label.h"
#include "engine/data/Files.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/Folders.h"
#include "tests/support/Screen.h"
#include <gtest/gtest.h>

namespace {

const std::string titleFont = folders::assets() + "fonts/font_cn_title.ttf";

// An empty box sets no limits, so the label is as large as its text.
Label* label(std::string_view text, Size box = {})
{
    return make<Label>(text, TextStyle{.font = titleFont, .box = box});
}

float widthOf(std::string_view text) { return label(text)->getWidth(); }

// The box around all pixels of exactly this colour in the next frame.
Rect inked(Screen& test, Color3B color)
{
    test.frames(1);
    // The first row read is the top one, while y in the scene grows upwards. In a window 300 wide
    // and 200 high, pixel 301 is therefore at x = 1, y = 198. This takes one pixel for each unit,
    // as the options below provide.
    const std::vector<std::uint8_t> rgba = machine().graphics->read(0);
    const int width = int(stage::size().width);
    std::optional<Rect> bounds;
    for (int i = 0; i < int(rgba.size() / 4); ++i)
        if (Color3B{rgba[4 * i], rgba[4 * i + 1], rgba[4 * i + 2]} == color) {
            const Rect pixel(float(i % width), stage::size().height - 1 - float(i / width), 1, 1);
            // The first match starts the box; starting from an empty Rect would stretch it to the
            // origin. Soft edges have other colours and stay out.
            bounds = bounds.value_or(pixel).united(pixel);
        }
    return bounds.value_or(Rect());
}

const TestStage::Options small = {.design = {300, 200}, .window = {300, 200}};
constexpr Color3B white, red = {255, 0, 0}, green = {0, 255, 0}, blue = {0, 0, 255};

TEST(Label, IsMeasuredAtOnceAndWithoutDrawingAGlyph)
{
    TestStage test;
    Label* text = label("甜品");
    const float line = text->getLineHeight();
    // Each of these characters is 50 wide. The spacing of 5 goes between letters only, hence 150 +
    // 2 * 5 = 160 for three.
    EXPECT_EQ(text->getSize(), Size(100, line));
    text->setText("甜品法\n师");
    EXPECT_EQ(text->getSize(), Size(150, 2 * line));
    text->setLetterSpacing(5);
    EXPECT_EQ(text->getWidth(), 160);
    text->setLineHeight(line + 10);
    text->setLineSpacing(7);
    // Both lines grow by 10, and the 7 goes between them once.
    EXPECT_EQ(text->getHeight(), 2 * line + 27);
    text->setBox({120, 0});
    // Three characters need 160, so the first line breaks after two and the newline adds the third
    // line.
    EXPECT_EQ(text->getLineCount(), 3);
    EXPECT_EQ(text->getWidth(), 120);
    text->setBox({500, 400});
    EXPECT_EQ(text->getSize(), Size(500, 400));
    EXPECT_TRUE(test.silent().graphics.textures.empty());
    EXPECT_EQ(test.log(), "");
}

TEST(Label, BreaksLinesWhereItsScriptAllows)
{
    TestStage test;
    const struct {
        const char* text;
        const char* asWideAs;
        int lines;
    } cases[] = {
        {"sugar spell", "sugar spell", 1},
        {"sugar spell", "sugar spel", 2},
        {"on on on on", "on on", 2},     // the blank at the break takes no room
        {"ooo ooo ooo", "ooo oo", 3},    // words stay whole
        {"oooooooo", "ooo", 3},          // unless they cannot
        {"甜品法师甜品", "甜品", 3},     // between characters
        {"甜品法。师甜品", "甜品法", 3}, // no full stop begins a line
        {"甜品。法师", "甜品", 3},
        {"가가 가가가 가가", "가가 가가가", 2},
        {"가가 가가가 가가", "가가 가가", 3}, // Korean words stay whole too
        {"가가 10가가 가", "가가 10", 3},     // also those that begin with a number
        {"カカカーカカ", "カカカ", 3},        // no syllable is torn apart
        {"カカカッカカ", "カカカ", 3},
        {"a +%55", "%55", 3}, // nor a Turkish percentage from its sign
        {"a\n\nb\n", "", 4},
        {"ab", "i", 2},          // a line takes one letter at least
        {"\u3000ooo", "ooo", 2}, // also after a blank that has one to itself
        {"oo oo🍩oo oo", "oo oo🍩", 2},
        {"oo oo🇩🇪oo oo", "oo oo🇩🇪", 3}, // no flag is torn apart
        {"oo\uFFFF", "oo\uFFFF", 1},
        {"", "a", 0},
        {"\xff broken", "a", 0},
    };
    // The box is exactly as wide as the sample, so a text that fits to the last pixel must not
    // break. Eight "o" in the width of three give 3 + 3 + 2, which is three lines.
    for (const auto& [text, asWideAs, lines] : cases)
        EXPECT_EQ(label(text, {widthOf(asWideAs), 0})->getLineCount(), lines) << text << " in " << asWideAs;
}

TEST(Label, LaterLinesMayHaveAnotherWidthAtEveryLayout)
{
    TestStage test;
    Label* text = label("一二三四五六七八九十", {100, 0});
    // Lines after the first become twice as wide: ten characters fall into 2 + 4 + 4, and the
    // eleventh needs a fourth line. The second count shows that a new text keeps the setting.
    text->setLaterLines(2);
    EXPECT_EQ(text->getLineCount(), 3);
    text->setText("一二三四五六七八九十一");
    EXPECT_EQ(text->getLineCount(), 4);
}

TEST(Label, KernsAndBorrowsWhatItsFontLacks)
{
    TestStage test;
    EXPECT_LT(widthOf("AV"), widthOf("A") + widthOf("V") - 1);
    EXPECT_GT(widthOf("ש"), 10);
    // The title font lacks this letter, so it must come out as wide as in a label of the default
    // style.
    EXPECT_EQ(widthOf("ש"), make<Label>("ש")->getWidth());

    Label* text = label("abc");
    EXPECT_FALSE(text->setStyle({.font = "absent.ttf"}));
    EXPECT_EQ(text->getWidth(), make<Label>("abc")->getWidth());
}

TEST(Label, SurvivesAFontThatIsCutOff)
{
    TestStage test;
    const std::string font = files::readText(titleFont);
    // The cuts leave hardly more than the start, half of the font, and nearly all of it. Whatever
    // can still be read, the text must have a width and survive being drawn.
    for (const std::size_t length : {std::size_t(100), font.size() / 2, font.size() - 100}) {
        const std::string name = std::to_string(length) + ".ttf";
        files::write(files::writableFolder() + name, font.substr(0, length));
        auto* text = test.scene()->add(make<Label>("Sugar 甜品", TextStyle{.font = name}));
        test.frames(1);
        EXPECT_GT(text->getWidth(), 100) << length;
    }
}

TEST(Label, LettersAreCountedInUtf16AndKeepTheirColourThroughWrapping)
{
    Screen test(small);
    Label* text = test.scene()->add(label("😀 H\nHH"), {.at = {150, 100}});
    // The emoji takes units 0 and 1, the blank 2, the first H 3, the newline 4 and the last two H
    // 5 and 6. Half an emoji, a blank, a newline and positions outside the text have nothing to
    // colour.
    for (const int none : {-1, 1, 2, 4, 7})
        EXPECT_FALSE(text->setLetterColor(none, red)) << none;
    EXPECT_TRUE(text->setLetterColor(3, red));
    EXPECT_TRUE(text->setLetterColor(6, green));
    EXPECT_GT(inked(test, red).minY(), 100);
    EXPECT_LT(inked(test, green).maxY(), 100);
    EXPECT_GT(inked(test, green).minX(), 150);

    // The box is too narrow for "HH", so the green H gets a line to itself and moves to the
    // middle.
    text->setBox({40, 0});
    EXPECT_NEAR(inked(test, green).midX(), 150, 2);
    text->setText("HHHH");
    EXPECT_EQ(inked(test, red).size, Size::ZERO);
}

TEST(Label, NoWordIsLeftAloneOnTheLastLineWhileTheOneAboveCanSpareOne)
{
    Screen test(small);
    const struct {
        const char* text;
        const char* asWideAs;
        int letter;
        bool comesDown;
    } cases[] = {
        {"HH H H H", "HH H H", 5, true},
        {"H HH H", "H HH", 2, false}, // the line above would be the shorter one
        {"H H H H H", "H H H", 4, false},
        {"HHHH", "HHH", 2, false}, // a torn word
        {"甜品甜品甜", "甜品甜品", 3, true},
        {"甜品甜品50", "甜品甜品", 3, false}, // a number is no torn word, and would tear one
    };
    for (const auto& [text, asWideAs, letter, comesDown] : cases) {
        Label* lines = test.scene()->add(label(text, {widthOf(asWideAs), 0}), {.at = {150, 100}});
        lines->setLetterColor(letter, red);
        // Two lines stand around y = 100, so a letter below that is on the last one. In the first
        // case "HH H H" would leave a single "H" behind, and letter 5, the word before it, comes
        // down to join it.
        EXPECT_EQ(inked(test, red).midY() < 100, comesDown) << text;
        // Its red letter would otherwise be counted in the next case.
        lines->removeSelf();
    }
}

TEST(Label, ItsColourLeavesOutlineAndShadowAlone)
{
    Screen test(small);
    Label* text = test.scene()->add(label("H"), {.at = {150, 100}});
    text->setColor(red);
    text->setOutline({0, 255, 0}, 4);
    text->setShadow({0, 0, 255}, {20, -30});
    const Rect body = inked(test, red), outline = inked(test, green), shadow = inked(test, blue);
    // The outline adds 4 on each side. The shadow has the shape of the outlined letter and is
    // compared at its right and lower edges, which stick out from under it.
    EXPECT_NEAR(outline.size.width, body.size.width + 8, 2);
    EXPECT_NEAR(outline.midX(), body.midX(), 1);
    EXPECT_NEAR(outline.midY(), body.midY(), 1);
    EXPECT_NEAR(shadow.maxX(), outline.maxX() + 20, 1);
    EXPECT_NEAR(shadow.minY(), outline.minY() - 30, 1);
    EXPECT_EQ(test.countDrawCalls(), 1);
}

TEST(Label, StandsInItsBoxAsItIsAligned)
{
    Screen test(small);
    Label* text = test.scene()->add(label("国"), {.at = {150, 100}});
    const float half = text->getLineHeight() / 2;
    // One value serves both directions: left also means top, and right also means bottom. The
    // character is 50 wide, so its middle is 25 from the side it leans on.
    const std::pair<Align, Vec2> cases[] = {
        {Align::left, {25, 200 - half}}, {Align::center, {150, 100}}, {Align::right, {275, half}}};
    for (const auto& [align, middle] : cases) {
        text->setStyle({.font = titleFont, .box = {300, 200}, .across = align, .down = align});
        EXPECT_LT(inked(test, white).center().distance(middle), 5) << int(align);
    }
}

TEST(Label, GlyphPagesDoNotPileUp)
{
    TestStage test;
    Label* giant = test.scene()->add(label("国"));
    for (int i = 0; i < 20; ++i) { // a page each
        giant->setStyle({.font = titleFont, .size = 700.f + float(i)});
        test.frames(1);
        // Twenty sizes are drawn in turn, so pages of sizes no longer in use have to be given up
        // on the way.
        EXPECT_LE(test.silent().graphics.textures.size(), 12u);
    }
}

} // namespace
