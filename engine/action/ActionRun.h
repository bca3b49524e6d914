#pragma once
#include "engine/action/Tape.h"
#include "engine/node/Duty.h"
#include <optional>

// One action being carried out by one node; the game knows it as RunningAction.
class ActionRun : public Duty {
public:
    ActionRun(Node* node, Action action, int tag);

    static void stepAll(float dt); // in the order of starting

    const int tag;
    float speed = 1;
    bool paused = false;

private:
    // A place in a sequence of steps. A step made of actions has a cursor for each that is under way.
    struct Cursor {
        explicit Cursor(std::span<const Step> steps = {}) : step(steps.data()), end(steps.data() + steps.size()) {}

        const Step* step;
        const Step* end;
        bool begun = false;
        int round = 0;
        float elapsed = 0;
        float duration = 0;
        Start start;
        std::vector<Cursor> members;
    };

    // Of an advance: the seconds that were left over at the end; none while it goes on.
    using Surplus = std::optional<float>;

    void step(float dt);
    void letGo() override;
    void begin(Cursor& cursor);
    Surplus advance(Cursor& cursor, float dt);
    Surplus advanceStep(Cursor& cursor, float dt);
    Surplus advanceTogether(Cursor& cursor, float dt);
    Surplus advanceRepeat(Cursor& cursor, float dt);
    void advanceEased(Cursor& cursor, float t);
    static void releaseMotions(const Cursor& cursor);

    bool m_fresh = true;
    bool m_stepping = false;
    Cursor m_cursor;
    Action m_action;
};
