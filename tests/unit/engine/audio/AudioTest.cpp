/*
 * Tests how effects and music start, pause, fade and end. Each test moves time with ticks, then
 * asks the source, the music or the silent speaker what is sounding. A handle to an effect turns
 * false once its sound is over, and reading the problems also clears them.
 */
#include "engine/audio/Audio.h"

#include "engine/audio/SilentSpeaker.h"
#include "engine/core/Assets.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"
#include "support/Ogg.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::HasSubstr;

class AudioTest : public EngineTest {
protected:
    Audio& audio = Audio::Get();
    MusicSource& music = audio.Music();
    SilentSpeaker& speaker = SilentSpeaker::Get();
};

TEST_F(AudioTest, AnEffectLastsItsLengthDividedByItsPitchEvenWhileGameTimeStands) {
    Clock::Get().SetTimeScale(0);
    for (const float pitch : {0.5f, 1.0f, 4.0f}) {
        const Ref<EffectSource> source = audio.Play("play/win", {.pitch = pitch});
        // At pitch 0.5 a sound takes twice its length, at 4 a quarter. This is computed now, as
        // the handle is empty after the end.
        const double seconds = source->Length() / pitch;
        const double start = Clock::Get().Now(Time::Real);
        ASSERT_TRUE(TickUntil([&] { return !source; }));
        EXPECT_NEAR(Clock::Get().Now(Time::Real) - start, seconds, kTickSeconds * 1.01) << pitch;
    }
}

TEST_F(AudioTest, AnOldHandleCannotSteerTheSoundThatTookItsSource) {
    const Ref<EffectSource> first = audio.Play("ui/click");
    // The plain address is kept for the comparison, because the handle is empty after `Stop`.
    const EffectSource* place = first.Get();
    first->Stop();
    const Ref<EffectSource> second = audio.Play("ui/coin");
    EXPECT_EQ(second.Get(), place);
    EXPECT_FALSE(first);
}

TEST_F(AudioTest, APausedEffectGoesOnFromWhereItWasHeld) {
    const Ref<EffectSource> source = audio.Play("play/win");
    TickFor(0.5f);
    source->Pause();
    TickFor(5);
    ASSERT_TRUE(source);
    EXPECT_FALSE(source->IsPlaying());
    source->Resume();
    // `Resume` appears at the speaker as a new start, half a second into the sound, with the 5
    // seconds of pause left out.
    EXPECT_NEAR(speaker.Starts().back().fromSeconds, 0.5, 1e-4);
}

TEST_F(AudioTest, ALoopRunsUntilItIsStopped) {
    const Ref<EffectSource> source = audio.Play("ui/click", {.loop = true});
    TickFor(3);
    ASSERT_TRUE(source);
    EXPECT_LT(source->Position(), source->Length());
    audio.StopEffects();
    EXPECT_FALSE(source);
}

TEST_F(AudioTest, ANoteStartsOnceInATick) {
    EXPECT_TRUE(audio.Play("play/pop"));
    EXPECT_FALSE(audio.Play("play/pop"));
    // About half a semitone from the first is still the same note; 1.122, two semitones up, is
    // another.
    EXPECT_FALSE(audio.Play("play/pop", {.pitch = 1.03f}));
    EXPECT_TRUE(audio.Play("play/pop", {.pitch = 1.122f}));
    EXPECT_TRUE(audio.Play("play/land"));
    Tick();
    EXPECT_TRUE(audio.Play("play/pop"));
    // The first, the one at 1.122 and the one after the tick; the refused ones don't reach the
    // speaker.
    EXPECT_EQ(speaker.Count("play/pop"), 3);
}

TEST_F(AudioTest, ABadSoundIsReportedOnceWithItsFile) {
    std::string damaged = *Assets::Get().Read("sound/play/win.ogg");
    damaged[damaged.size() / 2] ^= 1;
    AddContent("sound/damaged.ogg", damaged);
    AddContent("sound/stereo.ogg", *Assets::Get().Read("sound/bgm/calm.ogg"));
    AddContent("sound/bgm/noise.ogg", "OggS and then nothing of use");
    AddContent("sound/empty.ogg", "");
    std::string badHead = *Assets::Get().Read("sound/play/win.ogg");
    badHead[badHead.find("\5vorbis") + 2609] = '1'; // A book of codes that can't be.
    // With the checksums made right again, the damage gets as far as the reading of the header.
    AddContent("sound/bgm/bad_head.ogg", WithChecksums(badHead));
    for (const std::string name : {"damaged", "stereo", "bgm/noise", "bgm/bad_head", "empty", "missing"}) {
        EXPECT_FALSE(audio.Play(name));
        EXPECT_THAT(TakeProblems(), HasSubstr("sound/" + name + ".ogg"));
        // The music asks for the same file, and the failure isn't told a second time.
        music.Play(name);
        EXPECT_FALSE(music.IsPlaying());
        EXPECT_EQ(TakeProblems(), "");
    }
}

