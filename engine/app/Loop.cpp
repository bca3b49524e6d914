/*
 * Lets the game steer its loop through LoopState, which host::frame() reads; start() also makes
 * the next frame untimed.
 */
#include "engine/app/Loop.h"
#include "engine/app/LoopState.h"

void loop::onTurn(Function<void()> function) { LoopState::get().onTurn = std::move(function); }
void loop::stop() { LoopState::get().running = false; }
void loop::start() { LoopState::get().running = LoopState::get().untimed = true; }
bool loop::isRunning() { return LoopState::get().running; }
double loop::seconds() { return LoopState::get().seconds; }
