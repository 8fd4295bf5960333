#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Result.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A sound by name: "ui/click" is the file sound/ui/click.ogg. What lies in sound/bgm/ is music, which stays packed and
/// is decoded while it plays. All others are effects, which are decoded when they are loaded.
class AudioClip {
public:
    enum class Kind { Effect, Music };

    static Result<Asset<AudioClip>> Load(Assets& assets, std::string_view name);
    /// An effect that comes from no file of its own, like a film's sound. There must be samples.
    static Asset<AudioClip> FromSamples(std::string name, std::vector<int16_t> samples, int sampleRate);
    /// The names of all sounds in the content, sorted.
    static std::vector<std::string> Names(const Assets& assets);

    std::string_view Name() const { return mName; }
    Kind GetKind() const { return mKind; }
    /// Seconds at pitch 1; above 0.
    double Length() const { return static_cast<double>(mSampleCount) / mSampleRate; }
    int SampleRate() const { return mSampleRate; }
    /// An effect's samples, in one channel.
    std::span<const int16_t> Samples() const { return mSamples; }
    /// The bytes of a piece of music, still packed as in its file.
    std::string_view Packed() const { return mPacked; }

private:
    Result<> DecodeEffect(std::string_view file);
    Result<> KeepMusic(std::string file);

    std::string mName;
    Kind mKind = Kind::Effect;
    int mSampleRate = 0;
    int64_t mSampleCount = 0;
    std::vector<int16_t> mSamples;
    std::string mPacked;
};

} // namespace engine
