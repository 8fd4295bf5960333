#pragma once

#include "game/save/files/SaveFolder.h"

#include <functional>
#include <future>
#include <mutex>

namespace game {

/// Hands the save to the `DiskQueue`, or writes it at once and after all that waits there.
class SaveWriter {
public:
    /// `onFailure` is called on the thread that wrote; `TakeFailures` then has the reason.
    SaveWriter(SaveFolder folder, std::function<void()> onFailure);
    ~SaveWriter() { Wait(); }

    void WriteNow(SaveBytes bytes);
    void WriteSoon(SaveBytes bytes);
    static void Wait();
    bool IsWriting() const;
    std::vector<std::string> TakeFailures();

private:
    void Note(const Result<>& written);

    SaveFolder mFolder;
    std::function<void()> mOnFailure;
    std::future<Result<>> mLastWrite;
    std::mutex mFailuresMutex;
    std::vector<std::string> mFailures;
};

} // namespace game
