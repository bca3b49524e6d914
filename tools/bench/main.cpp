/*
 * Times the engine under made-up loads, after the real game has been measured in its own
 * processes. Each measure builds a Bench, a test stage whose graphics only copy vertices and whose
 * speaker plays nothing, and puts sprites or a Fight on it. The frames are then timed by the wall
 * clock, and the median is printed beside a bound. The folder of the assets is shared through a
 * static that main must set before the first Bench. The exit status tells only whether the real
 * fights could be played, not whether a bound was passed.
 */
#include "engine/app/Host.h"
#include "engine/app/Loop.h"
#include "engine/data/Files.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Sprite.h"
#include "engine/test/SilentMachine.h"
#include "engine/test/TestStage.h"
#include "tools/bench/Fight.h"
#include "tools/bench/RealFights.h"
#include "tools/bench/Table.h"
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <unistd.h>

namespace {

constexpr Load usual = {.nodes = 1500,
                        .bricks = 250,
                        .obstacles = 25,
                        .enemies = 6,
                        .skeletons = 10,
                        .enemyBullets = 40,
                        .playerBullets = 15,
                        .ribbons = 30,
                        .particles = 50,
                        .pulses = 220,
                        .timers = 120,
                        .updates = 50,
                        .births = 20,
                        .sequences = 10,
                        .rays = 5,
                        .points = 5,
                        .rects = 50,
                        .texts = 3,
                        .zChanges = 10,
                        .sounds = 2};
constexpr Load densest = {.nodes = 7000,
                          .bricks = 400,
                          .obstacles = 80,
                          .enemies = 25,
                          .skeletons = 80,
                          .enemyBullets = 550,
                          .playerBullets = 400,
                          .weapons = 60,
                          .ribbons = 400,
                          .particles = 1000,
                          .pulses = 2200,
                          .timers = 1700,
                          .updates = 300,
                          .births = 300,
                          .sequences = 200,
                          .rays = 250,
                          .points = 400,
                          .rects = 1500,
                          .texts = 40,
                          .zChanges = 30,
                          .sounds = 20};
// Leaves out what has no part in physics, so that the step and the queries can be timed without
// drawing or churn. The 600 and 400 bullets are the 1,000 that measurePhysics names.
constexpr Load bodiesOnly = {.obstacles = 80,
                             .enemies = 25,
                             .enemyBullets = 600,
                             .playerBullets = 400,
                             .weapons = 10,
                             .rays = 250,
                             .points = 400,
                             .rects = 1500};
// Nothing but things that come and go, so that memory which is not given back shows up as growth.
constexpr Load churnOnly = {.births = 300, .sequences = 200};

// Takes the vertices as a driver would, and rasterises nothing.
class Upload : public SilentGraphics {
    void draw(unsigned, std::span<const Vertex> vertices, std::span<const Batch>) override
    {
        // The buffer grows and never shrinks. After the largest frame it needs no more memory,
        // which the count of allocations in measureFight relies on.
        m_buffer.resize(std::max(m_buffer.size(), vertices.size()));
        std::ranges::copy(vertices, m_buffer.begin());
    }
    std::vector<Vertex> m_buffer;
};

class Mute : public SilentSpeaker {
    // Answers that each sound has started, although nothing is played.
    bool start(int, std::string_view, float, bool) override { return true; }
};

// The stage gets pointers to the two machines below, so they are statics that outlive each Bench.
std::string s_assets;
Upload s_upload;
Mute s_mute;

struct Bench : TestStage {
    Bench() : TestStage({.machine = {.graphics = &s_upload, .speaker = &s_mute}, .assetFolder = s_assets})
    {
        // The sound only has to exist as a file. The writable folder is among the search paths
        // below so that it can be found there.
        files::write(files::writableFolder() + "hit.mp3", "never decoded");
        files::setSearchPaths({"fonts", "res/particle", "res/skeleton/enemy", files::writableFolder()});
        // Fight::stepPhysics does the stepping. If the scene stepped as well, each frame would pay
        // for two steps, and the step could not be timed alone.
        scene()->getPhysics().setStepsItself(false);
    }

