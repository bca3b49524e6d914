#pragma once

// The frame's passes over updates and timers. What was asked for in this frame waits for the next.
namespace timers {

void beginFrame();
void runUpdates(float dt);
void runTimers(float dt);

} // namespace timers
