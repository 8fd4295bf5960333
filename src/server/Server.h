#pragma once

#include "game/protocol/Frames.h"
#include "server/Call.h"
#include "server/LiveCatalogue.h"

namespace server {

/// The game's server without its wires: frames come in, and after the next flush frames go out.
/// `Hub` gives it real sockets, `LocalServer` those of a game in the same process.
class Server {
public:
    using PeerId = uint64_t;

    struct Outgoing {
        PeerId peer = 0;
        /// Absent: close the socket. The server has forgotten it already.
        std::optional<std::string> frame;
        /// For our own log, when the peer is dropped for what it sent.
        std::string reason;
    };

    static constexpr size_t kLongestFrame = size_t{1} << 20;

    Server(Store& store, LiveCatalogue& catalogue, Surroundings surroundings)
        : mStore(store), mCatalogue(catalogue), mSurroundings(std::move(surroundings)) {}

    /// `address` is that of the peer's network, and empty for this machine.
    PeerId Open(std::string_view address = {});
    /// Safe for any bytes, and for a peer that is gone.
    void Receive(PeerId peer, std::string_view text);
    void Close(PeerId peer);

    /// Makes durable all that was received, and only then hands out what is to be sent.
    /// Should the disk fail, those who wait lose their sockets instead.
    std::vector<Outgoing> Flush();
    bool IsStoreDamaged() const { return mStore.IsDamaged(); }
    /// The limit of all frames that are under way, in and out.
    int64_t MostFrameBytes() const { return mCatalogue.Present().settings.frameBytes; }
    /// The limit of all peers from one address but this machine's.
    size_t MostNetworkSockets() const { return static_cast<size_t>(mCatalogue.Present().settings.networkSockets); }
    /// The same for pages and files that are on their way there.
    size_t MostNetworkPages() const { return static_cast<size_t>(mCatalogue.Present().settings.networkPages); }
    /// For a visitor's request.
    std::chrono::seconds VisitorPatience() const {
        return std::chrono::seconds(mCatalogue.Present().settings.visitorSeconds);
    }
    /// Whether a player has logged in there.
    bool HasSession(PeerId peer) const;

private:
    struct Peer {
        int64_t origin = 0;
        std::optional<Session> session;
    };

    Result<> Serve(PeerId peer, const SocketIOEvent& event);
    /// Whether the login comes from a connection that its game has given up: the device has a session on a newer one.
    bool IsOvertaken(PeerId peer, const Session& login) const;
    void SetSession(PeerId peer, std::optional<Session> session);
    void Drop(PeerId peer, std::string_view reason);

    Store& mStore;
    LiveCatalogue& mCatalogue;
    /// Since the last flush.
    bool mHasRenewedCatalogue = false;
    Surroundings mSurroundings;
    NameTries mNameTries;

    PeerId mLastPeer = 0;
    std::unordered_map<PeerId, Peer> mPeers;
    std::unordered_map<int64_t, PeerId> mPeerOfPlayer;
    std::vector<Outgoing> mWaitingForFlush;
};

} // namespace server