    Fight* play(const Load& load)
    {
        auto* fight = scene()->add(make<Fight>(load));
        // The order matters: the camera and the bodies move first, so that the questions are put
        // to the positions of this frame, and the churn comes last.
        fight->listen(loop::beforeUpdate, [fight] {
            fight->moveCamera();
            fight->stepPhysics();
            fight->ask();
            fight->churn();
        });
        // Warms up, so that buffers have grown and the load has settled before anything is timed.
        frames(600);
        return fight;
    }
};

double millisecondsOf(const Function<void()>& work)
{
    // A steady clock cannot be set back or forward during the work. This is elapsed time, unlike
    // the processor time of the real fights.
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// The median, which a busy machine disturbs least.
double typical(const Function<double()>& measure)
{
    // `measure` is called exactly 600 times, and measureFight divides by that number. The two must
    // be changed together. After sorting, index 300 is the upper one of the two middle samples.
    std::vector<double> samples(600);
    std::ranges::generate(samples, measure);
    std::ranges::sort(samples);
    return samples[samples.size() / 2];
}

double typicalFrame(TestStage& stage)
{
    return typical([&] { return millisecondsOf([&] { stage.frames(1); }); });
}

void measureSprites()
{
    Bench bench;
    SpriteFrame* picture = Fight::makePicture();
    for (int i = 0; i < 2000; ++i) {
        // Each sprite gets a direction of its own and returns by the same way, so the crowd keeps
        // moving and never drifts away.
        const Vec2 way = Vec2::polar(float(i), 300);
        bench.scene()->add(make<Sprite>(picture), {.at = {600, 1100}})->run(forever({moveBy(1, way), moveBy(1, -way)}));
    }
    print("2,000 sprites, each moved by its own action", typicalFrame(bench), 0.5, "ms");
}

void measurePhysics()
{
    Bench bench;
    // Added directly and not by Bench::play, so no listener does the work during the frame. The
    // lambda below does it by hand and can time one part of it.
    auto* fight = bench.scene()->add(make<Fight>(bodiesOnly));
    const auto afterMoving = [&](void (Fight::*work)()) {
        return typical([&] {
            bench.frames(1);
            fight->moveCamera();
            // The questions need bodies that have already been stepped to this frame, so the step
            // is made first and left out of the time. When the step itself is measured it must not
            // be done twice.
            if (work != &Fight::stepPhysics)
                fight->stepPhysics();
            return millisecondsOf({fight, work});
        });
    };
    print("physics step, 1,200 bodies, all moving", afterMoving(&Fight::stepPhysics), 0.4, "ms");
    print("1,500 rectangles, 400 points and 250 rays against them", afterMoving(&Fight::ask), 1, "ms");
    std::printf("    %.3f ms if they asked about the 1,000 bullets as well\n", afterMoving(&Fight::askAboutBulletsToo));
}

void measureFight(const char* what, const Load& load, double bound, bool allocatesNothing)
{
    Bench bench;
    const Fight* fight = bench.play(load);
    // Taken after the warm-up. typicalFrame runs 600 frames, so the difference divided by 600 is
    // the contacts of one frame: 3,000 new ones give 5. The fraction is dropped.
    const long contacts = fight->getContactCount();
    print(what, typicalFrame(bench), bound, "ms");
    const auto [drawCalls, nodes, bodies] = host::countFigures();
    std::printf("    %d nodes, %d bodies, %ld contacts begun, %d draw calls\n", nodes, bodies,
                (fight->getContactCount() - contacts) / 600, drawCalls);
    if (!allocatesNothing)
        return;
    // The first call is made for its effect on the count, and its answer is dropped. It must stand
    // right before the frames, or the allocations of the printing above would be counted too.
    bench.countAllocations();
    bench.frames(600);
    print("    allocations in 600 warm frames", double(bench.countAllocations()), 0, "");
}

double residentMegabytes()
{
    // The first two numbers of this file are the whole size and the resident part, both in pages.
    // With pages of 4,096 bytes, 25,600 resident pages are 100 MB.
    long size = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> size >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

void measureMemory()
{
    Bench bench;
    bench.play(churnOnly);
    residentMegabytes(); // reading it takes some, the first time
    // Bench::play has run 600 frames already, so this makes 2,000, and the 18,000 below make
    // 20,000.
    bench.frames(1400);
    const double early = residentMegabytes();
    bench.frames(18000);
    // The early figure is the bound itself: memory may fall or stay as it is, but any growth is
    // marked.
    print("memory after 20,000 frames of churn, and after 2,000", residentMegabytes(), early, "MB");
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 2)
        return std::fputs("usage: bench ASSET_FOLDER/\n", stderr), 2;
    // Made absolute so that the folder is still found if the working directory changes.
    s_assets = std::filesystem::absolute(arguments[1]);

    // Runs before any Bench exists, so the child processes do not inherit a stage. When it fails,
    // the engine is still measured and the failure is told at the end.
    const bool played = measureRealFights();
    std::puts("");
    printHeading("the engine alone, vertices handed over, nothing rasterised");
    measureSprites();
    measurePhysics();
    measureFight("the usual frame", usual, 0.7, true);
    measureFight("the densest frame", densest, 5, false);
    measureMemory();
    return played ? 0 : 1;
}
