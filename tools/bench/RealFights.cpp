/*
 * Measures what frames of the real game cost by letting a robot play whole runs and holding the
 * costs against fixed bounds. measureRealFights starts its measures one after another, each in a
 * child process with its own driver switch. A measure makes a Run, whose play loop alternates an
 * act of the robot with a timed frame and files the times under the room they belong to. The
 * measure then gathers the samples by kind of room and prints a mean or a quantile. A run that is
 * not won throws, and the child's exit status carries that back.
 */
#include "tools/bench/RealFights.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "Classes/Game/Main/SkillInfo.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestRunData.h"
#include "engine/app/Host.h"
#include "host/GlGraphics.h"
#include "tools/bench/Table.h"
#include "tools/robot/Phone.h"
#include "tools/robot/Robot.h"
#include <GLES2/gl2.h>
#include <algorithm>
#include <csignal>
#include <ctime>
#include <numeric>
#include <sys/wait.h>
#include <unistd.h>

using robot::Phone;

namespace {

constexpr int seed = 1;
constexpr int lateLap = 10;
constexpr int artifactCount = 40; // kinds; the run adds a few
// Those that put most on the screen.
constexpr SkillType busySkills[] = {SkillType::frontArrow,    SkillType::scatterShot, SkillType::rapidFire,
                                    SkillType::wallBounce,    SkillType::ricochet,    SkillType::thunderMissile,
                                    SkillType::arcaneMissile, SkillType::blizzard,    SkillType::fireElf,
                                    SkillType::fireOrb};

using Samples = std::vector<double>;

// Needs at least one sample: an empty list gives 0 / 0, which is no number.
double mean(const Samples& samples) { return std::reduce(samples.begin(), samples.end()) / double(samples.size()); }

// The value that this share of the samples does not pass.
double quantile(Samples samples, double share)
{
    // The parameter is a copy, so sorting leaves the caller's samples in the order they were
    // played. The index is cut to a whole number: with 1,001 samples a share of 0.5 gives index
    // 500, and a share of 1 gives the largest. There must be at least one sample.
    std::ranges::sort(samples);
    return samples.at(std::size_t(share * double(samples.size() - 1)));
}

// Of all threads.
double processorMilliseconds() { return 1000.0 * double(std::clock()) / CLOCKS_PER_SEC; }

double timeFrame(Phone& phone)
{
    const double start = processorMilliseconds();
    phone.frame();
    // Waits until the driver has carried out the frame's calls, so that their cost falls into this
    // frame and not into a later one.
    glFinish();
    return processorMilliseconds() - start;
}

bool isFighting()
{
    // A null battle counts as not fighting, so frames without one never become samples.
    const GameLayerBattle* battle = current::battle();
    return battle && battle->isAwake() && battle->isBattling();
}

struct Room {
    GuankiaType kind;
    int map;
    double door;    // milliseconds of the frame that left the last room and of its own first one
    Samples frames; // of its fight
    Samples drawCalls;
};

// One run of a mage who cannot be hurt.
class Run {
public:
    Run(robot::Orders orders, Phone::Screen screen)
        : m_orders(std::move(orders)), m_phone(screen, seed, m_orders.getAllSettings())
    {
    }

