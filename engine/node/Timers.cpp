/*
 * Runs the updates and timers of all nodes, once for each pass. A duty stands in a roster of the
 * shared schedule, where the passes find it, and is also held by its node's belongings, through
 * which it is found again and ended. Each duty notes the frame of its birth and is skipped while
 * that number stands, so beginFrame() has to count on before new ones can run.
 */
#include "engine/node/Timers.h"
#include "engine/app/Loop.h"
#include "engine/node/Belongings.h"
#include <cmath>
#include <map>

namespace {

// So that half a second is 30 frames, however the floats fall.
constexpr double tolerance = 1e-5;

struct Schedule : Object {
    std::uint32_t frame = 0;
    std::map<int, Roster<UpdateDuty>> updates; // by priority
    Roster<TimerDuty> timers;
};

Schedule& schedule() { return *service<Schedule>(); }

// Zero stands for every frame. Without this, an interval shorter than a frame would make
// runTimers() ring several times in a row.
float zeroWithinAFrame(float seconds) { return seconds > frameInterval ? seconds : 0; }

TimerDuty* findTimer(const Belongings& own, std::string_view key)
{
    // Only the hash of a key is kept and compared, never its text.
    const std::size_t hash = std::hash<std::string_view>()(key);
    return own.timers.find([hash](const TimerDuty& timer) { return timer.key == hash; });
}

// Null when one is waiting under this key.
TimerDuty* startTimer(Node* node, Belongings& own, std::string_view key, float firstAfter)
{
    if (findTimer(own, key))
        return nullptr;
    TimerDuty* timer = schedule().timers.add(own.timers.add(make<TimerDuty>(node)));
    timer->key = std::hash<std::string_view>()(key);
    timer->secondsLeft = zeroWithinAFrame(firstAfter);
    timer->birthFrame = schedule().frame;
    return timer;
}

void ring(TimerDuty& timer)
{
    const Hold hold(timer.getNode());
    // Copied, because the function may end its own timer while it runs.
    const Function<void(float)> function = timer.function;
    const Function<void()> once = timer.once;
    // A count that starts at 0 is never lowered, so such a timer has no end; one that starts at 3
    // ends with its third call.
    if (timer.callsLeft > 0 && --timer.callsLeft == 0)
        timer.end(); // first, so that the function may ask again under the same key
    once();
    function(std::exchange(timer.sinceCall, 0));
}

} // namespace

void timers::beginFrame() { ++schedule().frame; }

void timers::runUpdates(float dt)
{
    const std::uint32_t frame = schedule().frame;
    for (auto& [priority, roster] : schedule().updates)
        roster.walk([=](UpdateDuty& duty) {
            if (!duty.isAwake() || duty.birthFrame == frame)
                return;
            const Hold hold(duty.getNode());
            duty.getNode()->update(dt);
        });
}

void timers::runTimers(float dt)
{
    const std::uint32_t frame = schedule().frame;
    schedule().timers.walk([=](TimerDuty& timer) {
        if (!timer.isAwake() || timer.birthFrame == frame)
            return;
        timer.sinceCall += dt;
        timer.secondsLeft -= dt;
        // Catches up after a long frame: with 0.1 left, an interval of 0.5 and a dt of 0.7, it
        // rings at -0.6 and again at -0.1, then waits 0.4. The second call is given 0 seconds. A
        // function that pauses its node or ends the timer stops the loop.
        while (timer.secondsLeft <= tolerance && timer.isAwake()) {
            timer.secondsLeft = timer.interval > 0 ? timer.secondsLeft + timer.interval : 0;
            ring(timer);
            // With no interval secondsLeft stays 0, and the loop would not end.
            if (timer.interval == 0)
                break;
        }
    });
}

void Node::after(float seconds, std::string_view key, Function<void()> function)
{
    if (TimerDuty* timer = startTimer(this, belongings(), key, seconds)) {
        timer->once = std::move(function);
        timer->callsLeft = 1;
    }
}

void Node::every(float seconds, std::string_view key, Function<void(float)> function, Repeat repeat)
{
    if (TimerDuty* timer =
            startTimer(this, belongings(), key, std::isnan(repeat.firstAfter) ? seconds : repeat.firstAfter)) {
        timer->function = std::move(function);
        timer->interval = zeroWithinAFrame(seconds);
        timer->callsLeft = repeat.times;
    }
}

void Node::stopTimer(std::string_view key)
{
    if (const Strong<TimerDuty> timer = m_belongings ? findTimer(*m_belongings, key) : nullptr)
        timer->end();
}

void Node::stopTimers()
{
    if (!m_belongings)
        return;
    stopUpdates();
    m_belongings->timers.endAll();
}

void Node::startUpdates(int priority)
{
    belongings().updatePriority = priority;
    Strong<UpdateDuty>& updates = belongings().updates;
    if (updates && updates->priority == priority)
        return;
    stopUpdates();
    updates = schedule().updates[priority].add(make<UpdateDuty>(this));
    updates->priority = priority;
    updates->birthFrame = schedule().frame;
}

void Node::stopUpdates()
{
    if (m_belongings && m_belongings->updates)
        std::exchange(m_belongings->updates, nullptr)->end();
}

void Node::updateWhileInScene()
{
    m_updatesInScene = true;
    // Leaving the scene ends the updates through cleanUp(), so NodeRunner::enter() calls this
    // again; the priority outlives them in the belongings.
    if (isInScene())
        startUpdates(belongings().updatePriority);
}
