/*
 * Checks how skeleton data is loaded, shared and dropped, and how its nodes pose bones, play
 * animations and draw slots. The fixture writes a puppet as JSON, atlas and PNG files, and show()
 * fetches it through the cache and puts a node into the scene. Test frames then advance the time,
 * thirty of them making half a second, and results are read from live bones or from the corners of
 * the last draw. The closing test loads the skeletons of the asset folder instead.
 */
#include "engine/skeleton/Skeleton.h"
#include "engine/data/Files.h"
#include "engine/picture/Image.h"
#include "engine/test/SilentMachine.h"
#include "engine/test/TestStage.h"
#include "tests/support/Folders.h"
#include <algorithm>
#include <gtest/gtest.h>

namespace {

// An arm 100 above the feet, whose hand is 50 further out.
const std::string puppet = R"({"width": 80, "height": 120,
    "bones": [{"name": "root"}, {"name": "arm", "parent": "root", "y": 100}, {"name": "hand", "parent": "arm", "x": 50}],
    "slots": [{"name": "shadow", "bone": "root", "frame": 0, "box": [-40, -5, 80, 10]},
              {"name": "glove", "bone": "hand", "frame": 1, "box": [0, 0, 20, 10]}],
    "skins": {"big": {"glove": {"frame": 0, "box": [0, 0, 60, 10]}}},
    "animations": {
        "raise": {"duration": 0.5, "tracks": [{"bone": "arm", "channel": "rotation", "keys": [0, 0, 0.5, 90]}]},
        "duck": {"duration": 1, "tracks": [{"bone": "arm", "channel": "y", "keys": [0, 40]}]},
        "fade": {"duration": 1, "tracks": [{"bone": "arm", "channel": "alpha", "keys": [0, 0.5, 0.5, 0.5, 0.5, 0]}]}}})";

// Each draw replaces the corners of the one before, so only the last draw of a frame can be
// checked. Clearing empties them, so a frame without a draw leaves none behind.
struct RecordingGraphics : SilentGraphics {
    std::vector<Vertex> corners;

    void clear(unsigned) override { corners.clear(); }
    void draw(unsigned, std::span<const Vertex> vertices, std::span<const Batch>) override
    {
        corners.assign(vertices.begin(), vertices.end());
    }
    float rightmost() const
    {
        // The maximum of an empty range is undefined, so something must have been drawn before.
        return std::ranges::max(corners, {}, [](Vertex v) { return v.place.x; }).place.x;
    }
};

struct SkeletonTest : testing::Test {
    // Declared before the stage, which gets its address and is destroyed first.
    RecordingGraphics graphics;
    TestStage test{{.machine = {.graphics = &graphics}}};

    SkeletonTest() { write("puppet", puppet); }

    static void write(const std::string& name, const std::string& json)
    {
        files::write(name + ".json", json);
        // Both frames fit the 8 by 4 picture below. Index 1 is the last valid one, which the
        // garbled files count on.
        files::write(name + ".atlas", R"({"frames": [[0, 0, 4, 4], [4, 0, 4, 2]]})");
        savePng(files::writableFolder() + name + ".png", std::vector<std::uint8_t>(8 * 4 * 4, 255), 8, 4);
    }
    SkeletonNode* show(float scale = 1)
    {
        return test.scene()->add(make<SkeletonNode>(skeletons::get("puppet", scale)));
    }
};

testing::AssertionResult isAt(const Bone* bone, Vec2 point)
{
    if (std::abs(bone->point.x - point.x) < 0.1f && std::abs(bone->point.y - point.y) < 0.1f)
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << "it is at " << bone->point.x << ", " << bone->point.y;
}

} // namespace

TEST_F(SkeletonTest, TheFirstScaleStaysAndDroppedDataLivesOnWithItsNodes)
{
    SkeletonNode* node = show(0.5f);
    // Asking for scale 2 returns the data loaded at 0.5, so the hand stays at 50 * 0.5 = 25 and
    // 100 * 0.5 = 50. The size is reported unscaled.
    EXPECT_EQ(skeletons::get("puppet", 2), node->getSkeleton());
    EXPECT_EQ(node->getSkeleton()->getSize().height, 120);
    EXPECT_EQ(node->getSkeleton()->getSlots(), (std::vector<std::string>{"shadow", "glove"}));
    EXPECT_TRUE(isAt(node->getBone("hand"), {25, 50}));

    skeletons::drop("puppet");
    test.frames(2);
    // The hand at 25 plus the glove's width of 20 * 0.5 gives 35.
    EXPECT_FLOAT_EQ(graphics.rightmost(), 35);
    const std::size_t textures = graphics.textures.size();
    node->removeSelf();
    test.frames(2);
    EXPECT_EQ(graphics.textures.size(), textures - 1);
    EXPECT_TRUE(isAt(show(2)->getBone("hand"), {100, 200}));
}

