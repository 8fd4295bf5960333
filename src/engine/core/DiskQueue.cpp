/*
 * Runs a write inside the call that adds it or hands it to a worker, and passes its result back
 * through a future either way.
 */
#include "engine/core/DiskQueue.h"

#include "engine/core/Aside.h"

namespace engine {

std::future<Result<>> DiskQueue::Add(std::function<Result<>()> write) {
    std::packaged_task<Result<>()> task(std::move(write));
    std::future<Result<>> outcome = task.get_future();
    if (mPace == Pace::AtOnce) {
        task();
        return outcome;
    }
    std::packaged_task<void()> work(std::move(task));
    mLastWrite = mWorker ? mWorker(std::move(work)) : DoAside(std::move(work));
    return outcome;
}

void DiskQueue::Wait() {
    // get leaves the future invalid, so a second Wait returns at once.
    if (mLastWrite.valid()) mLastWrite.get();
}

} // namespace engine
