#include "game/save/files/SaveWriter.h"

namespace game {

SaveWriter::SaveWriter(SaveFolder folder, std::function<void()> onFailure)
    : mFolder(std::move(folder)), mOnFailure(std::move(onFailure)) {}

void SaveWriter::WriteNow(SaveBytes bytes) {
    Wait();
    Write(std::move(bytes));
}

void SaveWriter::WriteSoon(SaveBytes bytes) {
    auto write = [this, before = std::move(mLastWrite), bytes = std::move(bytes)]() mutable {
        if (before.valid()) before.get();
        Write(std::move(bytes));
    };
    mLastWrite = std::async(std::launch::async, std::move(write));
}

void SaveWriter::Wait() {
    if (mLastWrite.valid()) mLastWrite.get();
}

std::vector<std::string> SaveWriter::TakeFailures() {
    const std::scoped_lock lock(mFailuresMutex);
    return std::exchange(mFailures, {});
}

void SaveWriter::Write(SaveBytes bytes) {
    const Result<> written = mFolder.Write(std::move(bytes));
    if (written) return;
    {
        const std::scoped_lock lock(mFailuresMutex);
        mFailures.push_back(written.Reason());
    }
    mOnFailure();
}

} // namespace game
