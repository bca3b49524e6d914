/*
 * Checks the engine's node tree, frame loop, timers, notices, touches, scenes and value
 * conversions by their visible effects. A test that needs the engine builds a TestStage, puts
 * nodes on its scene, moves time with test.frames or host::frame, and compares a recorded string,
 * a counter or a weak reference. A frame of test.frames counts a sixtieth of a second, so delays
 * turn into exact frame numbers. The engine holds what make returns until the frame ends, which is
 * why several tests run a frame before they remove a node and expect it to die.
 */
#include "engine/app/Application.h"
#include "engine/app/Host.h"
#include "engine/app/Loop.h"
#include "engine/core/Log.h"
#include "engine/core/Unicode.h"
#include "engine/core/Value.h"
#include "engine/node/Touch.h"
#include "engine/picture/Effects.h"
#include "engine/picture/Shapes.h"
#include "engine/test/TestStage.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <random>

namespace {

// Writes down the calls that the engine makes.
class Witness : public Node {
public:
    // The story is held by reference and even the destructor writes to it. Tests therefore declare
    // the string before the TestStage, so that it outlives the witnesses still on the stage.
    Witness(std::string name, std::string& story) : m_name(std::move(name)), m_story(story) {}
    ~Witness() override { tell("~"); }
    void update(float) override { tell("update:"); }
    // Both are called without a check, also when a test never sets them, so an empty Function must
    // be callable and do nothing.
    Function<void()> whenEntering, whenLeaving;

private:
    void onEntering() override { tell("entering:"), whenEntering(); }
    void onEntered() override { tell("entered:"); }
    void onLeaving() override { tell("leaving:"), whenLeaving(); }
    void onLeft() override { tell("left:"); }
    void tell(const char* what) { m_story += what + m_name + ' '; }

