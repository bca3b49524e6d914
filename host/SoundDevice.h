#pragma once
#include <cstdint>

class Mixer;

// The machine's loudspeaker, fed by a mixer that outlives it. Where there is none it says so once and
// does nothing.
class SoundDevice {
public:
    explicit SoundDevice(Mixer& mixer);
    SoundDevice(const SoundDevice&) = delete;
    ~SoundDevice();

    void setPaused(bool paused);

private:
    std::uint32_t m_device = 0;
};
