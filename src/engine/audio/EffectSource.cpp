#include "engine/audio/EffectSource.h"

#include "engine/core/Clock.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine {
namespace {

/// Pitches that are closer than this, a little under a semitone, are one note played with some variation.
constexpr float kSameNote = 1.055f;
/// Below this an effect would as good as never end.
constexpr float kLowestPitch = 1.0f / 16;

VoiceId NewVoiceId() {
    static VoiceId last = 0;
    return ++last;
}

} // namespace

void EffectSource::SetVolume(float volume) {
    Change({volume, mPlayback.pitch, mPlayback.loop});
}

void EffectSource::Change(Playback playback) {
    mPlayback = {std::max(0.0f, playback.volume), std::max(kLowestPitch, playback.pitch), playback.loop};
    if (IsPlaying()) mSpeaker.ChangeVoice(mVoice, mPlayback);
}

void EffectSource::Seek(double seconds) {
    const bool wasPlaying = IsPlaying();
    Pause();
    mPosition = std::clamp(seconds, 0.0, Length());
    if (wasPlaying) Resume();
}

void EffectSource::FollowSpeaker() {
    // A device advances by whole buffers. Followed more closely, it would make the pictures stutter.
    constexpr double kLeeway = 0.06;
    const std::optional<double> heard = IsPlaying() ? mSpeaker.VoicePosition(mVoice) : std::nullopt;
    if (heard && std::abs(*heard - mPosition) > kLeeway) mPosition = *heard;
}

void EffectSource::Pause() {
    if (IsPlaying()) mSpeaker.StopVoice(std::exchange(mVoice, kNoVoice));
}

void EffectSource::Resume() {
    if (IsPlaying() || IsFree()) return;
    mVoice = NewVoiceId();
    mSpeaker.StartVoice(mVoice, mClip, mPosition, mPlayback);
}

void EffectSource::Stop() {
    Pause();
    End();
}

bool EffectSource::HasJustBegun(const AudioClip& clip, float pitch) const {
    return mClip.get() == &clip && mFirstFrame == Clock::Get().Frame() && pitch < Pitch() * kSameNote &&
           Pitch() < pitch * kSameNote;
}

void EffectSource::Begin(Asset<AudioClip> clip, Playback playback) {
    mClip = std::move(clip);
    mPosition = 0;
    mFirstFrame = Clock::Get().Frame();
    Change(playback);
    Resume();
}

void EffectSource::Tick() {
    if (!IsPlaying()) return;
    mPosition += kTickSeconds * Pitch();
    if (mPlayback.loop) mPosition = std::fmod(mPosition, Length());
    else if (mPosition >= Length()) End();
}

/// The voice is not stopped: the device runs a little behind the ticks, and may ring out.
void EffectSource::End() {
    mClip = nullptr;
    mVoice = kNoVoice;
    BeginNewLife();
}

} // namespace engine
