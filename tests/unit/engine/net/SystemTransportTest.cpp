// Real sockets on the loopback, against a peer that writes its bytes by hand.

#include "engine/net/Network.h"
#include "game/frame/Encodings.h"
#include "support/EngineTest.h"

#include <gmock/gmock.h>
#include <netinet/in.h>
#include <openssl/sha.h>
#include <sys/socket.h>

#include <future>
#include <thread>

namespace engine {
namespace {

using namespace std::chrono_literals;
using namespace std::string_literals;
using testing::HasSubstr;
using Kind = SocketEvent::Kind;

// 104,857,600 bytes: Flood stops there, and the WebSocket frame announced further down has the
// same length.
constexpr size_t kHundredMegabytes = 100 << 20;

/// The far end of one connection.
struct Wire {
    /// False once the game has hung up.
    bool Write(std::string_view bytes) const {
        // MSG_NOSIGNAL turns a write to a closed connection into a failed call; a SIGPIPE would
        // end the whole test program. A partial write counts as failure too.
        return send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) == std::ssize(bytes);
    }
    /// Up to `end`, or with an empty one until the game hangs up.
    std::string Read(std::string_view end = "") const {
        std::string bytes;
        // Takes single bytes so that nothing behind `end` is swallowed and the next Read can go on
        // from there. Every string ends with the empty one, hence the separate check for it. A
        // hang-up or an error ends the loop as well.
        for (char byte = 0; (end.empty() || !bytes.ends_with(end)) && recv(socket, &byte, 1, 0) == 1;) bytes += byte;
        return bytes;
    }
    /// Answers how much of it went out.
    size_t Flood() const {
        const std::string piece(1 << 16, 'x');
        size_t written = 0;
        while (written < kHundredMegabytes && Write(piece)) written += piece.size();
        return written;
    }
    // Answers the upgrade as the WebSocket standard asks: the client's key with the fixed suffix,
    // hashed with SHA-1 and put into Base64. A client that checks the reply refuses any other
    // value.
    void AcceptWebSocket() const {
        // The reads only run forward, so the key must not be the last header: the blank line is
        // looked for after the key's own line end.
        Read("Sec-WebSocket-Key: ");
        const std::string key = Read("\r\n").substr(0, 24) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
        Read("\r\n\r\n");
        std::string digest(SHA_DIGEST_LENGTH, '\0');
        SHA1(reinterpret_cast<const uint8_t*>(key.data()), key.size(), reinterpret_cast<uint8_t*>(digest.data()));
        Write("HTTP/1.1 101 Yes\r\nUpgrade: websocket\r\nConnection: Upgrade\r\nSec-WebSocket-Accept: " +
              game::ToBase64(digest) + "\r\n\r\n");
    }

