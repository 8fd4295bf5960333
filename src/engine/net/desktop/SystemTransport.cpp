// Beast and Asio compile slowly, so all that the game needs of them stands in this one file.

#include "engine/net/Address.h"
#include "engine/net/Transport.h"
#include "engine/net/desktop/CurlTransfers.h"
#include "engine/net/desktop/Reachability.h"

#include <boost/asio/connect.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>

#include <deque>
#include <future>

namespace engine {
namespace {

namespace asio = boost::asio;
namespace websocket = boost::beast::websocket;
using namespace std::chrono_literals;
using Tcp = asio::ip::tcp;
using Error = boost::system::error_code;

// How long a closing socket may take to send its last frames and shake hands before it is cut off.
constexpr auto kTimeToSayGoodbye = 1s;
// How long the destructor of the transport lets such farewells go on, as it holds up the thread
// that quits.
constexpr auto kGoodbyeAtQuit = 200ms;
// The pause between two calls of `CurlTransfers::Perform` while transfers run.
constexpr auto kCurlPace = 2ms;
/// A peer that sends faster than the game takes is dropped at this many bytes.
constexpr size_t kFullestInbox = 4 * SocketLink::kLongestFrame;

/// One WebSocket. All but `Next` runs on the network thread; each step that is pending keeps it alive.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    // A frame above the limit makes the read fail, and `GoesOn` then ends the connection.
    Connection(asio::io_context& io, std::string url) : mUrl(std::move(url)), mResolver(io), mSocket(io), mGoodbye(io) {
        mSocket.read_message_max(SocketLink::kLongestFrame);
    }

    void Open() {
        const Address address = Address::Of(mUrl);
        std::string_view host = address.host;
        // The resolver wants "::1", not "[::1]". The Host header, made in `ShakeHands`, keeps the
        // brackets.
        if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
        mResolver.async_resolve(host, address.port.empty() ? "80" : address.port,
                                [self = shared_from_this()](Error error, const Tcp::resolver::results_type& places) {
                                    if (self->GoesOn(error)) self->ConnectTo(places);
                                });
    }

    void Send(std::string frame) {
        if (mState != State::Open) return;
        mOutbox.push_back(std::move(frame));
        // With exactly one frame no write is under way, so this call starts one. Otherwise
        // `OnWritten` gets to the new frame in its turn.
        if (mOutbox.size() == 1) WriteNext();
    }

    // Serves twice: when the link is dropped, and as the handler once the closing handshake is
    // done. A connection that isn't open ends at once. An open one goes to `Closing`, and on the
    // second call, no longer being open, it ends.
    void Close() {
        if (mState != State::Open) return End("it was closed");
        mState = State::Closing;
        mGoodbye.expires_after(kTimeToSayGoodbye);
        mGoodbye.async_wait([self = shared_from_this()](Error) { self->End("it was closed"); });
        // If frames are still waiting, the write under way leads to `WriteNext` by itself, which
        // closes after the last of them.
        if (mOutbox.empty()) WriteNext();
    }

    // Called on the main thread, so it touches nothing but the inbox and its lock.
    std::optional<SocketEvent> Next() {
        const std::scoped_lock lock(mInboxLock);
        if (mInbox.empty()) return std::nullopt;
        SocketEvent event = std::move(mInbox.front());
        mInbox.pop_front();
        // The same sum that `Deliver` added, so an empty inbox is back at 0.
        mInboxBytes -= sizeof event + event.text.size();
        return event;
    }

private:
    // It moves only forwards, though steps may be left out: closing while `Opening` leads straight
    // to `Ended`.
    enum class State { Opening, Open, Closing, Ended };

    /// The handler that goes on with `next` unless the step before it has failed.
    auto Then(void (Connection::*next)()) {
        // The copy of `self` keeps the connection alive until the step completes. The unnamed
        // arguments take in what some steps add, such as an endpoint or a count of bytes.
        return [self = shared_from_this(), next](Error error, const auto&...) {
            if (self->GoesOn(error)) (*self.*next)();
        };
    }

