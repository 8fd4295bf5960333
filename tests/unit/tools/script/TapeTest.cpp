/*
 * Lets a tape gather the game's sound while ticks pass, and checks the samples by their place in
 * time. One test looks for an effect in its tick, the other compares a tape begun before the
 * sounds with one begun in their midst. A second of tape holds 2 * kSampleRate samples.
 */
#include "script/Tape.h"

#include "engine/audio/Audio.h"
#include "engine/audio/SilentSpeaker.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

class TapeTest : public EngineTest {
protected:
    /// Between these ticks of the tape.
    static float Peak(std::span<const float> samples, size_t from, size_t to) {
        constexpr size_t kSamplesPerTick = 2 * player::Tape::kSampleRate / kTicksPerSecond;
        const std::span<const float> part = samples.subspan(from * kSamplesPerTick, (to - from) * kSamplesPerTick);
        // The lowest sample counts with its sign turned, so a wave that swings further down than
        // up is not missed. The range must hold at least one tick.
        return std::max(std::ranges::max(part), -std::ranges::min(part));
    }
};

TEST_F(TapeTest, AnEffectStandsOnTheTapeInItsTickAndTheGameHearsNothingOfIt) {
    player::Tape tape;
    Tick(30);
    Audio::Get().Play("play/pop", {.volume = 0.5f});
    Tick(30);
    const std::span<const float> samples = tape.Samples();
    ASSERT_EQ(samples.size(), 2 * player::Tape::kSampleRate);
    EXPECT_EQ(Peak(samples, 0, 30), 0);
    EXPECT_NEAR(Peak(samples, 30, 32), 0.25, 0.02);
    EXPECT_EQ(SilentSpeaker::Get().Count("play/pop"), 1);
}

TEST_F(TapeTest, WhatSoundsAlreadyGoesOnFromWhereItIs) {
    const auto listen = [this](bool isLate) {
        Audio::Get().Music().Stop();
        TickFor(1);
        std::optional<player::Tape> tape;
        if (!isLate) tape.emplace();
        Audio::Get().Music().Play("bgm/calm");
        Audio::Get().Play("play/win");
        TickFor(1);
        if (isLate) tape.emplace();
        TickFor(0.5f);
        const std::span<const float> samples = tape->Samples();
        // The last quarter of a second, which both tapes hold. It is copied because the tape ends
        // with this call.
        return std::vector(samples.end() - player::Tape::kSampleRate / 2, samples.end());
    };
    const std::vector<float> early = listen(false);
    const std::vector<float> late = listen(true);
    // Two silent tapes would match as well.
    EXPECT_GT(std::ranges::max(early), 0.05f);
    for (size_t i = 0; i < early.size(); i += 100) ASSERT_NEAR(late[i], early[i], 0.002f) << i;
}

} // namespace
} // namespace engine