TEST_F(AudioTest, EffectsAndMusicDoNotStandInForEachOther) {
    EXPECT_FALSE(audio.Play("bgm/calm"));
    EXPECT_THAT(TakeProblems(), HasSubstr("bgm/calm: it is music"));
    music.Play("ui/click");
    EXPECT_THAT(TakeProblems(), HasSubstr("ui/click: it is an effect"));
}

TEST_F(AudioTest, AfterPreloadingNoFileIsRead) {
    AddContent("sound/mine.ogg", *Assets::Get().Read("sound/ui/click.ogg"));
    audio.Preload();
    // Drops the cached bytes, so that playing from the file would now meet the spoilt ones.
    Assets::Get().ForgetUnused();
    AddContent("sound/mine.ogg", "spoilt");
    EXPECT_TRUE(audio.Play("mine"));
}

TEST_F(AudioTest, OneTuneFadesOutBeforeTheNextFadesIn) {
    music.Play("bgm/calm");
    TickFor(1);
    music.Play("bgm/stage");
    // Half of a fade of 0.3 seconds. The next 0.3 finish it and bring the new tune to the middle
    // of its own, 0.15 seconds in.
    TickFor(0.15f);
    EXPECT_EQ(speaker.RunningMusic(), "bgm/calm");
    EXPECT_NEAR(speaker.MusicGain(), 0.5, 0.06);
    TickFor(0.3f);
    EXPECT_EQ(speaker.RunningMusic(), "bgm/stage");
    EXPECT_NEAR(speaker.MusicGain(), 0.5, 0.06);
    EXPECT_NEAR(music.Position(), 0.15, 0.02);

    music.Stop();
    TickFor(0.2f);
    EXPECT_EQ(speaker.RunningMusic(), "");
}

TEST_F(AudioTest, TheSameTuneIsLeftAloneAndLoops) {
    music.Play("bgm/calm");
    TickFor(1);
    Assets::Get().Forget();
    music.Play("bgm/calm");
    // Counted after the second `Play`, so that only the ticks are measured. A whole length later
    // the tune is back at second 1.
    const size_t allocations = AllocationCount();
    TickFor(static_cast<float>(music.Length()));
    EXPECT_EQ(AllocationCount(), allocations);
    EXPECT_NEAR(music.Position(), 1, kTickSeconds);
}

TEST_F(AudioTest, MutedMusicWaitsAndNeitherHoldLiftsTheOther) {
    music.SetMuted(true);
    music.Play("bgm/calm");
    TickFor(1);
    // Pausing and resuming must not undo the mute; further down, lifting the mute must not undo
    // the pause.
    music.Pause();
    music.Resume();
    EXPECT_EQ(speaker.RunningMusic(), "");
    EXPECT_EQ(music.Position(), 0);

    music.SetMuted(false);
    TickFor(1);
    music.Pause();
    music.SetMuted(true);
    music.SetMuted(false);
    TickFor(1);
    EXPECT_FALSE(music.IsPlaying());
    music.Resume();
    EXPECT_EQ(speaker.RunningMusic(), "bgm/calm");
    EXPECT_NEAR(music.Position(), 1, 1e-4);
}

TEST_F(AudioTest, AFadeStartsFromTheVolumeReached) {
    music.FadeTo(0.4f);
    // A third of the way from 1 to 0.4 gives 0.8. The next fade starts there, and half of it gives
    // 0.9.
    TickFor(0.1f);
    EXPECT_NEAR(music.Volume(), 0.8, 1e-4);
    music.FadeTo(1);
    TickFor(0.15f);
    EXPECT_NEAR(music.Volume(), 0.9, 1e-4);
    TickFor(0.2f);
    EXPECT_EQ(music.Volume(), 1);

    Clock::Get().SetTimeScale(0);
    music.FadeTo(0, Time::Game);
    TickFor(1);
    EXPECT_EQ(music.Volume(), 1);
}

TEST_F(AudioTest, DuckedMusicReturnsToItsVolume) {
    music.SetVolume(0.5f);
    music.Play("bgm/calm");
    TickFor(1);
    music.Duck();
    TickFor(0.45f);
    EXPECT_LT(speaker.MusicGain(), 0.2f);
    // After 0.8 seconds in all, the gain is back at exactly 0.5, not at full volume.
    TickFor(0.35f);
    EXPECT_EQ(speaker.MusicGain(), 0.5f);
}

TEST_F(AudioTest, AfterTheBackgroundOnlyWhatWasSoundingGoesOn) {
    music.Play("bgm/calm");
    const Ref<EffectSource> sounding = audio.Play("ui/click");
    const Ref<EffectSource> paused = audio.Play("ui/coin");
    // Held before the suspension, so `Resume` must leave it held.
    paused->Pause();
    audio.Suspend();
    EXPECT_EQ(speaker.RunningMusic(), "");
    EXPECT_FALSE(sounding->IsPlaying());
    audio.Resume();
    EXPECT_EQ(speaker.RunningMusic(), "bgm/calm");
    EXPECT_TRUE(sounding->IsPlaying());
    EXPECT_FALSE(paused->IsPlaying());
}

} // namespace
} // namespace engine
