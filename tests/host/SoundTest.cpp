/*
 * Plays generated sound files through the engine's sound calls and reads the result straight from
 * the Mixer. Time passes for the voices only when a test calls listen(), which pulls blocks of 512
 * stereo samples, so positions and levels can be worked out exactly. Most files are plain wave
 * data under an .mp3 name, and writeMp3() encodes real ones. Only the last test involves a
 * SoundDevice.
 */
#include "engine/sound/Sound.h"
#include "engine/test/TestStage.h"
#include "host/Mixer.h"
#include "host/SoundDevice.h"
#include "tests/support/ScratchFolder.h"
#include <cmath>
#include <gmock/gmock.h>
#include <random>

using testing::HasSubstr;

namespace {

constexpr int block = 512; // of the sound device

// A mono wave file of this many samples.
template <class Shape>
std::string wave(int samples, Shape shape, std::uint32_t rate = Decoder::rate)
{
    // Copies a number as it lies in memory, which fits the format on a little-endian machine. The
    // header relies on 32-bit numbers: 0x1'0001 is two 16-bit fields, PCM and one channel, and
    // 0x10'0002 is 2 bytes per sample and 16 bits.
    const auto bytes = [](auto number) { return std::string(reinterpret_cast<const char*>(&number), sizeof number); };
    std::string file = "RIFF" + bytes(36 + 2 * samples) + "WAVEfmt " + bytes(16) + bytes(0x1'0001) + bytes(rate) +
                       bytes(2 * rate) + bytes(0x10'0002) + "data" + bytes(2 * samples);
    for (int i = 0; i < samples; ++i)
        file += bytes(static_cast<std::int16_t>(std::lround(shape(i) * 32767)));
    return file;
}

// One period is 100 samples and the peak is 0.5.
float tone(int sample) { return 0.5f * std::sin(2 * pi * static_cast<float>(sample % 100) / 100); }

struct Sound : testing::Test {
    // Needs the lame encoder on the path. The assertion leaves only this helper, not the test that
    // called it.
    void writeMp3(const std::string& name, int samples, std::uint32_t rate = Decoder::rate)
    {
        const std::string source = assets.write("source.wav", wave(samples, tone, rate));
        ASSERT_EQ(std::system(("lame --quiet -b 128 '" + source + "' '" + assets.path(name) + "'").c_str()), 0);
    }

    // A wave file that holds one level, so that a sum of voices can be read off.
    void writeLevel(const std::string& name, float level)
    {
        assets.write(name, wave(Decoder::rate, [level](int) { return level; }));
    }

    // The left channel of what the device would be given next.
    std::vector<float> listen(int blocks)
    {
        std::vector<float> left;
        for (int i = 0; i < blocks; ++i) {
            // Left and right samples alternate, hence twice the block and the even places below.
            float both[2 * block];
            mixer.mix(both);
            for (int sample = 0; sample < block; ++sample)
                left.push_back(both[2 * sample]);
        }
        return left;
    }

    // Listens to two blocks and takes the last sample, so that a fade in the first block is over.
    float level() { return listen(2).back(); }

    // Counts up to the last sample that is not zero, so silence before or within the sound counts
    // too. Complete silence gives 0.
    int countHeard(int blocks)
    {
        const std::vector<float> heard = listen(blocks);
        return static_cast<int>(heard.rend() -
                                std::find_if(heard.rbegin(), heard.rend(), [](float s) { return s != 0; }));
    }

    ScratchFolder assets;
    Mixer mixer;
    TestStage test{{.machine = {.speaker = &mixer}, .assetFolder = assets.path()}};
};

TEST_F(Sound, MusicLoopsWithoutASeam)
{
    // 20,000 samples are 200 whole periods, so the tone runs on unbroken where the file starts
    // again.
    writeMp3("music.mp3", 20'000);
    ASSERT_NE(sound::play("music.mp3", {.volume = 0.5f, .loop = true}), sound::none);
    const std::vector<float> heard = listen(150);
    for (std::size_t i = 0; i < heard.size(); ++i)
        ASSERT_NEAR(heard[i], 0.5f * tone(static_cast<int>(i)), 0.04f) << "at sample " << i;
    sound::play("music.mp3");
    EXPECT_EQ(test.log(), "");
}

TEST_F(Sound, AnEffectPlaysOnceForItsLengthWhateverItsRate)
{
    // 5000 samples at half the rate last as long as 10,000 at the full one. Listening to 40
    // blocks, or 20,480 samples, leaves room to notice a second playing.
    writeMp3("命中.mp3", 10'000);
    writeMp3("slow.mp3", 5000, Decoder::rate / 2);
    assets.write("wave.mp3", wave(5000, tone, Decoder::rate / 2));
    sound::preload("命中.mp3");
    for (const char* file : {"命中.mp3", "命中.mp3", "slow.mp3", "wave.mp3"}) {
        sound::play(file);
        EXPECT_NEAR(countHeard(40), 10'000, 50) << file;
    }
}

TEST_F(Sound, APausedVoiceKeepsItsPlaceAndAStaleIdReachesNothing)
{
    assets.write("rising.mp3", wave(10 * block, [](int i) { return static_cast<float>(i) / (10 * block); }));
    const int first = sound::play("rising.mp3");
    EXPECT_NEAR(level(), 0.2f, 0.01f);
    sound::pause(first);
    sound::setVolume(first, 0.5f);
    EXPECT_EQ(listen(50).back(), 0);
    sound::resume(first);
    // Two blocks before the pause, one in the fade and two now make 5 of 10, so the file stands at
    // 0.5, and the volume halves that.
    EXPECT_NEAR(level(), 0.5f * 0.5f, 0.01f); // one block went into the fade before the pause
    sound::stop(first);
    EXPECT_EQ(level(), 0);

    EXPECT_NE(sound::play("rising.mp3"), first);
    // The old id must not stop the new voice, which goes on to 0.2 after two blocks.
    sound::stop(first);
    sound::pause(sound::none);
    EXPECT_NEAR(level(), 0.2f, 0.01f);
    sound::shutDown();
    EXPECT_EQ(level(), 0);
}

TEST_F(Sound, TheOldestEffectMakesRoomButNeverTheMusic)
{
    writeLevel("music.mp3", 0.3f);
    writeLevel("old.mp3", 0.2f);
    writeLevel("hit.mp3", 0.01f);
    sound::preload("hit.mp3");
    sound::play("music.mp3", {.loop = true});
    sound::play("old.mp3");
    // Counts from 1 because old.mp3 takes one of the places. The 31 hits add 0.31, so the limit is
    // 32 effects.
    for (int i = 1; i < Mixer::mostEffects; ++i)
        sound::play("hit.mp3");
    EXPECT_NEAR(level(), 0.3f + 0.2f + 0.31f, 0.002f);
    for (int i = 0; i < 1000; ++i)
        sound::play("hit.mp3");
    // By now old.mp3 has given way and 32 hits sound, at 0.32 together. The music's 0.3 is still
    // there.
    EXPECT_NEAR(level(), 0.3f + 0.32f, 0.002f);
}

TEST_F(Sound, ManyLoudVoicesAreTurnedDownNotCut)
{
    assets.write("loud.mp3", wave(Decoder::rate, tone));
    for (int i = 0; i < 10; ++i)
        sound::play("loud.mp3");
    // Ten tones in step would peak at 5. The expected peak is 1, twice that of a single tone, with
    // its shape kept. The first block is left out of the comparison.
    const std::vector<float> heard = listen(4);
    for (int i = block; i < 4 * block; ++i)
        ASSERT_NEAR(heard[i], 2 * tone(i), 0.05f) << "at sample " << i;
}

TEST_F(Sound, AFileThatIsNoSoundIsNamedOnceAndPlaysNothing)
{
    std::string noise(30'000, 0);
    // The fixed seed gives the same noise in every run.
    std::ranges::generate(noise, std::mt19937(1));
    assets.write("noise.mp3", noise);
    assets.write("empty.mp3", "");
    for (const std::string file : {"noise.mp3", "empty.mp3", "missing.mp3"}) {
        sound::preload(file);
        EXPECT_EQ(sound::play(file), sound::none) << file;
        EXPECT_EQ(sound::play(file, {.loop = true}), sound::none) << file;
        EXPECT_THAT(test.log(), HasSubstr(file));
    }
    EXPECT_EQ(sound::play(""), sound::none);
    // Each of the three files was tried three times but logged once, and the empty name added
    // nothing.
    EXPECT_EQ(std::ranges::count(test.log(), '\n'), 3);
    EXPECT_EQ(countHeard(2), 0);
}

TEST_F(Sound, ADamagedFilePlaysWhatIsLeftOfIt)
{
    writeMp3("whole.mp3", Decoder::rate);
    const std::string whole = assets.read("whole.mp3");
    // The bit rate is constant, so half of the bytes hold about half of the second.
    assets.write("half.mp3", whole.substr(0, whole.size() / 2));
    sound::preload("half.mp3");
    sound::play("half.mp3");
    EXPECT_NEAR(countHeard(100), Decoder::rate / 2, 3000);
    EXPECT_THAT(test.log(), HasSubstr("half.mp3 is cut off"));

    std::mt19937 random(1);
    for (int round = 0; round < 30; ++round) {
        // At least one byte is kept, so the remainder below never divides by zero. Round 0 only
        // cuts the file, and round 29 also overwrites up to 290 bytes.
        std::string garbled = whole.substr(0, 1 + random() % whole.size());
        for (int i = 0; i < 10 * round; ++i)
            garbled[random() % garbled.size()] = static_cast<char>(random());
        const int id = sound::play(assets.write("garbled.mp3", garbled), {.loop = true});
        // The comparison fails for a NaN as well as for a sample that is too loud.
        for (const float sample : listen(100))
            ASSERT_LE(std::abs(sample), 1);
        sound::stop(id);
        // Lets the stopped voice fade out before the next round.
        listen(1);
    }
}

TEST_F(Sound, TheGamePlaysOnWithoutADevice)
{
    writeLevel("music.mp3", 0.3f);
    // SDL takes its driver from this variable, so an unknown name makes opening the device fail on
    // any machine. The voice must still get an id.
    setenv("SDL_AUDIODRIVER", "no such driver", 1);
    SoundDevice device(mixer);
    unsetenv("SDL_AUDIODRIVER");
    device.setPaused(true);
    EXPECT_NE(sound::play("music.mp3"), sound::none);
    EXPECT_THAT(test.log(), HasSubstr("No sound device"));
}

} // namespace