    void ConnectTo(const Tcp::resolver::results_type& places);
    void ShakeHands();
    void OnOpened();
    void OnRead();
    void WriteNext();
    void OnWritten();

    bool GoesOn(Error error) {
        if (error) End(error.message());
        // A step can succeed and have its handler queued just before `End` runs, so the lack of an
        // error isn't enough to go on.
        return mState != State::Ended;
    }

    // Only the first call has an effect, so `Closed` is delivered once and with the first reason.
    // Closing the socket and cancelling the rest makes pending steps complete, and their handlers
    // then let go of the connection.
    void End(std::string reason) {
        if (std::exchange(mState, State::Ended) == State::Ended) return;
        Error ignored;
        mSocket.next_layer().close(ignored);
        mResolver.cancel();
        mGoodbye.cancel();
        Deliver({SocketEvent::Kind::Closed, std::move(reason)});
    }

    /// Answers how many bytes wait now.
    size_t Deliver(SocketEvent event) {
        const std::scoped_lock lock(mInboxLock);
        // The size of the event itself counts too, so a flood of empty frames also reaches the
        // limit.
        mInboxBytes += sizeof event + event.text.size();
        mInbox.push_back(std::move(event));
        return mInboxBytes;
    }

    std::string mUrl;
    Tcp::resolver mResolver;
    websocket::stream<Tcp::socket, false> mSocket;
    asio::steady_timer mGoodbye;
    // Needs no lock, as only the network thread reads or writes it.
    State mState = State::Opening;
    boost::beast::flat_buffer mReading;
    std::deque<std::string> mOutbox; ///< The first is being written: the stream takes one at a time.

    // Guards the inbox and its count, which both threads use.
    std::mutex mInboxLock;
    std::deque<SocketEvent> mInbox;
    size_t mInboxBytes = 0;
};

void Connection::ConnectTo(const Tcp::resolver::results_type& places) {
    asio::async_connect(mSocket.next_layer(), places, Then(&Connection::ShakeHands));
}

void Connection::ShakeHands() {
    Error ignored;
    // Small frames go out at once instead of waiting to be joined. The connection works without
    // it, so a failure doesn't matter.
    mSocket.next_layer().set_option(Tcp::no_delay(true), ignored);
    const Address address = Address::Of(mUrl);
    const std::string target(address.target.empty() ? "/" : address.target);
    mSocket.async_handshake(address.HostAndPort(), target, Then(&Connection::OnOpened));
}

void Connection::OnOpened() {
    mState = State::Open;
    // Delivered before the first read begins, so it precedes every text.
    Deliver({SocketEvent::Kind::Opened});
    mSocket.async_read(mReading, Then(&Connection::OnRead));
}

void Connection::OnRead() {
    std::string frame = boost::beast::buffers_to_string(mReading.data());
    // The next read appends to the buffer, so without this it would bring the old frame along.
    mReading.clear();
    // Binary frames are dropped and reading goes on. The limit is four times 8 MiB, so 32 MiB may
    // wait.
    if (mSocket.got_text() && Deliver({SocketEvent::Kind::Text, std::move(frame)}) > kFullestInbox)
        return End("the peer sends too much");
    mSocket.async_read(mReading, Then(&Connection::OnRead));
}

void Connection::WriteNext() {
    if (!mOutbox.empty()) {
        // The buffer only points to the string, which therefore stays in the outbox until
        // `OnWritten`. Adding frames to the back of a deque doesn't move it.
        mSocket.async_write(asio::buffer(mOutbox.front()), Then(&Connection::OnWritten));
    } else if (mState == State::Closing) {
        mSocket.async_close(websocket::close_code::normal, Then(&Connection::Close));
    }
}

void Connection::OnWritten() {
    mOutbox.pop_front();
    WriteNext();
}

class SystemTransport final : public Transport, public std::enable_shared_from_this<SystemTransport> {
public:
    // Without the work guard the thread returns once nothing is pending, which gives closing
    // sockets their chance. After the short wait `stop` ends it regardless. The last wait is
    // needed because the thread uses the members that are destroyed next.
    ~SystemTransport() override {
        mStaysAwake.reset();
        mThread.wait_for(kGoodbyeAtQuit);
        mIo.stop();
        mThread.wait();
    }

