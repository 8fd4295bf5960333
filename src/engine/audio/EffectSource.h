#pragma once

#include "engine/audio/Speaker.h"
#include "engine/core/Ref.h"

namespace engine {

/// One sounding effect, as `Audio::Play` hands it out. When it has ended or is stopped, its `Ref`s turn false
/// and it serves another sound: `if (mHum) mHum->Stop();`
class EffectSource final : public Referable {
public:
    const AudioClip& Clip() const { return *mClip; }
    /// False while it is paused.
    bool IsPlaying() const { return mVoice != kNoVoice; }
    /// Seconds into the clip, whatever the pitch.
    double Position() const { return mPosition; }
    double Length() const { return mClip->Length(); }

    float Volume() const { return mPlayback.volume; }
    void SetVolume(float volume);
    float Pitch() const { return mPlayback.pitch; }

    /// Goes on from so many seconds into the clip.
    void Seek(double seconds);
    /// For a long sound that pictures must keep up with: where ticks were lost, `Position` takes the device's word.
    void FollowSpeaker();

    void Pause();
    /// Plays on from where it was paused.
    void Resume();
    void Stop();

private:
    friend class Audio;

    static constexpr VoiceId kNoVoice = 0;

    explicit EffectSource(Speaker& speaker) : mSpeaker(speaker) {}

    bool IsFree() const { return !mClip; }
    /// Whether starting this now would only make the same note louder.
    bool HasJustBegun(const AudioClip& clip, float pitch) const;
    void Begin(Asset<AudioClip> clip, Playback playback);
    void Change(Playback playback);
    void Tick();
    void End();

    Speaker& mSpeaker;
    Asset<AudioClip> mClip;
    Playback mPlayback;
    VoiceId mVoice = kNoVoice;
    double mPosition = 0;
    int64_t mFirstFrame = 0;
};

} // namespace engine
