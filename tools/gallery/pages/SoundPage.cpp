/*
 * Plays music with stored volume and mute settings, and offers pads that each play one effect.
 * Activation applies the preferences to the shared music source before it starts a tune, then sets
 * the controls to match; each later change is stored as well as applied. The pads share only the
 * stored effect volume with the page and read it anew on each press. Both classes redraw every
 * frame from the position of what is playing, so the picture follows the sound.
 */
#include "engine/audio/Audio.h"
#include "engine/core/Describe.h"
#include "engine/device/Preferences.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Toggle.h"
#include "game/frame/Motion.h"

namespace gallery {

using namespace engine;

namespace {

// The settings are kept in the preferences and nowhere else. Volumes are per cent.
constexpr std::string_view kMusicVolume = "GALLERY_MUSIC_VOLUME";
constexpr std::string_view kEffectVolume = "GALLERY_EFFECT_VOLUME";
constexpr std::string_view kMusicMuted = "GALLERY_MUSIC_MUTED";

// Holds the stored number to 0 to 100, which leaves a mute flag of 0 or 1 as it is. The fallback
// is returned unclamped.
int Setting(std::string_view key, int otherwise) {
    const int* stored = Preferences::Get().Find<int>(key);
    return stored ? std::clamp(*stored, 0, 100) : otherwise;
}

float Volume(std::string_view key) {
    return static_cast<float>(Setting(key, 100)) / 100;
}

// Rounds to whole per cent: 0.256 is stored as 26 and read back as 0.26.
void SetVolume(std::string_view key, float volume) {
    Preferences::Get().Set(key, static_cast<int>(std::lround(volume * 100)));
}

} // namespace

/// Two tunes that fade into each other, and a pad for each effect.
class SoundPage : public Component {
    COMPONENT(SoundPage, Component);

private:
    void OnActivated() override {
        Music().SetVolume(Volume(kMusicVolume));
        Music().SetMuted(Setting(kMusicMuted, 0) == 1);
        Play("bgm/calm");
        mSwitch->SetOn(!Music().IsMuted());
        // Notify::No, so that opening the page doesn't act like a drag, which would store the
        // volume again and, for effects, play a click.
        mMusicLevel->SetValue(Volume(kMusicVolume), Notify::No);
        mEffectLevel->SetValue(Volume(kEffectVolume), Notify::No);
        Update();
    }

    void OnDeactivated() override { Music().Stop(); }

    void Update() override {
        const MusicSource& music = Music();
        mTune->SetText(music.IsMuted() ? "Muted" : music.Clip() ? music.Clip()->Name() : "Silence");
        // Without a clip there is no length to divide by, so the bar stands at 0.
        mProgress->SetValue(music.Clip() ? static_cast<float>(music.Position() / music.Length()) : 0);

        // She dances as much as there is to hear, so that fading and ducking can be seen.
        constexpr float kBeatsPerSecond = 92.0f / 60;
        // Half a turn of the cosine for each beat, so she leans to the other side on every beat.
        // Squaring the sway below makes her squash the same on both sides, at full gain to 1.04
        // wide and 0.94 high.
        const float sway = music.Gain() * std::cos(static_cast<float>(music.Position()) * kBeatsPerSecond * kPi);
        mDancer->SetRotation(5 * sway);
        mDancer->SetScale({1 + 0.04f * sway * sway, 1 - 0.06f * sway * sway});
    }

    void Play(std::string_view tune) { Music().Play(tune); }
    void Stop() { Music().Stop(); }

    void ToggleMute() {
        Music().SetMuted(!Music().IsMuted());
        Preferences::Get().Set(kMusicMuted, Music().IsMuted() ? 1 : 0);
    }

    void SetMusicVolume(float volume) {
        SetVolume(kMusicVolume, volume);
        // Reads the setting back, so that what is heard equals the rounded value in the
        // preferences.
        Music().FadeTo(Volume(kMusicVolume));
    }

    void SetEffectVolume(float volume) {
        SetVolume(kEffectVolume, volume);
        // A sample at the new volume, as no effect need be playing to judge it by.
        Audio::Get().Play("ui/click", {.volume = Volume(kEffectVolume)});
    }

    static MusicSource& Music() { return Audio::Get().Music(); }

    Link<TextRenderer> mTune;
    Link<Toggle> mSwitch;
    Link<ProgressBar> mProgress;
    Link<Slider> mMusicLevel;
    Link<Slider> mEffectLevel;
    Link<SceneObject> mDancer;
};

DESCRIBE(SoundPage) {
    FIELD(mTune);
    FIELD(mSwitch);
    FIELD(mProgress);
    FIELD(mMusicLevel);
    FIELD(mEffectLevel);
    FIELD(mDancer);
    OPERATION(Play);
    OPERATION(Stop);
    OPERATION(ToggleMute);
    OPERATION(SetMusicVolume);
    OPERATION(SetEffectVolume);
}

/// Sounds when it is touched. Its ring spreads for as long as the sound lasts, and as far as it is loud.
class SoundPad : public HitBox, public TouchListener {
    COMPONENT(SoundPad, HitBox);

private:
    void OnCreated() override {
        mIcon->SetSprite(mPicture);
        // Drops the folder: "ui/click" becomes "click". Without a slash, find gives npos, and npos
        // + 1 wraps to 0, so the whole name stays.
        mName->SetText(mSound.substr(mSound.find('/') + 1));
    }

    void OnPress(const Touch&) override {
        game::motion::Press(*mFace);
        // Twelve semitones double the pitch: 12 gives 2, 0 gives 1 and -12 gives 0.5. After the
        // last note the first comes again.
        const float pitch = mNotes.empty() ? 1 : std::exp2(mNotes[mPresses++ % mNotes.size()] / 12);
        mSource = Audio::Get().Play(mSound, {.volume = Volume(kEffectVolume), .pitch = pitch});
        if (mDucks) Audio::Get().Music().Duck();
    }

    void OnRelease(const Touch&) override { game::motion::Release(*mFace); }

    void Update() override {
        mRing->SetEnabled(static_cast<bool>(mSource));
        if (!mSource) return;
        // Falls from 1 to 0 as the sound plays. At volume 1 the ring grows from 0.6 through 1.05
        // at the halfway point to 1.2, quickly at first. It stays opaque for the first half and
        // fades over the second.
        const auto left = static_cast<float>(1 - mSource->Position() / mSource->Length());
        mRing->Object().SetScale(0.6f + 0.6f * mSource->Volume() * (1 - left * left));
        mRing->SetAlpha(Clamp01(2 * left));
    }

    Link<SceneObject> mFace;
    Link<SpriteRenderer> mIcon;
    Link<SpriteRenderer> mRing;
    Link<TextRenderer> mName;
    std::string mSound;
    std::string mPicture;
    std::vector<float> mNotes; ///< Semitones; each press takes the next.
    bool mDucks = false;

    size_t mPresses = 0;
    // The latest press only; an earlier sound no longer moves the ring.
    Ref<EffectSource> mSource;
};

DESCRIBE(SoundPad) {
    FIELD(mFace);
    FIELD(mIcon);
    FIELD(mRing);
    FIELD(mName);
    type.Field("sound", &SoundPad::mSound);
    type.Field("picture", &SoundPad::mPicture);
    type.Field("notes", &SoundPad::mNotes);
    type.Field("ducks", &SoundPad::mDucks);
}

} // namespace gallery
