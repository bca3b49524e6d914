/*
 * Holds the plain steps and the functions with which the game builds them. A builder puts goal,
 * duration and a Change from the table into a Step, and nothing touches a node yet. When its turn
 * comes, ActionRun calls the Change's begin, which notes the starting values, and then its apply
 * with t up to 1. Start carries what one run must remember between those calls, since the Step
 * itself is shared.
 */
#include "engine/action/Tape.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Sprite.h"
#include <algorithm>
#include <cmath>

namespace {

// Exact at both ends.
Vec2 between(const Start& start, float t) { return t < 1 ? start.from + (start.to - start.from) * t : start.to; }

template <Vec2 (*read)(Node&)>
void beginTo(Node& node, const Step& step, Start& start)
{
    // The value is read when the step's turn comes, so a step in a sequence sets out from where
    // the one before it ended.
    start = {read(node), step.goal, node.getPosition()};
}

template <Vec2 (*read)(Node&)>
void beginBy(Node& node, const Step& step, Start& start)
{
    // The goal is a distance: a node at x = 3 with a goal of 10 heads for 13, wherever it stood
    // when the action was built.
    start = {read(node), read(node) + step.goal, node.getPosition()};
}

Vec2 position(Node& node) { return node.getPosition(); }
Vec2 scale(Node& node) { return {node.getScaleX(), node.getScaleY()}; }
Vec2 rotation(Node& node) { return {node.getRotation(), 0}; }
Vec2 yaw(Node& node) { return {node.getYaw(), 0}; }
Vec2 opacity(Node& node) { return {float(node.getOpacity()), 0}; }

Vec2 percent(Node& node)
{
    // A node that is no ProgressBar reads as 0 here, and applyPercent() leaves it alone.
    const auto* bar = dynamic_cast<ProgressBar*>(&node);
    return {bar ? bar->getPercent() : 0, 0};
}

// Whatever else has moved the node meanwhile shifts the whole way.
template <Vec2 (*way)(const Step&, const Start&, float)>
void travel(Node& node, const Step& step, Start& start, float t)
{
    // If this step left the node at (10, 0) and it now stands at (10, 5), both ends move by (0,
    // 5): the way goes on beside its old line instead of pulling the node back.
    const Vec2 shift = node.getPosition() - start.lastPlace;
    start.from += shift;
    start.to += shift;
    node.setPosition(way(step, start, t));
    // Asked of the node rather than taken from way(), so that a place altered by setPosition()
    // isn't mistaken for somebody else's move.
    start.lastPlace = node.getPosition();
}

Vec2 straight(const Step&, const Start& start, float t) { return between(start, t); }

Vec2 jumping(const Step& step, const Start& start, float t)
{
    // The share of the present jump. With 2 jumps, t = 0.25 gives 0.5, the top, where 4 * 0.5 *
    // 0.5 makes the full height. At t = 1 the share is 0, so the node lands on its goal.
    const float share = std::fmod(t * float(step.count), 1.f);
    return between(start, t) + Vec2(0, 4 * step.control1.x * share * (1 - share));
}

Vec2 curved(const Step& step, const Start& start, float t)
{
    // travel() moves both ends along with the node, but the control points lie in the shared step.
    // The distance that the end has moved from the goal is therefore added to them here.
    const Vec2 shift = start.to - step.goal;
    const float u = 1 - t;
    return u * u * u * start.from + 3 * u * u * t * (step.control1 + shift) + 3 * u * t * t * (step.control2 + shift) +
           t * t * t * start.to;
}

void applyScale(Node& node, const Step&, Start& start, float t)
{
    const Vec2 now = between(start, t);
    node.setScale(now.x, now.y);
}

void applyRotation(Node& node, const Step&, Start& start, float t) { node.setRotation(between(start, t).x); }
void applyYaw(Node& node, const Step&, Start& start, float t) { node.setYaw(between(start, t).x); }
// Cut down to a whole number: halfway from 0 to 255 gives 127. The goal is still met, because
// between() returns it exactly at t = 1.
void applyOpacity(Node& node, const Step&, Start& start, float t) { node.setOpacity(int(between(start, t).x)); }
void applyVisible(Node& node, const Step& step, Start&, float) { node.setVisible(step.count); }
void applyLeave(Node& node, const Step&, Start&, float) { node.removeSelf(); }

void applyPercent(Node& node, const Step&, Start& start, float t)
{
    if (auto* bar = dynamic_cast<ProgressBar*>(&node))
        bar->setPercent(between(start, t).x);
}

// -1 is no index, so the first applyFrames() sets a frame even when that is frame 0.
void beginFrames(Node&, const Step&, Start& start) { start.from.x = -1; } // the frame that is shown

void applyFrames(Node& node, const Step& step, Start& start, float t)
{
    // count is frames times loops. For 4 frames and 2 loops it is 8: t = 0.7 gives index 5, which
    // is frame 1 of the second loop. t = 1 would give 8 and is held at 7, the last frame.
    const int index = std::min(int(t * float(step.count)), step.count - 1);
    // While the index stays the same the sprite is left alone, so a frame set by others in between
    // stays until the next change.
    if (std::exchange(start.from.x, float(index)) == float(index))
        return;
    const auto& frames = static_cast<FrameAnimation*>(step.object.get())->frames;
    if (auto* sprite = dynamic_cast<Sprite*>(&node); sprite && !frames.empty())
        sprite->setFrame(frames[index % frames.size()]);
}

constexpr Change movingBy{beginBy<position>, travel<straight>};
constexpr Change movingTo{beginTo<position>, travel<straight>};
constexpr Change jumpingBy{beginBy<position>, travel<jumping>};
constexpr Change jumpingTo{beginTo<position>, travel<jumping>};
constexpr Change curving{beginTo<position>, travel<curved>};
constexpr Change scaling{beginTo<scale>, applyScale};
// The third value is callsGame: advanceStep() then takes a Hold on the node around apply.
constexpr Change rotatingBy{beginBy<rotation>, applyRotation, true};
constexpr Change rotatingTo{beginTo<rotation>, applyRotation, true};
constexpr Change yawing{beginBy<yaw>, applyYaw};
constexpr Change fading{beginTo<opacity>, applyOpacity, true};
constexpr Change filling{beginTo<percent>, applyPercent};
constexpr Change animating{beginFrames, applyFrames};
// There is no starting value to note, and ActionRun skips a begin that is null.
constexpr Change showing{nullptr, applyVisible, true};
constexpr Change leaving{nullptr, applyLeave, true};

// A time computed from a missing picture or a speed of 0 must not make a step last for ever.
Action timed(float seconds, Step step)
{
    // NaN, infinity and negative times become 0, and advanceStep() finishes such a step at once
    // with t = 1.
    step.seconds = std::isfinite(seconds) && seconds > 0 ? seconds : 0;
    return Tape::of(std::move(step));
}

} // namespace

