/*
 * Turns Ogg Vorbis files into clips. The path alone decides the kind: effects are decoded into
 * samples at once, while music is only probed and keeps its packed bytes. Both ways set the sample
 * count and the rate, from which the length is derived, and `Load` refuses a clip whose count
 * isn't above 0.
 */
#include "engine/audio/AudioClip.h"

#include "engine/audio/VorbisFile.h"
#include "engine/core/Assets.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {
namespace {

constexpr std::string_view kFolder = "sound/";
constexpr std::string_view kMusicFolder = "sound/bgm/";
constexpr std::string_view kEnding = ".ogg";

} // namespace

Result<Asset<AudioClip>> AudioClip::Load(Assets& assets, std::string_view name) {
    // A name with its extension is a whole path, and may lie outside the sounds' folder.
    const std::string path =
        name.ends_with(kEnding) ? std::string(name) : fmt::format("{}{}{}", kFolder, name, kEnding);
    Result<std::string> file = assets.Read(path);
    if (!file) return file.Why();

    auto clip = std::make_shared<AudioClip>();
    clip->mName = name;
    // "bgm/calm" becomes "sound/bgm/calm.ogg" and is music. A whole path outside that folder gives
    // an effect.
    clip->mKind = path.starts_with(kMusicFolder) ? Kind::Music : Kind::Effect;
    const Result<> read = clip->mKind == Kind::Music ? clip->KeepMusic(std::move(*file)) : clip->DecodeEffect(*file);
    if (!read) return Fail("{} is broken: {}.", path, read.Reason());
    // For music this also catches a failed `ov_pcm_total`, which answers with a negative number.
    if (clip->mSampleCount <= 0) return Fail("{} holds no sound.", path);
    return clip;
}

std::vector<std::string> AudioClip::Names(const Assets& assets) {
    std::vector<std::string> names;
    // Undoes what `Load` adds: "sound/ui/click.ogg" has 18 characters, so 18 - 6 - 4 = 8 are kept
    // from the sixth on, "ui/click".
    for (const std::string& path : assets.List(kFolder, kEnding))
        names.push_back(path.substr(kFolder.size(), path.size() - kFolder.size() - kEnding.size()));
    return names;
}

Asset<AudioClip> AudioClip::FromSamples(std::string name, std::vector<int16_t> samples, int sampleRate) {
    auto clip = std::make_shared<AudioClip>();
    clip->mName = std::move(name);
    clip->mSampleRate = sampleRate;
    // Counted before the samples are moved away. The kind stays at its default, `Effect`.
    clip->mSampleCount = std::ssize(samples);
    clip->mSamples = std::move(samples);
    return clip;
}

Result<> AudioClip::DecodeEffect(std::string_view file) {
    const VorbisFile vorbis = OpenVorbis(file);
    if (!vorbis) return Fail("it is not Ogg Vorbis");
    const vorbis_info& info = *ov_info(vorbis.get(), -1);
    if (info.channels != 1) return Fail("an effect has one channel");
    mSampleRate = static_cast<int>(info.rate);

    std::array<int16_t, 4096> part{};
    const auto decodePart = [&] {
        // Asks for little-endian, signed samples of two bytes. One call may give less than the
        // buffer holds.
        return ov_read(vorbis.get(), reinterpret_cast<char*>(part.data()), sizeof part, 0, sizeof part[0], 1, nullptr);
    };
    long bytes = 0;
    // The answer is in bytes: a full buffer of 8192 gives 4096 samples. With one channel, each is
    // a moment of its own.
    while ((bytes = decodePart()) > 0)
        mSamples.insert(mSamples.end(), part.begin(), part.begin() + bytes / static_cast<long>(sizeof part[0]));
    // Zero is the regular end. A negative answer discards the whole clip, even if earlier parts
    // were decoded.
    if (bytes < 0) return Fail("it is damaged");
    mSamples.shrink_to_fit();
    mSampleCount = std::ssize(mSamples);
    return {};
}

Result<> AudioClip::KeepMusic(std::string file) {
    mPacked = std::move(file);
    // Opened from the member, as `file` has been moved from.
    const VorbisFile vorbis = OpenVorbis(mPacked);
    if (!vorbis) return Fail("it is not Ogg Vorbis");
    // libvorbis divides by zero if one goes on reading after it has refused a head, and music is read again and again.
    float** channels = nullptr;
    // Chained streams are refused, so one sample rate holds for the whole piece.
    const bool hasOneHead = ov_streams(vorbis.get()) == 1;
    if (!hasOneHead || ov_read_float(vorbis.get(), &channels, 1, nullptr) < 0) return Fail("it is damaged");
    mSampleCount = ov_pcm_total(vorbis.get(), -1);
    mSampleRate = static_cast<int>(ov_info(vorbis.get(), -1)->rate);
    return {};
}

} // namespace engine
