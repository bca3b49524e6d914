/*
 * Mixes the playing voices into one block of float samples. start() takes a preloaded or a
 * streaming decoder, adds a voice at the end of m_voices and clears out the finished ones; the
 * calls that change a voice only set its atomics, which addTo() reads at the next block. mix()
 * works on a copy of the list, sums the voices and passes the sum through limit(). A voice leaves
 * in two steps: it is marked as over, and the next start() erases it.
 */
#include "host/Mixer.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <atomic>
#include <cmath>

struct Mixer::Voice {
    int id;
    std::string path;
    std::unique_ptr<Decoder> decoder;
    bool loop;
    bool isMusic;
    float gain; // what was heard last; it glides to what is wanted, since a jump would click
    std::atomic<float> volume;
    std::atomic<bool> paused = false;
    std::atomic<bool> stopped = false;
    std::atomic<bool> over = false;

    // Fills less than the block only when a sound without loop ends, or when a rewound one yields
    // nothing: without that check an empty loop would spin here for good.
    std::size_t read(std::span<std::int16_t> block)
    {
        std::size_t count = decoder->read(block);
        while (loop && count < block.size()) {
            decoder->rewind();
            const std::size_t more = decoder->read(block.subspan(count));
            if (more == 0)
                break;
            count += more;
        }
        return count;
    }

    void addTo(std::span<float> samples, std::span<std::int16_t> block)
    {
        // Read once, as the game may set it at any moment: a stop that came between two reads
        // would end the voice without its fade.
        const bool ending = stopped;
        const bool silenced = ending || paused;
        if (over || (silenced && gain == 0)) {
            over = over || ending;
            return;
        }
        const std::size_t count = read(block);
        const float wanted = silenced ? 0 : volume.load();
        // From gain 1 to 0 over 512 samples, each is 1/512 lower than the one before, and the next
        // block begins at 0.
        const float glide = (wanted - gain) / static_cast<float>(samples.size());
        for (std::size_t i = 0; i < count; ++i)
            samples[i] += block[i] * (gain + glide * static_cast<float>(i)) / 32768;
        gain = wanted;
        over = ending || count < samples.size();
    }
};

void Mixer::preload(std::string_view path)
{
    if (m_preloaded.contains(path))
        return;
    const std::unique_ptr<Decoder> decoder = open(path);
    if (!decoder)
        return;
    m_preloaded.emplace(path, std::make_shared<const Decoder::Samples>(decoder->readAll()));
    if (decoder->isCutOff())
        report(path, "is cut off");
}

bool Mixer::start(int id, std::string_view path, float volume, bool loop)
{
    const auto preloaded = m_preloaded.find(path);
    const bool streams = preloaded == m_preloaded.end();
    std::unique_ptr<Decoder> decoder = streams ? open(path) : Decoder::over(preloaded->second);
    if (!decoder)
        return false;

    // A preloaded loop thus counts as an effect and can be ended to make room.
    const bool isMusic = streams && loop;
    if (!isMusic)
        makeRoomForEffect();
    std::shared_ptr<Voice> voice(new Voice{id, std::string(path), std::move(decoder), loop, isMusic, volume, volume});

    // Stopped voices stay for their fade, but no more of them than could be heard: there may be no device.
    auto fading = std::ranges::count_if(m_voices, [](const auto& old) { return old->stopped && !old->over; });
    // With 34 fading, the counter lets the two oldest go, since 34 and 33 exceed 32, and keeps the
    // other 32.
    for (const auto& old : m_voices) {
        if (old->stopped && !old->over && fading-- > mostEffects)
            old->over = true;
        if (old->decoder->isCutOff())
            report(old->path, "is cut off");
    }
    // The game's thread reads the list without the lock, as no other changes it. Only the change
    // itself must not meet the copying in mix().
    const std::lock_guard locked(m_lock);
    std::erase_if(m_voices, [](const auto& old) { return old->over.load(); });
    m_voices.push_back(std::move(voice));
    return true;
}

void Mixer::setVolume(int id, float volume)
{
    if (Voice* voice = find(id))
        voice->volume = volume;
}

void Mixer::setPaused(int id, bool paused)
{
    if (Voice* voice = find(id))
        voice->paused = paused;
}

void Mixer::stop(int id)
{
    if (Voice* voice = find(id))
        voice->stopped = true;
}

void Mixer::stopAll()
{
    for (const auto& voice : m_voices)
        voice->stopped = true;
}

void Mixer::mix(std::span<float> samples)
{
    {
        // Copying under the lock and decoding after it keeps start() from waiting. The shared
        // pointers hold a voice that start() erases meanwhile.
        const std::lock_guard locked(m_lock);
        m_mixing = m_voices;
    }
    std::ranges::fill(samples, 0.0f);
    m_block.resize(samples.size());
    for (const auto& voice : m_mixing)
        voice->addTo(samples, m_block);
    m_mixing.clear();
    limit(samples);
}

Mixer::Voice* Mixer::find(int id) const
{
    const auto found = std::ranges::find(m_voices, id, &Voice::id);
    return found == m_voices.end() ? nullptr : found->get();
}

std::unique_ptr<Decoder> Mixer::open(std::string_view path)
{
    std::unique_ptr<Decoder> decoder = Decoder::open(std::string(path));
    if (!decoder)
        report(path, "cannot be read");
    return decoder;
}

void Mixer::report(std::string_view path, const char* fault)
{
    // One line for each path, whatever the fault and however often it is met.
    if (const auto [name, isNew] = m_reported.emplace(path); isNew)
        writeLog("The sound %s %s", name->c_str(), fault);
}

void Mixer::makeRoomForEffect()
{
    const auto isEffect = [](const auto& voice) { return !voice->isMusic && !voice->stopped && !voice->over; };
    if (std::ranges::count_if(m_voices, isEffect) >= mostEffects)
        (*std::ranges::find_if(m_voices, isEffect))->stopped = true;
}

// A dense fight adds up to more than a loudspeaker can give. Everything is then turned down at once and
// comes back over a fifth of a second, which sounds far better than cutting the peaks.
void Mixer::limit(std::span<float> samples)
{
    constexpr float recovery = 1 / (0.2f * Decoder::rate * Decoder::channels);
    for (float& sample : samples) {
        // A sample of 2 pulls the gain down to 0.5 and comes out as 1; the way back to 1 then
        // takes a tenth of a second. The gain carries over from block to block.
        m_limiterGain = std::min(m_limiterGain + recovery, 1 / std::max(std::abs(sample), 1.0f));
        sample *= m_limiterGain;
    }
}
