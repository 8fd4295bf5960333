/*
 * Passes writes to the `SaveFolder`, queued or at once, and gathers the reasons of those that fail
 * until they are taken.
 */
#include "game/save/files/SaveWriter.h"

#include "engine/core/DiskQueue.h"

namespace game {

SaveWriter::SaveWriter(SaveFolder folder, std::function<void()> onFailure)
    : mFolder(std::move(folder)), mOnFailure(std::move(onFailure)) {}

void SaveWriter::WriteNow(SaveBytes bytes) {
    // `SaveFolder` has no lock of its own, so queued writes must end before this thread uses it.
    Wait();
    Note(mFolder.Write(std::move(bytes)));
}

void SaveWriter::WriteSoon(SaveBytes bytes) {
    mLastWrite = DiskQueue::Get().Add([this, bytes = std::move(bytes)]() mutable {
        Result<> written = mFolder.Write(std::move(bytes));
        Note(written);
        return written;
    });
}

void SaveWriter::Wait() {
    DiskQueue::Get().Wait();
}

bool SaveWriter::IsWriting() const {
    // Before the first `WriteSoon` the future isn't valid, and waiting on it would be undefined.
    return mLastWrite.valid() && mLastWrite.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

std::vector<std::string> SaveWriter::TakeFailures() {
    const std::scoped_lock lock(mFailuresMutex);
    return std::exchange(mFailures, {});
}

void SaveWriter::Note(const Result<>& written) {
    if (written) return;
    {
        const std::scoped_lock lock(mFailuresMutex);
        mFailures.push_back(written.Reason());
    }
    // Called after the lock is released, so that the callback can call `TakeFailures` without a
    // deadlock.
    mOnFailure();
}

} // namespace game
