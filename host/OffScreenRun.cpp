/*
 * Drives the game frame by frame from a script. Each round first performs the steps due in the
 * coming frame, then tells the graphics whether its pixels matter, runs and times the frame, and
 * last reads back the pictures asked for. The steps must be sorted by frame, because both the
 * search for the due ones and the default length of the run rely on it.
 */
#include "host/OffScreenRun.h"
#include "engine/app/Host.h"
#include "engine/app/Loop.h"
#include "engine/picture/Image.h"
#include "host/GlGraphics.h"
#include "host/Options.h"
#include "host/Overlay.h"
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <map>

namespace {

using Verb = Script::Verb;
using Milliseconds = std::chrono::duration<double, std::milli>;

constexpr int framesWithoutScript = 600;

// The script's fingers and keys.
class ScriptedPlayer {
public:
    // A tap is a press that falls through to the release, so both reach the game before the same
    // frame. A release has no point of its own and takes the one where its finger was last.
    void perform(const Script::Step& step)
    {
        switch (step.verb) {
        case Verb::press:
            return touch(step, host::Finger::down);
        case Verb::move:
            return touch(step, host::Finger::moved);
        case Verb::tap:
            touch(step, host::Finger::down);
            [[fallthrough]];
        case Verb::release:
            return host::touch(step.finger, host::Finger::up, m_fingers[step.finger]);
        case Verb::back:
            return service<Overlay>()->passBackKey();
        case Verb::type:
            return host::type(host::Typing::text, step.text);
        case Verb::backspace:
            return host::type(host::Typing::backspace);
        case Verb::enter:
            return host::type(host::Typing::enter);
        case Verb::background:
            return host::toBackground();
        case Verb::foreground:
            return host::toForeground();
        case Verb::picture:
            return; // taken when the frame is drawn
        }
    }

private:
    void touch(const Script::Step& step, host::Finger what)
    {
        // The pixel is stored and passed on in one go, for the release that follows.
        host::touch(step.finger, what, m_fingers[step.finger] = host::toPixel(step.point));
    }

    std::map<int, Vec2> m_fingers; // where each was last, in pixels
};

struct Timing {
    int frames = 0;
    Milliseconds total{};
    Milliseconds longest{};

    void addFrame(Milliseconds time)
    {
        ++frames;
        total += time;
        longest = std::max(longest, time);
    }
};

bool isPicture(const Script::Step& step) { return step.verb == Verb::picture; }

bool savePicture(GlGraphics& graphics, const std::string& path)
{
    const Size size = host::setup().window;
    std::vector<std::uint8_t> rgba = graphics.read(0);
    for (std::size_t alpha = 3; alpha < rgba.size(); alpha += 4)
        rgba[alpha] = 255; // a screen has nothing behind it
    const bool saved = savePng(path, rgba, static_cast<int>(size.width), static_cast<int>(size.height));
    if (!saved)
        std::fprintf(stderr, "Cannot save the picture %s\n", path.c_str());
    return saved;
}

} // namespace

bool runOffScreen(const Options& options, GlGraphics& graphics)
{
    const std::vector<Script::Step>& steps = options.script.getSteps();
    // In order of rank: the number asked for, the frame of the last step, or the fixed length when
    // there is no step.
    const int lastFrame = options.frames ? options.frames : steps.empty() ? framesWithoutScript : steps.back().frame;

    ScriptedPlayer player;
    Timing timing;
    bool allSaved = true;
    for (bool running = true; running && timing.frames < lastFrame;) {
        // Frames count from 1: before the first one timing.frames is 0, and the steps of frame 1
        // are due.
        const auto due = std::ranges::equal_range(steps, timing.frames + 1, {}, &Script::Step::frame);
        for (const Script::Step& step : due)
            player.perform(step);
        // Must come before the frame is drawn, as a picture needs pixels to read.
        graphics.setFillsWindow(options.drawsEveryFrame || std::ranges::any_of(due, isPicture));

        const auto start = std::chrono::steady_clock::now();
        running = host::frame(frameInterval);
        // Taken before the pictures are saved, so that reading back and writing files do not count
        // as frame time.
        timing.addFrame(std::chrono::steady_clock::now() - start);

        for (const Script::Step& step : due)
            if (isPicture(step))
                allSaved = savePicture(graphics, step.text) && allSaved;
    }

    const host::Figures last = host::countFigures();
    std::printf("%d frames, %.2f ms a frame (longest %.1f), %d draw calls, %d nodes, %d bodies\n", timing.frames,
                timing.total.count() / timing.frames, timing.longest.count(), last.drawCalls, last.nodes, last.bodies);
    return allSaved;
}
