/*
 * Builds small scenes, many from pictures typed as rows of letters, lets frames pass and compares
 * what was drawn with such rows or with single colours. Tests that look at pixels run on a Screen;
 * those that count textures, draw calls or allocations can do with a TestStage. Where a test has a
 * stage, it is made first, before files are written or nodes are built. Files go to the writable
 * folder and are then loaded by name, and the handling of faulty input is judged by what it adds
 * to the log.
 */
#include "engine/data/Files.h"
#include "engine/node/Layer.h"
#include "engine/picture/Effects.h"
#include "engine/picture/Image.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Program.h"
#include "engine/picture/RenderTarget.h"
#include "engine/picture/Shapes.h"
#include "engine/test/SilentMachine.h"
#include "engine/text/Label.h"
#include "tests/support/Folders.h"
#include "tests/support/Screen.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <sys/stat.h>

namespace {

// Pictures are written, and compared, as rows of these letters.
const std::map<char, Color4B> palette = {
    {'.', {0, 0, 0, 0}},  {'r', {255, 0, 0}},     {'g', {0, 255, 0}},      {'b', {0, 0, 255}},
    {'y', {255, 255, 0}}, {'w', {255, 255, 255}}, {'h', {255, 0, 0, 128}},
};
using Rows = std::vector<std::string>;

// Sizes in the tests follow from this: {"rg"} becomes a picture of 20 x 10 pixels. The rectangle
// in atlasList and many positions below are written in pixels for this value and would have to
// change with it.
constexpr int cell = 10; // pixels for each letter
// Design and window agree, so one unit of the scene is one pixel and eight letters fit each way.
const TestStage::Options small = {.design = {80, 80}, .window = {80, 80}};

Image imageOf(const Rows& rows)
{
    // The first row sets the width, so there must be at least one row and the others must be as
    // long as it.
    Image image = {cell * int(rows[0].size()), cell * int(rows.size())};
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            // Ten pixels in a row share a letter: x from 10 to 19 reads column 1. A letter outside
            // the palette makes at() throw.
            const Color4B color = palette.at(rows[y / cell][x / cell]);
            image.rgba.insert(image.rgba.end(), {color.r, color.g, color.b, color.a});
        }
    return image;
}

// Each call makes a texture of its own, even for equal rows. The tests that count draw calls rely
// on this.
SpriteFrame* frameOf(const Rows& rows)
{
    const Image image = imageOf(rows);
    return make<SpriteFrame>(make<Texture>(image.rgba, image.width, image.height));
}

// ASSERT_TRUE needs a function that returns void, and on failure it leaves this helper but not the
// test that called it.
void writePng(const std::string& name, const Rows& rows)
{
    const Image image = imageOf(rows);
    ASSERT_TRUE(savePng(files::writableFolder() + name, image.rgba, image.width, image.height));
}

void writeFile(const std::string& name, std::string_view text) { files::write(files::writableFolder() + name, text); }

// The lower left cells of the next frame. Black is '.', a colour outside the palette '?'.
Rows shown(Screen& test, int columns, int rows)
{
    // The frame has to pass first, so that changes made since the last one are on the screen when
    // the pixels are read.
    test.frames(1);
    Rows result(rows, std::string(columns, '?'));
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x) {
            // Reads the middle of each cell, away from blurred edges: column 1 of the lowest row
            // is read at (15, 5). Since y grows upwards and rows are written from the top, the row
            // index is turned round when the letter is stored.
            const Color3B pixel = test.pixelAt(Vec2(x + 0.5f, y + 0.5f) * cell);
            // 'h' and 'r' differ in alpha alone, which a screen pixel does not tell. The map goes
            // through its letters in order and the last match stays, so full red is reported as
            // 'r'.
            for (const auto& [letter, color] : palette)
                if (pixel == Color3B{color.r, color.g, color.b})
                    result[rows - 1 - y][x] = letter;
        }
    return result;
}

// Blending rounds, so each channel may be off by 2. As a macro it reports a failure at the line of
// the test, and it evaluates the colour expression once.
#define EXPECT_COLOR(actual, red, green, blue)                                                                         \
    {                                                                                                                  \
        const auto color = actual;                                                                                     \
        EXPECT_NEAR(color.r, red, 2);                                                                                  \
        EXPECT_NEAR(color.g, green, 2);                                                                                \
        EXPECT_NEAR(color.b, blue, 2);                                                                                 \
    }

