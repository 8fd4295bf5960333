#pragma once

#include "server/Server.h"
#include "server/web/Site.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>

#include <chrono>
#include <map>
#include <set>

namespace server {

class GameSocket;

/// Speaks HTTP and WebSocket with all who connect, on one thread, and joins them to the rules.
/// It opens no port itself: `Listener` does.
class Hub {
public:
    using Clock = std::chrono::steady_clock;
    using Socket = boost::asio::ip::tcp::socket;
    using IpAddress = boost::asio::ip::address;

    Hub(Server& server, Site& site, std::function<void(std::string_view)> log)
        : mServer(server), mSite(site), mLog(std::move(log)) {}

    /// Its sockets belong to this loop.
    boost::asio::io_context& Loop() { return mLoop; }
    /// Serves a new connection, whatever comes from it: requests for pages, or one to become a game's socket.
    void Welcome(Socket socket, IpAddress peer);
    /// Waits until something has arrived, then serves for some milliseconds, and answers.
    void RunRound();

private:
    friend class GameSocket;
    friend class Visit;

    void Serve(Clock::duration length);
    void Flush();
    void DropHeaviest();
    /// Whether one more socket may come from there. The oldest on which nobody has logged in gives way to it, and
    /// whoever plays stays.
    bool MakeRoomIn(const std::string& network);

    Server& mServer;
    Site& mSite;
    std::function<void(std::string_view)> mLog;
    int64_t mFrameBytes = 0;
    Clock::duration mLastFlush{};
    std::unordered_map<Server::PeerId, std::weak_ptr<GameSocket>> mSockets;
    /// The oldest first.
    std::unordered_map<std::string, std::set<Server::PeerId>> mPeersByNetwork;
    /// How many fetch pages.
    std::unordered_map<std::string, size_t> mVisitsByNetwork;
    boost::asio::io_context mLoop{1};
    /// Those whose frame has come, by when it is their turn; the first is served even before that.
    std::multimap<Clock::time_point, std::shared_ptr<GameSocket>> mWaiting;
};

} // namespace server
