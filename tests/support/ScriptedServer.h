#pragma once

#include "engine/net/Transport.h"
#include "game/protocol/Frames.h"
#include "game/protocol/Packets.h"

#include <deque>
#include <map>

namespace game {

/// A server that does only what the test tells it to, so that it can also do what no sound one would.
/// By itself it greets each connection and answers pings.
class ScriptedServer final : public Transport {
public:
    enum class Manner { Greets, IgnoresPings, Silent, Refuses };

    bool isReachable = true;
    Manner manner = Manner::Greets;
    OpenPacket open{"sid"};
    RSConnected greeting{"socket"};
    /// By address. Any other is never answered.
    std::map<std::string, std::string> pages;
    /// By address, too. What has one is no page any more.
    std::map<std::string, HttpResponse> failures;

    // What the game has done.
    std::vector<std::string> fetched;
    std::vector<std::string> connectedTo;
    std::vector<std::string> frames;
    std::vector<SocketIOEvent> requests;

    /// On the newest connection.
    void Push(std::string frame) { mInbox->push_back({SocketEvent::Kind::Text, std::move(frame)}); }
    void Cut() { mInbox->push_back({SocketEvent::Kind::Closed}); }
    template <class Body> void Answer(const Body& body, RSPacketBase envelope = {}) {
        Push(EventFrame(GetPacketName<Body>(), PackAnswer(envelope, ToMessagePack(body))));
    }

    RQPacket LastEnvelope() const { return *UnpackRequest(requests.back().data); }
    template <class Body> Body LastBody() const { return *FromMessagePack<Body>(LastEnvelope().body); }

    bool IsReachable(std::string_view) override { return isReachable; }
    std::unique_ptr<HttpTransfer> Fetch(const HttpRequest& request) override;
    std::unique_ptr<SocketLink> Connect(const std::string& url) override;

private:
    struct Link;

    void Hear(std::string frame);

    std::shared_ptr<std::deque<SocketEvent>> mInbox;
};

} // namespace game
