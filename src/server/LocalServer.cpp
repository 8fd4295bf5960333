/*
 * Runs a Server inside the game's process and passes frames through queues in memory, where faults
 * can delay, lose or refuse them. Each connection is a Wire, shared by the game's Link and the
 * server's list. There is no thread: sending a frame or asking for the next event calls Deliver,
 * which hands over the due requests, and Answer then spreads what the server flushes over the
 * wires. The list holds wires only while the server runs, because Stop clears both.
 */
#include "server/LocalServer.h"

#include "engine/core/Clock.h"
#include "engine/core/ThreadTime.h"
#include "game/protocol/Frames.h"
#include "game/protocol/MailBodies.h"
#include "game/protocol/Packets.h"

namespace server {
namespace {

constexpr size_t kLinesKept = 100;

// A frame that opens with 42["RQLoginPacket" gives RQLoginPacket; one with another opening gives
// nothing, and so never meets a fault.
std::string_view EventNameIn(std::string_view frame) {
    constexpr std::string_view kOpening = "42[\"";
    if (!frame.starts_with(kOpening)) return "";
    frame.remove_prefix(kOpening.size());
    return frame.substr(0, frame.find('"'));
}

} // namespace

/// One connection. Times are those of the server's clock, and 0 is at once.
struct LocalServer::Wire {
    struct Request {
        std::string frame;
        int64_t due = 0;
        // The request is still served, and the crash follows before its answer is flushed.
        bool crashesServer = false;
    };

    struct Event {
        SocketEvent event;
        int64_t due = 0;
    };

    Server::PeerId peer = 0;
    std::deque<Request> toServer;
    std::deque<Event> toGame;
    // Set when the game destroys its Link. The server hears of it in a later Deliver.
    bool hasGameLeft = false;
    bool isBroken = false;

    /// What is on its way still arrives.
    void Break(const std::string& reason = {}) {
        // Only the first break counts, so the game gets one Closed event, with the first reason.
        if (std::exchange(isBroken, true)) return;
        // Though due at once, it stands behind what is queued already, and Next looks only at the
        // front.
        toGame.push_back({{SocketEvent::Kind::Closed, reason.empty() ? "the server has gone" : reason}});
    }
};

// It shares both the server and the wire, so the game can read its last events after the server
// has dropped the wire.
class LocalServer::Link final : public SocketLink {
public:
    Link(std::shared_ptr<LocalServer> server, std::shared_ptr<Wire> wire)
        : mServer(std::move(server)), mWire(std::move(wire)) {}
    ~Link() override { mWire->hasGameLeft = true; }

    void Send(std::string frame) override { mServer->Send(*mWire, std::move(frame)); }

