#include "engine/audio/SilentSpeaker.h"
#include "engine/audio/VoiceMixer.h"
#include "engine/core/Log.h"
#include "engine/core/Problem.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <dlfcn.h>

#include <mutex>

namespace engine {
namespace {

/// 12 ms: a tap is heard within a frame.
constexpr int kBufferSamples = 512;

/// SDL_mixer holds the device and streams the music; the `VoiceMixer` finishes each buffer in the sound thread.
class DeviceSpeaker final : public Speaker {
public:
    /// Takes over the open device.
    DeviceSpeaker() { Mix_SetPostMix(FinishBuffer, this); }

    ~DeviceSpeaker() override {
        // The music goes first: without the mixer's gain it would blare.
        mStream.reset();
        Mix_SetPostMix(nullptr, nullptr);
        Mix_CloseAudio();
        Mix_Quit();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void StartVoice(VoiceId voice, const Asset<AudioClip>& clip, double fromSeconds, Playback playback) override {
        const std::scoped_lock lock(mMixerMutex);
        mMixer.Start(voice, clip, fromSeconds, playback);
    }

    void ChangeVoice(VoiceId voice, Playback playback) override {
        const std::scoped_lock lock(mMixerMutex);
        mMixer.Change(voice, playback);
    }

    void StopVoice(VoiceId voice) override {
        const std::scoped_lock lock(mMixerMutex);
        mMixer.Stop(voice);
    }

    std::optional<double> VoicePosition(VoiceId voice) override {
        const std::scoped_lock lock(mMixerMutex);
        return mMixer.Position(voice);
    }

    void LoadMusic(const Asset<AudioClip>& clip) override {
        mStream.reset();
        mMusic = clip;
        if (!clip) return;
        SDL_RWops* file = SDL_RWFromConstMem(clip->Packed().data(), static_cast<int>(clip->Packed().size()));
        mStream.reset(Mix_LoadMUSType_RW(file, MUS_OGG, SDL_TRUE));
        if (!mStream) Report({std::string(clip->Name()), 0, fmt::format("it can't be played: {}.", Mix_GetError())});
    }

    void RunMusic() override {
        constexpr int kForever = -1;
        if (mStream && !Mix_PlayingMusic()) Mix_PlayMusic(mStream.get(), kForever);
        Mix_ResumeMusic();
    }

    void HoldMusic() override { Mix_PauseMusic(); }

    void SetMusicGain(float gain) override {
        const std::scoped_lock lock(mMixerMutex);
        mMixer.SetMusicGain(gain);
    }

private:
    static void FinishBuffer(void* self, Uint8* bytes, int size) {
        auto& speaker = *static_cast<DeviceSpeaker*>(self);
        const std::scoped_lock lock(speaker.mMixerMutex);
        speaker.mMixer.Mix({reinterpret_cast<float*>(bytes), static_cast<size_t>(size) / sizeof(float)});
    }

    std::mutex mMixerMutex; ///< Never held during a call of SDL_mixer, whose thread takes it under its own lock.
    VoiceMixer mMixer;
    Asset<AudioClip> mMusic; ///< Keeps the bytes that the stream reads.
    std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> mStream{nullptr, Mix_FreeMusic};
};

void IgnoreAlsaError(const char*, int, const char*, int, const char*, ...) {}

/// Without a sound card ALSA writes a dozen cryptic lines to the terminal. Ours says all there is to say.
void SilenceAlsa() {
    using Handler = decltype(&IgnoreAlsaError);
    const auto setHandler = reinterpret_cast<int (*)(Handler)>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"));
    if (setHandler) setHandler(IgnoreAlsaError);
}

Result<> OpenDevice() {
    SilenceAlsa();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) < 0) return Failure{SDL_GetError()};
    constexpr int kNoOtherFormat = 0;
    if (Mix_OpenAudioDevice(VoiceMixer::kSampleRate, AUDIO_F32SYS, VoiceMixer::kChannels, kBufferSamples, nullptr,
                            kNoOtherFormat) == 0) {
        return {};
    }
    Failure failure{Mix_GetError()};
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return failure;
}

} // namespace

std::unique_ptr<Speaker> OpenSpeaker() {
    const Result<> opened = OpenDevice();
    if (opened) return std::make_unique<DeviceSpeaker>();
    LogWarning("No sound device could be opened, so the game stays silent ({}).", opened.Reason());
    return std::make_unique<SilentSpeaker>();
}

} // namespace engine