    // `beforeFrame` runs from the lobby on, and answers whether the frame counts if it is one of a fight.
    std::vector<Room> play(const Function<bool()>& beforeFrame)
    {
        std::vector<Room> rooms;
        robot::Robot robot(m_phone, m_orders, seed);
        Weak<Node> shown;
        std::signal(SIGTERM, SIG_DFL); // the display has made events of these, which nobody reads
        std::signal(SIGINT, SIG_DFL);
        for (double last = 0; robot.act();) {
            // Decided before the frame is run, because the frame itself may end the fight.
            // `beforeFrame` stands ahead of isFighting so that it is called on each frame once
            // there is a room, whether or not there is a fight.
            const bool counts = !rooms.empty() && beforeFrame() && isFighting();
            const double milliseconds = timeFrame(m_phone);
            // A room other than the last one opens a new entry, and its first frame goes into the
            // door time instead of the fight. If the frame before took 3 ms and this one 5 ms, the
            // door cost 8 ms.
            if (Node* room = current::mageRoom(); room && room != shown.get()) {
                shown = room;
                const PlayerGuankiaData& record = current::record();
                rooms.push_back({record.type, record.mapId, last + milliseconds});
            } else if (counts) {
                rooms.back().frames.push_back(milliseconds);
                rooms.back().drawCalls.push_back(host::countFigures().drawCalls);
            }
            last = milliseconds;
        }
        // Samples of a run that broke off would describe fewer rooms than the bounds are meant
        // for, so they are thrown away.
        if (robot.getReport().end != robot::RunReport::End::won)
            throw std::runtime_error("the robot did not get through: " + robot.getReport().describe());
        return rooms;
    }

private:
    // Must stay above m_phone: members are built in this order, and the phone takes its settings
    // from these orders after they have been moved in.
    robot::Orders m_orders;
    Phone m_phone;
};

Samples gather(const std::vector<Room>& rooms, GuankiaType kind, Samples Room::*samples)
{
    Samples all;
    for (const Room& room : rooms)
        if (room.kind == kind)
            all.insert(all.end(), (room.*samples).begin(), (room.*samples).end());
    return all;
}

void printDrawCalls(const Samples& calls, int bound)
{
    print("    draw calls, 99 frames of 100", quantile(calls, 0.99), bound, "");
    // The median and the largest count are there to be read. Neither is held to the bound.
    std::printf("    %.0f as a rule, %.0f at most\n", quantile(calls, 0.5), quantile(calls, 1));
}

const robot::Orders easyRun = {.mode = robot::Mode::easy, .immortal = true};

void measureUsual()
{
    const std::vector<Room> rooms = Run(easyRun, Phone::Screen::full).play([] { return true; });
    print("a frame in the usual rooms of an easy run", mean(gather(rooms, GuankiaType::normal, &Room::frames)), 0.25,
          "ms");
    printDrawCalls(gather(rooms, GuankiaType::normal, &Room::drawCalls), 20);

    Samples doors;
    // Index 0 is the lobby and index 1 the room behind its door, so the first door that counts is
    // that of index 2. Doors that lead to another map are left out as well, so the bound is for
    // rooms that share a map.
    for (std::size_t i = 2; i < rooms.size(); ++i) // the lobby's door leads into another scene
        if (rooms[i].map == rooms[i - 1].map)
            doors.push_back(rooms[i].door);
    print("from a door to the next room's first frame, longest", quantile(doors, 1), 30, "ms");
    std::printf("    %.3f ms is the median of %zu doors\n", quantile(doors, 0.5), doors.size());
}

void equipMage()
{
    std::vector<TestSkillData::Skill> skills;
    for (const SkillType type : busySkills)
        skills.push_back({type, SkillInfo::s_topRank});
    GameRoot::getInstance()->getTestSkillData()->setSkills(skills);

    const std::vector<ArtifactType>& all = ResConfigSer::getInstance()->getAllArtifactTypes();
    // Picks kinds at even distances over the whole list: of 200 kinds, each fifth from index 0 to
    // 195. The set drops a kind that is met twice, which happens when the list has fewer than 40.
    std::set<ArtifactType> artifacts;
    for (std::size_t i = 0; i < artifactCount; ++i)
        artifacts.insert(all[i * all.size() / artifactCount]);
    GameRoot::getInstance()->getTestArtifactData()->setArtifactTypes(artifacts);
}

void measureDensest()
{
    Run run(
        {.mode = robot::Mode::endless,
         .laps = lateLap,
         .immortal = true,
         .settings = {{"dev.useTestDataForEndless", "1"}, {"dev.startTurnForEndless", std::to_string(lateLap - 1)}}},
        Phone::Screen::full);
    equipMage();
    int curses = 0;
    const std::vector<Room> rooms = run.play([&] {
        // This is called before each frame but works only once: the first call adds curses with
        // the numbers 1 to 9, and after that the counter keeps the loop from running.
        while (curses < lateLap - 1) // those of the laps before
            NegativeArtifactSystem::getInstance()->addRandNegaArtifact(++curses);
        return true;
    });

    const Samples boss = gather(rooms, GuankiaType::boss, &Room::frames);
    print("a frame against the boss of endless lap 10", mean(boss), 1.5, "ms");
    print("    999 frames of 1,000 stay under", quantile(boss, 0.999), 4, "ms");
    printDrawCalls(gather(rooms, GuankiaType::boss, &Room::drawCalls), 60);

    // A crowd may cost more than a boss.
    const Room heaviest =
        std::ranges::max(rooms, {}, [](const Room& room) { return room.frames.size() > 60 ? mean(room.frames) : 0; });
    // Rooms with 60 frames of fight or fewer rank as 0 in the choice above, since a few slow
    // frames would give a short fight a high mean.
    print("a frame in the heaviest room of that lap", mean(heaviest.frames), 1.5, "ms");
    print("    999 frames of 1,000 stay under", quantile(heaviest.frames, 0.999), 4, "ms");
    printDrawCalls(heaviest.drawCalls, 60);
}

void measurePixels()
{
    constexpr int framesBetweenSamples = 200;
    Run run(easyRun, Phone::Screen::pictures);
    int frame = 0;
    const std::vector<Room> rooms = run.play([&] {
        // The count goes up on each call, in a fight or not. If frame 200 is outside a fight it is
        // skipped, and the next chance is frame 400.
        const bool fills = ++frame % framesBetweenSamples == 0 && isFighting();
        // Set on each frame and not just on the sampled ones, so that the window is filled for the
        // one frame and the others stay cheap. The same answer decides whether the frame is a
        // sample, so only filled frames are timed.
        static_cast<GlGraphics*>(machine().graphics)->setFillsWindow(fills);
        return fills;
    });
    print("a usual frame without a graphics card, 540 x 960",
          quantile(gather(rooms, GuankiaType::normal, &Room::frames), 0.5), 25, "ms");
}

// The graphics driver reads its switches once, so each measure has a process of its own.
bool measureWith(const char* driverSwitch, void (*measure)())
{
    // Text still in the buffer would be copied into the child by fork and then be printed twice.
    std::fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        // Must come before the measure, because the driver is started by the phone that the
        // measure makes.
        setenv(driverSwitch, "1", true);
        setenv("GALLIUM_THREAD", "0", true); // handing each frame to a thread would cost more than the frame
        try {
            measure();
        } catch (const std::exception& failure) {
            std::fprintf(stderr, "bench: %s\n", failure.what());
            std::exit(EXIT_FAILURE);
        }
        // Ends the child here, which also writes out its buffered lines. Without it the child
        // would return into main and run the other measures a second time.
        std::exit(EXIT_SUCCESS);
    }
    int status = 0;
    const bool ended = waitpid(child, &status, 0) == child;
    if (ended && WIFSIGNALED(status))
        std::fprintf(stderr, "bench: the game ended by signal %d\n", WTERMSIG(status));
    // A status of 0 means that the child ended by itself and with EXIT_SUCCESS. A thrown failure
    // and a signal both give another value.
    return ended && status == 0;
}

} // namespace

bool measureRealFights()
{
    constexpr const char* rasteriseNothing = "GALLIUM_NOOP";
    constexpr const char* processorDraws = "LIBGL_ALWAYS_SOFTWARE";
    printHeading("the real game, processor time, GL calls submitted");
    // The first failure stops the chain, so the measures after it are not run. With the no-op
    // driver the figures hold the game and its GL calls alone, while the last measure includes the
    // drawing of the pixels.
    return measureWith(rasteriseNothing, measureUsual) && measureWith(rasteriseNothing, measureDensest) &&
           measureWith(processorDraws, measurePixels);
}
