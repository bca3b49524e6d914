/*
 * Opens the default sound device through SDL and lets it pull samples from the mixer.
 */
#include "host/SoundDevice.h"
#include "engine/core/Log.h"
#include "host/Mixer.h"
#include <SDL.h>

SoundDevice::SoundDevice(Mixer& mixer)
{
    SDL_AudioSpec wanted = {};
    wanted.freq = Decoder::rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = Decoder::channels;
    wanted.samples = 512; // 12 ms: a hit is heard in the frame that shows it
    wanted.userdata = &mixer;
    // SDL calls this on a thread of its own and counts in bytes, whereas the mixer takes floats.
    wanted.callback = [](void* mixer, Uint8* bytes, int size) {
        static_cast<Mixer*>(mixer)->mix({reinterpret_cast<float*>(bytes), size / sizeof(float)});
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        m_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!m_device)
        writeLog("No sound device: the game plays without sound.");
    // SDL opens a device paused, so without this it would stay silent.
    setPaused(false);
}

SoundDevice::~SoundDevice()
{
    // Once closed, the device calls the mixer no more.
    if (m_device)
        SDL_CloseAudioDevice(m_device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void SoundDevice::setPaused(bool paused)
{
    if (m_device)
        SDL_PauseAudioDevice(m_device, paused);
}
