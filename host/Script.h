#pragma once
#include "engine/math/Vec2.h"
#include <string>
#include <vector>

// What a player does in an off-screen run, frame by frame: "30 tap 621 400; 90 picture home.png".
class Script {
public:
    enum class Verb { press, move, release, tap, back, type, backspace, enter, background, foreground, picture };

    struct Step {
        int frame; // the first is 1
        Verb verb;
        Vec2 point; // in design points
        int finger = 0;
        std::string text;
    };

    // Steps end with a line or a semicolon, and "#" begins a comment. Answers what is wrong, or "".
    std::string add(std::string_view text);

    const std::vector<Step>& getSteps() const { return m_steps; } // by frame, then as they were written

private:
    std::vector<Step> m_steps;
};
