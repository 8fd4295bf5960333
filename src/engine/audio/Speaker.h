#pragma once

#include "engine/audio/AudioClip.h"

#include <optional>

namespace engine {

/// How an effect sounds.
struct Playback {
    float volume = 1; ///< A factor, from 0.
    float pitch = 1;  ///< A factor on its speed: 2 is an octave higher and half as long.
    bool loop = false;
};

/// Names one start of an effect; never used again.
using VoiceId = uint64_t;

/// Where sound comes out. It only obeys: `Audio` keeps the time, so the game runs alike with any speaker.
class Speaker {
public:
    virtual ~Speaker() = default;

    /// Unless it loops, the voice ends by itself.
    virtual void StartVoice(VoiceId voice, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) = 0;
    virtual void ChangeVoice(VoiceId voice, Playback playback) = 0;
    virtual void StopVoice(VoiceId voice) = 0;
    /// How many seconds into its clip a device has come with this voice.
    virtual std::optional<double> VoicePosition(VoiceId /*voice*/) { return std::nullopt; }

    /// Puts a clip in place, held at its beginning; null takes it away.
    virtual void LoadMusic(const Asset<AudioClip>& clip) = 0;
    /// Lets the music loop on from where it was held.
    virtual void RunMusic() = 0;
    virtual void HoldMusic() = 0;
    virtual void SetMusicGain(float gain) = 0;
};

/// The device's speaker; where there is none, a `SilentSpeaker` and one line in the log.
std::unique_ptr<Speaker> OpenSpeaker();

} // namespace engine
