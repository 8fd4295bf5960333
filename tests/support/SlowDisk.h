#pragma once

#include "engine/core/DiskQueue.h"

#include <deque>

namespace engine {

/// A disk that takes its time: each write is held until the test lets it through, or the game waits for all of them.
/// Whoever waits for a single one, as `Preferences::SaveNow` does, would wait for ever. It must outlive the engine.
class SlowDisk {
public:
    void Serve(DiskQueue& queue) {
        queue.SetPace(DiskQueue::Pace::Background);
        queue.SetWorker([this](std::packaged_task<void()> write) {
            mHeld.push_back(std::move(write));
            return std::async(std::launch::deferred, [this] {
                while (WriteNext()) continue;
            });
        });
    }

    /// False if nothing is held.
    bool WriteNext() {
        if (mHeld.empty()) return false;
        std::packaged_task<void()> write = std::move(mHeld.front());
        mHeld.pop_front();
        write();
        return true;
    }

    /// The program dies here.
    void Forget() { mHeld.clear(); }

private:
    std::deque<std::packaged_task<void()>> mHeld;
};

} // namespace engine
