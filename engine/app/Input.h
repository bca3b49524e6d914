#pragma once
#include "engine/app/Host.h"

// Touches, keys and typed text wait here for their turn in the frame.
namespace input {

constexpr std::string_view typed = "engine.typed"; // an event, sent with a Typed

struct Typed {
    host::Typing what;
    std::string text;
};

void deliver();
void cancel(); // forgets what waits and cancels the fingers on the screen

} // namespace input
