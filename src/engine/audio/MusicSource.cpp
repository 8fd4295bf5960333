/*
 * Keeps the piece that is wanted apart from the one the speaker has, and swaps them once the
 * latter can't be heard. Callers change wishes, holds and levels; `Tick` moves the fades and the
 * position. `TellSpeaker` alone talks to the speaker, deriving its orders from that state.
 */
#include "engine/audio/MusicSource.h"

#include "engine/core/Assets.h"
#include "engine/core/Math.h"
#include "engine/core/Problem.h"

namespace engine {
namespace {

constexpr float kDuckSeconds = 0.5f;
constexpr float kDuckedGain = 0.3f;

} // namespace

void MusicSource::Play(std::string_view name) {
    Play(Assets::Get().Load<AudioClip>(name));
}

void MusicSource::Play(const Asset<AudioClip>& clip) {
    if (!clip) return;
    if (clip->GetKind() != AudioClip::Kind::Music) {
        Report({std::string(clip->Name()), 0, "it is an effect, and can't be played as music."});
        return;
    }
    // By name, since content that was forgotten is loaded anew.
    mWanted = mLoaded && mLoaded->Name() == clip->Name() ? mLoaded : clip;
    Resume();
}

void MusicSource::Stop() {
    mWanted = nullptr;
    TellSpeaker();
}

void MusicSource::Pause() {
    mPaused = true;
    TellSpeaker();
}

void MusicSource::Resume() {
    mPaused = false;
    TellSpeaker();
}

void MusicSource::SetMuted(bool muted) {
    mMuted = muted;
    TellSpeaker();
}

void MusicSource::SetSuspended(bool suspended) {
    mSuspended = suspended;
    TellSpeaker();
}

void MusicSource::SetVolume(float volume) {
    FadeTo(volume);
    // Jumping to the clamped goal leaves `Tick` nothing to fade, so this also ends a fade under
    // way.
    mVolume = mFade.goal;
    TellSpeaker();
}

void MusicSource::FadeTo(float volume, Time time) {
    const float goal = std::max(0.0f, volume);
    // The speed fits the distance, so each fade takes equally long: from 1 to 0.4 it is 0.6 / 0.3
    // = 2 per second.
    mFade = {goal, std::abs(goal - mVolume) / kFadeSeconds, time};
}

void MusicSource::Duck() {
    mDuckGain = kDuckedGain;
    // Ducking again before the end starts the half second anew.
    mDuckEnd = Clock::Get().After(kDuckSeconds, Time::Real);
    TellSpeaker();
}

void MusicSource::Tick() {
    constexpr float kFadeStep = kTickSeconds / kFadeSeconds;
    const Clock& clock = Clock::Get();
    mVolume = MoveTowards(mVolume, mFade.goal, mFade.perSecond * clock.Delta(mFade.time));
    if (clock.Reached(mDuckEnd)) mDuckGain = MoveTowards(mDuckGain, 1, kFadeStep);
    if (mRunning) {
        // `mRunning` is true only with a loaded piece, so `mLoaded` isn't null here.
        mPosition = std::fmod(mPosition + kTickSeconds, mLoaded->Length());
        mPresence = MoveTowards(mPresence, mLoaded == mWanted ? 1 : 0, kFadeStep);
    }
    TellSpeaker();
}

void MusicSource::TellSpeaker() {
    // Held music is silent already, so it needs no fade out; and it comes back with a fade in.
    if (IsHeld()) mPresence = 0;
    // With nothing audible the swap is immediate; otherwise the old piece first fades for about 18
    // ticks. Asking for it again before that lets it rise from where it is.
    if (mLoaded != mWanted && mPresence == 0) {
        mLoaded = mWanted;
        mPosition = 0;
        // A newly loaded piece doesn't run yet. Clearing this makes the comparison below send
        // `RunMusic`.
        mRunning = false;
        mSpeaker.LoadMusic(mLoaded);
    }
    // The gain goes out before the music runs, so a new piece begins unheard.
    mSpeaker.SetMusicGain(Gain());

    const bool shallRun = mLoaded && !IsHeld();
    if (std::exchange(mRunning, shallRun) == shallRun) return;
    if (shallRun) mSpeaker.RunMusic();
    else mSpeaker.HoldMusic();
}

} // namespace engine
