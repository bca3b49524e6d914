/*
 * Runs actions on nodes of a test stage and checks where the nodes are after a counted number of
 * frames. The expected values rest on sixty frames a second and on a first frame that starts an
 * action without passing time, so 31 frames bring a fresh action to half a second. Calls made with
 * tell() add letters to story, which shows which steps ran and in what order.
 */
#include "engine/action/SplineAction.h"
#include "engine/app/Loop.h"
#include "engine/test/TestStage.h"
#include <gtest/gtest.h>

namespace {

class Actions : public testing::Test {
protected:
    // Keeps the pointer and not a copy of the text, so it is meant for literals.
    Action tell(const char* what)
    {
        return call([this, what] { story += what; });
    }

    // Declared before the stage, so it outlives the actions that write to it.
    std::string story;
    TestStage test;
    Node* node = test.scene()->add(make<Node>());
};

TEST_F(Actions, TheFirstFrameOnlyStartsAndTheLastArrivesExactly)
{
    node->setPosition({0.1f, 0});
    // The 30 frames after the first make 0.5 s, just short of the end; one more passes it. The odd
    // numbers would show a rounding error if the end were reached by adding up steps.
    const RunningAction running = node->run(moveTo(0.51f, {333.3f, 0}));
    test.frames(1);
    EXPECT_EQ(node->getX(), 0.1f);
    test.frames(30);
    EXPECT_TRUE(running);
    test.frames(1);
    EXPECT_FALSE(running);
    EXPECT_EQ(node->getX(), 333.3f);
}

TEST_F(Actions, StepsCrossedInOneFrameAllRunAndRhythmsDoNotDrift)
{
    // Both moves take 0.008 s together, less than one frame of 0.0167 s, so the second frame has
    // to run through to "c".
    node->run(
        {tell("a"), wait(0), moveBy(0.004f, {1, 0}), tell("b"), moveBy(0.004f, {1, 0}), tell("c"), wait(1), tell("d")});
    int beats = 0;
    // 420 frames are 7 s, or 100 beats of 0.07 s. Were each wait rounded up to 5 whole frames,
    // there would be about 84.
    node->run(forever({wait(0.07f), call([&] { ++beats; })}));
    test.frames(1);
    EXPECT_EQ(story, "a");
    test.frames(1);
    EXPECT_EQ(story, "abc");
    EXPECT_EQ(node->getX(), 2);
    test.frames(420);
    EXPECT_EQ(beats, 100);
}

TEST_F(Actions, AStoppedActionRunsNoLaterStep)
{
    RunningAction running;
    // Each way is called from inside the action it stops, and must silence the next step, the
    // parallel member and what follows. The 7 is the tag given to run(). removeSelf() stands last
    // because it takes the node off the stage.
    const Function<void()> ways[] = {[&] { running.stop(); }, [&] { node->stopActions(7); },
                                     [&] { node->stopActions(); }, [&] { node->removeSelf(); }};
    for (const auto& stop : ways) {
        running = node->run({together({{call(stop), tell("a")}, tell("b")}), tell("c")}, 7);
        test.frames(2);
        EXPECT_FALSE(running);
        EXPECT_EQ(story, "");
    }
}

TEST_F(Actions, NoChainOfCallsHangsAFrame)
{
    Function<void()> again = [&] {
        story += 'a';
        node->run(call(again));
    };
    node->run(call(again));
    node->run(forever(tell("b")));
    test.frames(3);
    // An action started during a frame first runs in the next, behind those already there: "ab",
    // then "ba" twice.
    EXPECT_EQ(story, "abbaba");

    node->stopActions();
    story.clear();
    // The whole sequence lasts no time at all, yet easing must neither skip nor repeat a call.
    node->run(easeOut(2, repeat(3, {tell("c"), moveBy(0, {1, 0})})));
    test.frames(3);
    EXPECT_EQ(story, "ccc");
    // More than a million rounds would fit into one frame, so the number of rounds per frame has
    // to be bounded.
    node->run(forever({moveBy(1e-8f, {1, 0}), tell("d")}));
    test.frames(2);
    EXPECT_LT(story.size(), 1000u);
}

TEST_F(Actions, TogetherLastsAsLongAsItsLongestMemberAndPassesTimeOn)
{
    // The first branch is the longest with 0.205 s, the empty repeat adds nothing and the two
    // moves add 1 s. After 61 frames, 1 s has passed and 0.795 s of it went to the moves, at 100 a
    // second: 79.5. Losing the rest of the frame in which together() ends would leave x near 78.
    const Action action = {together({{wait(0.1f), tell("a"), wait(0.105f)}, scaleTo(0.1f, 2), {}}),
                           repeat(0, tell("x")), repeat(2, moveBy(0.5f, {50, 0}))};
    EXPECT_FLOAT_EQ(action.getDuration(), 1.205f);
    node->run(action);
    test.frames(61);
    EXPECT_EQ(story, "a");
    EXPECT_EQ(node->getScale(), 2);
    EXPECT_NEAR(node->getX(), 79.5f, 0.01f);
}

TEST_F(Actions, AValueCanBeRunTwiceAndExtendedWithoutChangingItsRuns)
{
    Action action = moveBy(0.1f, {10, 0});
    action += tell("a");
    node->run(action);
    // Comes after the first run, which must not gain the "b". Both runs reach "a", then the second
    // one alone adds "b".
    action += tell("b");
    node->run(action);
    test.wait(0.2f);
    EXPECT_EQ(story, "aab");
    EXPECT_NEAR(node->getX(), 20, 1e-4); // each move keeps what the other did
}

TEST_F(Actions, SpeedAndPauseGoOnExactlyThere)
{
    RunningAction running = node->run({tell("a"), moveBy(1, {60, 0})}, 300);
    running.setSpeed(2);
    // Paused before its first frame, so not even the call at the start may run.
    running.pause();
    test.frames(10);
    EXPECT_EQ(story, "");
    EXPECT_EQ(node->getX(), 0);
    ASSERT_EQ(node->getActions(300).size(), 1u);
    node->getAction(300).resume();
    test.frames(10);
    EXPECT_EQ(story, "a");
    // Ten frames at double speed count as a third of a second, and the move covers 60 a second.
    EXPECT_NEAR(node->getX(), 20, 1e-3);
}

TEST_F(Actions, CurvesPassTheirMiddleAndEndExactly)
{
    // Each pair holds an action of 1 s and its place after half of it. easeIn(2) gives 0.5² = 0.25
    // of the way, and easeOut(2) 1 - 0.5² = 0.75. Half of three jumps is the top of the second, so
    // the height is again 40.
    const std::pair<Action, Vec2> cases[] = {
        {jumpTo(1, {100, 0}, 40), {50, 40}},
        {jumpBy(1, {100, 0}, 40, 3), {50, 40}},
        {curveTo(1, {0, 80}, {100, 80}, {100, 0}), {50, 60}},
        {easeIn(2, moveTo(1, {100, 0})), {25, 0}},
        {easeOut(2, moveTo(1, {100, 0})), {75, 0}},
        {easeInOut(1.5f, {moveTo(0.5f, {0, 30}), moveTo(0.5f, {100, 0})}), {0, 30}},
        {bounceOut(moveTo(1, {100, 0})), {76.56f, 0}},
    };
    for (const auto& [action, middle] : cases) {
        node->setPosition({0, 0});
        node->run(action);
        test.frames(31);
        EXPECT_NEAR(node->getPosition().distance(middle), 0, 0.02f) << middle.x << ' ' << middle.y;
        test.frames(31);
        EXPECT_EQ(node->getPosition(), Vec2(100, 0));
    }
}

TEST_F(Actions, AnEasedSequenceRunsEachCallOnceAndMayEndInRemoval)
{
    const Weak<Node> watched = node;
    // The bounce brings progress close to 1 after about 0.36 s, drops it to 0.75 and returns,
    // crossing the mark of "a" at 0.8 several times. "b" must still wait for the real end, where
    // leave() also destroys the node; hence the weak reference.
    node->run(bounceOut({wait(0.8f), tell("a"), wait(0.2f), tell("b"), leave()}));
    test.wait(0.95f);
    EXPECT_EQ(story, "a");
    test.wait(0.1f);
    EXPECT_EQ(story, "ab");
    EXPECT_FALSE(watched);
}

TEST_F(Actions, WaitUntilTheirNodeEnters)
{
    const Strong<Node> page = make<Node>();
    page->setOpacity(55);
    page->run(fadeIn(1));
    test.frames(30);
    test.scene()->add(page.get());
    test.frames(31);
    // The 30 frames outside the scene do not count. Half a second after entering, opacity is
    // halfway from 55 to 255.
    EXPECT_NEAR(page->getOpacity(), 155, 1);
}

TEST_F(Actions, ASplineMeetsItsPointsAndKeepsWhatOthersMoved)
{
    auto* points = make<PointArray>(3);
    // The array has room for three points but holds none yet, and no spline can be made from that.
    EXPECT_EQ(tryMake<SplineAction>(1.f, points, 0.f), nullptr);
    for (const Vec2 point : {Vec2(0, 0), Vec2(100, 100), Vec2(200, 0)})
        points->append(point);
    const Strong<SplineAction> spline = tryMake<SplineAction>(1.f, points, 0.f);
    node->run(spline.get());
    test.frames(31);
    EXPECT_NEAR(node->getPosition().distance({100, 100}), 0, 0.01f);
    EXPECT_EQ(spline->getTarget(), node);
    // The shift must survive to the end at 207, so the spline has to add its steps to the position
    // instead of setting it.
    node->setX(node->getX() + 7);
    test.frames(31);
    EXPECT_NEAR(node->getPosition().distance({207, 0}), 0, 0.001f);
    EXPECT_EQ(spline->getTarget(), nullptr);
}

TEST_F(Actions, AWarmFrameAllocatesNothing)
{
    // The bullets leave after about 0.2 s, well within the wait, so each volley starts without
    // those of the one before. The first two are the warm-up.
    const auto volley = [&] {
        for (int i = 0; i < 72; ++i) {
            Node* bullet = test.scene()->add(make<Node>());
            bullet->run({moveBy(0.2f, Vec2::polar(float(i), 500)), call([] {}), leave()});
            bullet->after(0.1f, "key", {bullet, &Node::stopUpdates});
        }
        test.wait(0.5f);
    };
    volley();
    volley();
    test.countAllocations();
    volley();
    EXPECT_EQ(test.countAllocations(), 0);
    // One allocation made on purpose shows that the counter works, and that the 0 above means
    // something.
    const std::vector<char> large(1 << 20);
    EXPECT_EQ(test.countAllocations(), 1);
}

} // namespace