int countLines(const std::string& log) { return int(std::ranges::count(log, '\n')); }

// Numbers are written as strings too, as in entry("count", "3").
std::string entry(const std::string& key, const std::string& text)
{
    return "<key>" + key + "</key><string>" + text + "</string>";
}

std::string plist(const std::string& entries) { return "<plist><dict>" + entries + "</dict></plist>"; }

// One frame, "hat.png": 20 x 10 pixels from (10, 0) of the page, at the top right of a picture of 30 x 20.
std::string atlasList(const std::string& page)
{
    return plist("<key>pages</key><array><string>" + page + "</string></array><key>frames</key><dict>" +
                 "<key>hat.png</key><dict>" + entry("page", "0") + entry("rect", "10 0 20 10") +
                 entry("size", "30 20") + entry("offset", "10 0") + "</dict></dict>");
}

// Takes cells and gives pixels: box({1, 0, 4, 3}) covers 40 x 30 pixels from (10, 0).
ShapeNode* box(Rect inCells)
{
    auto* shape = make<ShapeNode>();
    shape->addRect({inCells.origin * cell, inCells.size * cell}, {});
    return shape;
}

// Puts the lower left corner of a node on that of the scene, so that its letters fall exactly on
// the cells that shown() reads.
constexpr Place inCorner = {.at = {0, 0}, .anchor = {0, 0}};

TEST(Drawing, ATrimmedFrameKeepsItsPlaceAlsoFlippedAndAfterItsAtlasIsDropped)
{
    Screen test(small);
    writePng("set.png", {"brg", "bbb"}); // stands in for set.tex
    writeFile("set.plist", atlasList("set.tex"));
    pictures::loadAtlas("set");
    auto* hat = test.scene()->add(make<Sprite>("hat.png"), inCorner);
    EXPECT_EQ(hat->getSize(), Size(30, 20));
    // The frame takes the "rg" out of the upper row of the page. It sits 10 pixels from the left
    // of its full 30 x 20 picture, which leaves an empty column on the left and an empty row
    // below.
    EXPECT_EQ(shown(test, 3, 2), Rows({".rg", "..."}));

    // Dropping takes the name away, but the sprite keeps its frame and must still draw it.
    // Flipping mirrors the whole 30 x 20 picture, not just the trimmed part, so the empty margin
    // changes sides as well.
    pictures::dropAtlas("set");
    EXPECT_EQ(pictures::find("hat.png"), nullptr);
    hat->setFlipped(true, false);
    EXPECT_EQ(shown(test, 3, 2), Rows({"gr.", "..."}));
    hat->setFlipped(false, true);
    EXPECT_EQ(shown(test, 3, 2), Rows({"...", ".rg"}));
}

TEST(Drawing, APageGoesWithTheLastSpriteThatShowsIt)
{
    TestStage test;
    writePng("set.png", {"brg"});
    writeFile("set.plist", atlasList("set.png"));
    pictures::loadAtlas("set");
    // The second load must not call for a second drop: after one drop and the removal of the
    // sprite, no texture may be left.
    pictures::loadAtlas("set");
    auto* hat = test.scene()->add(make<Sprite>("hat.png"));
    pictures::dropAtlas("set");
    test.frames(1);
    EXPECT_EQ(test.silent().graphics.textures.size(), 1u);
    hat->removeSelf();
    test.frames(1);
    EXPECT_TRUE(test.silent().graphics.textures.empty());
}

TEST(Drawing, ANameShowsAnotherFileOnOtherSearchPaths)
{
    TestStage test;
    writePng("title.png", {"r"});
    mkdir((files::writableFolder() + "fr").c_str(), 0700);
    writePng("fr/title.png", {"gg"});
    // The width tells which file was read: one letter is 10 pixels wide, two are 20. The second
    // sprite uses the same name, so a picture remembered from before the change of paths would
    // show up as 10.
    EXPECT_EQ(make<Sprite>("title.png")->getWidth(), 10);
    files::setSearchPaths({"fr"});
    EXPECT_EQ(make<Sprite>("title.png")->getWidth(), 20);
}

