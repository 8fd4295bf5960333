#include "engine/audio/AudioClip.h"

#include "engine/audio/VorbisFile.h"
#include "engine/core/Assets.h"

#include <SDL.h>

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {
namespace {

constexpr std::string_view kFolder = "sound";

using Stream = std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)>;

Stream StreamOver(std::string_view bytes) {
    return {SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose};
}

} // namespace

Result<Asset<AudioClip>> AudioClip::Load(Assets& assets, std::string_view name) {
    // A name with its extension is a whole path, and may lie outside the sounds' folder.
    const bool isPath = name.ends_with(".wav") || name.ends_with(".ogg");
    const std::string stem = isPath ? Path(name).replace_extension().string() : fmt::format("{}/{}", kFolder, name);
    const std::string effectPath = stem + ".wav";
    const std::string musicPath = stem + ".ogg";
    auto clip = std::make_shared<AudioClip>();
    clip->mName = name;
    clip->mKind = assets.Has(effectPath) ? Kind::Effect : Kind::Music;
    const std::string& path = clip->mKind == Kind::Effect ? effectPath : musicPath;
    if (!assets.Has(path)) return Fail("there is neither {} nor {}.", effectPath, musicPath);

    Result<std::string> file = assets.Read(path);
    if (!file) return file.Why();
    if (file->empty()) return Fail("{} is empty.", path);
    const Result<> read = clip->mKind == Kind::Effect ? clip->ReadEffect(*file) : clip->ReadMusic(std::move(*file));
    if (!read) return Fail("{} is broken: {}.", path, read.Reason());
    if (clip->mSampleCount <= 0) return Fail("{} holds no sound.", path);
    return clip;
}

std::vector<std::string> AudioClip::Names(const Assets& assets) {
    std::vector<std::string> names;
    for (const Path path : assets.List(kFolder)) {
        if (path.extension() != ".wav" && path.extension() != ".ogg") continue;
        names.push_back(path.lexically_relative(kFolder).replace_extension().generic_string());
    }
    return names;
}

Asset<AudioClip> AudioClip::FromSamples(std::string name, std::vector<int16_t> samples, int sampleRate) {
    auto clip = std::make_shared<AudioClip>();
    clip->mName = std::move(name);
    clip->mSampleRate = sampleRate;
    clip->mSampleCount = std::ssize(samples);
    clip->mSamples = std::move(samples);
    return clip;
}

Result<> AudioClip::ReadEffect(std::string_view file) {
    SDL_AudioSpec format{};
    Uint8* wave = nullptr;
    Uint32 size = 0;
    if (!SDL_LoadWAV_RW(StreamOver(file).get(), SDL_FALSE, &format, &wave, &size)) return Failure{SDL_GetError()};
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> owner(wave, SDL_FreeWAV);

    SDL_AudioCVT toMono{};
    if (SDL_BuildAudioCVT(&toMono, format.format, format.channels, format.freq, AUDIO_S16SYS, 1, format.freq) < 0) {
        return Failure{SDL_GetError()};
    }
    // SDL converts in place, and needs room for the steps between.
    mSamples.resize(size_t{size} * static_cast<size_t>(toMono.len_mult) / sizeof(int16_t) + 1);
    toMono.buf = reinterpret_cast<Uint8*>(mSamples.data());
    toMono.len = static_cast<int>(size);
    std::copy_n(wave, size, toMono.buf);
    if (SDL_ConvertAudio(&toMono) < 0) return Failure{SDL_GetError()};

    mSamples.resize(static_cast<size_t>(toMono.len_cvt) / sizeof(int16_t));
    mSampleCount = std::ssize(mSamples);
    mSampleRate = format.freq;
    return {};
}

Result<> AudioClip::ReadMusic(std::string file) {
    mPacked = std::move(file);
    const VorbisFile vorbis = OpenVorbis(mPacked);
    if (!vorbis) return Fail("it is not Ogg Vorbis");
    mSampleCount = ov_pcm_total(vorbis.get(), -1);
    mSampleRate = static_cast<int>(ov_info(vorbis.get(), -1)->rate);
    return {};
}

} // namespace engine
