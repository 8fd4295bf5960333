#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Files.h"

#include <memory>
#include <optional>

namespace engine {

class AudioClip;
class Texture;

struct VideoFacts {
    static constexpr int kLongestSide = 2048;
    /// The sound is kept in memory, at 5 MB a minute.
    static constexpr double kLongestSeconds = 15 * 60;

    int width = 0;
    int height = 0;
    double length = 0;      ///< Seconds.
    Asset<AudioClip> sound; ///< All of it, in one channel; null for a silent video.

    /// Whether there is something to see, within those limits.
    bool IsPlayable() const {
        return std::min(width, height) > 0 && std::max(width, height) <= kLongestSide && length > 0 &&
               length <= kLongestSeconds;
    }
};

/// Opens an MP4 file and decodes its pictures beside the game.
class VideoWorker {
public:
    /// Whether a question waits for the answer. Play without a screen does, so that it goes alike on every machine.
    enum class Patience { None, Waits };

    static std::unique_ptr<VideoWorker> Open(const Path& file, Patience patience);
    virtual ~VideoWorker() = default;

    /// None while the file is still being opened.
    virtual std::optional<Result<VideoFacts>> Facts() = 0;
    /// Goes on to the latest picture that is due at this second. Answers whether that is another than before.
    virtual bool GoOn(double seconds) = 0;
    /// Writes that picture into a texture of the video's size.
    virtual void Paint(Texture& target) = 0;
    virtual void Seek(double seconds) = 0;
};

} // namespace engine
