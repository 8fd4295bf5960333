#pragma once

#include "engine/audio/Speaker.h"

#include <array>

namespace engine {

/// Lays effects over the music, each at its own pitch, which SDL_mixer's channels can't do.
/// `Mix` neither allocates nor frees, so that it may run in the sound thread. Locking is the owner's business.
class VoiceMixer {
public:
    static constexpr int kSampleRate = 44100;
    static constexpr int kChannels = 2;
    /// One more takes the place of the oldest that doesn't loop.
    static constexpr size_t kMostVoices = 48;

    void Start(VoiceId id, const Asset<AudioClip>& clip, double fromSeconds, Playback playback);
    void Change(VoiceId id, Playback playback);
    void Stop(VoiceId id);
    /// Seconds into its clip; none once it has ended.
    std::optional<double> Position(VoiceId id);
    void SetMusicGain(float gain) { mMusicGoal = gain; }

    /// `samples` comes with the music at full volume, channels interleaved, and leaves with the whole mix.
    void Mix(std::span<float> samples);

private:
    enum class State { Free, Stopping, Sounding };

    struct Voice {
        VoiceId id = 0;
        State state = State::Free;
        Asset<AudioClip> clip;
        Playback playback;
        double position = 0; ///< In samples of the clip.
        float gain = 0;      ///< Follows the volume, without a jump that would click.
    };

    Voice* Find(VoiceId id);
    static void Add(Voice& voice, std::span<float> samples);
    void Limit(std::span<float> samples);

    std::array<Voice, kMostVoices> mVoices;
    float mMusicGoal = 0;
    float mMusicGain = 0;
    float mLimiterGain = 1;
};

} // namespace engine
