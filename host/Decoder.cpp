/*
 * Opens a sound file as a stream of 16-bit stereo samples at one fixed rate. A wave file is loaded
 * and converted as a whole, then read from memory; an mp3 is decoded bit by bit as read() asks for
 * it. Decoder::open() tries the wave first and takes its refusal as the sign to try mp3.
 */
#include "host/Decoder.h"
#include "host/Owned.h"
#include <SDL.h>
#include <algorithm>
#include <atomic>
#include <mpg123.h>

namespace {

// The samples are shared and not changed while each decoder has its own place in them, so several
// can play the same sound at once without a copy.
class MemoryDecoder final : public Decoder {
public:
    explicit MemoryDecoder(std::shared_ptr<const Samples> samples) : m_samples(std::move(samples)) {}

    std::size_t read(std::span<std::int16_t> samples) override
    {
        const std::size_t count = std::min(samples.size(), m_samples->size() - m_place);
        std::copy_n(m_samples->data() + m_place, count, samples.data());
        m_place += count;
        return count;
    }
    void rewind() override { m_place = 0; }

private:
    std::shared_ptr<const Samples> m_samples;
    std::size_t m_place = 0;
};

class Mp3Decoder final : public Decoder {
public:
    bool open(const std::string& path)
    {
        // Gapless: the silence that the encoder put around the sound is left out, so loops have no seam.
        mpg123_param(m_file.get(), MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_GAPLESS, 0);
        // Empties the list of accepted formats, so that the next call leaves exactly one and
        // mpg123 has to deliver that. Both must come before the file is opened.
        mpg123_format_none(m_file.get());
        mpg123_format(m_file.get(), rate, MPG123_STEREO, MPG123_ENC_SIGNED_16);
        if (mpg123_open(m_file.get(), path.c_str()) != MPG123_OK ||
            mpg123_getformat(m_file.get(), nullptr, nullptr, nullptr) != MPG123_OK)
            return false;
        // In samples for each channel, as mpg123_tell() counts too. With 1,000,000 announced, a
        // read that falls short before 900,000 marks the file as cut off. If the length is
        // unknown, the value is negative and the limit becomes 0, so nothing is marked.
        m_announcedLength = mpg123_length(m_file.get());
        return true;
    }

    std::size_t read(std::span<std::int16_t> samples) override
    {
        std::size_t count = 0;
        int result = MPG123_OK;
        // MPG123_NEW_FORMAT only announces the format and is no failure, so reading goes on. Any
        // other result, be it the end or an error, leaves the count short.
        while (count < samples.size() && (result == MPG123_OK || result == MPG123_NEW_FORMAT)) {
            const std::span<std::int16_t> rest = samples.subspan(count);
            std::size_t bytes = 0;
            result = mpg123_read(m_file.get(), rest.data(), rest.size_bytes(), &bytes);
            count += bytes / sizeof(std::int16_t);
        }
        // A file that does not state its length has it estimated, hence the slack.
        if (count < samples.size() && mpg123_tell(m_file.get()) < m_announcedLength / 10 * 9)
            m_cutOff = true;
        return count;
    }
    void rewind() override { mpg123_seek(m_file.get(), 0, SEEK_SET); }
    bool isCutOff() const override { return m_cutOff; }

private:
    Owned<mpg123_handle, mpg123_delete> m_file{mpg123_new(nullptr, nullptr)};
    off_t m_announcedLength = 0;
    std::atomic<bool> m_cutOff = false;
};

std::unique_ptr<Decoder> openWave(const std::string& path)
{
    SDL_AudioSpec format;
    Uint8* loaded = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV(path.c_str(), &format, &loaded, &size))
        return nullptr;
    const Owned<Uint8, SDL_FreeWAV> bytes(loaded);
    SDL_AudioCVT conversion;
    if (SDL_BuildAudioCVT(&conversion, format.format, format.channels, format.freq, AUDIO_S16SYS, Decoder::channels,
                          Decoder::rate) < 0)
        return nullptr;
    // SDL converts in place, so the buffer must hold the largest size on the way, which is
    // len_mult times the input. The 1 makes up for the rounding: 1001 bytes with a factor of 1
    // need 501 samples, not 500.
    auto samples =
        std::make_shared<Decoder::Samples>(std::size_t{size} * conversion.len_mult / sizeof(std::int16_t) + 1);
    conversion.buf = reinterpret_cast<Uint8*>(samples->data());
    conversion.len = static_cast<int>(size);
    std::copy_n(bytes.get(), size, conversion.buf);
    if (SDL_ConvertAudio(&conversion) != 0)
        return nullptr;
    // len_cvt is the length in bytes after the conversion; what lies beyond it is only working
    // space.
    samples->resize(conversion.len_cvt / sizeof(std::int16_t));
    return Decoder::over(std::move(samples));
}

} // namespace

std::unique_ptr<Decoder> Decoder::open(const std::string& path)
{
    if (std::unique_ptr<Decoder> wave = openWave(path))
        return wave;
    auto mp3 = std::make_unique<Mp3Decoder>();
    return mp3->open(path) ? std::move(mp3) : nullptr;
}

std::unique_ptr<Decoder> Decoder::over(std::shared_ptr<const Samples> samples)
{
    return std::make_unique<MemoryDecoder>(std::move(samples));
}

// Collects from the present place to the end, and leaves the decoder there: another pass needs
// rewind().
Decoder::Samples Decoder::readAll()
{
    Samples all;
    std::int16_t block[8192];
    while (const std::size_t count = read(block))
        all.insert(all.end(), block, block + count);
    return all;
}
