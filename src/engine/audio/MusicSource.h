#pragma once

#include "engine/audio/Speaker.h"
#include "engine/core/Clock.h"

namespace engine {

/// The one piece of music, which loops. `Audio::Get().Music().Play("bgm/calm")`.
class MusicSource {
public:
    static constexpr float kFadeSeconds = 0.3f;

    explicit MusicSource(Speaker& speaker) : mSpeaker(speaker) {}

    /// Fades the old piece out and this one in, and ends a pause. The piece that is on already is left alone.
    /// Muted, it waits at its beginning. A clip that is missing or no music is reported, and changes nothing.
    void Play(std::string_view name);
    void Play(const Asset<AudioClip>& clip);
    /// Fades out.
    void Stop();

    /// The piece last asked for, also while the one before still fades out; null after `Stop`.
    const Asset<AudioClip>& Clip() const { return mWanted; }
    bool IsPlaying() const { return mWanted && !IsHeld(); }
    /// Seconds into `Clip`.
    double Position() const { return mLoaded == mWanted ? mPosition : 0; }
    double Length() const { return mWanted ? mWanted->Length() : 0; }

    // Pausing and muting each hold the music where it is; it goes on when neither does.
    void Pause();
    void Resume();
    bool IsMuted() const { return mMuted; }
    void SetMuted(bool muted);

    /// A factor, from 0; during a fade, the value reached.
    float Volume() const { return mVolume; }
    void SetVolume(float volume);
    /// From the present volume, over `kFadeSeconds`.
    void FadeTo(float volume, Time time = Time::Real);
    /// Makes room for a great effect, for half a second.
    void Duck();
    /// What is heard: the volume with all fading and ducking.
    float Gain() const { return mVolume * mPresence * mDuckGain; }

private:
    friend class Audio;

    struct Fade {
        float goal = 1;
        float perSecond = 0;
        Time time = Time::Real;
    };

    bool IsHeld() const { return mPaused || mMuted || mSuspended; }
    void SetSuspended(bool suspended);
    void Tick();
    void TellSpeaker();

    Speaker& mSpeaker;
    Asset<AudioClip> mWanted;
    Asset<AudioClip> mLoaded; ///< What the speaker has. It becomes `mWanted` once it can't be heard.
    bool mRunning = false;    ///< What the speaker was last told.
    bool mPaused = false;
    bool mMuted = false;
    bool mSuspended = false;
    double mPosition = 0;
    float mPresence = 0; ///< 0 to 1: how far `mLoaded` has faded in.
    float mVolume = 1;
    Fade mFade;
    float mDuckGain = 1;
    Deadline mDuckEnd;
};

} // namespace engine
