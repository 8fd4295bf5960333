/*
 * Plays music and effects from rows of the sound tables, scaled by the volumes and mutes in the
 * local preferences. Each request finds its clip in a cache by path, which is emptied when the
 * packages' release count has changed. Music goes to one shared source and is recognised by its
 * clip's name. Effects are listed as voices, through which the play limit and later volume changes
 * work. Music whose clip didn't load is remembered by its row, to be asked for again.
 */
#include "game/assets/SoundManager.h"

#include "engine/audio/Audio.h"
#include "game/frame/LocalPrefs.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/ResourcesManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/EffectTables.h"
#include "game/tables/rows/EffectRows.h"

namespace game {
namespace {

// Added to an effect's computed length, so that one which has just ended still counts against
// playCount: a 1 s clip at pitch 2 counts for 0.5 + 0.1 = 0.6 s.
constexpr float kSecondsCountedAfterEnd = 0.1f;

std::string_view FolderOf(SoundType type) {
    switch (type) {
    case SoundType::BGM: return "sounds/bgm/";
    case SoundType::UI: return "sounds/ui/";
    case SoundType::Play: return "sounds/play/";
    case SoundType::Voice: return "sounds/voice/";
    case SoundType::Character: return "characters/";
    }
    return "";
}

MusicSource& Music() {
    return Audio::Get().Music();
}

/// By name, since the clips are others after the content was reloaded.
bool IsTheMusic(const Asset<AudioClip>& clip) {
    return clip && Music().Clip() && Music().Clip()->Name() == clip->Name();
}

} // namespace

Routine SoundManager::LoadClips() {
    Music().SetMuted(BGMSoundMute());
    mClips.clear();
    for (const auto& row : TableStore::Rows<ResourceSoundData>()) ClipOf(*row);
    for (const auto& row : TableStore::Rows<SoundData>()) {
        ClipOf(*row);
        co_await NextFrame();
    }
}

Ref<EffectSource> SoundManager::PlaySound(int index, float pitch) {
    SoundManager* manager = Instance();
    const RowRef<SoundInfoData> row = EffectTables::GetSoundData(index);
    if (!manager || !row || manager->IsPlaySoundOver(*row)) return nullptr;
    return PlaySound(*row, pitch);
}

Ref<EffectSource> SoundManager::PlaySound(const SoundInfoData& row, float pitch) {
    SoundManager* manager = Instance();
    const bool isMusic = row.soundType == SoundType::BGM;
    // Muted effects are refused, but muted music goes on to PlayMusic and runs silently, so that
    // unmuting can bring it back.
    if (!manager || (!isMusic && FXSoundMute())) return nullptr;
    Clip& clip = manager->ClipOf(row);
    if (isMusic) manager->mMissingMusic = clip.asset ? 0 : row.index;
    if (!clip.asset) return nullptr;

    clip.wasPlayed = true;
    if (!isMusic) return manager->PlayEffect(clip.asset, row.volume, pitch);
    manager->PlayMusic(clip.asset, row.volume);
    return nullptr;
}

SoundManager::Clip& SoundManager::ClipOf(const SoundInfoData& row) {
    // The exchange stores the present count and gives back the old one, so a change empties the
    // cache once, at the next lookup. The wasPlayed flags go with it.
    if (std::exchange(mReleaseCount, AssetBundleManager::ReleaseCount()) != AssetBundleManager::ReleaseCount())
        mClips.clear();
    auto& [path, clip] = *mClips.try_emplace(std::string(FolderOf(row.soundType)) + row.name).first;
    // A clip that failed to load leaves an empty entry, so the next request tries again; music
    // that arrives late is found this way.
    if (!clip.asset) clip.asset = ResourcesManager::LoadCache<AudioClip>(path, OriginOf(row.bundleLoad == 1));
    return clip;
}

bool SoundManager::IsPlaySoundOver(const SoundInfoData& row) {
    ForgetEndedVoices();
    const Clip& clip = ClipOf(row);
    const int asMusic = IsTheMusic(clip.asset) ? 1 : 0;
    // With a playCount of 2, a third request is refused while two voices count. A clip not yet
    // played passes in any case, so a playCount of 0 allows one play and then none until the cache
    // is emptied.
    return clip.wasPlayed && asMusic + std::ranges::count(mVoices, clip.asset, &Voice::clip) >= row.playCount;
}

void SoundManager::PlayMusic(const Asset<AudioClip>& clip, float rowVolume) {
    // The same music goes on without a break and keeps its volume; the volume of this row isn't
    // taken over.
    if (IsTheMusic(clip) && Music().IsPlaying()) return;
    if (IsTheMusic(clip)) Music().Stop(); // Paused music starts from its beginning.
    mMusicRowVolume = rowVolume;
    Music().SetMuted(BGMSoundMute());
    Music().SetVolume(rowVolume * GetBGMSoundVolume());
    Music().Play(clip);
}

Ref<EffectSource> SoundManager::PlayEffect(const Asset<AudioClip>& clip, float rowVolume, float pitch) {
    const Ref<EffectSource> source =
        Audio::Get().Play(clip, {.volume = rowVolume * GetFXSoundVolume(), .pitch = pitch});
    if (!source) return nullptr;
    const float seconds = static_cast<float>(source->Length()) / source->Pitch() + kSecondsCountedAfterEnd;
    // Also needed here, since playing by row skips the limit check that would otherwise clear the
    // list.
    ForgetEndedVoices();
    mVoices.push_back({source, clip, rowVolume, Clock::Get().After(seconds, Time::Real)});
    return source;
}

void SoundManager::ForgetEndedVoices() {
    // Both must hold: a source that ends early counts until its deadline, and one that outlasts
    // its deadline counts until it is gone.
    std::erase_if(mVoices, [](const Voice& voice) { return !voice.source && Clock::Get().Reached(voice.countsUntil); });
}

void SoundManager::StopSound(Ref<EffectSource> source) {
    if (SoundManager* manager = Instance()) {
        std::erase_if(manager->mVoices, [source](const Voice& voice) { return voice.source == source; });
    }
    if (source) source->Stop();
}

void SoundManager::PlayMissingMusic() {
    // If the clip is still missing, PlaySound sets the mark again, so this can be called
    // repeatedly.
    if (LacksMusic()) PlaySound(mMissingMusic);
}

bool SoundManager::IsMusicOn(int index) {
    const RowRef<SoundInfoData> row = EffectTables::GetSoundData(index);
    return row && (mMissingMusic == index || IsTheMusic(ClipOf(*row).asset));
}

void SoundManager::StopBgmSound() {
    // Without this, PlayMissingMusic could start music that was stopped before its clip came.
    mMissingMusic = 0;
    Music().Stop();
}

void SoundManager::PauseBGMSound(bool pause) {
    if (pause) Music().Pause();
    else Music().Resume();
}

void SoundManager::SetBGMVolume(float factor) {
    // The factor isn't stored: the next PlayMusic that starts a clip, or the next SetConfig, sets
    // the volume without it.
    Music().FadeTo(mMusicRowVolume * GetBGMSoundVolume() * factor, Time::Game);
}

void SoundManager::AllEffectSoundStop() {
    Audio::Get().StopEffects();
    mVoices.clear();
}

void SoundManager::StopAllSound() {
    StopBgmSound();
    AllEffectSoundStop();
}

void SoundManager::SetEffectVolume(float volume) {
    for (const Voice& voice : mVoices) {
        // The row's own share is kept: a row volume of 0.5 at a volume of 0.4 gives 0.2.
        if (voice.source) voice.source->SetVolume(voice.rowVolume * volume);
    }
}

bool SoundManager::BGMSoundMute() {
    return LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_SETTING_SOUND_BGM_MUTE, false);
}

