#pragma once
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

// One pass after another through a sound, as the mixer wants it: 16-bit samples, left and right in turn.
// A file's content decides how it is read (mp3 or wave), not its name.
class Decoder {
public:
    static constexpr int rate = 44100;
    static constexpr int channels = 2;
    using Samples = std::vector<std::int16_t>;

    static std::unique_ptr<Decoder> open(const std::string& path); // null when it holds no sound
    static std::unique_ptr<Decoder> over(std::shared_ptr<const Samples> samples);
    virtual ~Decoder() = default;

    virtual std::size_t read(std::span<std::int16_t> samples) = 0; // fewer than asked for at the end
    virtual void rewind() = 0;
    virtual bool isCutOff() const { return false; } // known once the end was reached; from any thread

    Samples readAll();
};
