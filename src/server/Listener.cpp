#include "server/Listener.h"

#include "engine/core/Text.h"
#include "engine/net/Address.h"
#include "server/BundledSocket.h"
#include "server/HomeAddresses.h"
#include "server/web/DeviceCookie.h"

#include <boost/asio/ip/network_v6.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/posix/stream_descriptor.hpp>
#include <boost/asio/signal_set.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <fmt/ranges.h>

#include <list>
#include <map>

namespace server {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using namespace std::chrono_literals;
using Error = boost::system::error_code;
using Tcp = asio::ip::tcp;
using Request = http::request<http::empty_body>;

/// For a request's head, and for each piece of an answer.
constexpr auto kWebPatience = 30s;
/// A running game pings every few seconds. One that sleeps for longer connects again when it wakes.
constexpr auto kSocketPatience = 120s;
/// What may wait to be sent to a peer that doesn't read.
constexpr size_t kMostUnsentBytes = 2 * Server::kLongestFrame;
/// For so long we read what arrives, and then serve, before each flush.
constexpr auto kRound = 5ms;
/// What a frame costs beyond its text while it waits.
constexpr size_t kFrameOverhead = 64;
/// An idle peer keeps no more than this of its buffer.
constexpr size_t kIdleBufferBytes = 2048;

class GameSocket;

/// Joins the sockets to the rules.
struct Hub {
    Server& server;
    Site& site;
    std::function<void(std::string_view)> log;
    int64_t mostFrameBytes = 0;
    std::unordered_map<Server::PeerId, std::weak_ptr<GameSocket>> sockets;
    /// Those whose frame has come, by whose turn it is.
    std::multimap<size_t, std::shared_ptr<GameSocket>> waiting;
    size_t servedFrames = 0;
    int64_t frameBytes = 0;

