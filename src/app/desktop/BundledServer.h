#pragma once

#include "engine/core/Files.h"

#include <sys/types.h>

#include <memory>

namespace app {

/// The server that comes with the game, as a child process on a free loopback port. It ends with this object, or with
/// this process, however that ends.
class BundledServer {
public:
    /// Starts the `loft-server` that lies beside this program. It doesn't wait: the port is open from now on, and early
    /// callers are answered as soon as the child is up.
    /// `events` are the kinds of timed events that run now, whatever the calendar says.
    static engine::Result<std::unique_ptr<BundledServer>> Start(const engine::Path& dataFolder,
                                                                const std::vector<std::string>& events = {});
    /// Waits until the child has let go of its data.
    ~BundledServer();
    BundledServer(const BundledServer&) = delete;
    BundledServer& operator=(const BundledServer&) = delete;

    /// Its data's place in a player's folder.
    static engine::Path DataFolderIn(const engine::Path& playerFolder) { return playerFolder / "server"; }

    /// "127.0.0.1:PORT"
    std::string Address() const;
    uint16_t Port() const { return mPort; }
    pid_t Process() const { return mProcess; }

private:
    BundledServer() = default;

    uint16_t mPort = 0;
    pid_t mProcess = 0;
    /// Our end of the child's standard input. Nothing is ever written; the child ends when it closes.
    int mLifeline = -1;
};

} // namespace app