TEST_F(SkeletonTest, BonesAreLiveAlsoWhenHiddenAndRestOnTheLastFrame)
{
    SkeletonNode* node = show();
    node->setVisible(false);
    // The mirroring must not show in the bones, whose points are in the node's own coordinates.
    node->setScale(-1, 1);
    const Bone* hand = node->getBoneOfSlot("glove");
    EXPECT_EQ(node->getBone("tail"), nullptr);

    node->play("duck");
    EXPECT_TRUE(isAt(hand, {50, 40})) << "before any update";
    EXPECT_EQ(node->play("raise"), 0.5f);
    test.frames(10);
    EXPECT_NEAR(hand->rotation, 30, 0.01);
    test.frames(60);
    // The raise animation has no y track, so the arm is back at its rest height of 100 instead of
    // duck's 40, and the hand stands 50 above it.
    EXPECT_TRUE(isAt(hand, {0, 150}));
}

TEST_F(SkeletonTest, CompletionsComeOnTime)
{
    // Lists the frames, out of 70, in which a completion is due. The two speeds multiply: raise
    // takes 30 frames, so 2 * 1.5 ends it after 10. A missing animation completes once in the
    // first frame, even when looped or on a node with speed 0.
    const struct {
        const char* animation;
        bool loop;
        float speed;
        float nodeSpeed;
        std::vector<int> frames;
    } cases[] = {
        {"raise", false, 1, 1, {30}}, {"raise", true, 1, 1, {30, 60}}, {"raise", false, 2, 1.5f, {10}},
        {"raise", false, 1, 0, {}},   {"missing", false, 1, 1, {1}},   {"missing", true, 1, 0, {1}},
    };
    for (const auto& [animation, loop, speed, nodeSpeed, expected] : cases) {
        std::vector<int> frames;
        int frame = 0;
        SkeletonNode* node = show();
        node->setSpeed(nodeSpeed);
        node->play(animation, {loop, speed, [&] { frames.push_back(frame); }});
        while (++frame <= 70)
            test.frames(1);
        EXPECT_EQ(frames, expected) << animation << ' ' << loop << ' ' << speed << ' ' << nodeSpeed;
        // The listener refers to locals of this round, so its node must not play on into the next.
        node->removeSelf();
    }
}

TEST_F(SkeletonTest, WhatIsMissingCompletesAndLeavesThePose)
{
    int completed = 0;
    SkeletonNode* node = show();
    node->play("raise");
    test.frames(10);
    // An unknown name still completes, so nobody waits for it in vain, and the arm keeps the 30
    // degrees it had reached.
    node->play("missing", {.onComplete = [&] { ++completed; }});
    auto* empty = test.scene()->add(make<SkeletonNode>(skeletons::get("nobody", 1)));
    EXPECT_EQ(empty->play("raise", {.onComplete = [&] { ++completed; }}), 0);
    test.frames(5);
    EXPECT_EQ(completed, 2);
    EXPECT_NEAR(node->getBone("arm")->rotation, 30, 0.01);
    EXPECT_EQ(empty->getBone("arm"), nullptr);
}

TEST_F(SkeletonTest, AListenerBelongsToItsPlayAndMayReplaceItOrRemoveTheNode)
{
    std::string heard;
    SkeletonNode* node = show();
    const Weak<SkeletonNode> weak = node;
    node->play("raise", {.onComplete = [&] { heard += "replaced "; }});
    const auto onRound = [&] {
        node->play("duck", {.onComplete = [&] {
                       node->removeSelf();
                       heard += "last";
                   }});
        heard += "round ";
    };
    // A round takes 0.5 / 100 = 0.005 seconds, so the rounds left over in this frame must be
    // dropped once the first completion has replaced the play.
    node->play("raise", {.loop = true, .speed = 100, .onComplete = onRound}); // three rounds in a frame
    test.wait(2);
    EXPECT_EQ(heard, "round last");
    EXPECT_EQ(weak.get(), nullptr);
}

TEST_F(SkeletonTest, PlaysOnUnderANewParent)
{
    // The strong reference keeps the node alive while it has no parent.
    const Strong<SkeletonNode> node = show();
    node->play("raise");
    test.frames(10);
    node->removeSelf();
    test.frames(10);
    test.scene()->add(node.get());
    test.frames(10);
    // Only the twenty frames spent in the scene count: 20 / 30 * 90 = 60.
    EXPECT_NEAR(node->getBone("arm")->rotation, 60, 0.01);
}

