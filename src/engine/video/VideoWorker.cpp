/*
 * Decodes pictures on a thread of its own, ahead of the player, into a short queue. `Run` fills
 * the queue up to `kPicturesAhead`, `TakeDue` empties it, and `Seek` clears it; one mutex guards
 * all they share, and `mChanged` wakes whichever side waits.
 */
#include "engine/video/VideoWorker.h"

namespace engine {

VideoWorker::VideoWorker(Path file, Patience patience)
    : mPatience(patience), mThread([this, file = std::move(file)] { Run(file); }) {}

VideoWorker::~VideoWorker() {
    {
        const std::scoped_lock lock(mMutex);
        mIsQuitting = true;
    }
    mChanged.notify_all();
    mThread.join();
}

std::optional<Result<VideoFacts>> VideoWorker::Facts() {
    std::unique_lock lock(mMutex);
    if (mPatience == Patience::Waits) mChanged.wait(lock, [this] { return mFacts.has_value(); });
    return mFacts;
}

std::optional<VideoPicture> VideoWorker::TakeDue(double seconds) {
    std::optional<VideoPicture> latest;
    std::unique_lock lock(mMutex);
    while (true) {
        if (mPatience == Patience::Waits) mChanged.wait(lock, [this] { return !mPictures.empty() || mIsAtEnd; });
        // Passes over pictures that are already outdated. With 0.00, 0.03 and 0.07 queued, second
        // 0.05 answers 0.03 and leaves 0.07.
        if (mPictures.empty() || mPictures.front().time > seconds) return latest;
        latest = std::move(mPictures.front());
        mPictures.pop_front();
        mChanged.notify_all();
    }
}

void VideoWorker::Seek(double seconds) {
    const std::scoped_lock lock(mMutex);
    mWantedSeek = seconds;
    mPictures.clear();
    // Otherwise a thread that has reached the end would sleep on and never see the wish.
    mIsAtEnd = false;
    mChanged.notify_all();
}

void VideoWorker::Run(const Path& file) {
    const Result<std::shared_ptr<VideoFile>> opened = VideoFile::Open(file);
    std::unique_lock lock(mMutex);
    if (opened) mFacts.emplace((*opened)->Facts());
    else mFacts.emplace(opened.Why());
    mChanged.notify_all();

    while (opened) {
        mChanged.wait(lock, [this] { return mIsQuitting || (!mIsAtEnd && mPictures.size() < kPicturesAhead); });
        if (mIsQuitting) return;
        const std::optional<double> seek = std::exchange(mWantedSeek, std::nullopt);

        // Decoding is slow, so it runs unlocked and the player can take pictures or seek
        // meanwhile.
        lock.unlock();
        if (seek) (*opened)->Seek(*seek);
        std::optional<VideoPicture> picture = (*opened)->NextPicture();
        lock.lock();

        if (mWantedSeek) continue; // The player has moved elsewhere meanwhile.
        if (picture) mPictures.push_back(std::move(*picture));
        else mIsAtEnd = true;
        mChanged.notify_all();
    }
}

} // namespace engine
