#include "fuzz/Reader.h"
#include "game/packages/Folders.h"
#include "game/protocol/Frames.h"
#include "server/Hub.h"
#include "server/LocalServer.h"
#include "server/web/DeviceCookie.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/post.hpp>
#include <sys/socket.h>

namespace fuzz {
namespace {

using server::Hub;

constexpr std::string_view kEndOfHead = "\r\n\r\n";

/// Both ends of a connection to the server, which works only while we ask it to.
class Visitor {
public:
    explicit Visitor(Hub& hub) : mHub(hub) {
        std::array<int, 2> ends{};
        ASSERT(socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends.data()) == 0);
        mEnd = ends[0];
        Hub::Socket other(hub.Loop());
        other.assign(boost::asio::ip::tcp::v4(), ends[1]);
        hub.Welcome(std::move(other), boost::asio::ip::address_v4::loopback());
    }

    ~Visitor() {
        shutdown(mEnd, SHUT_RDWR);
        Listen(); // Until the server has closed its end.
        close(mEnd);
    }

    Visitor(const Visitor&) = delete;
    Visitor& operator=(const Visitor&) = delete;

    void Say(std::string_view bytes) const { send(mEnd, bytes.data(), bytes.size(), MSG_DONTWAIT | MSG_NOSIGNAL); }
    void FallSilent() const { shutdown(mEnd, SHUT_WR); }

    /// What has come when the server has nothing more to say.
    std::string Listen() const {
        constexpr int kQuietRounds = 3;
        std::string heard;
        for (int quiet = 0; quiet < kQuietRounds; ++quiet) {
            boost::asio::post(mHub.Loop(), [] {}); // A round waits until there is something to do.
            mHub.RunRound();
            std::array<char, 16384> piece;
            const ssize_t count = recv(mEnd, piece.data(), piece.size(), MSG_DONTWAIT);
            if (count <= 0) continue;
            heard.append(piece.data(), static_cast<size_t>(count));
            quiet = 0;
        }
        return heard;
    }

private:
    Hub& mHub;
    int mEnd = -1;
};

Hub& TheHub() {
    static const std::shared_ptr<server::LocalServer> sStored =
        *server::LocalServer::Make({.content = game::ContentFolders()});
    static const auto sLog = [](std::string_view) {};
    static server::LiveCatalogue sCatalogue = *server::LiveCatalogue::Load(game::ContentFolders(), {});
    sCatalogue.Present().settings.frameBytes = 10 * server::Server::kLongestFrame;
    static server::Server sRules(sStored->Stored(), sCatalogue,
                                 {[] { return int64_t{1'800'000'000}; }, [] { return "secret"; }, sLog});
    static Hub sHub(sRules, sStored->Web(), sLog);
    static const auto sRunsOn = boost::asio::make_work_guard(sHub.Loop());
    return sHub;
}

/// A stranger of whom the server knows nothing, up to their login.
void Visit(std::string_view bytes) {
    const Visitor visitor(TheHub());
    // Frames count only once the server has agreed to hear them.
    const size_t found = bytes.find(kEndOfHead);
    const size_t end = found == bytes.npos ? bytes.size() : found + kEndOfHead.size();
    visitor.Say(bytes.substr(0, end));
    const std::string answer = visitor.Listen();
    ASSERT(answer.empty() || answer.starts_with("HTTP/1.1 "));
    visitor.Say(bytes.substr(end));
    visitor.FallSilent();
    visitor.Listen();
}

/// As a browser sends it, though with a mask that changes nothing.
std::string Masked(std::string_view frame) {
    return "\x81" + std::string(1, static_cast<char>(0x80 | frame.size())) + std::string(4, '\0') + std::string(frame);
}

std::vector<std::string> Visits() {
    const std::string upgrade = fmt::format("GET {} HTTP/1.1\r\nHost: here:8080\r\nOrigin: http://here:8080\r\n"
                                            "X-Forwarded-For: 203.0.113.1, [2001:db8::7]:50123\r\n"
                                            "Upgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Version: 13\r\n"
                                            "Sec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\n\r\n",
                                            game::kSocketPath);
    return {"GET /develop HTTP/1.1\r\nHost: here\r\nX-Forwarded-Proto: https\r\n\r\n"
            "HEAD /news HTTP/1.1\r\nAccept-Language: pt-BR,pt;q=0.9\r\nConnection: close\r\n\r\n",
            "GET /packages/aos/version.txt?a=1 HTTP/1.1\r\nHost: here\r\nAccept-Encoding: gzip, br\r\n\r\n",
            fmt::format("POST {} HTTP/1.1\r\nHost: here\r\nOrigin: https://here\r\nSec-Fetch-Site: same-origin\r\n"
                        "Cookie: a=b; loft-device=0123456789abcdef0123456789abcdef\r\n\r\n",
                        server::kDevicePath),
            upgrade + Masked(game::kPingFrame) + Masked(game::EventFrame("RQBPushAgree", "\x80")),
            upgrade + Masked(game::kDisconnectFrame)};
}

} // namespace

std::vector<Reader> VisitorReaders() {
    return {{"visits", Visits, Visit}};
}

} // namespace fuzz
