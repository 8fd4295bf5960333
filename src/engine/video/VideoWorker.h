#pragma once

#include "engine/video/VideoFile.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace engine {

/// Opens a video on a thread of its own, and keeps a few decoded pictures ahead of the player.
class VideoWorker {
public:
    /// Whether a question waits for the thread. Play without a screen does, so that it goes alike on every machine.
    enum class Patience { None, Waits };

    VideoWorker(Path file, Patience patience);
    ~VideoWorker();

    /// None while the file is still being opened.
    std::optional<Result<VideoFacts>> Facts();
    /// Takes all pictures that are due at this second, and answers the latest.
    std::optional<VideoPicture> TakeDue(double seconds);
    void Seek(double seconds);

private:
    static constexpr size_t kPicturesAhead = 4;

    void Run(const Path& file);

    const Patience mPatience;
    std::mutex mMutex;
    std::condition_variable mChanged;
    std::optional<Result<VideoFacts>> mFacts;
    std::deque<VideoPicture> mPictures;
    std::optional<double> mWantedSeek;
    bool mIsAtEnd = false;
    bool mIsQuitting = false;
    std::thread mThread; ///< Last, since it uses all others.
};

} // namespace engine
