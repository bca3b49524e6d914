#pragma once
#include "Classes/Service/Types/GuankiaType.h"
#include <string>
#include <vector>

namespace robot {

// What happened in one room.
struct RoomReport {
    int number = 0; // in the run, over all laps: the one on its door; the lobby is 0
    int id = 0;     // in the level table
    GuankiaType kind = GuankiaType::lobby;
    std::string boss; // the name of its family, if there is one
    int fightFrames = 0;
    int hits = 0;
    int hpLost = 0;     // armour too
    int hpLeft = 0;     // at its end
    long kilobytes = 0; // that the program held as it began

    std::string describe() const;
};

// What happened in one run.
struct RunReport {
    enum class End { won, lost, broke, stuck }; // broke: the attempt cost more diamonds than it had

    End end = End::stuck;
    int frames = 0;
    int complaints = 0;
    int troubleFrame = 0; // in which it first complained, or else the robot gave up; 0: all went well
    std::string troubleRoom;
    std::vector<RoomReport> rooms;

    // From the results; a daily challenge has the score alone.
    int score = 0;
    int grade = 0; // 1 to 6
    int diamonds = 0;

    std::string describe() const;
    std::string describeResults() const;
};

long measureKilobytes(); // of memory that the program holds

} // namespace robot