bool SoundManager::FXSoundMute() {
    return LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_SETTING_SOUND_FX_MUTE, false);
}

float SoundManager::GetBGMSoundVolume() {
    return LocalPrefs::GetFloatFromKey(LocalPrefs::PREFS_SETTING_SOUND_BGM_VOLUME, 1);
}

float SoundManager::GetFXSoundVolume() {
    return LocalPrefs::GetFloatFromKey(LocalPrefs::PREFS_SETTING_SOUND_FX_VOLUME, 1);
}

void SoundManager::SetBGMMute(bool mute) {
    if (mute == BGMSoundMute()) return;
    LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_SETTING_SOUND_BGM_MUTE, mute);
    Music().SetMuted(mute);
    if (!mute) Music().Resume();
}

void SoundManager::SetEffectSoundMute(bool mute) {
    if (mute == FXSoundMute()) return;
    LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_SETTING_SOUND_FX_MUTE, mute);
    if (mute) AllEffectSoundStop();
}

void SoundManager::SetConfig(float musicVolume, float effectVolume) {
    LocalPrefs::SetFloatFromKey(LocalPrefs::PREFS_SETTING_SOUND_BGM_VOLUME, musicVolume);
    LocalPrefs::SetFloatFromKey(LocalPrefs::PREFS_SETTING_SOUND_FX_VOLUME, effectVolume);
    Music().SetVolume(mMusicRowVolume * musicVolume);
    SetEffectVolume(effectVolume);
}

} // namespace game
