#pragma once
#include "engine/test/SilentMachine.h"
#include <deque>

// What lies around the robot's phone. Unlike the tests' silent machine it remembers nothing, so that the memory of a
// long run is the game's own.
namespace robot {

// Walking the scene is half of a frame's work. A glance now and then still finds what cannot be drawn.
class GlancingGraphics : public SilentGraphics {
    static constexpr int framesBetweenGlances = 15;

    bool needsAtlasPixels() const override { return false; }
    bool needsFrame() override { return ++m_frames % framesBetweenGlances == 0; }

    unsigned m_frames = 0;
};

class MuteSpeaker : public Speaker {
    void preload(std::string_view) override {}
    bool start(int, std::string_view, float, bool) override { return true; }
    void stopAll() override {}
    void setVolume(int, float) override {}
    void setPaused(int, bool) override {}
    void stop(int) override {}
};

// No server answers.
class DeadNet : public Net {
    void setTimeouts(float, float) override {}
    void send(const HttpRequest& request, int ticket) override;
};

// A Java side whose advertisements are always ready and play to their end. They go by the frames, where those of the
// desktop go by the real clock.
class Advertiser : public JavaSide {
    using Report = void (*)(void*, void*);
    struct Pending {
        int frame;
        Report report;
    };

    bool call(const char* method, const char* signature, java::Arguments arguments, java::Argument* answer) override;
    std::string read(java::Text) override { return {}; }
    void deliver() override;
    void play(Report atStart, Report atEnd);

    int m_frame = 0;
    std::deque<Pending> m_pending;
};

} // namespace robot
