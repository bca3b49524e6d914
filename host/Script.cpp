/*
 * Turns script text into steps sorted by frame. Each line is cut at its comment, then split at
 * semicolons; for every piece the table of forms tells which verb a word means and which arguments
 * must follow. The first faulty piece ends the reading, and the steps before it stay added.
 */
#include "host/Script.h"
#include "host/Words.h"
#include <algorithm>
#include <cmath>

namespace {

using Verb = Script::Verb;

enum class Takes { nothing, finger, pointAndFinger, text };

struct Form {
    std::string_view word;
    Verb verb;
    Takes takes;
};

constexpr Form forms[] = {
    {"press", Verb::press, Takes::pointAndFinger},
    {"move", Verb::move, Takes::pointAndFinger},
    {"release", Verb::release, Takes::finger},
    {"tap", Verb::tap, Takes::pointAndFinger},
    {"back", Verb::back, Takes::nothing},
    {"type", Verb::type, Takes::text},
    {"backspace", Verb::backspace, Takes::nothing},
    {"enter", Verb::enter, Takes::nothing},
    {"background", Verb::background, Takes::nothing},
    {"foreground", Verb::foreground, Takes::nothing},
    {"picture", Verb::picture, Takes::text},
};

bool readPoint(std::string_view& rest, Vec2& point)
{
    // Two statements, because each take shortens the rest and x must go first. A missing number
    // becomes NAN, so one test refuses it along with a written "inf" or "nan".
    const std::optional<float> x = words::toNumber<float>(words::take(rest));
    const std::optional<float> y = words::toNumber<float>(words::take(rest));
    point = {x.value_or(NAN), y.value_or(NAN)};
    return std::isfinite(point.x) && std::isfinite(point.y);
}

bool readFinger(std::string_view rest, int& finger)
{
    // No finger means finger 0. What is no whole number becomes -1 and is refused like a negative
    // one.
    finger = rest.empty() ? 0 : words::toNumber<int>(rest).value_or(-1);
    return finger >= 0;
}

bool readArguments(Takes takes, std::string_view rest, Script::Step& step)
{
    switch (takes) {
    case Takes::nothing:
        return rest.empty();
    case Takes::finger:
        return readFinger(rest, step.finger);
    case Takes::pointAndFinger:
        return readPoint(rest, step.point) && readFinger(rest, step.finger);
    case Takes::text:
        step.text = rest;
        return !rest.empty();
    }
    return false;
}

std::optional<Script::Step> readStep(std::string_view text)
{
    // "30 tap 621 400" gives frame 30 and the word "tap", and leaves "621 400" for the arguments.
    // An unreadable frame becomes 0, which is refused below.
    const int frame = words::toNumber<int>(words::take(text)).value_or(0);
    const Form* form = std::ranges::find(forms, words::take(text), &Form::word);
    if (frame < 1 || form == std::end(forms))
        return std::nullopt;
    Script::Step step = {frame, form->verb};
    return readArguments(form->takes, text, step) ? std::optional(step) : std::nullopt;
}

} // namespace

std::string Script::add(std::string_view text)
{
    while (!text.empty()) {
        std::string_view line = words::take(text, "\n");
        // The comment goes first, so a semicolon inside it begins no step.
        for (line = words::take(line, "#"); !line.empty();) {
            const std::string_view written = words::trim(words::take(line, ";"));
            if (written.empty())
                continue;
            const std::optional<Step> step = readStep(written);
            if (!step)
                return "\"" + std::string(written) + "\" is no step of a script";
            // Goes behind the steps of the same frame, which keeps them in written order, also
            // over several calls.
            m_steps.insert(std::ranges::upper_bound(m_steps, step->frame, {}, &Step::frame), *step);
        }
    }
    return {};
}