TEST(Drawing, ReadsAnEncipheredTextureAsThePipelineWritesIt)
{
    const std::uint8_t file[] = {83, 84,  69, 88, 2,   0,   0,  0,   1,  0,  0,  0,   1,  0,  0,  0,  9,
                                 6,  207, 81, 85, 237, 171, 70, 128, 76, 31, 74, 125, 11, 18, 39, 131};
    const std::uint32_t key[4] = {1, 2, 3, 0xDEADBEEF};
    // Differs from the right key in its last word alone, and that must be enough for the file to
    // be refused.
    const std::uint32_t wrongKey[4] = {1, 2, 3, 4};
    const std::optional<Image> image = decodeTex(file, key);
    ASSERT_TRUE(image);
    EXPECT_EQ(image->width, 2);
    EXPECT_EQ(image->rgba, std::vector<std::uint8_t>({10, 20, 30, 255, 50, 60, 70, 255}));
    EXPECT_FALSE(decodeTex(file, wrongKey));
    // Tries each shorter beginning of the file, from no bytes at all to all but the last. None may
    // decode, not even partly.
    for (std::size_t length = 0; length < sizeof file; ++length)
        EXPECT_FALSE(decodeTex({file, length}, key)) << length;
}

TEST(Drawing, ABadFileCostsOneLineWithItsNameAndNothingElse)
{
    Screen test(small);
    writePng("good.png", {"rgb", "bgr"});
    // The real bytes of a good picture serve twice: without their last 30 they are a picture that
    // breaks off, and whole they are a font file that holds no font.
    const std::string png = files::readText("good.png");
    writeFile("cut.png", png.substr(0, png.size() - 30));
    writeFile("empty.png", "");
    // The first 120 characters end inside the tag that follows the opening of hat.png, so the page
    // is named in full but the list is never closed.
    writeFile("cut_list.plist", atlasList("good.png").substr(0, 120));
    writeFile("no_page.plist", atlasList("absent.tex"));
    writeFile("huge.tex", "STEX\xff\xff\xff\xff\xff\xff\xff\xff....rubbish");
    writeFile("bad_page.plist", atlasList("huge.tex"));
    writeFile("words.plist", plist(entry("picture", "good.png") + entry("count", "many")));
    writeFile("garbled.ttf", png);

    using Use = Node* (*)(const char*);
    const Use sprite = [](const char* name) -> Node* { return make<Sprite>(name); };
    const Use slices = [](const char* name) -> Node* { return make<NineSlice>(name, Size(50, 50)); };
    const Use digits = [](const char* name) -> Node* { return make<DigitLabel>("12", name); };
    const Use particles = [](const char* name) -> Node* { return make<Particles>(name); };
    const Use label = [](const char* name) -> Node* { return make<Label>("a", TextStyle{.font = name}); };
    const Use atlas = [](const char* name) {
        pictures::loadAtlas(name);
        return make<Node>();
    };
    const struct {
        Use use;
        const char* name;
        // By default the log must name what was asked for. An atlas is asked for without its
        // ending, and the fault may lie in its page, so those cases give the name of the file at
        // fault.
        const char* logged = name;
    } cases[] = {
        {sprite, "absent.png"},
        {sprite, "cut.png"},
        {slices, "empty.png"},
        {digits, "no_digits.png"},
        {atlas, "no_list", "no_list.plist"},
        {atlas, "cut_list", "cut_list.plist"},
        {atlas, "no_page", "absent.tex"},
        {atlas, "bad_page", "huge.tex"},
        {particles, "absent.plist"},
        {particles, "words.plist"},
        {label, "absent.ttf"},
        {label, "garbled.ttf"},
    };
    for (const auto& bad : cases) {
        // The log grows over all cases, so its length is noted and only the text added after it is
        // examined.
        const std::size_t before = test.log().size();
        test.scene()->add(bad.use(bad.name));
        // The same faulty name is used twice on purpose: the second use must stay silent. The
        // frame afterwards brings in whatever is reported only during drawing.
        test.scene()->add(bad.use(bad.name));
        test.frames(1);
        const std::string said = test.log().substr(before);
        EXPECT_EQ(countLines(said), 1) << bad.name << ": " << said;
        EXPECT_NE(said.find(bad.logged), said.npos) << said;
    }
    // Failed pictures and particle files still give usable nodes: a sprite of no size, and a
    // system that counts as done at once.
    EXPECT_EQ(make<Sprite>("cut.png")->getSize(), Size::ZERO);
    EXPECT_TRUE(make<Particles>("absent.plist")->isDone());
}

