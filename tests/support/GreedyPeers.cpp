/*
 * Keeps a server busy with several logged-in players, each holding a very large save. The
 * constructor connects them and uploads the saves on the caller's thread; only then does a
 * background thread take over the peers and send small changes until it is told to stop.
 */
#include "support/GreedyPeers.h"

#include "engine/core/Assert.h"
#include "support/RawSocket.h"

namespace game {
namespace {

constexpr double kPatience = 60;

} // namespace

RQCacheUploadAllPacket LargestSave() {
    constexpr int16_t kStages = 32'000; // Stored, each takes 15 bytes.
    RQCacheUploadAllPacket save;
    save.stage.emplace();
    // The count must stay below 32,767, the largest int16_t, or the counter would overflow.
    for (int16_t stage = 0; stage < kStages; ++stage) save.stage->stages.push_back({stage, 3});
    return save;
}

GreedyPeers::GreedyPeers(int count, uint16_t port, Sockets sockets) {
    for (int i = 0; i < count; ++i) mPeers.emplace_back(fmt::format("greedy{}", i)).patience = kPatience;
    Connect(port);
    const RQCacheUploadAllPacket save = LargestSave();
    for (WirePlayer& peer : mPeers) {
        const ResponseError code = peer.Ask<RSCacheAllUploadPacket>(save).code;
        ASSERT(code == ResponseError::NONE);
    }
    mThread = std::jthread([this, port, sockets](const std::stop_token& ending) {
        while (!ending.stop_requested()) {
            if (sockets == Sockets::NewForEachChange) Connect(port);
            Change();
        }
    });
}

// Each step is done for all peers before the next begins, so the server has every login waiting at
// once.
void GreedyPeers::Connect(uint16_t port) {
    for (WirePlayer& peer : mPeers) peer.Use(RawSocket::ToGame(port));
    for (WirePlayer& peer : mPeers) peer.SendLogin();
    for (WirePlayer& peer : mPeers) peer.ReceiveLogin();
}

void GreedyPeers::Change() {
    for (WirePlayer& peer : mPeers) peer.Send(RQCacheChangeUploadPacket{.gold = GoldTabData{.gold = 1}});
    for (WirePlayer& peer : mPeers) peer.Receive<RSCacheChangeUploadPacket>();
}

} // namespace game
