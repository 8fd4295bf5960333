#pragma once

#include "engine/audio/VoiceMixer.h"
#include "engine/audio/VorbisFile.h"
#include "engine/core/Files.h"

namespace engine::player {

/// Records what one would hear from now on, by the mixer that players have, while the engine runs without a screen.
/// It only listens: the game plays on as without it. One at a time, and it ends before the engine does.
class Tape final : private Speaker {
public:
    static constexpr int kSampleRate = VoiceMixer::kSampleRate;

    Tape();
    ~Tape() override;

    /// Up to now: left and right by turns.
    std::span<const float> Samples();
    /// As a .wav file.
    Result<> Save(const Path& file);

private:
    void StartVoice(VoiceId voice, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) override;
    void ChangeVoice(VoiceId voice, Playback playback) override { mMixer.Change(voice, playback); }
    void StopVoice(VoiceId voice) override { mMixer.Stop(voice); }
    void LoadMusic(const Asset<AudioClip>& clip) override;
    void RunMusic() override { mMusicRuns = true; }
    void HoldMusic() override { mMusicRuns = false; }
    void SetMusicGain(float gain) override;

    void MixTicksSinceLast();

    VoiceMixer mMixer;
    Asset<AudioClip> mMusic; ///< Keeps the bytes that the stream reads.
    VorbisFile mStream;
    bool mMusicRuns = false;
    int64_t mFrame;
    std::vector<float> mSamples;
};

} // namespace engine::player
