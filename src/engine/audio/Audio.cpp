/*
 * Plays effects through a pool of sources that grows when none is free, and passes ticks and
 * suspension on to them and to the music.
 */
#include "engine/audio/Audio.h"

#include "engine/core/Assets.h"
#include "engine/core/Problem.h"

#include <algorithm>

namespace engine {

// `mMusic` keeps a reference to the speaker, so `mSpeaker` has to be declared before it.
Audio::Audio(std::unique_ptr<Speaker> speaker) : mSpeaker(std::move(speaker)), mMusic(*mSpeaker) {}

Ref<EffectSource> Audio::Play(std::string_view name, Playback playback) {
    return Play(Assets::Get().Load<AudioClip>(name), playback);
}

Ref<EffectSource> Audio::Play(const Asset<AudioClip>& clip, Playback playback) {
    if (!clip) return nullptr;
    if (clip->GetKind() != AudioClip::Kind::Effect) {
        Report({std::string(clip->Name()), 0, "it is music, and can't be played as an effect."});
        return nullptr;
    }
    // The same clip at pitch 1 and 1.05 in one tick counts as one note, as 1.05 is below 1 *
    // 1.055; at 1.06 both sound.
    if (std::ranges::any_of(mSources,
                            [&](const auto& source) { return source->HasJustBegun(*clip, playback.pitch); })) {
        return nullptr;
    }
    EffectSource& source = FreeSource();
    source.Begin(clip, playback);
    return source;
}

EffectSource& Audio::FreeSource() {
    const auto found = std::ranges::find_if(mSources, &EffectSource::IsFree);
    // The sources are held by pointer, so references to them stay valid when the vector grows.
    return found != mSources.end() ? **found : *mSources.emplace_back(new EffectSource(*mSpeaker));
}

void Audio::StopEffects() {
    for (const auto& source : mSources) source->Stop();
}

void Audio::ShareEffects(Speaker& other) const {
    for (const auto& source : mSources) {
        // The voice keeps its id, so a later change or stop passed to the other speaker names the
        // same sound.
        if (source->IsPlaying()) other.StartVoice(source->mVoice, source->mClip, source->mPosition, source->mPlayback);
    }
}

void Audio::Preload() {
    Assets& assets = Assets::Get();
    mPreloaded.clear();
    for (const std::string& name : AudioClip::Names(assets)) mPreloaded.push_back(assets.Load<AudioClip>(name));
}

void Audio::Suspend() {
    mMusic.SetSuspended(true);
    for (const auto& source : mSources) {
        // Only what sounds now is noted, so an effect that was paused before stays paused after
        // `Resume`.
        if (source->IsPlaying()) mSuspended.emplace_back(*source);
        source->Pause();
    }
}

void Audio::Resume() {
    mMusic.SetSuspended(false);
    for (const Ref<EffectSource> source : std::exchange(mSuspended, {})) {
        // The `Ref` is false if the effect was stopped meanwhile; its source may serve another
        // sound by now.
        if (source) source->Resume();
    }
}

void Audio::Tick() {
    mMusic.Tick();
    for (const auto& source : mSources) source->Tick();
}

} // namespace engine
