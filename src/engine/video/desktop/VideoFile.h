#pragma once

#include "engine/render/Image.h"
#include "engine/video/VideoWorker.h"

namespace engine {

struct VideoPicture {
    double time = 0; ///< The second from which it shows.
    Image image;
};

/// An MP4 file, picture by picture. Each call takes as long as the decoding does: see `VideoWorker`.
class VideoFile {
public:
    /// Refuses what is no video, is cut short, or is larger or longer than the limits.
    static Result<std::shared_ptr<VideoFile>> Open(const Path& file);
    VideoFile();
    ~VideoFile();

    const VideoFacts& Facts() const { return mFacts; }
    /// None at the end. Damaged pictures are left out.
    std::optional<VideoPicture> NextPicture();
    /// The next picture is the one that shows at this second.
    void Seek(double seconds);

private:
    struct Decoding;

    std::unique_ptr<Decoding> mDecoding;
    VideoFacts mFacts;
    double mSoughtTime = 0;
};

} // namespace engine