TEST(Drawing, BlendsTintAndOpacity)
{
    Screen test(small);
    // A grey ground of 100 shows how much of it each blend keeps. The left cell of the sprite is
    // opaque white and the right one half transparent red, so tint, picture alpha and opacity are
    // all multiplied together.
    test.scene()->add(make<ColorLayer>(Color4B{100, 100, 100}));
    auto* sprite = test.scene()->add(make<Sprite>(frameOf({"wh"})), inCorner);
    sprite->setColor({200, 100, 0});
    const struct {
        Blend blend;
        int opacity;
        Color3B onWhite, onHalfRed;
    } cases[] = {
        {Blend::normal, 255, {200, 100, 0}, {150, 50, 50}},       {Blend::normal, 128, {150, 100, 50}, {125, 75, 75}},
        {Blend::add, 255, {255, 200, 100}, {200, 100, 100}},      {Blend::add, 128, {200, 150, 100}, {150, 100, 100}},
        {Blend::brighten, 255, {178, 139, 100}, {139, 100, 100}},
    };
    for (const auto& [blend, opacity, onWhite, onHalfRed] : cases) {
        SCOPED_TRACE(testing::Message() << int(blend) << " at " << opacity);
        sprite->setBlend(blend);
        sprite->setOpacity(opacity);
        test.frames(1);
        EXPECT_COLOR(test.pixelAt({5, 5}), onWhite.r, onWhite.g, onWhite.b);
        EXPECT_COLOR(test.pixelAt({15, 5}), onHalfRed.r, onHalfRed.g, onHalfRed.b);
    }
}

TEST(Drawing, OneCallTakesAsManyTexturesAsThereAreUnits)
{
    TestStage test;
    std::vector<SpriteFrame*> frames;
    for (int i = 0; i < Batch::mostTextures; ++i)
        frames.push_back(frameOf({"w"}));
    // The sprites go round all the textures and every third one is added instead of blended.
    // Neither a change of texture nor a change of blend may split the call.
    for (int i = 0; i < 400; ++i)
        test.scene()->add(make<Sprite>(frames[i % frames.size()]))->setBlend(i % 3 ? Blend::normal : Blend::add);
    // A plain colour must still fit into the call although all texture units are taken. One more
    // texture after it does not fit and starts the second call.
    test.scene()->add(make<ColorLayer>(Color4B{}));
    test.frames(1);
    EXPECT_EQ(test.countDrawCalls(), 1);
    test.scene()->add(make<Sprite>(frameOf({"w"})));
    test.frames(1);
    EXPECT_EQ(test.countDrawCalls(), 2);
}

TEST(Drawing, EachQuadFindsItsTextureBeyondTheReachOfOneCall)
{
    Screen test(small);
    auto* crowd = test.scene()->add(make<ShapeNode>());
    // At four corners each these are 68000 corners, more than the 65536 that a 16 bit index can
    // tell apart. They lie out of sight, so what the picture shows comes from the sprites that
    // follow.
    for (int i = 0; i < 17000; ++i)
        crowd->addRect({-5, -5, 1, 1}, {});
    float x = 0;
    // std::exchange hands out the old x and moves it on, which places the five sprites at 0, 10,
    // 20, 30 and 40. Each has its own texture, so a mix-up shows as a wrong letter.
    for (const char* color : {"r", "g", "b", "y", "w"})
        test.scene()->add(make<Sprite>(frameOf({color})), {.at = {std::exchange(x, x + cell), 0}, .anchor = {0, 0}});
    EXPECT_EQ(shown(test, 6, 1), Rows({"rgbyw."}));
}

