#include "server/Hub.h"

#include "engine/core/Text.h"
#include "engine/core/ThreadTime.h"
#include "engine/net/Address.h"
#include "server/web/DeviceCookie.h"

#include <boost/asio/ip/network_v6.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>

#include <list>
#include <netinet/tcp.h>

namespace server {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using namespace std::chrono_literals;
using Clock = Hub::Clock;
using Error = boost::system::error_code;
using IpAddress = Hub::IpAddress;
using Request = http::request<http::empty_body>;

constexpr auto kHandshakePatience = 30s;
/// For each piece of an answer, since six files may share a slow line.
constexpr auto kReaderPatience = 5min;
/// A proxy before such a line takes an answer in lumps, minutes apart, and hangs up itself on whoever reads nothing.
constexpr auto kProxyPatience = 1h;
/// A running game pings every few seconds. One that sleeps for longer connects again when it wakes.
constexpr auto kSocketPatience = 120s;
/// What may wait to be sent to a peer that doesn't read.
constexpr size_t kMostUnsentBytes = 2 * Server::kLongestFrame;
/// For so long we read what arrives, and then serve, before each flush. Where a flush takes longer, so do we, and more
/// requests share the next.
constexpr Clock::duration kShortestRound = 5ms;
constexpr Clock::duration kLongestRound = 50ms;
/// What a frame is taken to cost before it is served: a stranger's, and any for each byte.
constexpr auto kWorkOfStranger = 1ms;
constexpr auto kWorkOfByte = 50ns;
/// What a frame costs beyond its text while it waits.
constexpr size_t kFrameOverhead = 64;
/// An idle peer keeps no more than this of its buffer.
constexpr size_t kIdleBufferBytes = 2048;

using Work = std::chrono::duration<double, std::milli>;

/// Who makes a millisecond of work lets others pass for a second. So much work is done in the time that they leave, and
/// yet a huge save is stored before its game gives up, which it does after ten seconds.
Clock::time_point TurnAfter(Work work) {
    constexpr Clock::duration kLongestWait = 5s;
    return Clock::now() + std::min(std::chrono::duration_cast<Clock::duration>(1000 * work), kLongestWait);
}

bool IsThisMachine(const IpAddress& address) {
    return address.is_loopback() || (address.is_v6() && address.to_v6().is_v4_mapped() &&
                                     asio::ip::make_address_v4(asio::ip::v4_mapped, address.to_v6()).is_loopback());
}

/// What a proxy has added to a header itself, in a line of its own or at the end of the visitor's, who may lie.
std::string_view LastOf(const Request& request, std::string_view header) {
    const auto [first, end] = request.equal_range(header);
    if (first == end) return "";
    const std::string_view line = std::prev(end)->value();
    return Trim(line.substr(line.rfind(',') + 1));
}

/// Some proxies add the port, and then brackets around an address of the newer kind.
IpAddress ParseAddress(std::string_view text, Error& error) {
    const IpAddress address = asio::ip::make_address(std::string(text), error);
    if (!error) return address;
    std::string_view host = Address::Of(text).host;
    if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
    return asio::ip::make_address(std::string(host), error);
}

/// Who asks us: a proxy on this machine names whom it asks for. Anyone else might name anybody.
IpAddress AskerOf(const IpAddress& peer, const Request& request) {
    if (!IsThisMachine(peer)) return peer;
    Error unknown;
    const IpAddress asker = ParseAddress(LastOf(request, "X-Forwarded-For"), unknown);
    return unknown ? peer : asker;
}

/// As `Server::Open` wants it. A home has one address of the older kind, and up to so many of the newer as begin with
/// the same 56 bits.
std::string NetworkOf(IpAddress address) {
    if (IsThisMachine(address)) return "";
    if (address.is_v6() && address.to_v6().is_v4_mapped())
        address = asio::ip::make_address_v4(asio::ip::v4_mapped, address.to_v6());
    return address.is_v6() ? asio::ip::network_v6(address.to_v6(), 56).canonical().to_string() : address.to_string();
}

/// A proxy has one of this machine's ports for each page that it fetches. Those of a visitor who asks and never reads
/// would stay taken after we have closed, behind what we had written. A reset frees them; so that it cuts off nobody
/// who reads slowly, hardly anything waits in the system.
void FreePortOnceClosed(Hub::Socket& socket) {
    const linger reset{.l_onoff = 1, .l_linger = 0};
    const int mostWaitingBytes = 64 << 10;
    // Asio's own option would not outlast the socket's destructor.
    setsockopt(socket.native_handle(), SOL_SOCKET, SO_LINGER, &reset, sizeof reset);
    setsockopt(socket.native_handle(), IPPROTO_TCP, TCP_NOTSENT_LOWAT, &mostWaitingBytes, sizeof mostWaitingBytes);
}

/// Browsers let any page open a socket to any server, and name here where the page comes from. The game names nothing.
bool IsFromForeignPage(const Request& request) {
    const std::string_view origin = request[http::field::origin];
    return !origin.empty() && Address::Of(origin).HostAndPort() != request[http::field::host];
}

} // namespace

