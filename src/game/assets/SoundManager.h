#pragma once

#include "engine/audio/EffectSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Routine.h"
#include "game/frame/Singleton.h"

#include <unordered_map>

namespace game {

struct SoundInfoData;

/// Plays the rows of the sound tables, as loud as the player wants them: `SoundManager::PlaySound(20001)`.
class SoundManager : public Singleton<SoundManager> {
public:
    /// Applies the player's settings and loads the clips of all rows, so that none is read at a tap.
    /// Call it again whenever tables or packages have changed.
    void Initialize() { LoadClips().Finish(); }
    /// The same with one clip in each step: all at once would hold up a phone's picture.
    Routine LoadClips();

    /// Keep the answer only to stop the sound. It is null for music, for a missing row or clip, while effects are
    /// muted, and while the clip sounds as often as its row allows. `pitch` is a factor: 2 is an octave higher.
    static Ref<EffectSource> PlaySound(int index, float pitch = 1);
    /// However often its clip sounds already.
    static Ref<EffectSource> PlaySound(const SoundInfoData& row, float pitch = 1);
    static void StopSound(Ref<EffectSource> source);

    /// Whether music was asked for that isn't there yet.
    bool LacksMusic() const { return mMissingMusic > 0; }
    /// Begins it, once its file has come.
    void PlayMissingMusic();
    /// Whether this row's music is on, be it muted or not.
    bool IsMusicOn(int index);
    void StopBgmSound();
    /// Muted music stays silent either way.
    void PauseBGMSound(bool pause);
    /// Fades to this share of the player's music volume, in 0.3 s of game time.
    void SetBGMVolume(float factor);

    void AllEffectSoundStop();
    void StopAllSound();
    /// For the effects that sound now; it isn't stored.
    void SetEffectVolume(float volume);

    // The player's settings, which survive a restart. Volumes are 0 to 1.
    static bool BGMSoundMute();
    static bool FXSoundMute();
    static float GetBGMSoundVolume();
    static float GetFXSoundVolume();
    void SetBGMMute(bool mute);
    void SetEffectSoundMute(bool mute);
    void SetConfig(float musicVolume, float effectVolume);

private:
    struct Clip {
        Asset<AudioClip> asset;
        bool wasPlayed = false;
    };

    /// An effect that counts against its row's `playCount`: while it sounds, and a moment longer.
    struct Voice {
        Ref<EffectSource> source;
        Asset<AudioClip> clip;
        float rowVolume = 1;
        Deadline countsUntil;
    };

    Clip& ClipOf(const SoundInfoData& row);
    bool IsPlaySoundOver(const SoundInfoData& row);
    void PlayMusic(const Asset<AudioClip>& clip, float rowVolume);
    Ref<EffectSource> PlayEffect(const Asset<AudioClip>& clip, float rowVolume, float pitch);
    void ForgetEndedVoices();

    std::unordered_map<std::string, Clip> mClips; ///< By path.
    int mReleaseCount = 0;                        ///< Of the packages, when the clips were loaded.
    std::vector<Voice> mVoices;
    float mMusicRowVolume = 1;
    int mMissingMusic = 0; ///< The row last asked for, while it has no clip.
};

} // namespace game
