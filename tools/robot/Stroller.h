#pragma once
#include "engine/core/Object.h"
#include "tools/robot/Floor.h"

class ContactPlayerChecker;

namespace robot {

class Whim;

// Decides the mage's moves in a room without a fight. He steps once on everything that reacts to him, the nearest
// first: hearts, books, chests, the wheel, the owl, the counter. The way out comes last.
class Stroller {
public:
    std::optional<float> decide(Whim& whim); // once a frame: a heading, or none to stand

private:
    struct Spot {
        Weak<ContactPlayerChecker> trigger; // gone once he has stepped on it
        Rect area;
        bool isExit;
    };

    void noteNewSpots();
    Floor::Route planRoute(Whim& whim);

    Floor m_floor;
    Floor::Route m_route;
    std::vector<Spot> m_spots;
    Weak<ContactPlayerChecker> m_exit; // the chosen one
    int m_frames = 0;
};

} // namespace robot
