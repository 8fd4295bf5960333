#pragma once

#include "engine/core/Clock.h"
#include "engine/net/Transport.h"
#include "game/protocol/Frames.h"

namespace game {

/// One connection at a time, in events: it reads the frames, answers pings, sends its own, and gives up on a server
/// that leaves them unanswered.
class SocketIOComponent {
public:
    ~SocketIOComponent() { Close(); }

    /// Whether a connection stands or is being made. It turns false by itself when that ends or fails.
    bool IsActive() const { return mLink != nullptr; }

    void Connect(const std::string& url);
    /// Events that have arrived are dropped.
    void Close();
    void EmitEncodedData(const SocketIOEvent& event);

    /// Call it each tick until it gives nothing.
    std::optional<SocketIOEvent> NextEvent();

private:
    std::optional<SocketIOEvent> OnFrame(std::string_view text);
    void KeepAlive();

    std::unique_ptr<SocketLink> mLink;
    std::optional<Deadline> mNextPing; ///< Set while the link is open.
    int mPingInterval = OpenPacket().pingInterval;
    int mPingTimeout = OpenPacket().pingTimeout;
    int mPingAccCount = 0; ///< Pings without a pong.
    bool mHasLoggedBadFrame = false;

    int64_t mCountedTick = 0;
    int mFramesInTick = 0;
};

} // namespace game
