#pragma once

#include "engine/audio/EffectSource.h"
#include "engine/audio/MusicSource.h"
#include "engine/core/Service.h"

namespace engine {

/// Effects and music. Sounds are timed by the ticks, in real time, and never by the device:
/// they end in the same tick with a speaker and without.
class Audio : public Service<Audio> {
public:
    explicit Audio(std::unique_ptr<Speaker> speaker);

    /// `Audio::Get().Play("ui/click", {.volume = 0.5f, .pitch = 2});` Keep the answer only to steer the sound.
    /// Null when the clip is missing or music (which is reported), or has begun in this tick on the same note.
    Ref<EffectSource> Play(std::string_view name, Playback playback = {});
    Ref<EffectSource> Play(const Asset<AudioClip>& clip, Playback playback = {});
    void StopEffects();
    /// Starts what sounds now on another speaker as well, from where it is.
    void ShareEffects(Speaker& other) const;

    MusicSource& Music() { return mMusic; }

    /// Loads and keeps all sounds of the mounted content, so that none is read at a tap.
    void Preload();
    /// While the application is in the background, all sound waits.
    void Suspend();
    void Resume();
    void Tick();

private:
    EffectSource& FreeSource();

    std::unique_ptr<Speaker> mSpeaker;
    MusicSource mMusic;
    std::vector<std::unique_ptr<EffectSource>> mSources;
    std::vector<Ref<EffectSource>> mSuspended;
    std::vector<Asset<AudioClip>> mPreloaded;
};

} // namespace engine
