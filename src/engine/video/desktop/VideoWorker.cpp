/*
 * Decodes a video on a thread of its own and hands the pictures to the player through a short
 * queue. The thread opens the file, publishes its facts or the reason why it failed, and then
 * keeps the queue filled, while the player's calls take pictures off it or empty it to seek. One
 * mutex guards the facts, the queue, the wanted seek and both flags, and one condition variable
 * tells either side of changes. Opening and decoding run without the mutex, so that the player can
 * go on meanwhile.
 */
#include "engine/video/VideoWorker.h"

#include "engine/render/Texture.h"
#include "engine/video/desktop/VideoFile.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace engine {
namespace {

/// Keeps a few pictures ahead of the player.
class ThreadedWorker final : public VideoWorker {
public:
    ThreadedWorker(const Path& file, Patience patience) : mPatience(patience), mThread([this, file] { Run(file); }) {}
    ~ThreadedWorker() override;

    std::optional<Result<VideoFacts>> Facts() override;
    bool GoOn(double seconds) override;
    void Paint(Texture& target) override { target.Update(mDue, 0, 0); }
    void Seek(double seconds) override;

private:
    static constexpr size_t kPicturesAhead = 4;

    void Run(const Path& file);

    const Patience mPatience;
    Image mDue; ///< Only the player's thread touches it.
    std::mutex mMutex;
    std::condition_variable mChanged;
    std::optional<Result<VideoFacts>> mFacts;
    std::deque<VideoPicture> mPictures;
    std::optional<double> mWantedSeek;
    bool mIsAtEnd = false;
    bool mIsQuitting = false;
    std::thread mThread; ///< Last, since it uses all others.
};

ThreadedWorker::~ThreadedWorker() {
    {
        const std::scoped_lock lock(mMutex);
        mIsQuitting = true;
    }
    mChanged.notify_all();
    // The lock must be free by now, since the thread needs it to see the flag. A picture that is
    // being decoded is finished first.
    mThread.join();
}

std::optional<Result<VideoFacts>> ThreadedWorker::Facts() {
    std::unique_lock lock(mMutex);
    if (mPatience == Patience::Waits) mChanged.wait(lock, [this] { return mFacts.has_value(); });
    return mFacts;
}

bool ThreadedWorker::GoOn(double seconds) {
    bool hasChanged = false;
    std::unique_lock lock(mMutex);
    while (true) {
        // A waiting player goes on only when a picture later than `seconds` is queued or the end
        // is reached, so what it shows doesn't depend on the speed of decoding.
        if (mPatience == Patience::Waits) mChanged.wait(lock, [this] { return !mPictures.empty() || mIsAtEnd; });
        if (mPictures.empty() || mPictures.front().time > seconds) return hasChanged;
        // Pictures that are already outdated are skipped: with 0.00, 0.04, 0.08 and 0.12 queued
        // and 0.1 asked for, three are taken, the one of 0.08 stays in `mDue`, and 0.12 remains
        // queued.
        mDue = std::move(mPictures.front().image);
        hasChanged = true;
        mPictures.pop_front();
        mChanged.notify_all();
    }
}

void ThreadedWorker::Seek(double seconds) {
    const std::scoped_lock lock(mMutex);
    mWantedSeek = seconds;
    mPictures.clear();
    // At its end the thread sleeps rather than returns, so this lets it decode again.
    mIsAtEnd = false;
    mChanged.notify_all();
}

void ThreadedWorker::Run(const Path& file) {
    const Result<std::shared_ptr<VideoFile>> opened = VideoFile::Open(file);
    std::unique_lock lock(mMutex);
    if (opened) mFacts.emplace((*opened)->Facts());
    else mFacts.emplace(opened.Why());
    mChanged.notify_all();

    while (opened) {
        mChanged.wait(lock, [this] { return mIsQuitting || (!mIsAtEnd && mPictures.size() < kPicturesAhead); });
        if (mIsQuitting) return;
        // The wish is taken out under the lock, so one that is found after decoding must be newer.
        const std::optional<double> seek = std::exchange(mWantedSeek, std::nullopt);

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

} // namespace

std::unique_ptr<VideoWorker> VideoWorker::Open(const Path& file, Patience patience) {
    return std::make_unique<ThreadedWorker>(file, patience);
}

} // namespace engine
