/*
 * Takes in TCP connections for a hub and runs the hub's event loop on the calling thread until
 * something stops it. Listen opens or adopts the listening socket, starts the Door, arms the
 * signals and, in a bundled server, the watch on standard input, then logs where it is and runs
 * round after round. Accepting, pausing and beating each start themselves again from their own
 * handler. The handlers refer to locals of Listen, so the loop must turn only while Listen is
 * still running.
 */
#include "server/Listener.h"

#include "server/BundledSocket.h"
#include "server/HomeAddresses.h"
#include "server/Hub.h"

#include <boost/asio/posix/stream_descriptor.hpp>
#include <boost/asio/signal_set.hpp>
#include <boost/asio/steady_timer.hpp>
#include <fmt/ranges.h>
#include <sys/resource.h>

namespace server {
namespace {

namespace asio = boost::asio;
using namespace std::chrono_literals;
using Error = boost::system::error_code;
using Tcp = asio::ip::tcp;
using Log = std::function<void(std::string_view)>;

// Each step runs only while the error is clear, so the message names the first one that failed. An
// address must be numeric, since a host name isn't looked up here.
Result<> Open(Tcp::acceptor& acceptor, const ListenerOptions& options) {
    Error error;
    if (options.isBundled) {
        acceptor.assign(Tcp::v4(), kBundledSocket, error);
        return error ? Fail("The game has handed over no socket: {}.", error.message()) : Result<>();
    }
    const Tcp::endpoint place(asio::ip::make_address(options.address, error), options.port);
    if (!error) acceptor.open(place.protocol(), error);
    // This has to come before the bind. It lets a restarted server take its port again while old
    // connections are still winding down.
    if (!error) acceptor.set_option(Tcp::acceptor::reuse_address(true), error);
    if (!error) acceptor.bind(place, error);
    if (!error) acceptor.listen(Tcp::acceptor::max_listen_connections, error);
    return error ? Fail("Can't listen on {}, port {}: {}.", options.address, options.port, error.message())
                 : Result<>();
}

/// Lets in whoever connects, for as long as there are file handles.
class Door {
public:
    Door(Tcp::acceptor& acceptor, Hub& hub, const Log& log) : mAcceptor(acceptor), mHub(hub), mLog(log) {}

    void AcceptNext() {
        // No call has failed yet here; the system's own text for too many open files serves as the
        // reason.
        if (!HasHandlesToSpare()) return Wait(std::generic_category().message(EMFILE));
        mAcceptor.async_accept([this](Error error, Tcp::socket socket) {
            if (error) return Wait(error.message());
            // Small frames go out at once instead of being gathered. If the other side has already
            // gone, the peer's address comes out as the unspecified one.
            socket.set_option(Tcp::no_delay(true), error);
            const asio::ip::address peer = socket.remote_endpoint(error).address();
            mHub.Welcome(std::move(socket), peer);
            AcceptNext();
        });
    }

private:
    /// Some must be left for the files that requests read. The system gives out the lowest that is free.
    bool HasHandlesToSpare() {
        constexpr rlim_t kForFiles = 8;
        rlimit limit{};
        getrlimit(RLIMIT_NOFILE, &limit);
        // The number of a fresh duplicate shows how full the table is. With a limit of 256, a 247
        // still lets somebody in (255 < 256), and a 248 doesn't.
        const int next = dup(mAcceptor.native_handle());
        if (next >= 0) close(next);
        return next >= 0 && static_cast<rlim_t>(next) + kForFiles < limit.rlim_cur;
    }

    /// Those outside keep waiting with the system. Trying again at once would only spin.
    void Wait(std::string_view reason) {
        const auto now = std::chrono::steady_clock::now();
        if (now >= mNextWord) {
            mLog(fmt::format("Nobody else can connect for now: {}.", reason));
            mNextWord = now + 1h;
        }
        // The handler goes back through AcceptNext, so the handles are counted again every 100 ms.
        mPause.expires_after(100ms);
        mPause.async_wait([this](Error) { AcceptNext(); });
    }

    Tcp::acceptor& mAcceptor;
    Hub& mHub;
    const Log& mLog;
    // It is built from mHub, so it must stay declared below it.
    asio::steady_timer mPause{mHub.Loop()};
    // It begins at the clock's zero, so the first trouble is logged at once and later ones at most
    // once an hour.
    std::chrono::steady_clock::time_point mNextWord;
};

// A socket bound to one address is reached at that one alone. Only an unspecified address makes it
// look up those of the machine.
void Invite(const Tcp::endpoint& place, const Log& log) {
    if (!place.address().is_unspecified()) {
        std::ostringstream address;
        address << place;
        return log(fmt::format("The game in a browser: http://{}/", address.str()));
    }
    std::vector<std::string> addresses = HomeAddresses();
    if (addresses.empty()) return log("This machine is in no network, so no phone can reach it.");
    for (std::string& address : addresses) address = fmt::format("http://{}:{}/", address, place.port());
    log(fmt::format("On a phone in the same network, open {}", addresses.front()));
    if (addresses.size() > 1)
        log(fmt::format("Should that not answer: {}", fmt::join(std::span(addresses).subspan(1), ", ")));
}

// The send neither blocks when the other side doesn't read nor raises a signal when it has closed.
// Since the loop itself sends the beat, a handler that hangs silences it.
void Beat(asio::steady_timer& timer) {
    send(STDIN_FILENO, "", 1, MSG_DONTWAIT | MSG_NOSIGNAL);
    timer.expires_after(1s);
    timer.async_wait([&](Error) { Beat(timer); });
}

} // namespace

Result<> Listen(const ListenerOptions& options, Server& server, Site& site, Log log) {
    Hub hub(server, site, log);
    asio::io_context& loop = hub.Loop();
    Tcp::acceptor acceptor(loop);
    if (Result<> opened = Open(acceptor, options); !opened) return opened;
    Door door(acceptor, hub, log);
    door.AcceptNext();

    asio::signal_set signals(loop, SIGINT, SIGTERM, SIGHUP);
    signals.async_wait([&](Error, int) { loop.stop(); });
    asio::posix::stream_descriptor lifeline(loop);
    asio::steady_timer beat(loop);
    if (options.isBundled) {
        Error endsAtOnce;
        lifeline.assign(STDIN_FILENO, endsAtOnce);
        // End of file counts as readable too, so the loop stops when the other side closes. It
        // also stops on an error, as with a standard input that can't be watched.
        lifeline.async_wait(asio::posix::stream_descriptor::wait_read, [&](Error) { loop.stop(); });
        Beat(beat);
    }

    Error unknown;
    // Asked of the socket itself: with port 0 the options don't know which port the system chose.
    const Tcp::endpoint place = acceptor.local_endpoint(unknown);
    std::ostringstream address;
    address << place;
    log(fmt::format("The server is ready: ./play --server {}", address.str()));
    if (options.invitesPhones) {
        if (site.Get({.host = options.address}, "/").body) Invite(place, log);
        else log("Browsers find no game here yet: ./serve --phones builds it.");
    }
    if (!place.address().is_loopback())
        log("Whoever reaches this machine can play, and listen in: let only people you trust into the network.");

    // What arrives during one flush shares the next, so the busier the server, the more requests share one.
    while (!loop.stopped()) {
        hub.RunRound();
        // Looked at after each round, so damage that a round finds ends the server before the
        // next.
        if (options.isBundled && server.IsStoreDamaged()) break;
    }
    return {};
}

} // namespace server