    std::string m_name;
    std::string& m_story;
};

TEST(Objects, WhatNobodyKeepsIsGoneWhenTheFrameEnds)
{
    TestStage test;
    const Weak<Node> loose = make<Node>();
    Strong<Node> kept = make<Node>();
    const Weak<Node> watched = kept;
    // One reference is `kept`, the other is the hold of make, which ends with the frame. `loose`
    // has nothing but the latter and so dies in the frame below.
    EXPECT_EQ(kept->getReferenceCount(), 2);
    test.frames(1);
    EXPECT_FALSE(loose);
    EXPECT_EQ(kept->getReferenceCount(), 1);
    kept = nullptr;
    EXPECT_FALSE(watched);

    const Weak<Node> successor = make<Node>(); // takes the place of the dead one
    // The new node may get the old one's memory, so a weak reference cannot go by the address
    // alone.
    EXPECT_FALSE(watched);
    EXPECT_TRUE(successor);
}

TEST(Objects, ARemovedNodeIsFreeForItsPoolAndItsNextLifeIsAStranger)
{
    TestStage test;
    const Strong<Node> pooled = test.scene()->add(make<Node>());
    const Weak<Node> target = pooled;
    int heard = 0;
    pooled->run(forever(rotateBy(1, 360)));
    pooled->everyFrame("tick", [] {});
    pooled->startUpdates();
    pooled->listenToTouches({.began = [&] { return ++heard > 0; }});
    pooled->listen("event", [&] { ++heard; });
    notices::observe(pooled, "news", [&] { ++heard; });
    const Function<void()> owned = {pooled.get(), [&] { ++heard; }};
    // The handler returns true and claims the touch, so it is still under way when the node is
    // removed. It also counts, which is why `heard` is reset before the second life.
    test.press({1, 1});
    test.frames(2);

    pooled->removeSelf();
    // A count of 1 shows that neither the action, the timer, the updates nor the listeners hold
    // the node.
    EXPECT_EQ(pooled->getReferenceCount(), 1);
    // The object stays in memory, but for everything tied to its former life it must count as
    // dead: `target` turns false and `owned` does nothing.
    pooled->startNewLife();
    heard = 0;
    test.scene()->add(pooled.get());
    test.lift();
    test.tap({1, 1});
    events::send("event");
    notices::post("news");
    owned();
    EXPECT_FALSE(target);
    EXPECT_EQ(heard, 0);
}

TEST(Objects, ChildrenOfADestroyedNodeCanBeUsedAgain)
{
    TestStage test;
    Node* parent = make<Node>();
    const Strong<Node> child = parent->add(make<Node>());
    const RunningAction action = child->run(wait(9));
    test.frames(1);
    EXPECT_EQ(child->getParent(), nullptr);
    EXPECT_FALSE(action);
    EXPECT_TRUE(test.scene()->add(child.get())->isAwake());
}

TEST(Values, TextsAreReadByTheirLeadingNumber)
{
    // Reading stops at the first character that does not fit, so "1,5" gives 1. Truth does not
    // follow from the number: "nan" reads as 0 and is still true, while "0" and "false" are false.
    // An integer too large is held at 2147483647.
    const struct {
        const char* text;
        int integer;
        float number;
        bool truth;
    } cases[] = {{"12.9", 12, 12.9f, true}, {" +7x", 7, 7, true}, {"-.5", 0, -0.5f, true},
                 {"", 0, 0, true},          {"nan", 0, 0, true},  {"0", 0, 0, false},
                 {"false", 0, 0, false},    {"1,5", 1, 1, true},  {"99999999999999999999", 2147483647, 1e20f, true}};
    for (const auto& c : cases) {
        const Value value(c.text);
        EXPECT_EQ(std::tuple(value.asInt(), value.asFloat(), value.asBool()), std::tuple(c.integer, c.number, c.truth))
            << c.text;
    }
}

TEST(Values, BrokenUnicodeBecomesAnEmptyText)
{
    EXPECT_EQ(toUtf16("aé法😀"), u"aé法😀");
    EXPECT_EQ(toUtf8(u"aé法😀"), "aé法😀");
    // In order: a three-byte sequence cut short, a continuation byte without a start, an overlong
    // zero, an encoded surrogate and a code point above U+10FFFF. One bad spot empties the whole
    // text, so the valid "a" of the first is lost too.
    for (const char* broken : {"a\xE6\xB3", "\x80", "\xC0\x80", "\xED\xA0\x80", "\xF4\x90\x80\x80"})
        EXPECT_EQ(toUtf16(broken), u"");
    EXPECT_EQ(toUtf8(std::u16string(1, char16_t(0xD83D))), "");
}

TEST(Values, SegmentsMeetExactlyOnTheFirst)
{
    Vec2 point;
    // The first segment is vertical, so a point computed along it keeps x at 0.1f + t * 0, exactly
    // 0.1f. Computed along the slanting second one, it could be off by rounding.
    ASSERT_TRUE(segmentsMeet({0.1f, -50}, {0.1f, 900}, {333, 77}, {-1234.5f, 601}, &point));
    EXPECT_EQ(point.x, 0.1f);
    EXPECT_TRUE(segmentsMeet({0, 0}, {10, 0}, {10, 0}, {10, 5}));
    EXPECT_FALSE(segmentsMeet({0, 0}, {10, 0}, {11, -1}, {11, 5}));
}

TEST(Nodes, SpacesFollowEveryAncestor)
{
    TestStage test;
    Node* map = make<Node>();
    Node* card = map->add(make<Node>(), {.at = {100, 0}, .scale = 2, .rotation = 90, .anchor = {0.5f, 0.5f}});
    card->setSize({20, 10});
    // The anchor is the card's centre (10, 5), so (20, 5) lies 10 to its right. Scale 2 makes that
    // 20 and the quarter turn points it down, from (100, 0) to (100, -20).
    EXPECT_NEAR(card->toWorld({20, 5}).distance({100, -20}), 0, 1e-3); // clockwise

    map->setPosition({5, 5});
    EXPECT_NEAR(card->toLocal({105, -15}).distance({20, 5}), 0, 1e-3);
    // Half a turn about the vertical axis mirrors x: the card's 100 becomes -100, and the map's
    // own 5 makes it -95.
    map->setYaw(180);
    EXPECT_NEAR(card->getWorldPosition().distance({-95, 5}), 0, 1e-3);
}

TEST(Nodes, ANumberThatIsNotFiniteChangesNothingAndIsLoggedOnce)
{
    TestStage test;
    Node* node = make<Node>();
    node->setScale(std::numeric_limits<float>::infinity());
    node->setX(asItIs);
    EXPECT_EQ(node->getScale(), 1);
    EXPECT_EQ(node->getX(), 0);
    EXPECT_EQ(std::ranges::count(test.log(), '\n'), 1);
}

TEST(Nodes, ChildrenStayOrderedByZThenByAddingWhateverHappens)
{
    TestStage test;
    std::mt19937 random(7);
    // Stays in the order of adding, also when a z changes. Sorting it stably by z therefore puts a
    // node among its equals by when it was added, not by when it got its z.
    std::vector<Node*> added;
    for (int turn = 0; turn < 3000; ++turn) {
        const int z = int(random() % 7) - 3;
        if (added.size() < 5 || random() % 3 == 0) {
            added.push_back(test.scene()->add(make<Node>(), {.z = z}));
        } else if (const auto one = added.begin() + random() % added.size(); random() % 2) {
            (*one)->setZ(z);
        } else {
            (*one)->removeSelf();
            added.erase(one);
        }
        // Comparing in about one turn of eight lets several changes pile up before the children
        // are read.
        if (random() % 8)
            continue;
        std::vector<Node*> expected = added, found;
        std::ranges::stable_sort(expected, {}, &Node::getZ);
        for (Node* child : test.scene()->getChildren())
            found.push_back(child);
        ASSERT_EQ(found, expected);
    }
}

TEST(Nodes, AWalkSkipsWhatIsRemovedAndMissesWhatIsAdded)
{
    TestStage test;
    Node* nodes[3];
    for (Node*& node : nodes)
        node = test.scene()->add(make<Node>());
    test.frames(1);
    std::vector<Node*> seen;
    for (Node* child : test.scene()->getChildren()) {
        seen.push_back(child);
        if (child == nodes[0])
            nodes[1]->removeSelf();
        child->removeSelf();
        // With z -1 the new node goes in front of the children being walked, where it would shift
        // their positions. Two visits add two nodes, which are the 2 children left at the end.
        test.scene()->add(make<Node>(), {.z = -1});
    }
    EXPECT_EQ(seen, std::vector({nodes[0], nodes[2]}));
    EXPECT_EQ(test.scene()->getChildren().size(), 2);
}

TEST(Nodes, EveryHookComesOnceAlsoWhenHooksChangeTheTree)
{
    std::string story;
    TestStage test;
    auto* a = make<Witness>("a", story);
    a->add(make<Witness>("b", story));
    // `c` is added while `a` is still entering, so it enters at once, ahead of `b`. The entered
    // calls wait until the whole tree has entered and then follow the order of the children.
    a->whenEntering = [&] { a->add(make<Witness>("c", story)); };
    a->whenLeaving = [&] { a->removeSelf(); };
    test.scene()->add(a);
    EXPECT_EQ(story, "entering:a entering:c entering:b entered:a entered:b entered:c ");

    test.frames(1);
    story.clear();
    a->removeSelf();
    EXPECT_EQ(story, "leaving:a leaving:b leaving:c left:b left:c left:a ~a ~b ~c ");
}

TEST(Nodes, AHookMayRemoveOrAdoptTheParentThatItsNodeMovesTo)
{
    std::string story;
    TestStage test;
    for (const bool adopts : {false, true}) {
        auto* mover = test.scene()->add(make<Witness>("mover", story));
        Node* home = test.scene()->add(make<Node>());
        const Weak<Node> watched = home;
        test.frames(1);
        // Moving takes the mover out of the scene first, and this hook then removes its new parent
        // or puts that parent under the mover. In the second case, going on with the add would
        // close a ring of two nodes that keep each other alive.
        mover->whenLeaving = [=] { adopts ? void(mover->add(home)) : home->removeSelf(); };
        home->add(mover);
        EXPECT_FALSE(watched); // neither is left in the scene, and they do not hold each other
    }
}

TEST(Nodes, AParentThatALeavingChildPutsBackStaysWithAllItsChildren)
{
    std::string story;
    TestStage test;
    Node* parent = test.scene()->add(make<Node>());
    auto* first = parent->add(make<Witness>("a", story));
    parent->add(make<Witness>("b", story));
    first->whenLeaving = [&] {
        // Cleared first, so that a later leaving does not put the parent back again. The callable
        // goes on using its captures after this, so the running call has to keep it alive.
        first->whenLeaving = nullptr;
        test.scene()->add(parent);
    };
    parent->removeSelf();
    EXPECT_TRUE(story.ends_with("entered:a entered:b ")) << story;
}

TEST(Nodes, AnyCallbackMayRemoveAllThatItHangsOnAndGoOn)
{
    const Function<void(Node*, Function<void()>)> ways[] = {
        [](Node* node, Function<void()> f) {
            node->run({wait(0.02f), call(f)});
        },
        [](Node* node, Function<void()> f) { node->after(0.03f, "key", f); },
        [](Node* node, Function<void()> f) { node->listen("event", f); },
        [](Node* node, Function<void()> f) { notices::observe(node, "notice", f); },
        [](Node* node, Function<void()> f) { node->listenToTouches({.began = [] { return true; }, .ended = f}); },
    };
    for (const auto& way : ways) {
        TestStage test;
        Node* dialog = test.scene()->add(make<Node>());
        Node* button = dialog->add(make<Node>());
        const Weak<Node> watched = dialog;
        int calls = 0;
        // A hundred characters do not fit inside a common string object and live on the heap. If
        // the removals below freed the callback while it runs, setName would read freed memory.
        way(button, [=, &calls, text = std::string(100, 'x')] {
            button->stopListening();
            button->removeSelf();
            stage::scene()->removeChildren();
            dialog->setName(text);
            button->setName(text);
            // Counts the call only if the dialog is still alive after all the removals, so the
            // expected 1 means one call with its owners intact. They must be gone once it has
            // returned.
            calls += watched != nullptr;
        });
        test.frames(5);
        events::send("event");
        notices::post("notice");
        test.tap({1, 1});
        EXPECT_EQ(calls, 1);
        EXPECT_FALSE(watched);
    }
}

TEST(Nodes, AHookOfTheOldStencilMayMoveItsClip)
{
    struct Hook : Node {
        // Emptied before the call, so that leaving once more, while the clip is being moved, does
        // not run the callable again.
        void onLeaving() override { std::exchange(leaving, nullptr)(); }
        Function<void()> leaving;
    };
    TestStage test;
    const Strong<Hook> old = make<Hook>();
    auto* clip = test.scene()->add(make<ClipNode>(old.get()));
    old->leaving = [&] { test.scene()->add(clip); };
    clip->setStencil(make<Node>());
    EXPECT_FALSE(old->getParent() || old->isInScene());
}

TEST(Frame, WhatAnimatesItselfKeepsThePriorityOfItsUpdates)
{
    struct Tail : Ribbon {
        // The tail joins the scene after the head, so it can come first only if its priority -1
        // outlasts whatever Ribbon and entering the scene do about updates.
        explicit Tail(std::string& story) : Ribbon({}), story(story) { startUpdates(-1); }
        void update(float) override { story += "tail "; }
        std::string& story;
    };
    struct Head : Node {
        explicit Head(std::string& story) : story(story) { startUpdates(); }
        void update(float) override { story += "head "; }
        std::string& story;
    };
    TestStage test;
    std::string story;
    test.scene()->add(make<Head>(story));
    test.scene()->add(make<Tail>(story));
    test.frames(1);
    EXPECT_EQ(story, "tail head ");
}

TEST(Frame, RunsInItsOrder)
{
    std::string story;
    TestStage test;
    const auto tell = [&](const char* what) { return [&story, what] { story += what; }; };
    Node* scene = test.scene();
    scene->everyFrame("timer", tell("timer "));
    scene->add(make<Witness>("late", story))->startUpdates(100);
    scene->add(make<Witness>("first", story))->startUpdates();
    scene->add(make<Witness>("second", story))->startUpdates();
    scene->add(make<Witness>("early", story))->startUpdates(-1);
    scene->run(call(tell("action ")));
    // Registered before the scene's own listener for the same event and still expected after it:
    // listeners of nodes hear an event ahead of the lasting ones.
    events::listenForever(loop::afterUpdate, tell("forever "));
    for (const auto event : {loop::afterDraw, loop::beforeDraw, loop::afterUpdate, loop::beforeUpdate})
        scene->listen(event, [&story, event] { story.append(event.substr(7)) += ' '; });
    events::onKeyReleased(tell("key "));
    host::releaseKey(events::Key::back);
    loop::onTurn(tell("turn "));

    story.clear();
    test.frames(1);
    EXPECT_EQ(story, "turn key beforeUpdate action update:early update:first update:second update:late timer "
                     "afterUpdate forever beforeDraw afterDraw ");
}

TEST(Frame, TimeIsSteadiedAndCapped)
{
    TestStage test;
    test.frames(1);
    // A time close to one interval is rounded to it, 0.025 is taken as measured, 0.08 is cut to
    // two intervals, and a gap of 3 seconds counts as a single one.
    const std::pair<float, float> cases[] = {
        {0.018f, frameInterval}, {0.025f, 0.025f}, {0.08f, 2 * frameInterval}, {3, frameInterval}};
    for (const auto& [measured, counted] : cases) {
        const double before = loop::seconds();
        host::frame(measured);
        EXPECT_NEAR(loop::seconds() - before, counted, 1e-7) << measured;
    }

    const double before = loop::seconds();
    loop::stop();
    test.frames(5);
    loop::start();
    host::frame(0.05f);
    EXPECT_NEAR(loop::seconds() - before, frameInterval, 1e-7);
}

TEST(Frame, APauseHoldsTheWholeSubtreeAndResumingRestoresIt)
{
    TestStage test;
    Node* room = test.scene()->add(make<Node>());
    Node* frozen = room->add(make<Node>());
    // Paused on its own as well as through the room. Resuming the room must leave this pause in
    // force, so the 3 calls are the action, the timer and the event of `bullet` alone.
    frozen->pauseTree();
    room->pauseTree();
    Node* bullet = room->add(make<Node>());
    int calls = 0;
    for (Node* node : {frozen, bullet}) {
        node->run(call([&] { ++calls; }));
        node->after(0, "key", [&] { ++calls; });
        node->listen("event", [&] { ++calls; });
    }
    const auto pass = [&] {
        test.frames(2);
        events::send("event");
    };
    pass();
    EXPECT_EQ(calls, 0);
    room->resumeTree();
    pass();
    EXPECT_EQ(calls, 3);
}

TEST(Scenes, TheLaterRequestTakesOverInTheNextFrame)
{
    std::string story;
    TestStage test;
    const Weak<Scene> old = test.scene();
    test.scene()->add(make<Witness>("old", story));
    for (const char* name : {"lost", "new"}) {
        auto* scene = make<Scene>();
        scene->add(make<Witness>(name, story));
        stage::show(scene);
    }
    EXPECT_EQ(stage::scene(), old);
    story.clear();
    test.frames(1);
    EXPECT_FALSE(old);
    EXPECT_EQ(story, "leaving:old left:old entering:new entered:new ~old ~lost ");
}

TEST(Scenes, DuringAFadeTheNewSceneActsButHearsNoTouch)
{
    std::string story;
    TestStage test;
    const Weak<Scene> old = test.scene();
    int oldTicks = 0, newTicks = 0, touches = 0;
    test.scene()->everyFrame("tick", [&] { ++oldTicks; });
    auto* next = make<Scene>();
    next->add(make<Witness>("new", story))->listenToTouches({.began = [&] { return ++touches; }});
    next->everyFrame("tick", [&] { ++newTicks; });
    stage::show(next, 0.5f);

    test.frames(10);
    test.tap({1, 1});
    EXPECT_EQ(std::tuple(oldTicks, newTicks, touches, story), std::tuple(0, 10, 0, "entering:new "));
    EXPECT_TRUE(old);
    // The fade of 0.5 seconds takes 30 frames. Ten have passed, so 21 more end one frame after it,
    // when the old scene is gone and the new one hears touches.
    test.frames(21);
    test.tap({1, 1});
    EXPECT_EQ(std::tuple(touches, story), std::tuple(1, "entering:new entered:new "));
    EXPECT_FALSE(old);
}

TEST(Scenes, AResizedWindowShowsBordersAndTouchesStillLandRight)
{
    TestStage test({.design = {1000, 2000}, .window = {500, 1000}});
    Vec2 landed;
    test.scene()->listenToTouches({.began = [&](Touch& touch) { return landed = touch.getLocation(), false; }});
    host::resize({900, 500});
    // The scale is the smaller of 900 / 1000 and 500 / 2000, so 0.25. The picture is 250 wide,
    // with borders of (900 - 250) / 2 = 325. The touch lands at ((350 - 325) / 0.25, 100 / 0.25) =
    // (100, 400).
    EXPECT_EQ(host::viewport().origin, Vec2(325, 0));
    host::touch(0, host::Finger::down, {350, 100});
    test.frames(1);
    EXPECT_EQ(landed, Vec2(100, 400));
}

TEST(Timers, AskingAgainChangesNothingButAOneShotMayRenewItself)
{
    TestStage test;
    Node* node = test.scene();
    std::string story;
    node->after(0.5f, "key", [&] {
        story += "first ";
        node->after(0, "key", [&] { story += "renewed"; });
    });
    // The key is still waiting, so this request is dropped, although it would be due sooner.
    // Inside the callback above the key is free again, and the renewed timer runs one frame later.
    node->after(0.1f, "key", [&] { story += "never "; });
    test.frames(29);
    EXPECT_EQ(story, "");
    test.frames(1);
    EXPECT_EQ(story, "first ");
    test.frames(1);
    EXPECT_EQ(story, "first renewed");
}

TEST(Timers, RepeatingOnesKeepTheirPace)
{
    // At 0.02 the timer has to carry over what is left of each frame: starting afresh at each
    // call, it would fire in every second frame, 30 times instead of 50. At 0.001 it is held to
    // one call a frame. With a first call at 0.75, the second falls on 1.0.
    const struct {
        float interval;
        Repeat repeat;
        int callsInASecond;
    } cases[] = {{0.02f, {}, 50}, {0.001f, {}, 60}, {0.1f, {.times = 3}, 3}, {0.25f, {.firstAfter = 0.75f}, 2}};
    for (const auto& c : cases) {
        TestStage test;
        int calls = 0;
        test.scene()->every(
            c.interval, "key", [&] { ++calls; }, c.repeat);
        test.frames(60);
        EXPECT_EQ(calls, c.callsInASecond) << c.interval;
    }
}

TEST(Timers, WhatIsAskedForInAFrameFirstRunsInTheNext)
{
    std::string story;
    TestStage test;
    auto* node = test.scene()->add(make<Witness>("it", story));
    // Actions run before updates and timers, so both requests could still be served in this frame.
    // They must wait, and the timer's time starts with the next one.
    node->run(call([&] {
        node->startUpdates();
        node->after(frameInterval, "key", [&] { story += "timer"; });
    }));
    story.clear();
    test.frames(1);
    EXPECT_EQ(story, "");
    test.frames(1);
    EXPECT_EQ(story, "update:it timer");
}

TEST(Notices, ReachWhoAskedInOrderAndSkipWhoForgot)
{
    TestStage test;
    Node *a = make<Node>(), *b = make<Node>(), *c = make<Node>(), *enemy = make<Node>();
    std::string story;
    notices::observe(a, "dead", [&] {
        story += 'a';
        // `b` stands behind `a` in the round now being delivered and must be skipped already
        // there. `c` listens to `enemy` alone, so the first post gives "a" and the second "ac".
        notices::forget(b);
    });
    notices::observe(b, "dead", [&] { story += 'b'; });
    notices::observe(
        c, "dead", [&] { story += 'c'; }, enemy);
    notices::post("dead", a);
    notices::post("dead", enemy);
    EXPECT_EQ(story, "aac");
}

TEST(Touches, TheTopmostIsAskedFirstUntilOneSwallows)
{
    TestStage test;
    std::string story;
    const auto listen = [&](Node* node, char name, bool claims = false, bool swallow = false) {
        node->listenToTouches({.began = [=, &story] { return story += name, claims; },
                               .ended = [=, &story] { story += char(std::toupper(name)); },
                               .swallow = swallow});
        return node;
    };
    listen(test.scene()->add(make<Node>()), 'x');
    Node* dialog = listen(test.scene()->add(make<Node>()), 'c', true);
    listen(dialog, 'd', false, true);
    // A child with negative z is asked after its parent's own listeners. 'd' would swallow but
    // does not claim, so the touch goes on to 'e', which does both and keeps it from 'x'. Only the
    // claimers 'c' and 'e' hear the end.
    listen(dialog->add(make<Node>(), {.z = -100}), 'e', true, true);
    listen(dialog->add(make<Node>(), {.z = 5}), 'a');
    listen(dialog->add(make<Node>()), 'b');
    test.tap({1, 1});
    EXPECT_EQ(story, "abcdeCE");

    story.clear();
    dialog->setVisible(false);
    test.tap({1, 1});
    EXPECT_EQ(story, "x");
}

TEST(Touches, AClaimEndsAsItsListenerHasFared)
{
    // Each case acts between press and drag. A listener whose node is paused, hidden or in the
    // background is told "cancelled" and nothing after it; one that is removed or disabled itself,
    // or whose node is removed, hears nothing more.
    const std::pair<Function<void(Node*, TouchListener)>, std::string> cases[] = {
        {[] {}, "moved ended"},
        {[](Node* node, TouchListener) { node->getParent()->pauseTree(); }, "cancelled"},
        {[](Node* node, TouchListener) { node->setVisible(false); }, "cancelled"},
        {[] { host::toBackground(); }, "cancelled"},
        {[](Node*, TouchListener listener) { listener.remove(); }, ""},
        {[](Node*, TouchListener listener) { listener.setEnabled(false); }, ""},
        {[](Node* node, TouchListener) { node->removeSelf(); }, ""},
    };
    for (const auto& [meanwhile, expected] : cases) {
        TestStage test;
        std::string story;
        Node* node = test.scene()->add(make<Node>());
        const TouchListener listener = node->listenToTouches({.began = [] { return true; },
                                                              .moved = [&] { story += "moved "; },
                                                              .ended = [&] { story += "ended"; },
                                                              .cancelled = [&] { story += "cancelled"; }});
        test.press({1, 1});
        meanwhile(node, listener);
        test.drag({5, 5});
        test.lift();
        EXPECT_EQ(story, expected);
    }
}

} // namespace
