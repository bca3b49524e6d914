#pragma once
#include "engine/app/Host.h"
#include "engine/node/Touch.h"
#include <array>
#include <vector>

class Node;

// The fingers on the screen and who has claimed each. The frame's input step feeds it.
class Fingers : public Object {
public:
    // Sent with the Touch, after the listeners have been asked, whoever has swallowed it.
    static constexpr std::string_view landed = "engine.fingerLanded";

    void report(int id, host::Finger what, Vec2 point);
    void cutOff(TouchDuty* duty); // from the touches that it has claimed
    void cancelAll();

private:
    struct Finger {
        bool down = false;
        int id = 0;
        Touch touch;
        std::vector<Strong<TouchDuty>> claims;
    };

    void land(int id, Vec2 point);
    void lift(Finger& finger, bool cancelled);
    static void collect(Node* node, Vec2 point, std::vector<Strong<TouchDuty>>& listeners);

    std::array<Finger, 10> m_fingers;
};
