/*
 * Carries out the tapes of steps that nodes are told to run. stepAll() hands the frame's time to
 * the awake runs; advance() walks a cursor along its steps through begin() and advanceStep() and
 * passes time left over by one step on to the next. Steps made of inner actions keep member
 * cursors and come back to advance(), so nesting is recursion. Runs may share a tape, so progress
 * lives in the cursors. RunningAction is a weak handle that treats a run that is over like none.
 */
#include "engine/action/ActionRun.h"
#include "engine/action/TimedAction.h"
#include "engine/core/FrameMemory.h"
#include "engine/node/Belongings.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr int mostRoundsPerFrame = 256; // so that no duration, however small, hangs a frame

using Form = Step::Form;

struct AllRuns : Object {
    Roster<ActionRun> roster;
};

TimedAction& motionOf(const Step& step) { return *static_cast<TimedAction*>(step.object.get()); }

ActionRun* running(const Weak<ActionRun>& handle)
{
    ActionRun* run = handle;
    return run && !run->isOver() ? run : nullptr;
}

} // namespace

// m_cursor is declared before m_action, so it is taken from the parameter before that is moved
// away. Its pointers lead into the tape, which m_action then holds for as long as the run needs
// it.
ActionRun::ActionRun(Node* node, Action action, int tag)
    : Duty(node), tag(tag), m_cursor(Tape::stepsOf(action)), m_action(std::move(action))
{
    service<AllRuns>()->roster.add(this);
}

void ActionRun::stepAll(float dt)
{
    service<AllRuns>()->roster.walk([dt](ActionRun& run) {
        if (run.isAwake())
            run.step(dt);
    });
}

void ActionRun::step(float dt)
{
    // The first step gets no time, so a new run shows its state at t = 0 instead of skipping ahead
    // by a frame that began before it. The flag is spent even when the run is paused.
    const bool fresh = std::exchange(m_fresh, false);
    if (paused)
        return;
    m_stepping = true;
    const bool finished = advance(m_cursor, fresh ? 0 : dt * speed).has_value();
    m_stepping = false;
    // A step may have ended this run; letGo() then put off its work because of m_stepping, and it
    // is done here.
    if (isOver())
        letGo();
    else if (finished)
        end();
}

// A run that is stopped by one of its own steps keeps its tape until that step returns.
void ActionRun::letGo()
{
    if (m_stepping)
        return;
    // The motions are reached through the cursor and the tape, so they come first.
    releaseMotions(m_cursor);
    m_cursor = Cursor();
    m_action = {};
}

void ActionRun::releaseMotions(const Cursor& cursor)
{
    // When a cursor stands at its end, begun is false, so the step pointer is not read past the
    // tape.
    if (cursor.begun && cursor.step->form == Form::motion)
        motionOf(*cursor.step).m_target = nullptr;
    for (const Cursor& member : cursor.members)
        releaseMotions(member);
}

ActionRun::Surplus ActionRun::advance(Cursor& cursor, float dt)
{
    for (; cursor.step != cursor.end; ++cursor.step) {
        // isOver() is asked again after begin(), since starting a motion may stop the run. An
        // empty sequence falls through the loop and gives back the whole dt.
        if (!cursor.begun && !isOver())
            begin(cursor);
        const Surplus surplus = isOver() ? Surplus() : advanceStep(cursor, dt);
        if (!surplus)
            return {};
        dt = *surplus;
        cursor.begun = false;
    }
    return dt;
}

void ActionRun::begin(Cursor& cursor)
{
    const Step& step = *cursor.step;
    cursor.begun = true;
    cursor.round = 0;
    cursor.elapsed = 0;
    cursor.duration = step.seconds;
    cursor.members.clear();

    switch (step.form) {
    case Form::change:
        if (step.change && step.change->begin)
            step.change->begin(*getNode(), step, cursor.start);
        break;
    case Form::call:
        break;
    case Form::motion: {
        const Hold hold(getNode());
        motionOf(step).m_target = getNode();
        motionOf(step).m_elapsed = 0;
        motionOf(step).start(getNode());
        cursor.duration = step.getDuration();
        break;
    }
    case Form::together:
        // Each member gets a cursor over a sequence of one step, so members advance side by side
        // instead of in turn.
        for (const Step& member : Tape::stepsOf(step.inner))
            cursor.members.emplace_back(std::span(&member, 1));
        break;
    case Form::ease:
        cursor.duration = step.getDuration();
        cursor.start.from.x = 0; // the inner action's own time
        [[fallthrough]];
    case Form::repeat:
        cursor.members.emplace_back(Tape::stepsOf(step.inner));
        break;
    }
}