    bool IsReachable(std::string_view url) override {
        // A server on this machine can be reached with no network at all.
        return Address::Of(url).IsLoopback() || mReachability.HasNetwork();
    }
    std::unique_ptr<HttpTransfer> Fetch(const HttpRequest& request) override {
        return std::make_unique<Transfer>(shared_from_this(), request);
    }
    std::unique_ptr<SocketLink> Connect(const std::string& url) override {
        return std::make_unique<Link>(shared_from_this(), url);
    }

private:
    class Link final : public SocketLink {
    public:
        Link(std::shared_ptr<SystemTransport> owner, const std::string& url)
            : mOwner(std::move(owner)), mConnection(std::make_shared<Connection>(mOwner->mIo, url)) {
            // Posted, since the connection's state belongs to the network thread. The action holds
            // the connection, so dropping the link at once is no problem: `Close` simply runs
            // after `Open`.
            mOwner->Post([connection = mConnection] { connection->Open(); });
        }
        ~Link() override {
            mOwner->Post([connection = std::move(mConnection)] { connection->Close(); });
        }

        void Send(std::string frame) override {
            mOwner->Post(
                [connection = mConnection, frame = std::move(frame)]() mutable { connection->Send(std::move(frame)); });
        }
        std::optional<SocketEvent> Next() override { return mConnection->Next(); }

    private:
        std::shared_ptr<SystemTransport> mOwner;
        std::shared_ptr<Connection> mConnection;
    };

    class Transfer final : public HttpTransfer {
    public:
        Transfer(std::shared_ptr<SystemTransport> owner, const HttpRequest& request) : mOwner(std::move(owner)) {
            // The request is copied, as the caller's may be gone when this runs. The transport is
            // held by plain reference: it waits for its thread before it dies, whereas a shared
            // pointer might make that thread the last owner, waiting for itself.
            mOwner->Post([&transport = *mOwner, request, shared = mShared] {
                transport.mCurl.Start(request, shared);
                transport.DriveCurl();
            });
        }
        ~Transfer() override {
            // Holding `shared` until then keeps its address taken, so no newer transfer can have
            // the same key and be aborted in its place.
            mOwner->Post([&transport = *mOwner, shared = mShared] { transport.mCurl.Abort(*shared); });
        }

        std::optional<HttpResponse> Poll() override {
            const std::scoped_lock lock(mShared->lock);
            return std::exchange(mShared->response, std::nullopt);
        }
        uint64_t ReceivedBytes() const override { return mShared->receivedBytes; }

    private:
        std::shared_ptr<SystemTransport> mOwner;
        std::shared_ptr<SharedTransfer> mShared = std::make_shared<SharedTransfer>();
    };

    void Post(std::function<void()> action) { asio::post(mIo, std::move(action)); }

    /// The timer runs only while there are transfers.
    void DriveCurl() {
        mCurl.Perform();
        if (mCurl.IsIdle()) return;
        // Setting the time anew cancels a wait that is pending, and its handler gets an error and
        // stops. So a second `Fetch` takes over the one round of calls instead of adding another.
        mCurlTimer.expires_after(kCurlPace);
        mCurlTimer.async_wait([this](Error replaced) {
            if (!replaced) DriveCurl();
        });
    }

    Reachability mReachability;
    asio::io_context mIo;
    // Keeps `run` from returning while there is nothing to do.
    asio::executor_work_guard<asio::io_context::executor_type> mStaysAwake{mIo.get_executor()};
    CurlTransfers mCurl;
    asio::steady_timer mCurlTimer{mIo};
    // Declared last, so that the thread starts when all that it uses exists. `std::launch::async`
    // demands a real thread; a deferred one would run nothing until somebody waited for it.
    std::future<void> mThread = std::async(std::launch::async, [this] { mIo.run(); });
};

} // namespace

std::shared_ptr<Transport> MakeSystemTransport() {
    return std::make_shared<SystemTransport>();
}

} // namespace engine
