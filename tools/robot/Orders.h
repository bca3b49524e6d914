#pragma once
#include "engine/core/TextMap.h"
#include <span>
#include <string>

namespace robot {

enum class Mode { first, easy, hard, endless, daily };
const char* nameOf(Mode mode);

// What the robot is told to play, and how: its command line.
struct Orders {
    Mode mode = Mode::first;
    int seed = 1;
    int runs = 1;
    int laps = 0; // of an endless run, after which it goes home as a winner; 0: until it has lost
    bool immortal = false;
    bool dodges = true;
    bool career = false;  // all runs in one game, on the same saved data
    bool reports = false; // a line for each room, and one for the results
    int killedInRoom = 0; // above 0: the game is killed in this room of the run, and started again
    std::string pictureFolder;
    TextMap<std::string> settings; // of the game, as in its settings.txt

    std::string read(std::span<char* const> arguments); // answers what is wrong, or ""
    TextMap<std::string> getAllSettings() const;        // with the developer switches that these orders need
    static const char* usage();
};

} // namespace robot
