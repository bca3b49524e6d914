/*
 * Runs one turn of the game in a fixed order: scene switch, input and answers, physics, actions,
 * updates and timers, then drawing. Input comes before the updates, so they see its effects in the
 * same frame. What belongs to the frame alone is cleared last, after the drawing has used it.
 */
#include "engine/action/ActionRun.h"
#include "engine/app/Host.h"
#include "engine/app/Input.h"
#include "engine/app/Loop.h"
#include "engine/app/LoopState.h"
#include "engine/core/Clock.h"
#include "engine/core/FrameMemory.h"
#include "engine/data/HttpAnswers.h"
#include "engine/node/Stage.h"
#include "engine/node/StageHand.h"
#include "engine/node/Timers.h"
#include "engine/physics/PhysicsWorld.h"
#include <algorithm>
#include <cmath>

namespace {

// Jitter and stalls count as one ordinary frame, and a slow machine slows the game rather than skip it.
float gameTimeFor(float measured)
{
    const bool ordinary = std::abs(measured - frameInterval) <= 0.002f;
    // Written as a negation so that NaN, which fails both comparisons, counts as a stall too.
    const bool stall = !(measured >= 0 && measured <= 0.1f);
    return ordinary || stall ? frameInterval : std::min(measured, 2 * frameInterval);
}

void draw(Painter& painter)
{
    machine().graphics->setView(stage::size(), host::viewport());
    painter.begin(0);
    stageHand::draw(painter);
    painter.finish();
}

} // namespace

void host::redraw() { draw(LoopState::get().painter); }

bool host::frame(float secondsSinceLast)
{
    LoopState& state = LoopState::get();
    wallclock::advance(secondsSinceLast);
    // A stopped loop still advances the wall clock and returns true; the return value is false
    // once the game has ended.
    if (!state.running || state.ended)
        return !state.ended;
    timers::beginFrame();

    state.onTurn();

    const bool switched = stageHand::switchScene();
    // untimed takes the value of switched, so both the frame of a scene switch and the one after
    // it last exactly frameInterval.
    const float dt = std::exchange(state.untimed, switched) || switched ? frameInterval : gameTimeFor(secondsSinceLast);
    state.seconds += dt;
    stageHand::advanceFade(dt);

    input::deliver();
    machine().java->deliver();
    http::deliverAnswers();

    events::send(loop::beforeUpdate);
    if (Scene* scene = stage::scene(); scene && scene->isAwake() && scene->getPhysics().stepsItself())
        scene->getPhysics().step(dt);

    ActionRun::stepAll(dt);
    timers::runUpdates(dt);
    timers::runTimers(dt);
    events::send(loop::afterUpdate);

    events::send(loop::beforeDraw);
    if (machine().graphics->needsFrame())
        draw(state.painter);
    events::send(loop::afterDraw);

    Object::endFrame();
    frameMemory::reset();
    return !state.ended;
}