TEST(Drawing, FineStripesAverageOutInASmallWindow)
{
    Screen test({.design = {320, 320}, .window = {80, 80}});
    std::vector<std::uint8_t> stripes(4 * 320 * 320, 255);
    // The picture is shrunk to a quarter, so a window pixel covers four columns and its middle
    // falls between columns 1 and 2, both transparent here. A single reading there would give
    // black; the average of two white and two clear columns is 128. As 320 is a multiple of 4, the
    // stripes stand upright.
    for (std::size_t pixel = 0; pixel < 320 * 320; ++pixel)
        if (pixel % 4 == 1 || pixel % 4 == 2) // just where a plain reading would look
            stripes[4 * pixel + 3] = 0;
    test.scene()->add(make<Sprite>(make<SpriteFrame>(make<Texture>(stripes, 320, 320))), inCorner);
    test.frames(1);
    EXPECT_COLOR(test.pixelAt({160, 160}), 128, 128, 128);
}

TEST(Drawing, ANineSliceKeepsItsCornersUntilThereIsNoRoom)
{
    Screen test(small);
    pictures::add("board", frameOf({"rwg", "wyw", "bwr"}));
    auto* board = test.scene()->add(make<NineSlice>("board", Size(70, 30)), inCorner);
    const auto bottomRow = [&](float width) {
        board->setSize({width, 30});
        return shown(test, 8, 1)[0];
    };
    // Of 50 pixels the corners take 10 each and the middle stretches over the other 30. At 20 the
    // corners alone fit.
    EXPECT_EQ(bottomRow(50), "bwwwr...");
    EXPECT_EQ(bottomRow(20), "br......");
    board->setX(30);
    // A width of 10 leaves 5 pixels for each corner, and the scale doubles them to 10, so "b" and
    // "r" each fill a cell from x = 30. Zero and negative widths must draw nothing.
    board->setScale(2, 1);
    EXPECT_EQ(bottomRow(10), "...br...");
    EXPECT_EQ(bottomRow(0), "........");
    EXPECT_EQ(bottomRow(-10), "........");
}

TEST(Drawing, BarsAndDigitsShowPartsOfTheirPicture)
{
    Screen test(small);
    pictures::add("strip", frameOf({"rgbywwwwwg"}));
    auto* bar = test.scene()->add(make<ProgressBar>("strip"), inCorner);
    auto* digits = test.scene()->add(make<DigitLabel>("92x0", "strip"), {.at = {0, 10}, .anchor = {0, 0}});
    bar->setPercent(30);
    EXPECT_EQ(digits->getSize(), Size(40, 10));
    // The strip is cut into ten equal parts, and digit n shows part n: 9 is "g", 2 is "b" and 0 is
    // "r". The "x" shows nothing but takes up its 10 pixels. The bar at 30 percent shows the first
    // three letters.
    EXPECT_EQ(shown(test, 5, 2), Rows({"gb.r.", "rgb.."}));
}

TEST(Drawing, ClipsNestAndLeaveNoTrace)
{
    Screen test(small);
    auto* stencil = box({1, 0, 4, 3});
    stencil->add(box({2, 0, 2, 3})); // what overlaps counts once
    auto* outer = test.scene()->add(make<ClipNode>(stencil));
    outer->add(make<ColorLayer>(palette.at('r')));
    // Green is left where all three clips agree: inside the outer box, outside the hole at (2, 1)
    // and in the columns up to 3 above the lowest row. The hole therefore shows the red
    // underneath.
    auto* hole = outer->add(make<ClipNode>(box({2, 1, 1, 1})));
    hole->setInverted(true);
    hole->add(make<ClipNode>(box({0, 1, 4, 5})))->add(make<ColorLayer>(palette.at('g')));
    // Drawn after the inner clips, this row must again be bound by the outer one alone. The yellow
    // cell at column 5 lies outside the outer box and shows that this clip, too, has ended.
    outer->add(make<ColorLayer>(palette.at('b'), Size(80, 10)));
    test.scene()->add(make<ClipNode>(box({4, 2, 2, 1})))->add(make<ColorLayer>(palette.at('y')));
    EXPECT_EQ(shown(test, 7, 4), Rows({".......", ".gggyy.", ".grgr..", ".bbbb.."}));
}

