/*
 * Stands in for the network with answers that the test has set, and records what the game sends.
 * `Connect` makes an inbox that the server shares with its `Link`: `Push` and `Cut` fill it, and
 * the game empties it through `Next`. In the other direction `Link::Send` leads to `Hear`, which
 * sorts the frames into the lists that tests read.
 */
#include "support/ScriptedServer.h"

namespace game {

struct ScriptedServer::Link final : SocketLink {
    // The link keeps its own hold on the inbox, so after a reconnect an older link gets nothing
    // that is pushed for the newer one.
    explicit Link(ScriptedServer& owner) : server(owner), inbox(owner.mInbox) {}

    void Send(std::string frame) override { server.Hear(std::move(frame)); }
    std::optional<SocketEvent> Next() override {
        if (inbox->empty()) return std::nullopt;
        SocketEvent event = std::move(inbox->front());
        inbox->pop_front();
        return event;
    }

    ScriptedServer& server;
    std::shared_ptr<std::deque<SocketEvent>> inbox;
};

std::unique_ptr<HttpTransfer> ScriptedServer::Fetch(const HttpRequest& request) {
    struct Unanswered final : HttpTransfer {
        std::optional<HttpResponse> Poll() override { return std::nullopt; }
    };
    fetched.push_back(request.url);
    // Failures are looked up before pages, so an address that is in both fails.
    if (const auto failure = failures.find(request.url); failure != failures.end())
        return FinishedTransfer(failure->second);
    const auto page = pages.find(request.url);
    if (page == pages.end()) return std::make_unique<Unanswered>();
    return AnsweredTransfer(request, page->second);
}

std::unique_ptr<SocketLink> ScriptedServer::Connect(const std::string& url) {
    connectedTo.push_back(url);
    if (manner == Manner::Refuses) return RefusedLink();
    mInbox = std::make_shared<std::deque<SocketEvent>>();
    if (manner != Manner::Silent) {
        mInbox->push_back({SocketEvent::Kind::Opened});
        Push(OpenFrame(open));
        Push(EventFrame(GetPacketName<RSConnected>(), ToMessagePack(greeting)));
    }
    return std::make_unique<Link>(*this);
}

void ScriptedServer::Hear(std::string frame) {
    // The frame must decode, since the result is used unchecked.
    const Frame heard = *DecodeFrame(frame);
    if (heard.kind == Frame::Kind::Event) requests.push_back(heard.event);
    if (heard.kind == Frame::Kind::Ping && manner == Manner::Greets) Push(std::string(kPongFrame));
    frames.push_back(std::move(frame));
}

} // namespace game
