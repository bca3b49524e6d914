#pragma once
#include "engine/action/Action.h"
#include <vector>

struct Step;

// What a step found when its turn came.
struct Start {
    Vec2 from;
    Vec2 to;
    Vec2 lastPlace; // where the step left the node; any difference is somebody else's move
};

// One kind of plain step: how it changes a node as t goes from 0 to 1.
struct Change {
    void (*begin)(Node& node, const Step& step, Start& start);
    void (*apply)(Node& node, const Step& step, Start& start, float t);
    bool callsGame = false; // through an overridable setter or a hook
};

struct Step {
    enum class Form : unsigned char { change, call, motion, together, repeat, ease };
    static constexpr int withoutEnd = -1;

    Form form = Form::change;
    float seconds = 0;              // of a change
    const Change* change = nullptr; // none: it only waits
    Vec2 goal = {};
    Vec2 control1 = {}; // of a curve; x alone: the height of a jump, the rate of an ease
    Vec2 control2 = {};
    int count = 0; // of jumps or rounds
    float (*ease)(float t, float rate) = nullptr;
    Function<void()> function = {};
    Strong<Object> object = {}; // the motion, or the frames
    Action inner = {};          // of `together`: one step for each member

    float getDuration() const;
};

// The steps of an action. Copies of the action and all its runs share one tape, which is therefore
// never changed while it has more than one user.
struct Tape {
    static Action of(Step step);
    static std::span<const Step> stepsOf(const Action& action)
    {
        return action.m_tape ? std::span<const Step>(action.m_tape->steps) : std::span<const Step>();
    }

    int users = 1;
    std::vector<Step> steps;
};