TEST(Drawing, AStencilCountsByItsAlphaAndFollowsItsClip)
{
    Screen test(small);
    auto* stencil = make<Sprite>(frameOf({"wh."}));
    stencil->setAnchor({});
    auto* clip = test.scene()->add(make<ClipNode>(stencil), {.at = {10, 0}});
    // The clip stands at x = 10, so the layer is moved back by as much to cover the window from
    // its left edge.
    clip->add(make<ColorLayer>(palette.at('g')), {.at = {-10, 0}});
    // Until a threshold is set, even the transparent third cell lets the layer through. At 0.1
    // that cell drops out, and at 0.9 the one with alpha 128 does as well.
    EXPECT_EQ(shown(test, 5, 1), Rows({".ggg."}));
    clip->setAlphaThreshold(0.1f);
    EXPECT_EQ(shown(test, 5, 1), Rows({".gg.."}));
    clip->setAlphaThreshold(0.9f);
    EXPECT_EQ(shown(test, 5, 1), Rows({".g..."}));
    // A stencil without a picture covers nothing, so the clip hides all of its content, and
    // inverted it hides none.
    stencil->setFrame(nullptr);
    EXPECT_EQ(shown(test, 5, 1), Rows({"....."}));
    clip->setInverted(true);
    EXPECT_EQ(shown(test, 5, 1), Rows({"ggggg"}));
}

TEST(Drawing, AProgramIsWornByItsNodeAloneAndAFaultyOneIsPlain)
{
    Screen test(small);
    const auto addRed = [&](float x, Program* program) {
        test.scene()->add(make<Sprite>(frameOf({"r"})), {.at = {x, 0}, .anchor = {0, 0}})->setProgram(program);
    };
    // The order gbra moves red into the blue channel, so a red sprite that wears this program
    // turns blue. The sprites between the two must stay red, one without a program and one whose
    // program does not compile.
    auto* swapped = make<Program>("void main() { gl_FragColor = texel(v_texCoord).gbra * v_color; }");
    addRed(0, swapped);
    addRed(10, nullptr);
    addRed(20, make<Program>("void main() { gl_Frag", "cut.fsh"));
    addRed(30, swapped);
    EXPECT_EQ(shown(test, 4, 1), Rows({"brrb"}));
    EXPECT_EQ(countLines(test.log()), 1);
    EXPECT_NE(test.log().find("cut.fsh"), std::string::npos);
}

TEST(Drawing, TheShippedShadersAndParticleFilesAreSound)
{
    Screen test({.assetFolder = folders::assets()});
    files::setSearchPaths({"res/shaders", "res/particle"});
    const auto shaders = files::list(folders::assets() + "res/shaders");
    const auto systems = files::list(folders::assets() + "res/particle");
    // An empty folder would let both loops pass without having checked anything.
    ASSERT_FALSE(shaders.empty() || systems.empty());
    for (const files::Entry& file : shaders)
        make<Program>(files::readText(file.name), file.name);
    // A shader that fails to compile leaves a line in the log, so the log must be empty once all
    // have been made.
    EXPECT_EQ(test.log(), "");
    for (const files::Entry& file : systems)
        EXPECT_TRUE(!file.name.ends_with(".plist") || make<Particles>(file.name)->count > 0) << file.name;
}

TEST(Drawing, ARenderTargetGivesThePictureBackUprightWithStraightAlpha)
{
    Screen test(small);
    const Rows rows = {"rg.", "hbw"};
    auto* sprite = make<Sprite>(frameOf(rows));
    sprite->setAnchor({});
    const Strong<RenderTarget> target = make<RenderTarget>(30, 20);
    target->draw(sprite);
    // The comparison is exact. The half red cell must come back as 255, 0, 0, 128 and not with its
    // red multiplied by its alpha, and the first row read must be the upper one.
    EXPECT_TRUE(target->read() == imageOf(rows).rgba);
    target->clear();
    EXPECT_TRUE(target->read() == imageOf({"...", "..."}).rgba);

    test.scene()->add(make<Sprite>(frameOf({"y"})), inCorner);
    EXPECT_EQ(shown(test, 2, 1), Rows({"y."})); // the window is drawn on again
    EXPECT_TRUE(make<RenderTarget>(0, 0)->read().empty());
}