    std::optional<SocketEvent> Next() override {
        // Polling is what moves the server on: delayed requests come due here even if the game
        // sends nothing.
        mServer->Deliver();
        std::deque<Wire::Event>& events = mWire->toGame;
        if (events.empty() || events.front().due > mServer->mClock()) return std::nullopt;
        SocketEvent event = std::move(events.front().event);
        events.pop_front();
        return event;
    }

private:
    std::shared_ptr<LocalServer> mServer;
    std::shared_ptr<Wire> mWire;
};

// The site's clock holds a pointer to this object, which must therefore stay where Make has put
// it. The site reckons in seconds, the queues in milliseconds.
LocalServer::LocalServer(const Options& options, LiveCatalogue catalogue, Store store)
    : mClock(options.clock ? options.clock : [] { return Clock::Get().UtcMilliseconds(); }),
      mIsBundled(options.isBundled),
      mCatalogue(std::move(catalogue)),
      mStore(std::move(store)),
      mSite(options.content, options.dataFolder, [this] { return mClock() / 1000; }) {}

Result<std::shared_ptr<LocalServer>> LocalServer::Make(Options options) {
    Result<LiveCatalogue> catalogue = LiveCatalogue::Load(options.content, options.dataFolder);
    if (!catalogue) return catalogue.Why();
    // A game that is played again meets the same ids.
    const int64_t now = options.clock ? options.clock() : Clock::Get().UtcMilliseconds();
    Result<Store> store = Store::Open(options.dataFolder, options.isBundled ? Damaged::SetAside : Damaged::Refused,
                                      static_cast<uint64_t>(now));
    if (!store) return store.Why();
    // The constructor is private, so make_shared couldn't reach it.
    const std::shared_ptr<LocalServer> server(new LocalServer(options, std::move(*catalogue), std::move(*store)));
    server->Start();
    return server;
}

void LocalServer::Start() {
    if (mServer) return;
    const auto log = [this](std::string_view line) {
        mSaid.emplace_back(line);
        if (mSaid.size() > kLinesKept) mSaid.pop_front();
    };
    // Nobody outside the process can reach this server, and a seed must give the same frames.
    const auto newSecret = [this] { return fmt::format("local{}", ++mSecretsMade); };
    // The count of secrets belongs to this object and not to the Server, so after a restart it
    // goes on, say from local3 to local4, and repeats none.
    mServer.emplace(mStore, mCatalogue, Surroundings{[this] { return mClock() / 1000; }, newSecret, log, mIsBundled});
}

// The wires must be broken before they are dropped, or their links would never see a Closed event.
// Requests that still wait are lost with the server.
void LocalServer::Stop() {
    CutConnections();
    mWires.clear();
    mServer.reset();
}

void LocalServer::Crash() {
    mStore.Forget();
    for (const std::shared_ptr<Wire>& wire : mWires) {
        // A broken wire keeps its queue, because its Closed event is in there and Break won't add
        // a second one.
        if (!wire->isBroken) wire->toGame.clear();
    }
    Stop();
}

void LocalServer::EndDelays() {
    for (const std::shared_ptr<Wire>& wire : mWires) {
        // 0 is always due, and the order within each queue stays as it was.
        for (Wire::Request& request : wire->toServer) request.due = 0;
        for (Wire::Event& event : wire->toGame) event.due = 0;
    }
    Deliver();
}

void LocalServer::CutConnections() {
    for (const std::shared_ptr<Wire>& wire : mWires) wire->Break();
}

Mail LocalServer::AddMail(int64_t userKey, Mail mail) {
    if (mail.expire == 0) mail.expire = kMailNeverExpires;
    mail = mStore.AddMail(userKey, std::move(mail));
    // Flushed here, since no request is being answered that would bring a flush with it.
    const Result<> flushed = mStore.Flush();
    ASSERT(flushed);
    return mail;
}

std::unique_ptr<SocketLink> LocalServer::Connect(const std::string& url) {
    if (!mServer || !url.ends_with(kSocketPath)) return RefusedLink();
    const auto wire = std::make_shared<Wire>();
    wire->peer = mServer->Open(mAddress);
    // Queued before Answer, so the game sees the connection open before anything that the server
    // says on it. The wire must be in the list by then too, as Answer looks it up by its peer.
    wire->toGame.push_back({{SocketEvent::Kind::Opened}});
    mWires.push_back(wire);
    Answer();
    return std::make_unique<Link>(shared_from_this(), wire);
}

LocalServer::Fault LocalServer::FaultOf(Passage::Way way, std::string_view frame) {
    const std::string_view event = EventNameIn(frame);
    if (event.empty()) return {};
    const auto planned = std::ranges::find(mPlannedFaults, event, &std::pair<std::string, Fault>::first);
    if (planned == mPlannedFaults.end()) return mFaults ? mFaults({way, event, frame}) : Fault();
    // Copied before the entry goes, since a planned fault serves once. If several are planned for
    // one event, they are used in the order they were added.
    const Fault fault = planned->second;
    mPlannedFaults.erase(planned);
    return fault;
}

// 1.5 seconds at clock 10000 gives 11500. Without a delay it is 0, which is due whatever the clock
// says.
int64_t LocalServer::DueAfter(double seconds) const {
    return seconds > 0 ? mClock() + std::llround(seconds * 1000) : 0;
}

void LocalServer::Send(Wire& wire, std::string frame) {
    if (wire.isBroken) return;
    const Fault fault = FaultOf(Passage::Way::ToServer, frame);
    if (fault.kind == Fault::Kind::Cut) wire.Break();
    else if (fault.kind != Fault::Kind::Lose)
        wire.toServer.push_back({std::move(frame), DueAfter(fault.delay), fault.kind == Fault::Kind::Crash});
    // A request without delay is served before Send returns, and its answer already waits in the
    // wire.
    Deliver();
}

/// Hands the server the requests that are due, and then tells it of the sockets that are gone.
void LocalServer::Deliver() {
    const double begin = ThreadMilliseconds();
    // Counted by index, because a crash inside the loop empties the list. The copied pointer keeps
    // this wire alive meanwhile.
    for (size_t i = 0; i < mWires.size(); ++i) {
        const std::shared_ptr<Wire> wire = mWires[i];
        while (mServer && !wire->toServer.empty() && wire->toServer.front().due <= mClock()) {
            const Wire::Request request = std::move(wire->toServer.front());
            wire->toServer.pop_front();
            mServer->Receive(wire->peer, request.frame);
            if (request.crashesServer) Crash();
            else Answer();
        }
    }
    // A wire whose game has left stays until its last delayed request is handed over. After a
    // crash the list is empty, so the missing server isn't touched.
    std::erase_if(mWires, [this](const std::shared_ptr<Wire>& wire) {
        const bool isOver = (wire->hasGameLeft || wire->isBroken) && wire->toServer.empty();
        if (isOver) mServer->Close(wire->peer);
        return isOver;
    });
    mMillisecondsAtWork += ThreadMilliseconds() - begin;
}

void LocalServer::Answer() {
    for (Server::Outgoing& outgoing : mServer->Flush()) {
        const auto found = std::ranges::find(mWires, outgoing.peer, &Wire::peer);
        if (found == mWires.end() || (*found)->isBroken || (*found)->hasGameLeft) continue;
        Wire& wire = **found;
        // No frame means that the server closes this connection.
        if (!outgoing.frame) {
            wire.Break(outgoing.reason);
            continue;
        }
        const Fault fault = FaultOf(Passage::Way::ToGame, *outgoing.frame);
        if (fault.kind == Fault::Kind::Refuse) {
            const game::RSPacketBase refusal{.code = static_cast<int>(ResponseError::SYSTEM_ERROR)};
            // The refusal keeps the event name of the answer it replaces, and its delay as well.
            outgoing.frame = game::EventFrame(EventNameIn(*outgoing.frame), game::PackAnswer(refusal, ""));
        }
        switch (fault.kind) {
        case Fault::Kind::None:
        case Fault::Kind::Refuse:
            wire.toGame.push_back({{SocketEvent::Kind::Text, std::move(*outgoing.frame)}, DueAfter(fault.delay)});
            break;
        case Fault::Kind::Lose: break;
        case Fault::Kind::Cut: wire.Break(); break;
        // The crash has emptied the list that the loop works on, so the remaining answers are
        // dropped with it.
        case Fault::Kind::Crash: return Crash();
        }
    }
}

} // namespace server