Action appear() { return Tape::of({.change = &showing, .count = 1}); }
Action vanish() { return Tape::of({.change = &showing, .count = 0}); }
Action leave() { return Tape::of({.change = &leaving}); }

Action wait(float seconds) { return timed(seconds, {}); }
Action moveBy(float seconds, Vec2 way) { return timed(seconds, {.change = &movingBy, .goal = way}); }
Action moveTo(float seconds, Vec2 point) { return timed(seconds, {.change = &movingTo, .goal = point}); }

Action jumpBy(float seconds, Vec2 way, float height, int jumps)
{
    return timed(seconds, {.change = &jumpingBy, .goal = way, .control1 = {height, 0}, .count = jumps});
}

Action jumpTo(float seconds, Vec2 point, float height, int jumps)
{
    return timed(seconds, {.change = &jumpingTo, .goal = point, .control1 = {height, 0}, .count = jumps});
}

Action curveTo(float seconds, Vec2 control1, Vec2 control2, Vec2 end)
{
    return timed(seconds, {.change = &curving, .goal = end, .control1 = control1, .control2 = control2});
}

Action scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }
Action scaleTo(float seconds, float scaleX, float scaleY)
{
    return timed(seconds, {.change = &scaling, .goal = {scaleX, scaleY}});
}
Action rotateBy(float seconds, float degrees) { return timed(seconds, {.change = &rotatingBy, .goal = {degrees, 0}}); }
Action rotateTo(float seconds, float degrees) { return timed(seconds, {.change = &rotatingTo, .goal = {degrees, 0}}); }
Action yawBy(float seconds, float degrees) { return timed(seconds, {.change = &yawing, .goal = {degrees, 0}}); }
Action fadeTo(float seconds, int opacity) { return timed(seconds, {.change = &fading, .goal = {float(opacity), 0}}); }
Action fadeIn(float seconds) { return fadeTo(seconds, 255); }
Action fadeOut(float seconds) { return fadeTo(seconds, 0); }
Action fillTo(float seconds, float percent) { return timed(seconds, {.change = &filling, .goal = {percent, 0}}); }

Action animate(FrameAnimation* frames)
{
    // No frames, an empty list or no loops give an empty action, which has nothing to carry out.
    // Otherwise 4 frames, 2 loops and 0.1 seconds per frame make 0.8 seconds.
    const int count = frames ? int(frames->frames.size()) * frames->loops : 0;
    if (count <= 0)
        return {};
    return timed(float(count) * frames->secondsPerFrame, {.change = &animating, .count = count, .object = frames});
}
