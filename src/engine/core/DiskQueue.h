#pragma once

#include "engine/core/Result.h"
#include "engine/core/Service.h"

#include <functional>
#include <future>

namespace engine {

/// Takes the waiting for the disk, which can last several frames, off the main thread. Settings and save share it, so
/// whatever was given first is on the disk first.
class DiskQueue : public Service<DiskQueue> {
public:
    /// With `AtOnce` each write is done when `Add` returns.
    enum class Pace { AtOnce, Background };

    explicit DiskQueue(Pace pace) : mPace(pace) {}
    ~DiskQueue() { Wait(); }
    /// For who measures what a frame costs in a window.
    void SetPace(Pace pace) { mPace = pace; }
    /// Who does the writes of `Background`, one after another. Its futures are ready, or make themselves so, when all
    /// up to theirs are done. For tests: usually that is `DoAside`.
    using Worker = std::function<std::future<void>(std::packaged_task<void()> write)>;
    void SetWorker(Worker worker) { mWorker = std::move(worker); }

    /// `write` may run on another thread.
    std::future<Result<>> Add(std::function<Result<>()> write);
    /// Returns when all that it was given is done.
    void Wait();

private:
    Pace mPace;
    Worker mWorker;
    std::future<void> mLastWrite;
};

} // namespace engine
