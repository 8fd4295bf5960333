#pragma once

#include "game/save/files/SaveFolder.h"

#include <functional>
#include <future>
#include <mutex>

namespace game {

/// Takes the waiting for the disk, which can last several frames, off the main thread. Writes keep their order.
class SaveWriter {
public:
    /// `onFailure` is called on the thread that wrote; `TakeFailures` then has the reason.
    SaveWriter(SaveFolder folder, std::function<void()> onFailure);
    /// Waits for what it was given, and writes nothing else.
    ~SaveWriter() { Wait(); }

    void WriteNow(SaveBytes bytes);
    void WriteSoon(SaveBytes bytes);
    void Wait();
    std::vector<std::string> TakeFailures();

private:
    void Write(SaveBytes bytes);

    SaveFolder mFolder;
    std::function<void()> mOnFailure;
    std::future<void> mLastWrite; ///< Each write first waits for the one before it.
    std::mutex mFailuresMutex;
    std::vector<std::string> mFailures;
};

} // namespace game
