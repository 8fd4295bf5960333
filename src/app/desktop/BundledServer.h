#pragma once

#include "engine/core/Files.h"

#include <sys/types.h>

#include <chrono>
#include <memory>

namespace app {

/// The server that comes with the game, as a child process on a free loopback port. It ends with this object, or with
/// the thread that has started it, however that ends.
class BundledServer {
public:
    /// Starts the `loft-server` that lies beside this program. It doesn't wait: the port is open from now on, and early
    /// callers are answered as soon as the child is up.
    /// `events` are the kinds of timed events that run now, whatever the calendar says.
    static engine::Result<std::unique_ptr<BundledServer>> Start(const engine::Path& dataFolder,
                                                                const std::vector<std::string>& events = {});
    /// Starts the child again, on the same port, if it has ended, or has been frozen for so long. Many calls a second
    /// are meant, and none waits.
    void Tend(std::chrono::milliseconds patience = std::chrono::seconds(15));
    /// Waits until the child has let go of its data.
    ~BundledServer();
    BundledServer(const BundledServer&) = delete;
    BundledServer& operator=(const BundledServer&) = delete;

    /// Its data's place in a player's folder.
    static engine::Path DataFolderIn(const engine::Path& playerFolder) { return playerFolder / "server"; }

    /// "127.0.0.1:PORT"
    std::string Address() const;
    uint16_t Port() const { return mPort; }
    /// 0 between one child and the next.
    pid_t Process() const { return mProcess; }

private:
    using Clock = std::chrono::steady_clock;

    BundledServer(engine::Path dataFolder, std::vector<std::string> events)
        : mDataFolder(std::move(dataFolder)), mEvents(std::move(events)) {}

    engine::Result<> StartChild();
    bool HearsChild() const;

    engine::Path mDataFolder;
    std::vector<std::string> mEvents;
    uint16_t mPort = 0;
    pid_t mProcess = 0;
    /// Our end of the child's standard input. We write nothing, and the child ends when it closes; the child writes a
    /// byte each second.
    int mLifeline = -1;

    Clock::time_point mStarted;
    Clock::time_point mTended;
    Clock::duration mSilence{}; ///< Below 0 while it starts.
    /// From the latest start to the next. It grows while they don't last.
    Clock::duration mPause = std::chrono::seconds(1);
};

} // namespace app
