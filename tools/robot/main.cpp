/*
 * Reads the orders, plays the runs and prints a report for each. Runs go in games, each with its
 * own phone; a game ends at its first trouble, which is then played again from the start to take a
 * picture. That works only if the same seeds and settings lead to the same frames. The program
 * returns 0 if all went well, 1 after trouble, and 2 for faulty orders or an exception.
 */
#include "tools/robot/Phone.h"
#include "tools/robot/Robot.h"
#include <cstdio>
#include <filesystem>

using namespace robot;

namespace {

// With a last frame, it stops there.
RunReport play(Phone& phone, const Orders& orders, int seed, int lastFrame = 0)
{
    Robot robot(phone, orders, seed);
    while (robot.act()) {
        phone.frame();
        // Tested after the frame has been played, so the last frame is included. The default 0
        // never matches, as the count is at least 1 here.
        if (robot.getReport().frames == lastFrame)
            break;
    }
    return robot.getReport();
}

void print(const Orders& orders, int seed, const RunReport& run)
{
    if (orders.reports) {
        for (const RoomReport& room : run.rooms)
            std::printf("  %s\n", room.describe().c_str());
        std::printf("  %s\n", run.describeResults().c_str());
    }
    std::printf("%s seed=%d %s\n", nameOf(orders.mode), seed, run.describe().c_str());
    // Shows each result at once, even when the output goes to a file or pipe.
    std::fflush(stdout);
}

// Most runs need no screen. The one that does is played again with one, up to its trouble.
void showTrouble(Orders orders, int firstSeed, int seed, const RunReport& run)
{
    const std::string file = std::filesystem::path(orders.pictureFolder) /
                             ("trouble-" + std::string(nameOf(orders.mode)) + '-' + std::to_string(seed) + ".png");
    std::printf("  trouble at frame %d, %s: %s\n", run.troubleFrame, run.troubleRoom.c_str(), file.c_str());
    std::fflush(stdout);

    // The orders are a copy, so this affects only the replay: it takes no pictures on the way. The
    // file name above still needed the folder.
    orders.pictureFolder.clear();
    Phone phone(Phone::Screen::pictures, firstSeed, orders.getAllSettings());
    // Earlier runs on the same phone have changed its saved data, so they are repeated first. With
    // first seed 5 and trouble in seed 7, runs 5 and 6 are played in full and 7 up to its trouble.
    for (int earlier = firstSeed; earlier < seed; ++earlier)
        play(phone, orders, earlier);
    play(phone, orders, seed, run.troubleFrame);
    phone.savePicture(file);
}

// Runs on one phone, until one of them meets trouble. Answers whether all went well.
bool playOneGame(const Orders& orders, int firstSeed, int runs)
{
    // Robot takes pictures exactly when a folder is set, so the phone needs graphics in that case.
    // It is optional so that it can be ended early.
    std::optional<Phone> phone(std::in_place,
                               orders.pictureFolder.empty() ? Phone::Screen::none : Phone::Screen::pictures, firstSeed,
                               orders.getAllSettings());
    for (int seed = firstSeed; seed < firstSeed + runs; ++seed) {
        const RunReport run = play(*phone, orders, seed);
        print(orders, seed, run);
        if (run.troubleFrame > 0) {
            // showTrouble() makes a phone of its own, and there may be only one at a time.
            phone.reset();
            showTrouble(orders, firstSeed, seed, run);
            return false;
        }
    }
    return true;
}

} // namespace

int main(int count, char** arguments)
try {
    Orders orders;
    if (const std::string fault = orders.read({arguments + 1, arguments + count}); !fault.empty()) {
        std::fprintf(stderr, "robot: %s\n\n%s", fault.c_str(), Orders::usage());
        return 2;
    }
    if (!orders.pictureFolder.empty())
        std::filesystem::create_directories(orders.pictureFolder);

    bool wentWell = true;
    // In a career all runs share one phone and its saved data. Five runs make one game of five, or
    // else five games of one, each with the next seed.
    const int runsOfGame = orders.career ? orders.runs : 1;
    // The game stands to the left of &&, so it is played even if an earlier one met trouble.
    for (int run = 0; run < orders.runs; run += runsOfGame)
        wentWell = playOneGame(orders, orders.seed + run, runsOfGame) && wentWell;
    return wentWell ? 0 : 1;
} catch (const std::exception& failure) {
    std::fprintf(stderr, "robot: %s\n", failure.what());
    return 2;
}