class GameSocket : public std::enable_shared_from_this<GameSocket> {
public:
    GameSocket(Hub& hub, Hub::Socket socket) : mHub(hub), mStream(std::move(socket)) {}
    ~GameSocket() { mHub.mFrameBytes -= mFrameBytes; }
    GameSocket(const GameSocket&) = delete;
    GameSocket& operator=(const GameSocket&) = delete;

    /// `network` is the peer's, as `Server::Open` wants it.
    void Accept(const Request& request, std::string network) {
        mStream.set_option(beast::websocket::stream_base::timeout{kHandshakePatience, kSocketPatience, false});
        mStream.read_message_max(Server::kLongestFrame);
        mStream.auto_fragment(false);
        mStream.async_accept(request, [this, self = shared_from_this(), network](Error error) {
            if (error) return;
            if (!mHub.MakeRoomIn(network)) return mHub.mLog("A visitor is dropped: too many play in that network");
            mPeer = mHub.mServer.Open(network);
            mHub.mSockets[mPeer] = self;
            mHub.mPeersByNetwork[mNetwork = network].insert(mPeer);
            Read();
        });
    }

    void Send(std::string frame) {
        mUnsentBytes += frame.size() + kFrameOverhead;
        if (mUnsentBytes > kMostUnsentBytes) return Drop("it doesn't read");
        mUnsent.push_back(std::move(frame));
        Weigh();
        if (mUnsent.size() == 1) Write();
    }

    void Close() {
        mHub.mServer.Close(mPeer);
        mHub.mSockets.erase(mPeer);
        std::set<Server::PeerId>& neighbours = mHub.mPeersByNetwork[mNetwork];
        neighbours.erase(mPeer);
        if (neighbours.empty()) mHub.mPeersByNetwork.erase(mNetwork);
        mHub.mFrameBytes -= std::exchange(mFrameBytes, 0);
        Error closedAlready;
        mStream.next_layer().close(closedAlready);
    }

    void Drop(std::string_view reason) {
        mHub.mLog(fmt::format("Peer {} is dropped: {}", mPeer, reason));
        Close();
    }

    void Serve() {
        const double start = ThreadMilliseconds();
        mHub.mServer.Receive(mPeer, {static_cast<const char*>(mBuffer.cdata().data()), mBuffer.size()});
        // A short frame may change a trifle of a huge save, and so will the next. No pings in between hide that.
        mTurn = std::max(mTurn, TurnAfter(Work(ThreadMilliseconds() - start)));
        mBuffer.clear();
        if (mBuffer.capacity() > kIdleBufferBytes) mBuffer.shrink_to_fit();
        Weigh();
        Read();
    }

    int64_t FrameBytes() const { return mFrameBytes; }

private:
    /// Tells the hub how much is under way.
    void Weigh() {
        const auto bytes = static_cast<int64_t>(mUnsentBytes + mBuffer.size());
        mHub.mFrameBytes += bytes - std::exchange(mFrameBytes, bytes);
    }

    void Read() {
        mStream.async_read_some(mBuffer, 0, [this, self = shared_from_this()](Error error, size_t) {
            if (error == beast::websocket::error::message_too_big) return Drop("its frame is too long");
            if (error == beast::websocket::condition::protocol_violation) return Drop("it breaks the protocol");
            if (error) return Close();
            Weigh();
            if (!mStream.is_message_done()) return Read();
            mHub.mWaiting.emplace(std::max(mTurn, TurnAfter(kWorkOfByte * mBuffer.size())), self);
        });
    }

    void Write() {
        mStream.async_write(asio::buffer(mUnsent.front()), [this, self = shared_from_this()](Error error, size_t) {
            if (error) return Close();
            mUnsentBytes -= mUnsent.front().size() + kFrameOverhead;
            mUnsent.pop_front();
            Weigh();
            if (!mUnsent.empty()) Write();
        });
    }

    Hub& mHub;
    beast::websocket::stream<Hub::Socket, false> mStream;
    beast::flat_buffer mBuffer;
    Server::PeerId mPeer = 0;
    std::string mNetwork;
    std::list<std::string> mUnsent;
    size_t mUnsentBytes = 0;
    int64_t mFrameBytes = 0;
    /// Until then others go first. It begins late, or whoever makes much work would connect anew each time.
    Clock::time_point mTurn = TurnAfter(kWorkOfStranger);
};

