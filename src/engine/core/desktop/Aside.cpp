#include "engine/core/Aside.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace engine {
namespace {

/// One thread does it all: to end one can take a frame's time.
class Worker {
public:
    ~Worker() {
        {
            const std::scoped_lock lock(mMutex);
            mIsEnding = true;
        }
        mChanged.notify_one();
        mThread.join();
    }

    std::future<void> Add(std::packaged_task<void()> work) {
        Job job{std::move(work), {}};
        std::future<void> outcome = job.done.get_future();
        {
            const std::scoped_lock lock(mMutex);
            mJobs.push_back(std::move(job));
        }
        mChanged.notify_one();
        return outcome;
    }

private:
    struct Job {
        std::packaged_task<void()> work;
        std::promise<void> done;
    };

    void Run() {
        std::unique_lock lock(mMutex);
        while (true) {
            mChanged.wait(lock, [this] { return mIsEnding || !mJobs.empty(); });
            if (mJobs.empty()) return;
            Job job = std::move(mJobs.front());
            mJobs.pop_front();

            lock.unlock();
            job.work();
            job.work = {}; // What it held is gone before anybody goes on.
            job.done.set_value();
            lock.lock();
        }
    }

    std::mutex mMutex;
    std::condition_variable mChanged;
    std::deque<Job> mJobs;
    bool mIsEnding = false;
    std::thread mThread{[this] { Run(); }}; ///< Last, since it uses all others.
};

} // namespace

std::future<void> DoAside(std::packaged_task<void()> work) {
    static Worker worker;
    return worker.Add(std::move(work));
}

} // namespace engine
