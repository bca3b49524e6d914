#pragma once
#include "engine/action/ActionRun.h"
#include "engine/node/Duty.h"
#include "engine/node/Touch.h"
#include <string>

struct TimerDuty : Duty {
    using Duty::Duty;
    void letGo() override
    {
        function = nullptr;
        once = nullptr;
    }

    double secondsLeft = 0;
    float interval = 0; // 0: every frame
    float sinceCall = 0;
    int callsLeft = 0; // 0: without end
    std::uint32_t birthFrame = 0;
    std::size_t key = 0; // its hash: numbered keys leave nothing behind
    Function<void(float)> function;
    Function<void()> once;
};

struct UpdateDuty : Duty {
    using Duty::Duty;

    int priority = 0;
    std::uint32_t birthFrame = 0;
};

struct TouchDuty : Duty {
    using Duty::Duty;
    void letGo() override { handlers = {.swallow = handlers.swallow}; }

    TouchHandlers handlers;
    bool enabled = true;
};

// The part of a node that plain pictures never need.
struct Belongings {
    Roster<ActionRun> actions;
    Roster<TimerDuty> timers;
    Strong<UpdateDuty> updates;
    int updatePriority = 0; // the last one asked for
    Roster<TouchDuty> touchListeners;
    Roster<Duty> listeners; // for events and contacts
    Strong<PhysicsBody> body;
    Strong<Node> attendant;
    std::string name;
};