    int socket;
};

/// "opcode:payload" for each of a client's short frames.
std::string Unmasked(std::string_view bytes) {
    std::string frames;
    // A short client frame has two bytes of header, four of mask and then the payload, so seven
    // bytes carry "2" and come out as "1:2". Lengths from 126 on use another layout and are not
    // read here; a payload cut short throws from at().
    while (bytes.size() >= 6) {
        const size_t length = bytes[1] & 0x7F;
        frames += std::to_string(bytes[0] & 0x0F) + ":";
        for (size_t i = 0; i < length; ++i) frames += static_cast<char>(bytes.at(6 + i) ^ bytes[2 + i % 4]);
        bytes.remove_prefix(6 + length);
    }
    return frames;
}

class RealSockets : public EngineTest {
protected:
    RealSockets() {
        Network::Get().Install(MakeSystemTransport());
        // The port stays 0, so the system picks a free one, which getsockname reads back for
        // mHost.
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        const timeval patience{.tv_sec = 20};
        // The limit holds for accept too, so a peer that nobody connects to gives up after 20 s
        // instead of hanging.
        setsockopt(mListener, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        EXPECT_EQ(bind(mListener, reinterpret_cast<sockaddr*>(&address), size), 0);
        getsockname(mListener, reinterpret_cast<sockaddr*>(&address), &size);
        mHost = fmt::format("127.0.0.1:{}", ntohs(address.sin_port));
    }
    ~RealSockets() override { close(mListener); }

    /// Serves the next connection on a thread, and gives what `serve` answers. Until the first call, all are refused.
    auto Serve(auto serve) {
        // Listening starts here and not on the thread, so a connection made right after Serve is
        // queued even before accept runs.
        listen(mListener, 1);
        // The future's destructor waits for the thread, so a peer that goes out of scope has
        // closed its connection.
        return std::async(std::launch::async, [this, serve] {
            const Wire wire{accept(mListener, nullptr, nullptr)};
            auto outcome = serve(wire);
            close(wire.socket);
            return outcome;
        });
    }
    auto ServeText(std::string answer) {
        return Serve([answer](const Wire& wire) {
            const std::string request = wire.Read("\r\n\r\n");
            wire.Write(answer);
            // Ends the answer but not the reading, so a request body that follows the headers is
            // still heard, up to the game's hang-up.
            shutdown(wire.socket, SHUT_WR);
            return request + wire.Read();
        });
    }

    static bool Soon(const std::function<bool()>& condition) {
        // Polls in real time, up to 20,000 times with 1 ms between, and doesn't tick, so engine
        // time stands meanwhile.
        for (int i = 0; i < 20'000; ++i) {
            if (condition()) return true;
            std::this_thread::sleep_for(1ms);
        }
        return false;
    }
    HttpResponse Fetch(HttpRequest request) const {
        request.url = mHost + "/page";
        WebRequest running = Network::Get().Fetch(request);
        EXPECT_TRUE(Soon([&] { return running.IsDone(); }));
        return running.Response();
    }
    std::unique_ptr<SocketLink> Connect() const { return Network::Get().Connect("ws://" + mHost + "/a?b"); }
    static SocketEvent NextOf(SocketLink& link) {
        std::optional<SocketEvent> event;
        Soon([&] {
            event = link.Next();
            return event.has_value();
        });
        return event.value();
    }

    std::string mHost;
    TemporaryFolder mFolder;

private:
    int mListener = socket(AF_INET, SOCK_STREAM, 0);
};

// Promises three bytes: "abc" keeps the promise, "ab" breaks it.
const std::string kHead = "HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: 3\r\n\r\n";

TEST_F(RealSockets, GetHeadAndPostArrive) {
    // The s suffix keeps the zero byte inside the body. GET and HEAD are given the same body, and
    // their endings show that it isn't sent.
    const std::tuple<HttpMethod, std::string, std::string, std::string> cases[] = {
        {HttpMethod::Get, "GET /page ", "\r\n\r\n", "abc"},
        {HttpMethod::Head, "HEAD /page ", "\r\n\r\n", ""},
        {HttpMethod::Post, "POST /page ", "\r\n\r\nx\0y"s, "abc"}};
    for (const auto& [method, beginning, ending, body] : cases) {
        auto heard = ServeText(kHead + body);
        const HttpResponse response = Fetch({.method = method, .body = "x\0y"s});
        EXPECT_FALSE(response.IsError()) << beginning;
        EXPECT_EQ(response.body, body);
        EXPECT_THAT(heard.get(), AllOf(testing::StartsWith(beginning), testing::EndsWith(ending)));
    }
}

TEST_F(RealSockets, ARedirectionIsFollowedInTheSameLanguageButNeverWithOtherHeaders) {
    const auto redirect = [](const Wire& wire) {
        wire.Read("\r\n\r\n");
        wire.Write("HTTP/1.1 302 Go\r\nLocation: /next\r\nContent-Length: 0\r\n\r\n");
        // The redirection has an empty body and leaves the connection open, so the second request
        // is expected on the same socket.
        const std::string next = wire.Read("\r\n\r\n");
        wire.Write(kHead + "abc");
        return next;
    };
    auto heard = Serve(redirect);
    EXPECT_EQ(Fetch({.language = "pt"}).body, "abc");
    EXPECT_THAT(heard.get(), AllOf(testing::StartsWith("GET /next "), HasSubstr("\r\nAccept-Language: pt\r\n")));

    heard = Serve(redirect);
    // With headers of its own the request stops at the 302, so the peer reads nothing more.
    EXPECT_EQ(Fetch({.headers = {"Key: secret"}, .language = "pt"}).status, 302);
    EXPECT_EQ(heard.get(), "");
}

TEST_F(RealSockets, ADownloadLeavesAWholeFileOrNone) {
    const Path file = mFolder / "new/file";
    EXPECT_EQ(Fetch({.file = file}).error, HttpError::Network);
    const std::pair<std::string, HttpError> failures[] = {
        {kHead + "ab", HttpError::Network},
        {"garbage", HttpError::Network},
        {"HTTP/1.1 404 No\r\n\r\nabc", HttpError::Status},
        {"HTTP/1.1 302 Go\r\nLocation: file:///etc/passwd\r\n\r\n", HttpError::Network}};
    // Covers a short body, an answer that is no HTTP, an error page and a redirection to a local
    // file; none may leave the target behind.
    for (const auto& [answer, error] : failures) {
        const auto peer = ServeText(answer);
        EXPECT_EQ(Fetch({.file = file}).error, error) << answer;
        EXPECT_FALSE(std::filesystem::exists(file));
    }

    const auto peer = ServeText(kHead + "abc");
    EXPECT_EQ(Fetch({.file = file}).sha256, "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(*ReadFile(file), "abc");
}

TEST_F(RealSockets, AStalledDownloadEndsByTheTimeOutOrByTheStallLimit) {
    const auto stall = [](const Wire& wire) {
        wire.Read("\r\n\r\n");
        wire.Write(kHead + "a");
        return wire.Read();
    };
    auto peer = Serve(stall);
    // This limit runs on engine time: 2.9 s of ticks are too few and 3.1 s are enough.
    WebRequest running = Network::Get().Fetch({.url = mHost, .timeout = 3, .file = mFolder / "file"});
    ASSERT_TRUE(Soon([&] { return running.ReceivedBytes() == 1; }));
    TickFor(2.9f);
    EXPECT_FALSE(running.IsDone());
    TickFor(0.2f);
    ASSERT_TRUE(running.IsDone());
    EXPECT_EQ(running.Response().error, HttpError::TimedOut);
    EXPECT_EQ(peer.wait_for(10s), std::future_status::ready);
    EXPECT_TRUE(Soon([&] { return !std::filesystem::exists(mFolder / "file"); }));

    peer = Serve(stall);
    // No Tick runs inside Fetch, so the stall limit has to run in real time.
    EXPECT_EQ(Fetch({.stallTimeout = 1}).error, HttpError::TimedOut);
}

TEST_F(RealSockets, AHundredMegabytesAreNotTaken) {
    auto written = Serve([](const Wire& wire) {
        // Without a length the game can't refuse in advance and has to count what comes.
        wire.Write("HTTP/1.1 200 OK\r\n\r\n");
        return wire.Flood();
    });
    EXPECT_EQ(Fetch({}).error, HttpError::TooLarge);
    EXPECT_LT(written.get(), kHundredMegabytes);

    written = Serve([](const Wire& wire) {
        wire.AcceptWebSocket();
        // A text frame whose 127 announces an eight-byte length: 0x06400000 is 104,857,600 bytes.
        // The s suffix keeps the zero bytes.
        wire.Write("\x81\x7F\0\0\0\0\x06\x40\0\0"s);
        return wire.Flood();
    });
    const auto link = Connect();
    EXPECT_EQ(NextOf(*link).kind, Kind::Opened);
    EXPECT_EQ(NextOf(*link).kind, Kind::Closed);
}

TEST_F(RealSockets, FramesGoBothWaysAndTheLastOnesLeaveBeforeTheClose) {
    auto heard = Serve([](const Wire& wire) {
        wire.AcceptWebSocket();
        // The binary frame comes first and is passed over: the next event is the text.
        wire.Write("\x82\x01z\x81\x02hi");
        return Unmasked(wire.Read());
    });
    auto link = Connect();
    EXPECT_EQ(NextOf(*link).kind, Kind::Opened);
    EXPECT_EQ(NextOf(*link).text, "hi");
    link->Send("2");
    link->Send("41");
    link.reset();
    // Two text frames, "2" and "41", then a close frame with 0x03E8, the normal code 1000, all
    // without a break between them.
    EXPECT_EQ(heard.get(), "1:21:418:\x03\xE8");
}

TEST_F(RealSockets, ALinkThatIsRefusedOrGetsGarbageClosesAndASilentOneCanBeDropped) {
    EXPECT_EQ(NextOf(*Connect()).kind, Kind::Closed);

    auto heard = ServeText("garbage\r\n\r\n");
    EXPECT_EQ(NextOf(*Connect()).kind, Kind::Closed);
    EXPECT_THAT(heard.get(), HasSubstr("GET /a?b HTTP/1.1\r\nHost: " + mHost));

    std::atomic<bool> isAccepted = false;
    heard = Serve([&](const Wire& wire) {
        isAccepted = true;
        return wire.Read();
    });
    auto link = Connect();
    ASSERT_TRUE(Soon([&] { return isAccepted.load(); }));
    // Accepted but unanswered: no event is there yet, and dropping the link must still hang up.
    EXPECT_FALSE(link->Next());
    link.reset();
    EXPECT_EQ(heard.wait_for(10s), std::future_status::ready);
}

TEST_F(EngineTest, ReachesNothingWithoutATransport) {
    EXPECT_FALSE(Network::Get().IsReachable("http://127.0.0.1/"));
    WebRequest request = Network::Get().Fetch({.url = "http://127.0.0.1/"});
    ASSERT_TRUE(request.IsDone());
    EXPECT_EQ(request.Response().error, HttpError::Network);
    EXPECT_EQ(Network::Get().Connect("ws://127.0.0.1/")->Next()->kind, Kind::Closed);
}

} // namespace
} // namespace engine
