/*
 * Builds actions as lists of steps on a shared, counted tape and works out how long they last.
 * Sequences are flattened into one tape, while together, repeat and ease each become a single step
 * that holds its contents as an inner action. Copies share a tape, so operator+= extends one in
 * place only when nobody else uses it.
 */
#include "engine/action/Tape.h"
#include "engine/action/TimedAction.h"
#include <algorithm>
#include <cmath>
#include <limits>

namespace {

Action eased(float (*ease)(float, float), float rate, Action action)
{
    if (!std::isfinite(action.getDuration())) // what has no end has no share of its time
        return action;
    return Tape::of({.form = Step::Form::ease, .control1 = {rate, 0}, .ease = ease, .inner = std::move(action)});
}

// Four parabolas: the fall, and three ever lower hops.
float bounce(float t, float)
{
    // A hop covers x up to its end and has its lowest value, top, at middle. Neighbouring hops
    // meet at the value 1. For t = 0.5, x is 1.375 and the second hop gives 0.75 + 0.125 * 0.125 =
    // 0.765625.
    struct Hop {
        float end, middle, top;
    };
    constexpr float span = 2.75f;
    constexpr Hop hops[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {span, 2.625f, 0.984375f}};
    const float x = t * span;
    // The search leaves out the last hop, which is thus the answer for t = 1, where x is below no
    // end.
    const Hop& hop = *std::find_if(hops, std::end(hops) - 1, [x](const Hop& each) { return x < each.end; });
    return hop.top + (x - hop.middle) * (x - hop.middle);
}

} // namespace

Action Tape::of(Step step)
{
    Action action;
    action.m_tape = new Tape;
    action.m_tape->steps.push_back(std::move(step));
    return action;
}

float Step::getDuration() const
{
    switch (form) {
    case Form::change:
    case Form::call:
        return seconds;
    case Form::motion: {
        const float duration = static_cast<const TimedAction*>(object.get())->getDuration();
        return duration > TimedAction::instant ? duration : 0;
    }
    case Form::together: {
        float longest = 0;
        for (const Step& member : Tape::stepsOf(inner))
            longest = std::max(longest, member.getDuration());
        return longest;
    }
    case Form::repeat:
        // An endless part makes what contains it endless too, since infinity passes through the
        // sums, products and maxima.
        return count == withoutEnd ? std::numeric_limits<float>::infinity() : float(count) * inner.getDuration();
    case Form::ease:
        break;
    }
    return inner.getDuration();
}

Action::Action(std::initializer_list<Action> steps)
{
    if (steps.size() == 1) {
        *this = *steps.begin();
        return;
    }
    std::size_t count = 0;
    for (const Action& each : steps)
        count += Tape::stepsOf(each).size();
    m_tape = new Tape;
    m_tape->steps.reserve(count);
    for (const Action& each : steps)
        for (const Step& step : Tape::stepsOf(each))
            m_tape->steps.push_back(step);
}

Action::Action(TimedAction* motion)
{
    if (motion)
        *this = Tape::of({.form = Step::Form::motion, .object = motion});
}

Action::Action(const Action& other) : m_tape(other.m_tape)
{
    if (m_tape)
        ++m_tape->users;
}

Action::Action(Action&& other) noexcept : m_tape(std::exchange(other.m_tape, nullptr)) {}

// The parameter holds its own share of the new tape; after the swap it releases the old one, so
// assigning an action to itself works too.
Action& Action::operator=(Action other) noexcept
{
    std::swap(m_tape, other.m_tape);
    return *this;
}

Action::~Action()
{
    if (m_tape && --m_tape->users == 0)
        delete m_tape;
}

Action& Action::operator+=(Action next)
{
    // In a += a the parameter is a second user, so this branch builds a new tape and the loop
    // below never grows the list it reads.
    if (!m_tape || m_tape->users > 1)
        return *this = {*this, next};
    for (const Step& step : Tape::stepsOf(next))
        m_tape->steps.push_back(step);
    return *this;
}

float Action::getDuration() const
{
    float sum = 0;
    for (const Step& step : Tape::stepsOf(*this))
        sum += step.getDuration();
    return sum;
}

Action call(Function<void()> function) { return Tape::of({.form = Step::Form::call, .function = std::move(function)}); }

Action together(std::initializer_list<Action> members) { return together(std::span(members)); }

Action together(std::span<const Action> members)
{
    // Each member must be exactly one step, or its parts would run side by side. Repeating once
    // packs a longer or empty member into one: a move beside {wait, fade} gives two steps, not
    // three.
    Action oneStepEach;
    for (const Action& member : members)
        oneStepEach += Tape::stepsOf(member).size() == 1 ? member : repeat(1, member);
    return Tape::of({.form = Step::Form::together, .inner = std::move(oneStepEach)});
}

Action repeat(int times, Action action)
{
    if (times <= 0)
        return {};
    return Tape::of({.form = Step::Form::repeat, .count = times, .inner = std::move(action)});
}

Action forever(Action action)
{
    return Tape::of({.form = Step::Form::repeat, .count = Step::withoutEnd, .inner = std::move(action)});
}

Action easeIn(float rate, Action action)
{
    return eased([](float t, float r) { return std::pow(t, r); }, rate, std::move(action));
}

// Mirrors easeIn: at rate 2, half the time gives 0.75 here and 0.25 there.
Action easeOut(float rate, Action action)
{
    return eased([](float t, float r) { return 1 - std::pow(1 - t, r); }, rate, std::move(action));
}

// Two halves that meet at 0.5: at rate 2, a quarter of the time gives 0.125 and three quarters
// give 0.875.
Action easeInOut(float rate, Action action)
{
    return eased([](float t, float r) { return t < 0.5f ? std::pow(2 * t, r) / 2 : 1 - std::pow(2 - 2 * t, r) / 2; },
                 rate, std::move(action));
}

Action bounceOut(Action action) { return eased(bounce, 0, std::move(action)); }