/// A new connection: it asks for one page after another, or becomes a `GameSocket`.
class Visit : public std::enable_shared_from_this<Visit> {
public:
    Visit(Hub& hub, Hub::Socket socket, IpAddress peer)
        : mHub(hub), mPeer(std::move(peer)), mStream(std::move(socket)), mPause(mStream.get_executor()) {}
    ~Visit() { CountFor(""); }
    Visit(const Visit&) = delete;
    Visit& operator=(const Visit&) = delete;

    void Begin() {
        constexpr uint32_t kLongestHead = 32 << 10; // The cookies of other programs under our name come too.
        const bool mayStillRead = !mHead.empty() && IsThisMachine(mPeer); // The end would be a reset.
        mStream.expires_after(mayStillRead ? kProxyPatience : mHub.mServer.VisitorPatience());
        mParser.emplace();
        mParser->header_limit(kLongestHead);
        http::async_read_header(mStream, mBuffer, *mParser, [this, self = shared_from_this()](Error error, size_t) {
            if (!error && !mParser->is_done()) error = http::error::unexpected_body; // Nobody need wait for it.
            if (!error) return Answer(mParser->get());
            const bool hasJustLeft = error == http::error::end_of_stream || (!mHead.empty() && mBuffer.size() == 0);
            if (!hasJustLeft) mHub.mLog("A visitor is dropped: " + error.message());
            End(error);
        });
    }

private:
    /// Who has nothing more to ask, or asks nonsense, still gets what was written. Only whose time is up loses that.
    void End(Error error) {
        Error isClosed;
        if (error != beast::error::timeout) mStream.socket().set_option(asio::socket_base::linger(false, 0), isClosed);
    }

    /// Until the next request, or the end. It isn't enough to have written all, since a proxy may be stuck with that.
    void CountFor(std::string network) {
        std::unordered_map<std::string, size_t>& counts = mHub.mVisitsByNetwork;
        if (!mNetwork.empty() && --counts[mNetwork] == 0) counts.erase(mNetwork);
        mNetwork = std::move(network);
        if (!mNetwork.empty()) ++counts[mNetwork];
    }

    bool IsNetworkFull() const {
        const auto found = mHub.mVisitsByNetwork.find(mNetwork);
        return found != mHub.mVisitsByNetwork.end() && found->second > mHub.mServer.MostNetworkPages();
    }

    void Answer(const Request& request) {
        const std::string_view target = request.target();
        if (beast::websocket::is_upgrade(request) && target == kSocketPath && !IsFromForeignPage(request))
            return std::make_shared<GameSocket>(mHub, mStream.release_socket())
                ->Accept(request, NetworkOf(AskerOf(mPeer, request)));

        if (request.method() == http::verb::post && target == kDevicePath) {
            mHead = AnswerDevice({.host = request[http::field::host],
                                  .origin = request[http::field::origin],
                                  .fetchSite = request["Sec-Fetch-Site"],
                                  .cookies = request[http::field::cookie],
                                  .device = request["Loft-Device"]});
            mPage = {};
            mStaysOpen = false;
            return Write(mHead);
        }

        CountFor(NetworkOf(AskerOf(mPeer, request)));
        if (IsNetworkFull()) {
            mHub.mLog("A visitor gets no page: too many are on their way to that network");
            mHead = "HTTP/1.1 503 Service Unavailable\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
            mPage = {};
            mStaysOpen = false;
            return Write(mHead);
        }

        const bool isHead = request.method() == http::verb::head;
        mPage = {};
        if (isHead || request.method() == http::verb::get) mPage = mHub.mSite.Get(VisitorOf(request), target);
        if (!mPage.body) mHub.mLog("A visitor has asked for a page that doesn't exist.");
        const std::string_view body = mPage.body ? *mPage.body : std::string_view();
        const bool breaksOff = mPage.fault == WebFault::Cut || mPage.fault == WebFault::Stall;
        // The parser has read all lines about it; the request's own `keep_alive` looks at the first.
        mStaysOpen = mParser->keep_alive() && !breaksOff;
        mHead = fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nContent-Type: {}\r\nCache-Control: {}\r\n"
                            "Vary: {}\r\nConnection: {}\r\n",
                            mPage.body ? "200 OK" : "404 Not Found", body.size(), mPage.contentType, mPage.keeping,
                            mPage.differsBy, mStaysOpen ? "keep-alive" : "close");
        if (!mPage.encoding.empty()) mHead += fmt::format("Content-Encoding: {}\r\n", mPage.encoding);
        mHead += "\r\n";
        if (!isHead) mUnsent = breaksOff ? body.substr(0, body.size() / 2) : body;
        Write(mHead);
    }

    Visitor VisitorOf(const Request& request) const {
        return {.host = request[http::field::host],
                .encodings = request[http::field::accept_encoding],
                .languages = request[http::field::accept_language],
                .isSecure = IsThisMachine(mPeer) && LastOf(request, "X-Forwarded-Proto") == "https"};
    }

    void Write(std::string_view bytes) {
        mStream.expires_after(IsThisMachine(mPeer) ? kProxyPatience : kReaderPatience);
        asio::async_write(mStream, asio::buffer(bytes), [this, self = shared_from_this()](Error error, size_t) {
            if (error) return End(error);
            if (!mUnsent.empty()) return WriteNextPiece();
            if (mPage.fault != WebFault::Stall) return AwaitNext();
            mPause.expires_after(kSocketPatience);
            mPause.async_wait([self](Error) {});
        });
    }

    /// The other side takes what has been written before it asks again or hangs up.
    void AwaitNext() {
        Error hasLeft;
        if (!mStaysOpen) mStream.socket().shutdown(Hub::Socket::shutdown_send, hasLeft);
        if (!hasLeft) Begin();
    }

    void WriteNextPiece() {
        constexpr size_t kPieceBytes = size_t{64} << 10;
        constexpr size_t kSlowPieces = 30;
        const bool isSlow = mPage.fault == WebFault::Slow;
        const std::string_view piece = mUnsent.substr(0, isSlow ? mPage.body->size() / kSlowPieces + 1 : kPieceBytes);
        mUnsent.remove_prefix(piece.size());
        if (!isSlow) return Write(piece);
        mPause.expires_after(100ms);
        mPause.async_wait([self = shared_from_this(), piece](Error) { self->Write(piece); });
    }

    Hub& mHub;
    IpAddress mPeer;
    beast::tcp_stream mStream;
    asio::steady_timer mPause;
    beast::flat_buffer mBuffer;
    std::optional<http::request_parser<http::empty_body>> mParser;
    Site::Page mPage;
    std::string mHead;
    std::string_view mUnsent;
    bool mStaysOpen = false;
    std::string mNetwork; ///< Of who has asked last, as in `NetworkOf`.
};

