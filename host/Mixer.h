#pragma once
#include "engine/app/Machine.h"
#include "engine/core/TextMap.h"
#include "host/Decoder.h"
#include <mutex>
#include <set>

// Adds up all that plays. The game's thread starts and changes voices; the sound device's thread calls
// mix() and does the decoding, so a frame never waits for it. Without a device nobody calls mix(), and
// the game notices nothing.
class Mixer final : public Speaker {
public:
    static constexpr int mostEffects = 32; // one more ends the oldest; music does not count

    void preload(std::string_view path) override;
    bool start(int id, std::string_view path, float volume, bool loop) override;
    void setVolume(int id, float volume) override;
    void setPaused(int id, bool paused) override;
    void stop(int id) override;
    void stopAll() override;

    void mix(std::span<float> samples); // left and right in turn, at Decoder::rate

private:
    struct Voice;
    using Voices = std::vector<std::shared_ptr<Voice>>;

    Voice* find(int id) const;
    std::unique_ptr<Decoder> open(std::string_view path);
    void report(std::string_view path, const char* fault);
    void makeRoomForEffect();
    void limit(std::span<float> samples);

    TextMap<std::shared_ptr<const Decoder::Samples>> m_preloaded;
    std::set<std::string> m_reported;

    Voices m_voices; // oldest first; only the game's thread changes the list, and holds the lock for it
    std::mutex m_lock;

    // The device's thread alone.
    Voices m_mixing;
    Decoder::Samples m_block;
    float m_limiterGain = 1;
};