TEST_F(SkeletonTest, CrossFadesOnlyBetweenTheNamedPair)
{
    SkeletonNode* node = show();
    const Bone* arm = node->getBone("arm");
    node->setCrossFade("duck", "fade", 0.5f);
    node->play("duck");
    node->play("fade");
    EXPECT_TRUE(isAt(arm, {0, 40}));
    test.frames(15);
    // Halfway through the cross-fade the arm is midway between duck's 40 and its rest height of
    // 100, as fade has no y track.
    EXPECT_TRUE(isAt(arm, {0, 70}));
    test.frames(16);
    EXPECT_TRUE(isAt(arm, {0, 100}));
    // The pair was named in one direction only, so the way back switches at once.
    node->play("duck");
    EXPECT_TRUE(isAt(arm, {0, 40}));
}

TEST_F(SkeletonTest, SlotsSkinAndOpacityBelongToTheNode)
{
    SkeletonNode* figure = show();
    figure->setHiddenSlots({"shadow"});
    figure->setSkin("big");
    figure->setSkin("unknown");
    figure->setOpacity(128);
    figure->setX(1000);
    figure->play("fade");
    show()->setHiddenSlots({"glove"});
    test.frames(1);
    ASSERT_EQ(graphics.corners.size(), 2 * 4u);
    // The node's 1000, the hand's 50 and the big glove's 60. The unknown skin has left the big one
    // on.
    EXPECT_FLOAT_EQ(graphics.rightmost(), 1110);
    // The arm's alpha of 0.5 reaches the glove through the hand bone and halves the node's 128.
    EXPECT_EQ(graphics.corners[0].color.a, 64);

    // Two keys at the same time of 0.5 make the alpha jump to 0. The glove is then not drawn at
    // all, which leaves the other node's shadow, ending at -40 + 80 = 40.
    test.frames(31);
    EXPECT_EQ(graphics.corners.size(), 4u);
    EXPECT_FLOAT_EQ(graphics.rightmost(), 40);
}

TEST_F(SkeletonTest, GarbledFilesGiveNullAndALogLineAndAreNotCached)
{
    // Each fault replaces the first match in the puppet: broken nesting, a parent listed after its
    // child, frames outside the atlas, a wrong type, a skin for an unknown slot, keys that are odd
    // in number, backwards, absent or too large for a float, an unknown channel, a negative
    // duration.
    const std::pair<std::string, std::string> faults[] = {
        {"]}}}", "]"},
        {R"("parent": "root")", R"("parent": "hand")"},
        {R"("frame": 1)", R"("frame": 2)"},
        {R"("frame": 1)", R"("frame": -1)"},
        {R"("bone": "hand")", R"("bone": [])"},
        {R"({"glove": {)", R"({"mitten": {)"},
        {"[0, 0, 0.5, 90]", "[0, 0, 0.5]"},
        {"[0, 0, 0.5, 90]", "[0.5, 0, 0, 90]"},
        {"[0, 40]", "[]"},
        {"[0, 40]", "[0, 1e99]"},
        {"rotation", "spin"},
        {R"("duration": 1)", R"("duration": -1)"},
    };
    for (const auto& [sound, garbled] : faults) {
        write("torn", std::string(puppet).replace(puppet.find(sound), sound.size(), garbled));
        // Searching from here keeps an earlier fault's log line from counting for this one.
        const std::size_t logged = test.log().size();
        EXPECT_EQ(skeletons::get("torn", 1), nullptr) << garbled;
        EXPECT_NE(test.log().find("torn", logged), std::string::npos) << garbled;
    }
    write("torn", puppet);
    EXPECT_NE(skeletons::get("torn", 1), nullptr);

    files::write("puppet.png", "no picture");
    EXPECT_EQ(skeletons::get("puppet", 1), nullptr);
}

TEST_F(SkeletonTest, AWarmFrameAllocatesNothing)
{
    SkeletonNode* node = show();
    node->getBone("hand");
    node->setCrossFade("raise", "duck", 0.5f);
    node->play("raise", {.loop = true, .onComplete = [] {}});
    test.frames(5);
    // The result is dropped here, so that the later call covers only the warm frames. These
    // include the end of a round, the whole cross-fade and the end of duck.
    test.countAllocations();
    test.frames(40);
    node->play("duck");
    test.frames(70);
    EXPECT_EQ(test.countAllocations(), 0);
}

TEST(BuiltSkeletons, AllLoad)
{
    TestStage test({.assetFolder = folders::assets()});
    int count = 0;
    for (const files::Entry& folder : files::list("res/skeleton")) {
        const std::string path = "res/skeleton/" + folder.name + "/";
        for (const files::Entry& file : files::list(path)) {
            if (file.name.ends_with(".json")) {
                EXPECT_TRUE(skeletons::get(path + file.name.substr(0, file.name.rfind('.')), 1)) << test.log();
                ++count;
            }
        }
    }
    // Without this, an empty folder would pass with nothing loaded.
    EXPECT_GT(count, 0);
}