void Hub::Welcome(Socket socket, IpAddress peer) {
    if (IsThisMachine(peer)) FreePortOnceClosed(socket);
    std::make_shared<Visit>(*this, std::move(socket), std::move(peer))->Begin();
}

void Hub::RunRound() {
    if (mWaiting.empty()) mLoop.run_one();
    const Clock::duration length = std::clamp(mLastFlush, kShortestRound, kLongestRound);
    const Clock::time_point latest = Clock::now() + length;
    while (Clock::now() < latest && mLoop.poll_one() > 0) continue;
    Serve(length);
    Flush();
}

void Hub::Serve(Clock::duration length) {
    const Clock::time_point latest = Clock::now() + length;
    while (!mWaiting.empty() && Clock::now() < latest) {
        // Whoever fills much of a round alone doesn't keep the others from their answers.
        if (mWaiting.begin()->first > TurnAfter(length / 4)) Flush();
        mWaiting.extract(mWaiting.begin()).mapped()->Serve();
    }
}

void Hub::Flush() {
    const Clock::time_point start = Clock::now();
    std::vector<Server::Outgoing> allOutgoing = mServer.Flush();
    mLastFlush = Clock::now() - start;
    for (Server::Outgoing& outgoing : allOutgoing) {
        const auto found = mSockets.find(outgoing.peer);
        const std::shared_ptr<GameSocket> socket = found == mSockets.end() ? nullptr : found->second.lock();
        if (!socket) continue;
        if (outgoing.frame) socket->Send(std::move(*outgoing.frame));
        else socket->Close();
    }
    if (mFrameBytes > mServer.MostFrameBytes()) DropHeaviest();
}

bool Hub::MakeRoomIn(const std::string& network) {
    const auto found = mPeersByNetwork.find(network);
    if (network.empty() || found == mPeersByNetwork.end()) return true;
    const std::set<Server::PeerId>& peers = found->second;
    if (peers.size() < mServer.MostNetworkSockets()) return true;
    const auto idle = std::ranges::find_if(peers, [this](auto peer) { return !mServer.HasSession(peer); });
    if (idle == peers.end()) return false;
    if (const auto socket = mSockets.at(*idle).lock()) socket->Drop("others of its network want to play");
    return true;
}

void Hub::DropHeaviest() {
    std::vector<std::shared_ptr<GameSocket>> heaviestFirst;
    for (const auto& [peer, socket] : mSockets) heaviestFirst.push_back(socket.lock());
    std::erase(heaviestFirst, nullptr);
    const auto weight = [](const std::shared_ptr<GameSocket>& socket) { return socket->FrameBytes(); };
    std::ranges::sort(heaviestFirst, std::greater(), weight);
    for (const std::shared_ptr<GameSocket>& socket : heaviestFirst) {
        if (mFrameBytes <= mServer.MostFrameBytes()) return;
        socket->Drop("all together have too much under way, and it the most");
    }
}

} // namespace server
