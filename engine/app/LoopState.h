#pragma once
#include "engine/core/Function.h"
#include "engine/picture/Painter.h"

// What lasts from one frame to the next.
struct LoopState : Object {
    static LoopState& get() { return *service<LoopState>(); }

    Function<void()> onTurn;
    Painter painter;
    double seconds = 0;
    bool running = true;
    bool ended = false;
    bool untimed = true; // the time since the last frame says nothing about the game: a start or a switch lay between
};
