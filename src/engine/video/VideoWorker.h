#pragma once

#include "engine/core/Asset.h"
#include "engine/render/Image.h"

#include <memory>
#include <optional>

namespace engine {

class AudioClip;

struct VideoFacts {
    int width = 0;
    int height = 0;
    double length = 0;      ///< Seconds.
    Asset<AudioClip> sound; ///< All of it, in one channel; null for a silent video.
};

struct VideoPicture {
    double time = 0; ///< The second from which it shows.
    Image image;
};

/// Opens an MP4 file beside the game, and keeps a few decoded pictures ahead of the player.
class VideoWorker {
public:
    /// Whether a question waits for the answer. Play without a screen does, so that it goes alike on every machine.
    enum class Patience { None, Waits };

    static std::unique_ptr<VideoWorker> Open(const Path& file, Patience patience);
    virtual ~VideoWorker() = default;

    /// None while the file is still being opened.
    virtual std::optional<Result<VideoFacts>> Facts() = 0;
    /// Takes all pictures that are due at this second, and answers the latest.
    virtual std::optional<VideoPicture> TakeDue(double seconds) = 0;
    virtual void Seek(double seconds) = 0;
};

} // namespace engine
