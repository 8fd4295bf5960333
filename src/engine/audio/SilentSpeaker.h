#pragma once

#include "engine/audio/Speaker.h"
#include "engine/core/Service.h"

#include <deque>

namespace engine {

/// Makes no sound and opens no device, but remembers. Tests ask `SilentSpeaker::Get().Count("ui/click")`.
class SilentSpeaker final : public Speaker, public Service<SilentSpeaker> {
public:
    struct Start {
        Asset<AudioClip> clip;
        double fromSeconds = 0;
        Playback playback;
    };

    /// The effects that were started or resumed, oldest first; at most the last `kMemory`.
    const std::deque<Start>& Starts() const { return mStarts; }
    /// How many of those have this name.
    int Count(std::string_view name) const;
    void Forget() { mStarts.clear(); }

    /// The name of the music that runs; empty while there is none or it is held.
    std::string_view RunningMusic() const { return mMusic && mMusicRuns ? mMusic->Name() : ""; }
    /// How often music was put to its beginning.
    int MusicLoads() const { return mMusicLoads; }
    float MusicGain() const { return mMusicGain; }

    /// It is told all that this one is told from now on. Null ends that.
    void SetListener(Speaker* listener) { mListener = listener; }

    void StartVoice(VoiceId voice, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) override;
    void ChangeVoice(VoiceId voice, Playback playback) override;
    void StopVoice(VoiceId voice) override;
    void LoadMusic(const Asset<AudioClip>& clip) override;
    void RunMusic() override;
    void HoldMusic() override;
    void SetMusicGain(float gain) override;

private:
    static constexpr size_t kMemory = 1000;

    std::deque<Start> mStarts;
    Asset<AudioClip> mMusic;
    int mMusicLoads = 0;
    bool mMusicRuns = false;
    float mMusicGain = 0;
    Speaker* mListener = nullptr;
};

} // namespace engine
