#pragma once

#include "game/protocol/SaveBodies.h"
#include "support/WirePlayer.h"

#include <thread>

namespace game {

/// Almost the 600 KB that the server stores.
RQCacheUploadAllPacket LargestSave();

/// Peers that would like to have the server for themselves. Each has as large a save as the server stores, and changes
/// a trifle of it again and again, until this object ends.
class GreedyPeers {
public:
    /// The server knows nothing yet of what a new socket will ask for.
    enum class Sockets { Kept, NewForEachChange };

    GreedyPeers(int count, uint16_t port, Sockets sockets = Sockets::Kept);

private:
    void Connect(uint16_t port);
    void Change();

    std::vector<WirePlayer> mPeers;
    std::jthread mThread;
};

} // namespace game
