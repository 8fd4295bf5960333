/*
 * Plays sound through SDL's disk driver and judges the speaker by the samples that land in a
 * temporary file. The fixture points SDL at that file before a test opens its speaker; Listen then
 * waits for the file to grow and measures what is new since its previous call. The last test does
 * without the fixture: it opens a speaker when no device can be had and looks at the log instead.
 */
#include "engine/audio/SilentSpeaker.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "support/EngineTest.h"

#include <SDL.h>

#include <cstring>
#include <thread>

namespace engine {
namespace {

/// SDL's "disk" driver is a device that plays into a file, in real time.
class DeviceSpeakerTest : public EngineTest {
protected:
    DeviceSpeakerTest() {
        setenv("SDL_AUDIODRIVER", "disk", 1);
        setenv("SDL_DISKAUDIOFILE", mTape.c_str(), 1);
        // That driver announces itself as "CRITICAL".
        SDL_LogSetOutputFunction([](void*, int, SDL_LogPriority, const char*) {}, nullptr);
    }
    ~DeviceSpeakerTest() override { unsetenv("SDL_AUDIODRIVER"); }

    /// The loudest sample from the last call until the device has played `seconds` more.
    float Listen(double seconds) {
        // Two channels of floats: 0.05 seconds are 2205 frames, or 17640 bytes, on top of what the
        // file holds now.
        const auto goal = std::filesystem::file_size(mTape) + static_cast<size_t>(seconds * 44100) * 2 * sizeof(float);
        // Gives up after 2000 naps of 5 ms, about ten seconds, so that a stalled device cannot
        // hang the test.
        for (int tries = 0; tries < 2000 && std::filesystem::file_size(mTape) < goal; ++tries) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        const std::string tape = *ReadFile(mTape);
        float peak = 0;
        // A sample that is only partly written stays unread, and mHeard still points at its first
        // byte for the next call.
        for (float sample = 0; mHeard + sizeof sample <= tape.size(); mHeard += sizeof sample) {
            std::memcpy(&sample, &tape[mHeard], sizeof sample);
            peak = std::max(peak, std::abs(sample));
        }
        return peak;
    }

private:
    // Must stand before mTape, which is built from it.
    TemporaryFolder mFolder;
    Path mTape = mFolder / "tape.raw";
    size_t mHeard = 0;
};

TEST_F(DeviceSpeakerTest, EffectsAndMusicReachTheDevice) {
    const std::unique_ptr<Speaker> speaker = OpenSpeaker();
    speaker->LoadMusic(Assets::Get().Load<AudioClip>("bgm/calm"));
    speaker->SetMusicGain(1);
    EXPECT_EQ(Listen(0.05), 0);

    speaker->RunMusic();
    EXPECT_GT(Listen(0.1), 0.02);
    speaker->HoldMusic();
    // Takes in the music from around the hold, so that the next call can demand exact silence.
    Listen(0.05);
    EXPECT_EQ(Listen(0.05), 0);

    speaker->StartVoice(1, Assets::Get().Load<AudioClip>("ui/coin"), 0, {.volume = 0.5f});
    EXPECT_NEAR(Listen(0.15), 0.2, 0.01);
}

TEST(DeviceSpeaker, WithoutADeviceThereIsOneMessageAndSilence) {
    std::vector<std::string> lines;
    const LogListener listener([&](LogLevel, std::string_view line) { lines.emplace_back(line); },
                               LogListener::Terminal::Silenced);
    setenv("SDL_AUDIODRIVER", "none", 1);
    const std::unique_ptr<Speaker> speaker = OpenSpeaker();
    // Removed before the ASSERT, which could otherwise leave the test with the variable still set.
    unsetenv("SDL_AUDIODRIVER");
    EXPECT_TRUE(SilentSpeaker::Exists());
    ASSERT_EQ(lines.size(), 1);
    EXPECT_TRUE(lines[0].starts_with("No sound device"));
}

} // namespace
} // namespace engine