TEST(Drawing, ARibbonFadesAndNeverJoinsItsLastLife)
{
    Screen test(small);
    auto* ribbon = test.scene()->add(make<Ribbon>(Ribbon::Style{.fadeSeconds = 0.5f, .color = {255, 0, 0}}));
    const auto fly = [&](float y) {
        test.frames(2); // it lies still at first, as a pooled one does
        // Sixteen steps of 4 pixels, a frame for each, so the beginning of the trail is older than
        // its end and has faded to about half when it is looked at.
        for (float x = 10; x <= 70; x += 4) {
            ribbon->setPosition({x, y});
            test.frames(1);
        }
    };
    fly(20);
    EXPECT_GT(test.pixelAt({66, 22}).r, 220);
    EXPECT_NEAR(test.pixelAt({14, 18}).r, 135, 15);
    EXPECT_EQ(test.pixelAt({40, 27}).r, 0);
    // The point lies on the straight line from (0, 0) to (10, 20), where the flight begins.
    EXPECT_EQ(test.pixelAt({4, 8}).r, 0) << "a tail from the origin";

    ribbon->reset();
    // The ribbon still stands at (70, 20), where the last flight ended. The next begins at (10,
    // 60), and (40, 40) is halfway between the two, where a joining piece would be seen.
    ribbon->forgetLastPosition();
    fly(60);
    EXPECT_EQ(test.pixelAt({66, 20}).r, 0);
    EXPECT_EQ(test.pixelAt({40, 40}).r, 0) << "joined to the last life";
    EXPECT_GT(test.pixelAt({66, 60}).r, 220);
    test.wait(0.55f);
    EXPECT_EQ(test.pixelAt({66, 60}).r, 0);
}

void writeParticles(const std::string& entries)
{
    writePng("dot.png", {"w"});
    writeFile("dots.plist", plist(entry("picture", "dot.png") + entry("startSize", "10") + entries));
}

TEST(Drawing, ParticlesMoveWithTheirNodeOrStayAndTheSystemLeavesWhenDone)
{
    Screen test(small);
    writeParticles(entry("count", "3") + entry("duration", "0") + entry("life", "0.5"));
    Node* map = test.scene()->add(make<Node>());
    // The weak pointer lets the test see that the system has gone; the plain one must not be used
    // after that.
    const Weak<Particles> watched = map->add(make<Particles>("dots.plist"), {.at = {5, 5}});
    Particles* dots = watched;
    dots->startColor = dots->endColor = palette.at('g');
    dots->removeWhenDone = true;
    test.frames(2);
    EXPECT_EQ(dots->getLivingCount(), 3);
    dots->setX(25);
    // With no speed given the particles lie on one another and fill the cell in which they were
    // born. Moving their own node leaves them there, while moving its parent takes them along.
    EXPECT_EQ(shown(test, 3, 1), Rows({"g.."}));
    map->setX(10);
    EXPECT_EQ(shown(test, 3, 1), Rows({".g."})) << "the camera leaves them behind";
    map->setX(0);
    dots->movesWithNode = true;
    EXPECT_EQ(shown(test, 3, 1), Rows({"..g"}));
    // A hidden system must still age and remove itself at the end of its life.
    dots->setVisible(false);
    test.wait(0.5f);
    EXPECT_EQ(watched.get(), nullptr);
}

TEST(Drawing, AWarmFrameAsksForNoMemory)
{
    TestStage test;
    writeParticles(entry("count", "60") + entry("life", "0.5") + entry("speed", "50"));
    auto* dots = test.scene()->add(make<Particles>("dots.plist"));
    auto* ribbon = test.scene()->add(make<Ribbon>(Ribbon::Style{.picture = "dot.png"}));
    auto* number = test.scene()->add(make<ClipNode>(box({0, 0, 9, 9})))->add(make<Label>("0123456789"));
    number->setOutline({0, 0, 0});
    const auto play = [&] {
        for (int i = 0; i < 300; ++i) {
            ribbon->setPosition(Vec2::polar(i * 0.1f, 300));
            number->setText(std::to_string(i * 37));
            test.frames(1);
        }
    };
    // The first round lets buffers, glyphs and particles grow to what they need. The call that
    // follows starts the count afresh, and the second round repeats the same texts and positions.
    play();
    test.countAllocations();
    play();
    EXPECT_EQ(test.countAllocations(), 0);
    EXPECT_NEAR(dots->getLivingCount(), 60, 2);
}

} // namespace
