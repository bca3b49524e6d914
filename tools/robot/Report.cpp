/*
 * Writes the reports of rooms and runs as single lines of name=value pairs, and measures the
 * memory that the program holds.
 */
#include "tools/robot/Report.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/app/Loop.h"
#include <algorithm>
#include <fstream>
#include <unistd.h>

namespace robot {

std::string RoomReport::describe() const
{
    // Indexed by the value of the enum, so the order must match GuankiaType.
    constexpr const char* kinds[] = {"normal", "elite", "boss", "bar", "lobby", "finish"};
    return QzStringUtil::format(
        "room=%d id=%d kind=%s boss=%s seconds=%.1f hits=%d hp_lost=%d hp_left=%d memory_kb=%ld", number, id,
        kinds[int(kind)], boss.empty() ? "-" : boss.c_str(), float(fightFrames) * frameInterval, hits, hpLost, hpLeft,
        kilobytes);
}

std::string RunReport::describe() const
{
    // In the order of RunReport::End.
    constexpr const char* ends[] = {"won", "lost", "broke", "stuck"};
    // "rooms" is the number of the last room entered, not the length of the list.
    return QzStringUtil::format("end=%s rooms=%d frames=%d complaints=%d", ends[int(end)],
                                rooms.empty() ? 0 : rooms.back().number, frames, complaints);
}

std::string RunReport::describeResults() const
{
    return QzStringUtil::format("score=%d grade=%d diamonds=%d", score, grade, diamonds);
}

long measureKilobytes()
{
    long allPages = 0;
    long residentPages = 0;
    // The file counts in pages: first the whole size, then the part in memory. If it cannot be
    // read, the answer is 0.
    std::ifstream("/proc/self/statm") >> allPages >> residentPages;
    // With pages of 4096 bytes, 2560 of them give 10240 kilobytes.
    return residentPages * sysconf(_SC_PAGESIZE) / 1024;
}

} // namespace robot
