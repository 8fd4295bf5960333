#pragma once

#include "engine/net/Transport.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/Frames.h"
#include "game/protocol/Packets.h"
#include "game/protocol/ResponseError.h"

namespace game {

/// Talks to a server frame by frame, without a game: for tests of the server alone.
class WirePlayer {
public:
    template <class Body> struct Reply {
        ResponseError code = ResponseError::NO_ANSWER;
        Body body;
    };

    explicit WirePlayer(std::string deviceId) : udid(std::move(deviceId)) {}

    /// Keeps the envelope, like a game that has yet to log in again.
    void Use(std::unique_ptr<SocketLink> newLink);

    template <class Request> void Send(const Request& request) {
        SendPacked(GetPacketName<Request>(), ToMessagePack(request));
    }
    void SendPacked(std::string_view name, std::string_view body) {
        link->Send(EventFrame(name, PackRequest(envelope, body)));
    }
    template <class Request> void SendBare(const Request& request) {
        link->Send(EventFrame(GetPacketName<Request>(), ToMessagePack(request)));
    }

    /// The next event of this name, unless the socket closes or `patience` runs out first. It takes over the sync id.
    template <class Body> Reply<Body> Receive() {
        const Reply<std::string> packed = ReceivePacked(GetPacketName<Body>());
        return {packed.code, packed.code == ResponseError::NONE ? *FromMessagePack<Body>(packed.body) : Body()};
    }
    Reply<std::string> ReceivePacked(std::string_view name);
    template <class Body, class Request> Reply<Body> Ask(const Request& request) {
        Send(request);
        return Receive<Body>();
    }

    /// The two halves of `LogIn`. The first waits for the server's greeting, and fills in the device's id.
    void SendLogin(RQLoginPacket request = {.loginType = 1});
    Reply<RSLoginPacketBody> ReceiveLogin();
    Reply<RSLoginPacketBody> LogIn(RQLoginPacket request = {.loginType = 1});

    std::string udid;
    PacketBase envelope;
    std::unique_ptr<SocketLink> link;
    /// Real seconds; 0 suits a server in the same process.
    double patience = 0;
    bool isClosed = false;

private:
    std::optional<SocketIOEvent> Await(std::string_view name);

    bool mIsGreeted = false;
};

} // namespace game
