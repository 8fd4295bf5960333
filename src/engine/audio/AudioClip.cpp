#include "engine/audio/AudioClip.h"

#include "engine/audio/VorbisFile.h"
#include "engine/core/Assets.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {
namespace {

constexpr std::string_view kFolder = "sound";

/// How the first part of a wave file describes the sound.
struct WaveFormat {
    uint16_t coding = 0;
    uint16_t channels = 0;
    uint32_t rate = 0;
    uint32_t bytesPerSecond = 0;
    uint16_t bytesPerMoment = 0;
    uint16_t bits = 0;
};

/// The bytes of a wave file's part. Before them stand its name and their number, and before all parts 12 bytes.
std::string_view PartOf(std::string_view file, std::string_view name) {
    constexpr size_t kHead = 8;
    file.remove_prefix(std::min<size_t>(12, file.size()));
    while (file.size() >= kHead) {
        uint32_t size = 0;
        file.copy(reinterpret_cast<char*>(&size), sizeof size, name.size());
        const std::string_view part = file.substr(kHead, size);
        if (file.starts_with(name)) return part;
        const size_t evenSize = part.size() + part.size() % 2;
        file.remove_prefix(std::min(kHead + evenSize, file.size()));
    }
    return {};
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
    constexpr uint16_t kPlain = 1;
    WaveFormat format;
    PartOf(file, "fmt ").copy(reinterpret_cast<char*>(&format), sizeof format);
    if (format.coding != kPlain || format.channels != 1 || format.bits != 16 || format.rate == 0)
        return Fail("it is no wave with one channel of 16 bits");
    const std::string_view samples = PartOf(file, "data");
    mSamples.resize(samples.size() / sizeof(int16_t));
    samples.copy(reinterpret_cast<char*>(mSamples.data()), mSamples.size() * sizeof(int16_t));
    mSampleCount = std::ssize(mSamples);
    mSampleRate = static_cast<int>(format.rate);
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