    void Queue(std::shared_ptr<GameSocket> socket, size_t bytes);
    /// For some milliseconds.
    void Serve();
    void Flush();
    void DropHeaviest();
};

bool IsThisMachine(const asio::ip::address& address) {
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
asio::ip::address ParseAddress(std::string_view text, Error& error) {
    const asio::ip::address address = asio::ip::make_address(std::string(text), error);
    if (!error) return address;
    std::string_view host = Address::Of(text).host;
    if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
    return asio::ip::make_address(std::string(host), error);
}

/// Who asks us: a proxy on this machine names whom it asks for. Anyone else might name anybody.
asio::ip::address AskerOf(const Tcp::socket& socket, const Request& request) {
    Error unknown;
    const asio::ip::address peer = socket.remote_endpoint(unknown).address();
    if (!IsThisMachine(peer)) return peer;
    const asio::ip::address asker = ParseAddress(LastOf(request, "X-Forwarded-For"), unknown);
    return unknown ? peer : asker;
}

/// As `Server::Open` wants it. Whoever has one address of the newer kind has all that begin with the same half.
std::string NetworkOf(asio::ip::address address) {
    if (IsThisMachine(address)) return "";
    if (address.is_v6() && address.to_v6().is_v4_mapped())
        address = asio::ip::make_address_v4(asio::ip::v4_mapped, address.to_v6());
    return address.is_v6() ? asio::ip::network_v6(address.to_v6(), 64).canonical().to_string() : address.to_string();
}

/// Browsers let any page open a socket to any server, and name here where the page comes from. The game names nothing.
bool IsFromForeignPage(const Request& request) {
    const std::string_view origin = request[http::field::origin];
    return !origin.empty() && Address::Of(origin).HostAndPort() != request[http::field::host];
}

class GameSocket : public std::enable_shared_from_this<GameSocket> {
public:
    GameSocket(Hub& hub, Tcp::socket socket) : mHub(hub), mStream(std::move(socket)) {}
    ~GameSocket() { mHub.frameBytes -= mFrameBytes; }
    GameSocket(const GameSocket&) = delete;
    GameSocket& operator=(const GameSocket&) = delete;

    void Accept(const Request& request) {
        mStream.set_option(beast::websocket::stream_base::timeout{kWebPatience, kSocketPatience, false});
        mStream.read_message_max(Server::kLongestFrame);
        mStream.auto_fragment(false);
        const std::string network = NetworkOf(AskerOf(mStream.next_layer(), request));
        mStream.async_accept(request, [this, self = shared_from_this(), network](Error error) {
            if (error) return;
            mPeer = mHub.server.Open(network);
            mHub.sockets[mPeer] = self;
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
        mHub.server.Close(mPeer);
        mHub.sockets.erase(mPeer);
        mHub.frameBytes -= std::exchange(mFrameBytes, 0);
        Error closedAlready;
        mStream.next_layer().close(closedAlready);
    }

    void Drop(std::string_view reason) {
        mHub.log(fmt::format("Peer {} is dropped: {}", mPeer, reason));
        Close();
    }

    void Serve() {
        mHub.server.Receive(mPeer, {static_cast<const char*>(mBuffer.cdata().data()), mBuffer.size()});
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
        mHub.frameBytes += bytes - std::exchange(mFrameBytes, bytes);
    }

    void Read() {
        mStream.async_read_some(mBuffer, 0, [this, self = shared_from_this()](Error error, size_t) {
            if (error == beast::websocket::error::message_too_big) return Drop("its frame is too long");
            if (error == beast::websocket::condition::protocol_violation) return Drop("it breaks the protocol");
            if (error) return Close();
            Weigh();
            if (mStream.is_message_done()) mHub.Queue(self, mBuffer.size());
            else Read();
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
    beast::websocket::stream<Tcp::socket, false> mStream;
    beast::flat_buffer mBuffer;
    Server::PeerId mPeer = 0;
    std::list<std::string> mUnsent;
    size_t mUnsentBytes = 0;
    int64_t mFrameBytes = 0;
};

void Hub::Queue(std::shared_ptr<GameSocket> socket, size_t bytes) {
    // The longer a frame, the more work it makes, so it lets shorter ones pass, though not for ever.
    constexpr size_t kBytesForEachThatPasses = 100;
    waiting.emplace(servedFrames + bytes / kBytesForEachThatPasses, std::move(socket));
}

void Hub::Serve() {
    const auto latest = std::chrono::steady_clock::now() + kRound;
    while (!waiting.empty() && std::chrono::steady_clock::now() < latest) {
        waiting.extract(waiting.begin()).mapped()->Serve();
        ++servedFrames;
    }
}

void Hub::Flush() {
    for (Server::Outgoing& outgoing : server.Flush()) {
        const auto found = sockets.find(outgoing.peer);
        const std::shared_ptr<GameSocket> socket = found == sockets.end() ? nullptr : found->second.lock();
        if (!socket) continue;
        if (outgoing.frame) socket->Send(std::move(*outgoing.frame));
        else socket->Close();
    }
    if (frameBytes > mostFrameBytes) DropHeaviest();
}

void Hub::DropHeaviest() {
    std::vector<std::shared_ptr<GameSocket>> heaviestFirst;
    for (const auto& [peer, socket] : sockets) heaviestFirst.push_back(socket.lock());
    std::erase(heaviestFirst, nullptr);
    const auto weight = [](const std::shared_ptr<GameSocket>& socket) { return socket->FrameBytes(); };
    std::ranges::sort(heaviestFirst, std::greater(), weight);
    for (const std::shared_ptr<GameSocket>& socket : heaviestFirst) {
        if (frameBytes <= mostFrameBytes) return;
        socket->Drop("all together have too much under way, and it the most");
    }
}

/// A new connection: it asks for one page after another, or becomes a `GameSocket`.
class Visit : public std::enable_shared_from_this<Visit> {
public:
    Visit(Hub& hub, Tcp::socket socket) : mHub(hub), mStream(std::move(socket)), mPause(mStream.get_executor()) {}

    void Begin() {
        mStream.expires_after(kWebPatience);
        mParser.emplace();
        http::async_read(mStream, mBuffer, *mParser, [this, self = shared_from_this()](Error error, size_t) {
            if (!error) return Answer(mParser->get());
            const bool hasJustLeft = error == http::error::end_of_stream || (mStaysOpen && mBuffer.size() == 0);
            if (!hasJustLeft) mHub.log("A visitor is dropped: " + error.message());
        });
    }

private:
    void Answer(const Request& request) {
        const std::string_view target = request.target();
        if (beast::websocket::is_upgrade(request) && target == kSocketPath && !IsFromForeignPage(request))
            return std::make_shared<GameSocket>(mHub, mStream.release_socket())->Accept(request);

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

        const bool isHead = request.method() == http::verb::head;
        mPage = {};
        if (isHead || request.method() == http::verb::get) mPage = mHub.site.Get(VisitorOf(request), target);
        if (!mPage.body) mHub.log("A visitor has asked for a page that doesn't exist.");
        const std::string_view body = mPage.body ? *mPage.body : std::string_view();
        const bool breaksOff = mPage.fault == WebFault::Cut || mPage.fault == WebFault::Stall;
        mStaysOpen = request.keep_alive() && !breaksOff;
        mHead = fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nContent-Type: {}\r\nCache-Control: {}\r\n"
                            "Vary: Accept-Encoding\r\nConnection: {}\r\n",
                            mPage.body ? "200 OK" : "404 Not Found", body.size(), mPage.contentType, mPage.keeping,
                            mStaysOpen ? "keep-alive" : "close");
        if (!mPage.encoding.empty()) mHead += fmt::format("Content-Encoding: {}\r\n", mPage.encoding);
        mHead += "\r\n";
        if (!isHead) mUnsent = breaksOff ? body.substr(0, body.size() / 2) : body;
        Write(mHead);
    }

    Visitor VisitorOf(const Request& request) {
        Error gone;
        const bool hasProxy = IsThisMachine(mStream.socket().remote_endpoint(gone).address());
        return {.host = request[http::field::host],
                .encodings = request[http::field::accept_encoding],
                .isSecure = hasProxy && LastOf(request, "X-Forwarded-Proto") == "https"};
    }

    void Write(std::string_view bytes) {
        mStream.expires_after(kWebPatience);
        asio::async_write(mStream, asio::buffer(bytes), [this, self = shared_from_this()](Error error, size_t) {
            if (error) return;
            if (!mUnsent.empty()) return WriteNextPiece();
            if (mStaysOpen) return Begin();
            if (mPage.fault != WebFault::Stall) return;
            mPause.expires_after(kSocketPatience);
            mPause.async_wait([self](Error) {});
        });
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
    beast::tcp_stream mStream;
    asio::steady_timer mPause;
    beast::flat_buffer mBuffer;
    std::optional<http::request_parser<http::empty_body>> mParser;
    Site::Page mPage;
    std::string mHead;
    std::string_view mUnsent;
    bool mStaysOpen = false;
};

Result<> Open(Tcp::acceptor& acceptor, const ListenerOptions& options) {
    Error error;
    if (options.isBundled) {
        acceptor.assign(Tcp::v4(), kBundledSocket, error);
        return error ? Fail("The game has handed over no socket: {}.", error.message()) : Result<>();
    }
    const Tcp::endpoint place(asio::ip::make_address(options.address, error), options.port);
    if (!error) acceptor.open(place.protocol(), error);
    if (!error) acceptor.set_option(Tcp::acceptor::reuse_address(true), error);
    if (!error) acceptor.bind(place, error);
    if (!error) acceptor.listen(Tcp::acceptor::max_listen_connections, error);
    return error ? Fail("Can't listen on {}, port {}: {}.", options.address, options.port, error.message())
                 : Result<>();
}

void AcceptNext(Tcp::acceptor& acceptor, asio::steady_timer& pause, Hub& hub) {
    acceptor.async_accept([&](Error error, Tcp::socket socket) {
        if (error) {
            // Most likely all file descriptors are in use, and trying again at once would only spin.
            pause.expires_after(100ms);
            return pause.async_wait([&](Error) { AcceptNext(acceptor, pause, hub); });
        }
        socket.set_option(Tcp::no_delay(true), error);
        std::make_shared<Visit>(hub, std::move(socket))->Begin();
        AcceptNext(acceptor, pause, hub);
    });
}

void Invite(const Tcp::endpoint& place, const Hub& hub) {
    if (!place.address().is_unspecified()) {
        std::ostringstream address;
        address << place;
        return hub.log(fmt::format("The game in a browser: http://{}/", address.str()));
    }
    std::vector<std::string> addresses = HomeAddresses();
    if (addresses.empty()) return hub.log("This machine is in no network, so no phone can reach it.");
    for (std::string& address : addresses) address = fmt::format("http://{}:{}/", address, place.port());
    hub.log(fmt::format("On a phone in the same network, open {}", addresses.front()));
    if (addresses.size() > 1)
        hub.log(fmt::format("Should that not answer: {}", fmt::join(std::span(addresses).subspan(1), ", ")));
}

void Beat(asio::steady_timer& timer) {
    send(STDIN_FILENO, "", 1, MSG_DONTWAIT | MSG_NOSIGNAL);
    timer.expires_after(1s);
    timer.async_wait([&](Error) { Beat(timer); });
}

} // namespace

Result<> Listen(const ListenerOptions& options, Server& server, Site& site, std::function<void(std::string_view)> log) {
    Hub hub{server, site, std::move(log), options.mostFrameBytes};
    asio::io_context loop(1);
    Tcp::acceptor acceptor(loop);
    if (Result<> opened = Open(acceptor, options); !opened) return opened;
    asio::steady_timer pause(loop);
    AcceptNext(acceptor, pause, hub);

    asio::signal_set signals(loop, SIGINT, SIGTERM, SIGHUP);
    signals.async_wait([&](Error, int) { loop.stop(); });
    asio::posix::stream_descriptor lifeline(loop);
    asio::steady_timer beat(loop);
    if (options.isBundled) {
        Error endsAtOnce;
        lifeline.assign(STDIN_FILENO, endsAtOnce);
        lifeline.async_wait(asio::posix::stream_descriptor::wait_read, [&](Error) { loop.stop(); });
        Beat(beat);
    }

    Error unknown;
    const Tcp::endpoint place = acceptor.local_endpoint(unknown);
    std::ostringstream address;
    address << place;
    hub.log(fmt::format("The server is ready: ./play --server {}", address.str()));
    if (options.invitesPhones) Invite(place, hub);
    if (!IsThisMachine(place.address()))
        hub.log("Whoever reaches this machine can play, and listen in: let only people you trust into the network.");

    // What arrives during one flush shares the next, so the busier the server, the more requests share one.
    while (!loop.stopped()) {
        if (hub.waiting.empty()) loop.run_one();
        const auto latest = std::chrono::steady_clock::now() + kRound;
        while (std::chrono::steady_clock::now() < latest && loop.poll_one() > 0) continue;
        hub.Serve();
        hub.Flush();
        if (options.isBundled && server.IsStoreDamaged()) break;
    }
    hub.waiting.clear(); // No socket outlives the loop.
    return {};
}

} // namespace server
