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
    mLastWrite = DoAside(std::packaged_task<void()>(std::move(task)));
    return outcome;
}

void DiskQueue::Wait() {
    if (mLastWrite.valid()) mLastWrite.get();
}

} // namespace engine