ActionRun::Surplus ActionRun::advanceStep(Cursor& cursor, float dt)
{
    const Step& step = *cursor.step;
    cursor.elapsed += dt;
    // With a duration of 0.5, elapsed 0.48 and dt 0.05, elapsed becomes 0.53: t is 1 and 0.03 is
    // left over. A duration of 0 is done at once, before any division. Inside an ease dt may be
    // negative; if elapsed falls below 0, t stays 0.
    const bool done = cursor.elapsed >= cursor.duration;
    const float t = done ? 1 : cursor.elapsed > 0 ? cursor.elapsed / cursor.duration : 0;

    switch (step.form) {
    case Form::change:
        if (step.change && step.change->callsGame) {
            const Hold hold(getNode());
            step.change->apply(*getNode(), step, cursor.start, t);
        } else if (step.change) {
            step.change->apply(*getNode(), step, cursor.start, t);
        }
        break;
    case Form::call: {
        const Hold hold(getNode());
        step.function();
        // A call takes no time, so the next step gets all of dt.
        return dt;
    }
    case Form::motion: {
        const Hold hold(getNode());
        TimedAction& motion = motionOf(step);
        // The motion object belongs to the tape, which other runs may share, so its target and
        // time are set anew before it steps.
        motion.m_target = getNode();
        motion.m_elapsed = cursor.elapsed;
        motion.step(getNode(), t);
        if (done)
            motion.m_target = nullptr;
        break;
    }
    case Form::together:
        return advanceTogether(cursor, dt);
    case Form::repeat:
        return advanceRepeat(cursor, dt);
    case Form::ease:
        advanceEased(cursor, t);
        break;
    }
    return done ? Surplus(cursor.elapsed - cursor.duration) : Surplus();
}

// Lasts as long as the longest member, whose surplus is the least. With dt 0.05 and members that
// need 0.01 and 0.03 more, the surpluses are 0.04 and 0.02, and 0.02 goes on. A finished member
// returns dt whole and so doesn't lower the result.
ActionRun::Surplus ActionRun::advanceTogether(Cursor& cursor, float dt)
{
    bool allDone = true;
    float least = dt;
    for (Cursor& member : cursor.members) {
        const Surplus surplus = advance(member, dt);
        allDone = allDone && surplus;
        least = std::min(least, surplus.value_or(dt));
    }
    return allDone ? Surplus(least) : Surplus();
}

ActionRun::Surplus ActionRun::advanceRepeat(Cursor& cursor, float dt)
{
    const Step& step = *cursor.step;
    const Step* first = Tape::stepsOf(step.inner).data();
    Cursor& inner = cursor.members.front();
    for (int rounds = 1;; ++rounds) {
        // True if this call plays the round from its very start. If such a round also gives back
        // all of dt, it has no length, and repeating it at once would not use up time.
        const bool wholeRound = inner.step == first && !inner.begun;
        const Surplus surplus = advance(inner, dt);
        if (!surplus || (step.count != Step::withoutEnd && ++cursor.round == step.count))
            return surplus;
        // The finished step left begun false, so the next advance() begins the first step afresh
        // and reads new starting values.
        inner.step = first;
        if ((wholeRound && *surplus >= dt) || rounds == mostRoundsPerFrame) // a round of no length: once a frame
            return {};
        dt = *surplus;
    }
}

// The inner action runs on a bent clock, which may go back but reaches the end only with the ease.
void ActionRun::advanceEased(Cursor& cursor, float t)
{
    const Step& step = *cursor.step;
    // Below t = 1 the share stays under 1, so an ease that overshoots to 1.1 can't finish the
    // inner action early. At the end it is 2, so that rounding can't leave the inner action short
    // of its end.
    const float share = t < 1 ? std::min(step.ease(t, step.control1.x), 0.99999f) : 2;
    const float innerTime = share * cursor.duration;
    const float dt = innerTime - std::exchange(cursor.start.from.x, innerTime);
    // The ease has no later frame for rounds of no length.
    for (int rounds = 1; !advance(cursor.members.front(), dt) && t >= 1 && !isOver() && rounds < mostRoundsPerFrame;)
        ++rounds;
}

RunningAction::RunningAction(ActionRun* run) : m_run(run) {}
RunningAction::operator bool() const { return running(m_run); }
bool RunningAction::operator==(const RunningAction& other) const { return running(m_run) == running(other.m_run); }

void RunningAction::stop()
{
    // The strong handle keeps the run in being until end() has returned.
    if (const Strong<ActionRun> run = running(m_run))
        run->end();
}

float RunningAction::getSpeed() const { return *this ? running(m_run)->speed : 0; }

void RunningAction::setSpeed(float factor)
{
    // A negative factor becomes 0, which holds the run in place; NaN and infinity leave the speed
    // as it was.
    if (*this && std::isfinite(factor))
        running(m_run)->speed = std::max(factor, 0.f);
}

void RunningAction::pause()
{
    if (ActionRun* run = running(m_run))
        run->paused = true;
}

void RunningAction::resume()
{
    if (ActionRun* run = running(m_run))
        run->paused = false;
}

RunningAction Node::run(Action action, int tag)
{
    return RunningAction(belongings().actions.add(make<ActionRun>(this, std::move(action), tag)));
}

RunningAction Node::getAction(int tag) const
{
    const auto hasTag = [tag](const ActionRun& run) { return run.tag == tag; };
    return RunningAction(m_belongings ? m_belongings->actions.find(hasTag) : nullptr);
}

// The span lies in frame memory, which host::frame() resets at its end, so it must not be kept
// longer.
std::span<const RunningAction> Node::getActions(int tag) const
{
    std::vector<RunningAction> found;
    if (m_belongings)
        m_belongings->actions.walk([&](ActionRun& run) {
            if (run.tag == tag)
                found.push_back(RunningAction(&run));
        });
    return frameMemory::copy(found);
}

void Node::stopActions(int tag)
{
    // Goes through a copy of the list, so stopping a run can't disturb the walk.
    for (RunningAction action : getActions(tag))
        action.stop();
}

void Node::stopActions()
{
    if (m_belongings)
        m_belongings->actions.endAll();
}
