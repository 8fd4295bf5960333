/*
 * Drives the mixer by hand, without a device: its time passes only by the samples that Listen asks
 * for, and each call goes on where the last one ended. The tests therefore first listen past the
 * stretch they do not care about, then measure the peak or the pitch of the next one.
 */
#include "engine/audio/VoiceMixer.h"

#include "engine/core/Assets.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

class VoiceMixerTest : public EngineTest {
protected:
    /// The left channel of the next seconds, over music that stands at one value.
    std::vector<float> Listen(double seconds, float music = 0) {
        // Left and right samples alternate. The buffer goes in holding the music and comes out
        // holding the whole mix.
        std::vector<float> both(static_cast<size_t>(seconds * VoiceMixer::kSampleRate) * 2, music);
        mixer.Mix(both);
        std::vector<float> left;
        for (size_t i = 0; i < both.size(); i += 2) left.push_back(both[i]);
        return left;
    }

    static float Peak(const std::vector<float>& sound) {
        return std::max(std::ranges::max(sound), -std::ranges::min(sound));
    }

    // Counts the places where the wave rises through zero. Rises at samples 10, 110 and 210 are
    // two whole waves in 200 samples, so the broken waves at both ends do not matter. Fewer than
    // two rises give 0.
    static double Hertz(const std::vector<float>& sound) {
        std::vector<size_t> rises;
        for (size_t i = 1; i < sound.size(); ++i) {
            if (sound[i - 1] < 0 && sound[i] >= 0) rises.push_back(i);
        }
        if (rises.size() < 2) return 0;
        return static_cast<double>((rises.size() - 1) * VoiceMixer::kSampleRate) /
               static_cast<double>(rises.back() - rises.front());
    }

    VoiceMixer mixer;
    Asset<AudioClip> pop = Assets::Get().Load<AudioClip>("play/pop");
};

TEST_F(VoiceMixerTest, APopIsC5TimesItsPitchAndThenEnds) {
    VoiceId id = 0;
    for (const float pitch : {1.0f, 1.5f, 4.0f}) {
        mixer.Start(++id, pop, 0, {.pitch = pitch});
        Listen(0.08 / pitch);
        EXPECT_NEAR(Hertz(Listen(0.1 / pitch)) / pitch, 523.25, 2) << pitch;
        // 0.08 and 0.1 seconds of the clip have been heard, 0.18 in all; subtracting only 0.179
        // ends this stretch a millisecond of clip behind the end.
        Listen((pop->Length() - 0.179) / pitch);
        EXPECT_EQ(Peak(Listen(0.1)), 0) << pitch;
    }
}

TEST_F(VoiceMixerTest, ALoopKeepsItsVolumeAndStopsWithoutAClick) {
    mixer.Start(1, pop, 0, {.volume = 0.5f, .loop = true});
    Listen(pop->Length() * 3);
    EXPECT_NEAR(Peak(Listen(0.02)), 0.25, 0.01);
    mixer.Stop(1);
    // Still audible just after Stop, because a sudden cut would click; after these 11 ms all must
    // be zero.
    EXPECT_GT(Peak(Listen(0.011)), 0);
    EXPECT_EQ(Peak(Listen(1)), 0);
}

TEST_F(VoiceMixerTest, TheMusicGlidesToItsGain) {
    mixer.SetMusicGain(0.5f);
    const std::vector<float> heard = Listen(0.02, 0.4f);
    EXPECT_LT(heard.front(), 0.01f);
    // 0.4 of music at a gain of 0.5. The glide starts near zero and has arrived within 20 ms.
    EXPECT_FLOAT_EQ(heard.back(), 0.2f);
}

TEST_F(VoiceMixerTest, AFloodOfEffectsNeitherClipsNorEndsALoop) {
    mixer.Start(1, pop, 0, {.loop = true});
    // Starts far more voices than kMostVoices allows, so some must give way, but not the loop.
    for (VoiceId id = 2; id < 3 * VoiceMixer::kMostVoices; ++id) mixer.Start(id, pop, 0, {});
    EXPECT_LT(Peak(Listen(2)), 1);
    EXPECT_NEAR(Peak(Listen(1)), 0.5, 0.01);
}

} // namespace
} // namespace engine
