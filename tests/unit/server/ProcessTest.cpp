/*
 * Runs the server as a process of its own and talks to it over TCP, to check what shows only from
 * outside: limits per network, dropped connections, signals, damaged or shared data files, and
 * what is still there after a kill. Most tests start a child through the fixture and connect
 * players or raw sockets to its port; where the printed lines matter, they run loft-server by its
 * command line instead. The data folder outlives each child, so a test can stop one, look at or
 * spoil players.db, and start the next on the same data. Lower limits have to be published into
 * that folder before the start.
 */
#include "app/desktop/BundledServer.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/packages/Folders.h"
#include "game/packages/PackageList.h"
#include "game/protocol/FriendBodies.h"
#include "game/protocol/SaveBodies.h"
#include "game/protocol/UserBodies.h"
#include "server/store/Store.h"
#include "server/web/Packages.h"
#include "support/ChildProgram.h"
#include "support/GreedyPeers.h"
#include "support/Patches.h"
#include "support/RawSocket.h"
#include "support/ServerLoad.h"
#include "support/Soak.h"

#include <gmock/gmock.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>
#include <numeric>
#include <random>
#include <thread>

namespace server {
namespace {

using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;
using namespace std::chrono_literals;

/// The real program, over real sockets.
class ServerProcessTest : public testing::Test {
protected:
    // The former server has to be gone before the next one opens the same folder. A plain
    // assignment would start the new one first and end the old one afterwards, and two of them
    // can't share a players.db.
    void Start() {
        process.reset();
        process = std::move(*app::BundledServer::Start(data.Where()));
    }

    /// With another limit than the one that ships, which would take long to reach.
    void StartWith(std::string_view setting, int64_t shipped, size_t limit) {
        // The setting is found as text, so the shipped value must be just what the file says: with
        // visitorSeconds, 30 and 1, the line "visitorSeconds": 30, becomes "visitorSeconds": 1,
        // including its comma.
        const Path file = "server/settings.json";
        const auto line = [setting](auto value) { return fmt::format("\"{}\": {},", setting, value); };
        Publish(Packages(ContentFolders(), data.Where()), {{file, Edited(file, line(shipped), line(limit))}});
        Start();
    }

    /// Whether the server lets somebody pass shows only if this machine lets us look in time.
    static bool InOneOfTenTries(const std::function<bool(int)>& shows) {
        // Stops at the first try that succeeds, and hands each its number from 0 to 9, from which
        // a test can make fresh names. Expectations inside a try count every time; only the
        // returned value may be false in nine of them.
        return std::ranges::any_of(std::views::iota(0, 10), shows);
    }

    // A failed login marks the test as failed but still returns the player, since an ASSERT can't
    // be used in a function that returns a value.
    static WirePlayer LoggedIn(std::string udid, uint16_t port) {
        WirePlayer player(std::move(udid));
        player.patience = 30;
        player.Use(RawSocket::ToGame(port));
        EXPECT_EQ(player.LogIn().code, ResponseError::NONE);
        return player;
    }

    // The request must end after a complete header line, without the blank line that closes the
    // head; both the last header and that blank line are added here. Asking for the connection to
    // be closed is what lets the reading come to an end.
    std::string Reply(std::string_view request) const {
        RawSocket socket(process->Port());
        socket.Write(fmt::format("{}Connection: close\r\n\r\n", request));
        return socket.ReadToEnd();
    }

    /// As a running game does, until the present child has given way to another.
    void TendUntilItIsNew() {
        // A process number of 0 counts as not yet replaced, so the loop goes on through the gap
        // between two children. Running out of time leaves this method only; the calling test goes
        // on, marked as failed.
        const pid_t former = process->Process();
        const auto latest = std::chrono::steady_clock::now() + 30s;
        while (process->Process() == former || process->Process() == 0) {
            ASSERT_LT(std::chrono::steady_clock::now(), latest);
            process->Tend(2s);
            std::this_thread::sleep_for(5ms);
        }
    }

    Path File(std::string_view ending = "") const { return data / fmt::format("players.db{}", ending); }

    // Declared before the process, and therefore destroyed after it: the folder is still there
    // while the server shuts down.
    TemporaryFolder data;
    std::unique_ptr<app::BundledServer> process;
};

TEST_F(ServerProcessTest, ServesPagesAndPlayersOnOnePortAndEndsCleanlyOnASignal) {
    Start();
    // Two requests go out in one write, the second completed by what Reply adds. The number after
    // the last line break belongs to the last answer; if it can't be read, 0 is far more than 60
    // seconds off.
    const std::string page = Reply("GET /time HTTP/1.1\r\n\r\nGET /time HTTP/1.1\r\nHost: here\r\n");
    ASSERT_THAT(page, StartsWith("HTTP/1.1 200"));
    EXPECT_NEAR(ParseNumber<double>(page.substr(page.rfind('\n'))).value_or(0), static_cast<double>(std::time(nullptr)),
                60);

    WirePlayer ann = LoggedIn("anns-secret-id", process->Port());
    ASSERT_EQ(ann.Ask<RSCacheChangeUploadPacket>(RQCacheChangeUploadPacket{.gold = GoldTabData{777}}).code,
              ResponseError::NONE);

    kill(process->Process(), SIGTERM);
    siginfo_t ending{};
    // WNOWAIT leaves the ended child to be collected by its owner, and keeps its number from being
    // given to another process meanwhile. CLD_EXITED with 0 tells an orderly end from a death by
    // the signal itself.
    waitid(P_PID, process->Process(), &ending, WEXITED | WNOWAIT);
    EXPECT_EQ(std::tuple(ending.si_code, ending.si_status), std::tuple(CLD_EXITED, 0));
    // Read straight from the file, once the server has ended, so that the upload is shown to be on
    // disk and not just in the server's memory.
    EXPECT_EQ(Store::Open(data.Where())->ReadTabs(ann.envelope.userKey).value().gold.gold, 777);
    EXPECT_EQ(ReadFile(data / "players.db")->find(ann.udid), std::string::npos);
}

TEST_F(ServerProcessTest, RudePeersAreDroppedWhileOthersPlayOn) {
    Start();
    WirePlayer ann = LoggedIn("ann", process->Port());
    const RawSocket silent(process->Port());
    // These bytes begin like a TLS handshake, as from a client that expects encryption on this
    // port. The connection ends without a single byte in reply.
    EXPECT_EQ(Reply("\x16\x03\x01 no HTTP\r\n"), "");
    EXPECT_EQ(Reply("GET /" + std::string(100'000, 'a')), "");
    EXPECT_THAT(Reply("GET /video/../../../../etc/passwd HTTP/1.1\r\n"), StartsWith("HTTP/1.1 404"));
    RawSocket withheld(process->Port());
    withheld.Write("POST /time HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n");
    withheld.ReadToEnd();
    EXPECT_TRUE(withheld.Next()) << "It is closed, and doesn't wait for a body.";

    WirePlayer giant = LoggedIn("giant", process->Port());
    giant.link->Send("2" + std::string(4 << 20, ' '));
    giant.Receive<RSKickPacket>();
    EXPECT_TRUE(giant.isClosed);

    // The deaf one asks for far more than the system's buffers hold, and reads only afterwards.
    WirePlayer deaf = LoggedIn("deaf", process->Port());
    const RQCacheUploadAllPacket large{{.user = {.tutorials = std::string(400'000, 'x')}}};
    ASSERT_EQ(deaf.Ask<RSCacheAllUploadPacket>(large).code, ResponseError::NONE);
    // Ann asks after each request of the deaf one. A server that waited for the deaf peer to take
    // its answers would keep her waiting too, and the test would stop in that round.
    for (int i = 0; i < 200; ++i) {
        deaf.Send(RQCacheDownloadAllPacket());
        ASSERT_EQ(ann.Ask<RSCacheDownloadAllPacket>(RQCacheDownloadAllPacket()).code, ResponseError::NONE);
    }
    deaf.Receive<RSKickPacket>();
    EXPECT_TRUE(deaf.isClosed);
}

TEST_F(ServerProcessTest, WhoBeginsToReadLateStillGetsAllOfEachFile) {
    Start();
    std::map<std::pair<std::string_view, std::string_view>, RawSocket> files;
    for (const std::string_view name : kFirstPackages) {
        // The extra line break arrives after the request and may lie unread when the server
        // closes. Closing a TCP socket with unread input resets the connection, which can discard
        // what is still on its way to the reader, so both cases are tried.
        for (const std::string_view more : {"", "\r\n"}) {
            const RawSocket& socket = files.try_emplace({name, more}, process->Port()).first->second;
            socket.Write(fmt::format("GET {}{} HTTP/1.1\r\nConnection: close\r\n\r\n{}", kBuiltInPackages, name, more));
        }
    }
    // Gives the server time to write as much as the system's buffers take, so that the rest has to
    // wait for the reader.
    std::this_thread::sleep_for(500ms);
    for (auto& [asked, socket] : files) {
        const auto& [name, more] = asked;
        const std::string answer = socket.ReadToEnd();
        const std::string file = *ReadFile(ContentFolders().front() / "assetbundles" / name);
        // Compared as a bool, so that a failure doesn't print whole packages. The message ends in
        // 0 or 2, the length of what followed the request.
        EXPECT_TRUE(answer.substr(answer.find("\r\n\r\n") + 4) == file) << name << more.size();
    }
}

TEST_F(ServerProcessTest, WhoNeverReadsHoldsNoPortOnceTheServerHasClosed) {
    Start();
    const RawSocket deaf(process->Port());
    deaf.Write(fmt::format("GET {}fonts HTTP/1.1\r\n\r\n", kBuiltInPackages));
    std::this_thread::sleep_for(500ms); // Until nothing more fits in between.
    kill(process->Process(), SIGKILL);
    siginfo_t ending{};
    // The kernel closes the sockets of a process as it ends, so the state is looked at only after
    // the end.
    waitid(P_PID, process->Process(), &ending, WEXITED | WNOWAIT);
    tcp_info connection{};
    socklen_t size = sizeof connection;
    getsockopt(deaf.Descriptor(), IPPROTO_TCP, TCP_INFO, &connection, &size);
    // Had the server's side closed in the ordinary way, this side would be in TCP_CLOSE_WAIT, and
    // the other would wait for a peer that doesn't read. TCP_CLOSE shows that the connection was
    // reset, with nothing left to hold the port.
    EXPECT_EQ(connection.tcpi_state, TCP_CLOSE);
}

TEST_F(ServerProcessTest, AProxyMayTakeAFileInLumpsWithPausesThatNoVisitorIsGranted) {
    StartWith("visitorSeconds", 30, 1);
    const std::string file = *ReadFile(ContentFolders().front() / "assetbundles/music");
    const RawSocket proxy(process->Port());
    const int fewBytes = 32 << 10; // That may wait for it.
    // With a larger buffer the system could take in much of the file by itself, and the pauses
    // would hardly hold up the server's writing.
    setsockopt(proxy.Descriptor(), SOL_SOCKET, SO_RCVBUF, &fewBytes, sizeof fewBytes);
    proxy.Write(fmt::format("GET {}music HTTP/1.1\r\n\r\n", kBuiltInPackages));
    std::string answer;
    // Each pause of 1.5 seconds is longer than the one second that a visitor gets here.
    // MSG_WAITALL gathers the full lump unless the connection ends or fails; a failure, -1,
    // appends nothing.
    const auto take = [&](size_t bytes) {
        std::this_thread::sleep_for(1500ms);
        std::string lump(bytes, 0);
        const ssize_t count = recv(proxy.Descriptor(), lump.data(), bytes, MSG_WAITALL);
        answer.append(lump, 0, static_cast<size_t>(std::max<ssize_t>(count, 0)));
    };
    constexpr size_t kLast = 70'000; // The server has written them by then, but the system still holds some back.
    // The lumps add up to the head and the file. For a file of 1,000,000 bytes with a head of 200
    // they are 500,000, then 430,000, then 70,200. The head's length can be taken from the answer
    // at the third call because the first lump has already brought it.
    take(file.size() / 2);
    take(file.size() - file.size() / 2 - kLast);
    take(kLast + answer.find("\r\n\r\n") + 4);
    EXPECT_TRUE(answer.ends_with(file)) << answer.size();
}

TEST_F(ServerProcessTest, LongCookiesOfOtherProgramsKeepNobodyFromTheGame) {
    Start();
    const std::string device(32, 'a');
    // The device comes after 20,000 bytes of another cookie. An answer that ends with the same 32
    // letters shows that the server read that far.
    EXPECT_THAT(Reply(fmt::format("POST /device HTTP/1.1\r\nHost: here\r\nOrigin: http://here\r\nContent-Length: 0\r\n"
                                  "Cookie: other={}; loft-device={}\r\n",
                                  std::string(20'000, 'x'), device)),
                AllOf(StartsWith("HTTP/1.1 200"), EndsWith(device)));
}

TEST_F(ServerProcessTest, OnlySoManyPagesAreOnTheirWayToOneNetwork) {
    constexpr size_t kMost = 20;
    StartWith("networkPages", 10'000, kMost);
    const auto requestOf = [](int host) {
        return fmt::format("GET /time HTTP/1.1\r\nX-Forwarded-For: 198.51.100.{}\r\n", host);
    };
    // Returns as soon as some of the answer has come, and leaves the connection open. Reply
    // wouldn't do, as it ends the connection and the page would no longer count.
    const auto ask = [&](RawSocket& connection, int host) {
        connection.Write(requestOf(host) + "\r\n");
        while (connection.ReadToEnd(1).empty()) continue;
    };
    std::vector<std::unique_ptr<RawSocket>> ofProxy;
    // Twenty answered pages on open connections use up what host 7 may have, so its next is
    // refused with 503. Host 8, and a request that names no address, are counted apart from it.
    for (size_t i = 0; i < kMost; ++i) ask(*ofProxy.emplace_back(std::make_unique<RawSocket>(process->Port())), 7);
    EXPECT_THAT(Reply(requestOf(7)), StartsWith("HTTP/1.1 503"));
    EXPECT_THAT(Reply(requestOf(8)), StartsWith("HTTP/1.1 200"));
    EXPECT_THAT(Reply("GET /time HTTP/1.1\r\n"), StartsWith("HTTP/1.1 200"));
    // Another request on the same connection shows that the page before it was taken. The
    // connection now counts for host 8, which leaves host 7 with 19 and room for one more.
    ask(*ofProxy.front(), 8);
    EXPECT_THAT(Reply(requestOf(7)), StartsWith("HTTP/1.1 200")) << "The proxy has taken one, and serves another.";
}

TEST_F(ServerProcessTest, OnlyItsOwnPageMayOpenASocket) {
    Start();
    // The last of these has the server's host but another port, which makes it a different origin.
    for (const char* origin : {"http://evil.example", "null", "http://127.0.0.1:1"}) {
        const auto socket =
            RawSocket::ToGame(process->Port(), fmt::format("Origin: {}\r\nConnection: close\r\n", origin));
        EXPECT_THAT(socket->ReadToEnd(), StartsWith("HTTP/1.1 404")) << origin;
    }
    WirePlayer ann("ann");
    ann.patience = 30;
    ann.Use(RawSocket::ToGame(process->Port(), "Origin: https://127.0.0.1\r\n"));
    EXPECT_EQ(ann.LogIn().code, ResponseError::NONE);
}

TEST_F(ServerProcessTest, BehindAProxyLimitsCountByTheAddressThatItNames) {
    constexpr size_t kMost = 20;
    StartWith("newAccountsADay", 1000, kMost);
    // What stands before the proxy's own word was made up by the visitor.
    constexpr std::pair<std::string_view, std::string_view> kAround[] = {
        {"", ""}, {"203.0.113.1, ", ""}, {"203.0.113.1\r\nX-Forwarded-For: ", ""}, {"", ":50123"}};
    const auto join = [&](size_t player, std::string_view address) {
        const auto [before, after] = kAround[player % std::size(kAround)];
        WirePlayer guest(fmt::format("{} {}", player, address));
        guest.patience = 30;
        guest.Use(
            RawSocket::ToGame(process->Port(), fmt::format("X-Forwarded-For: {}{}{}\r\n", before, address, after)));
        return guest.LogIn().code == ResponseError::NONE;
    };
    // Counts up to the first refusal; the bound of 100 ends the loop if no limit takes effect.
    size_t players = 0;
    while (players < 100 && join(players, "198.51.100.7")) ++players;
    EXPECT_EQ(players, kMost);
    EXPECT_TRUE(join(0, "198.51.100.8"));

    // A home has many networks of the newer kind.
    players = 0;
    while (players < 100 && join(players, fmt::format("[2001:db8:0:{:x}::7]", 0xff - players))) ++players;
    // The fourth group runs from ff down to ec for the twenty that get in, and eb is refused. They
    // differ only within the last eight bits of that group, so they share their first 56 bits. The
    // group 100 below differs in those and is counted anew.
    EXPECT_EQ(players, kMost);
    EXPECT_TRUE(join(0, "[2001:db8:0:100::7]"));
}

TEST_F(ServerProcessTest, AStrangersCrowdGivesWayToThePlayersOfItsNetworkAndNeverTheyToIt) {
    constexpr size_t kMost = 50;
    StartWith("networkSockets", 2000, kMost);
    const auto connect = [&](int host) {
        return RawSocket::ToGame(process->Port(), fmt::format("X-Forwarded-For: 198.51.100.{}\r\n", host));
    };
    // Sends every login before it waits for the first answer, so that they reach the server close
    // together. The result is how many were let in.
    const auto logIn = [&](std::span<WirePlayer> players, const auto& link) {
        for (WirePlayer& player : players) {
            player.patience = 30;
            player.Use(link());
            player.SendLogin();
        }
        return std::ranges::count(players, ResponseError::NONE,
                                  [](auto& player) { return player.ReceiveLogin().code; });
    };
    const auto fromHere = [&] { return RawSocket::ToGame(process->Port()); }; // From where any number may be new.
    const auto fromThere = [&] { return connect(7); };
    // Text that is still queued, such as a greeting, is read away first. Whatever other event
    // comes then counts as closed; no event at all means that the connection still stands.
    const auto isOpen = [](const std::unique_ptr<RawSocket>& socket) {
        std::optional<SocketEvent> event;
        do event = socket->Next();
        while (event && event->kind == SocketEvent::Kind::Text);
        return !event;
    };
    std::vector<WirePlayer> players;
    // One more than the network may hold, and all of them known to the server beforehand, so that
    // later they come as existing players and not as new accounts.
    for (size_t i = 0; i <= kMost; ++i) players.emplace_back(fmt::format("player{}", i));
    ASSERT_EQ(logIn(players, fromHere), kMost + 1);

    const std::unique_ptr<RawSocket> elsewhere = connect(8);
    std::vector<std::unique_ptr<RawSocket>> crowd;
    for (size_t i = 0; i < kMost + 100; ++i) crowd.push_back(connect(7));
    for (const std::unique_ptr<RawSocket>& stranger : crowd) {
        while (!stranger->Next()) std::this_thread::sleep_for(1ms); // Until it is greeted.
    }
    const std::span first(players.data(), 1);
    EXPECT_EQ(logIn(first, fromThere), 1);
    // The player has taken one of the 50 places, which leaves 49 to strangers.
    EXPECT_EQ(std::ranges::count_if(crowd, isOpen), kMost - 1);

    const std::span rest(players.data() + 1, kMost - 1);
    const std::span last(players.data() + kMost, 1);
    // Now 50 players hold the 50 places and no stranger is left. The one at another address keeps
    // its connection, as its network is counted separately.
    EXPECT_EQ(logIn(rest, fromThere), kMost - 1);
    EXPECT_EQ(std::ranges::count_if(crowd, isOpen), 0);
    EXPECT_TRUE(isOpen(elsewhere));
    // With players alone in the network, nobody gives way: the 51st is refused and the first can
    // still ask. Once one of them leaves, the same player gets in.
    EXPECT_EQ(logIn(last, fromThere), 0);
    EXPECT_EQ(first[0].Ask<RSFriendAllPacketBody>(RQFriendAllPacketBody()).code, ResponseError::NONE);
    rest[0].link.reset();
    EXPECT_EQ(logIn(last, fromThere), 1);
}

TEST_F(ServerProcessTest, WhoUploadsTheMostWaitsWhileANewcomerIsLetIn) {
    Start();
    constexpr int kSenders = 40;
    std::vector<int64_t> mails(10'000);
    // Consecutive ids from the present time in billionths: some 1,700,000,000 seconds give 1.7e18,
    // which int64_t holds with room to spare.
    std::iota(mails.begin(), mails.end(), std::time(nullptr) * 1'000'000'000);
    // Unpacking the answers would take so long that the others come meanwhile.
    const auto hasAnswer = [](WirePlayer& sender) { return sender.link->Next().has_value(); };
    EXPECT_TRUE(InOneOfTenTries([&](int round) {
        std::vector<WirePlayer> senders;
        for (int i = 0; i < kSenders; ++i)
            senders.push_back(LoggedIn(fmt::format("sender{}.{}", round, i), process->Port()));
        WirePlayer ann(fmt::format("ann{}", round));
        ann.patience = 30;
        ann.Use(RawSocket::ToGame(process->Port()));
        // Ann's connection is already open, but her login goes out after the 40 large uploads. The
        // try succeeds if fewer than 20 senders have something to read by the time she is in.
        for (WirePlayer& sender : senders) sender.Send(RQCacheChangeUploadPacket{.openedMails = mails});
        EXPECT_EQ(ann.LogIn().code, ResponseError::NONE);
        return std::ranges::count_if(senders, hasAnswer) < kSenders / 2;
    }));
}

TEST_F(ServerProcessTest, WhoChangesATrifleOfAHugeSaveWaitsWhileOthersPlayOnEvenAfterConnectingAnew) {
    Start();
    constexpr size_t kSenders = 80; // More than a slow disk lets the server take into one round.
    WirePlayer ann = LoggedIn("ann", process->Port());
    std::vector<WirePlayer> senders;
    for (size_t i = 0; i < kSenders; ++i) {
        senders.push_back(LoggedIn(fmt::format("sender{}", i), process->Port()));
        ASSERT_EQ(senders.back().Ask<RSCacheAllUploadPacket>(LargestSave()).code, ResponseError::NONE);
    }
    const RQCacheChangeUploadPacket trifle{.gold = GoldTabData{777}};
    const auto hasAnswer = [](WirePlayer& sender) {
        return sender.Receive<RSCacheChangeUploadPacket>().code == ResponseError::NONE;
    };
    // First with senders whose last upload has just been answered, then with senders who have
    // logged in again since, so that a new connection doesn't make the server forget how much work
    // they cause.
    for (const bool connectsAnew : {false, true}) {
        EXPECT_TRUE(InOneOfTenTries([&](int) {
            for (WirePlayer& sender : senders) {
                if (connectsAnew) sender = LoggedIn(sender.udid, process->Port());
                else sender.Ask<RSCacheChangeUploadPacket>(trifle); // It may be long ago that they uploaded.
            }
            for (WirePlayer& sender : senders) sender.Send(trifle);
            EXPECT_EQ(ann.Ask<RSCacheChangeUploadPacket>(trifle).code, ResponseError::NONE);
            // With no patience, Receive tells whether an answer is there already. The partition
            // asks each sender once, which matters because asking uses the answer up, and returns
            // those still without one. They must get theirs within the longer patience: they wait,
            // but aren't refused.
            for (WirePlayer& sender : senders) sender.patience = 0;
            const auto waiting = std::ranges::partition(senders, hasAnswer);
            for (WirePlayer& sender : senders) sender.patience = 30;
            EXPECT_TRUE(std::ranges::all_of(waiting, hasAnswer));
            return waiting.size() > kSenders / 2;
        })) << connectsAnew;
    }
}

TEST_F(ServerProcessTest, UnfinishedFramesAreHeldOnlyUpToALimitForAll) {
    Start();
    WirePlayer ann = LoggedIn("ann", process->Port());
    // The length 14 has to be given, as the string has null bytes in it. Read as a WebSocket
    // frame, the head announces 0x0fffff, or 1,048,575 bytes, and 1,000,000 follow, so the server
    // is left waiting for 48,575 more.
    const std::string unfinished =
        std::string("\x81\xff\0\0\0\0\0\x0f\xff\xff\0\0\0\0", 14) + std::string(1'000'000, ' ');
    std::vector<WirePlayer> hoarders;
    for (int i = 0; i < 150; ++i) {
        hoarders.push_back(LoggedIn(fmt::format("hoarder{}", i), process->Port()));
        // Written past the framing of the link, which would send a complete message.
        dynamic_cast<RawSocket&>(*hoarders.back().link).Write(unfinished);
    }
    EXPECT_EQ(ann.Ask<RSCacheDownloadAllPacket>(RQCacheDownloadAllPacket()).code, ResponseError::NONE);
    const auto isDropped = [](WirePlayer& hoarder) {
        hoarder.patience = 0;
        hoarder.Receive<RSKickPacket>();
        return hoarder.isClosed;
    };
    // 150 hoarders bring about 150 MB. With more than 40 of them dropped, fewer than 110 MB of
    // unfinished frames can still be held.
    EXPECT_GT(std::ranges::count_if(hoarders, isDropped), 40);
}

TEST_F(ServerProcessTest, WithoutFreeFileHandlesItsPlayersPlayOnAndTheOwnerLearnsWhyNobodyElseGetsIn) {
    const ChildProgram shared({"loft-server", "--port", "0", "--data", data.Where()});
    const std::string ready = shared.ReadLine().value();
    // Port 0 lets the system choose a free one, so the number has to be read from the end of the
    // line that the server prints once it is ready.
    const uint16_t port = ParseNumber<uint16_t>(ready.substr(ready.rfind(':') + 1)).value();
    WirePlayer ann = LoggedIn("ann", port);
    ASSERT_EQ(ann.Ask<RSUserTimeZonePacketBody>(RQUserTimeZonePacketBody{"Asia/Kolkata"}).body.timeGap, 19800);
    const auto endOfDay = [&ann] { return ann.Ask<RSFriendAllPacketBody>(RQFriendAllPacketBody()).body.hsRefresh; };
    const int64_t midnight = endOfDay();

    // The present limit is read first so that the hard one stays as it is. Lowering the soft one
    // closes nothing that is open, but nothing new can be opened from number 40 on.
    rlimit limit{};
    prlimit(shared.Process(), RLIMIT_NOFILE, nullptr, &limit);
    limit.rlim_cur = 40;
    prlimit(shared.Process(), RLIMIT_NOFILE, &limit, nullptr);
    {
        std::vector<std::unique_ptr<RawSocket>> crowd;
        for (int i = 0; i < 100; ++i) crowd.push_back(RawSocket::ToGame(port));
        std::this_thread::sleep_for(500ms); // Until as many as fit are in.
        EXPECT_EQ(endOfDay(), midnight);
        // Tokyo hasn't been asked for before, so its nine hours, 32400 seconds, must be found
        // while no further file can be opened. Kolkata's five and a half above make 19800.
        EXPECT_EQ(ann.Ask<RSUserTimeZonePacketBody>(RQUserTimeZonePacketBody{"Asia/Tokyo"}).body.timeGap, 32400);
    }
    // The crowd's sockets were closed at the end of the block, which gives the server handles for
    // newcomers again.
    LoggedIn("bob", port);
    int told = 0;
    // Reads until both Ann's and Bob's logins have gone by, so everything printed in between is
    // covered. The owner is to be told once for the whole crowd, not for each connection.
    for (int players = 0; players < 2;) {
        const std::string line = shared.ReadLine().value();
        players += line.ends_with("has logged in.");
        told += line.find("Too many open files") != line.npos;
    }
    EXPECT_EQ(told, 1);
}

TEST_F(ServerProcessTest, ComesBackOnTheSamePortWhenItIsKilledOrFrozen) {
    Start();
    const uint16_t port = process->Port();
    const int64_t annsKey = LoggedIn("ann", port).envelope.userKey;
    // A killed child can be noticed by its end. A stopped one still exists and merely gives no
    // answer, so the game has to find that out and replace it.
    for (const int signal : {SIGKILL, SIGSTOP}) {
        kill(process->Process(), signal);
        TendUntilItIsNew();
        EXPECT_EQ(process->Port(), port);
        EXPECT_EQ(LoggedIn("ann", port).envelope.userKey, annsKey);
    }
}

/// The bundled server warns on our own standard error, where whoever runs the tests would take it for a fault.
struct ExpectWarningOfDamage {
    // Captures from here to the end of the test's scope, so it must be declared before the server
    // starts. The check is an EXPECT because an ASSERT can't stand in a destructor.
    ExpectWarningOfDamage() { testing::internal::CaptureStderr(); }
    ~ExpectWarningOfDamage() { EXPECT_THAT(testing::internal::GetCapturedStderr(), HasSubstr("is damaged")); }
};

TEST_F(ServerProcessTest, ADamagedFileIsSetAsideAndMadeAnew) {
    const ExpectWarningOfDamage warning;
    for (const std::string_view damage : {"first", "second", "third"}) {
        process.reset();
        // The word is followed by 4096 blanks. The server was ended just before, so that it
        // neither holds the file nor writes to it.
        ASSERT_TRUE(WriteFile(File(), fmt::format("{}{:4096}", damage, "")));
        Start();
        LoggedIn("ann", process->Port());
    }
    // The newest damaged file gets number 1, and the one before it has moved on to 2.
    EXPECT_THAT(*ReadFile(File(".damaged1")), StartsWith("third"));
    EXPECT_THAT(*ReadFile(File(".damaged2")), StartsWith("second"));
}

TEST_F(ServerProcessTest, DamageThatIsFoundLaterHasItStartAnew) {
    const ExpectWarningOfDamage warning;
    Start();
    LoggedIn("ann", process->Port());
    process.reset();
    {
        constexpr int64_t kPageBytes = 4096;
        const int64_t page = Database::Open(File(), "", Damaged::Refused)
                                 ->Number("SELECT rootpage FROM sqlite_schema WHERE name = 'saves'")
                                 .value();
        std::string bytes = *ReadFile(File());
        // SQLite counts pages from 1, so page 5 begins at byte 16,384. Only the root of the saves
        // is spoiled; the first page with the schema stays whole, so the file still opens and the
        // damage is met when a save is read.
        bytes.replace(static_cast<size_t>((page - 1) * kPageBytes), kPageBytes, kPageBytes, '\x7f');
        ASSERT_TRUE(WriteFile(File(), bytes));
    }

    Start();
    WirePlayer ann("ann");
    ann.patience = 30;
    ann.Use(RawSocket::ToGame(process->Port()));
    EXPECT_EQ(ann.LogIn().code, ResponseError::NO_ANSWER);
    TendUntilItIsNew();
    LoggedIn("ann", process->Port());
    EXPECT_TRUE(std::filesystem::exists(File(".damaged1")));
}

TEST_F(ServerProcessTest, ASharedOneLeavesADamagedFileToItsOwner) {
    const std::string damaged(4096, 'x');
    ASSERT_TRUE(WriteFile(File(), damaged));
    const ChildProgram shared({"loft-server", "--port", "0", "--data", data.Where()});
    // No ready line comes, and the file stays byte for byte as it was, whereas the bundled server
    // sets such a file aside and goes on with a new one.
    EXPECT_EQ(shared.ReadLine(), std::nullopt);
    EXPECT_THAT(shared.Log(), HasSubstr("file is not a database"));
    EXPECT_EQ(*ReadFile(File()), damaged);
}

TEST_F(ServerProcessTest, ABackupUnderLoadHoldsWhatWasConfirmedBeforeItBegan) {
    Start();
    ServerLoad load(200);
    ASSERT_TRUE(load.Join(process->Port()));
    WirePlayer ann = LoggedIn("ann", process->Port());
    const TemporaryFolder backup;
    std::vector<double> uploads;
    // Up to the join there may be no ASSERT: it would return from the test, and destroying a
    // thread that is still joinable ends the whole program.
    std::thread others([&] { uploads = load.Upload(2000, 2); });
    std::this_thread::sleep_for(500ms);
    // Confirmed before the copy begins, and so it must be in it. Uploads of the others may fall on
    // either side.
    EXPECT_EQ(ann.Ask<RSCacheChangeUploadPacket>(RQCacheChangeUploadPacket{.gold = GoldTabData{777}}).code,
              ResponseError::NONE);
    sqlite3* reader = nullptr;
    EXPECT_EQ(sqlite3_open(File().c_str(), &reader), SQLITE_OK);
    // VACUUM INTO writes one consistent state into a new file, even while the server goes on
    // writing to the original.
    EXPECT_EQ(sqlite3_exec(reader, fmt::format("VACUUM INTO '{}/players.db'", backup.Where().string()).c_str(), nullptr,
                           nullptr, nullptr),
              SQLITE_OK);
    EXPECT_EQ(sqlite3_close(reader), SQLITE_OK);
    others.join();
    EXPECT_GT(uploads.size(), 100U);

    const auto restored = std::move(*app::BundledServer::Start(backup.Where()));
    ann = LoggedIn("ann", restored->Port());
    EXPECT_EQ(ann.Ask<RSCacheDownloadAllPacket>(RQCacheDownloadAllPacket()).body.gold.gold, 777);
    // A broken copy would have been set aside and replaced by an empty one.
    EXPECT_FALSE(std::filesystem::exists(backup / "players.db.damaged1"));
}

TEST_F(ServerProcessTest, ASecondOneIsKeptOutAlsoAfterAnotherProgramHasReadTheFile) {
    Start();
    LoggedIn("ann", process->Port());
    {
        // Lets another program open the file and be done with it before the second server tries,
        // to show that its visit doesn't loosen the first one's hold.
        const ChildProgram letters({"loft-server", "--letters", "--data", data.Where()});
        EXPECT_EQ(letters.ReadLine(), "There are no letters.");
    }
    const ChildProgram second({"loft-server", "--port", "0", "--data", data.Where()});
    EXPECT_EQ(second.ReadLine(), std::nullopt);
    EXPECT_THAT(second.Log(), HasSubstr("in use by another server"));
    LoggedIn("ben", process->Port());
}

TEST_F(ServerProcessTest, OnlyItsOwnUserMayReadWhatPlayersHaveWritten) {
    using enum std::filesystem::perms;
    Start();
    LoggedIn("ann", process->Port());
    kill(process->Process(), SIGKILL); // So that its log stays.
    process.reset();
    // Gives the folder a set-aside file as well, since that holds the same saves. All the files
    // are then opened to others, and the next start has to take those rights away again.
    std::filesystem::copy(File(), File(".damaged1"));
    for (const auto& file : std::filesystem::directory_iterator(data.Where()))
        permissions(file, group_read | others_read, std::filesystem::perm_options::add);
    Start();
    LoggedIn("ann", process->Port());
    int files = 0;
    for (const auto& file : std::filesystem::directory_iterator(data.Where())) {
        EXPECT_EQ(file.status().permissions() & (group_all | others_all), none) << file.path();
        ++files;
    }
    // Keeps the loop from passing on a folder with hardly anything in it.
    EXPECT_GE(files, 4);
}

TEST_F(ServerProcessTest, EndsWithAGameThatIsKilledEvenIfItIsFrozen) {
    std::array<int, 2> ends{};
    ASSERT_EQ(pipe(ends.data()), 0);
    struct {
        uint16_t port = 0;
        pid_t process = 0;
    } server;
    const pid_t game = fork();
    ASSERT_GE(game, 0);
    // The forked child plays the game: it starts the server, reports port and process number
    // through the pipe, and sleeps until it is killed. It leaves by _exit so that it doesn't run
    // on into the remaining tests.
    if (game == 0) {
        Start();
        server = {process->Port(), process->Process()};
        if (write(ends[1], &server, sizeof server) > 0) pause();
        _exit(1);
    }
    // With this end still open here, the read below could never see the end of the pipe if the
    // game died without writing.
    close(ends[1]);
    ASSERT_EQ(read(ends[0], &server, sizeof server), ssize_t{sizeof server});
    close(ends[0]);
    WirePlayer ann = LoggedIn("ann", server.port);

    // Frozen before the game dies, so the server can't notice that death and end by itself. The
    // new one must still be able to take over the same data.
    kill(server.process, SIGSTOP);
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    Start();
    ann.Receive<RSKickPacket>();
    EXPECT_TRUE(ann.isClosed);
    EXPECT_EQ(LoggedIn("ann", process->Port()).envelope.syncId, ann.envelope.syncId);
}

TEST_F(ServerProcessTest, SoakNoConfirmedUploadIsMissingAfterAKill) {
    // An ordinary run always uses seed 1 and so the same random times; a soak draws a new seed,
    // which the trace prints on a failure so that the run can be repeated.
    const uint64_t seed = IsSoak() ? std::random_device()() : 1;
    SCOPED_TRACE(fmt::format("seed {}", seed));
    Random random(seed);
    ServerLoad load(IsSoak() ? 10'000 : 100);
    size_t confirmed = 0;
    for (int killsLeft = IsSoak() ? 100 : 4;; --killsLeft) {
        Start();
        const Result<> joined = load.Join(process->Port());
        ASSERT_TRUE(joined) << joined.Reason();
        // Leaves only after joining: with 4 kills there are five starts, and the last Join looks
        // at what was confirmed before the last kill.
        if (killsLeft == 0) break;
        confirmed += load.Upload(2000, random.Range(0.1F, 0.5F), [&] { kill(process->Process(), SIGKILL); }).size();
    }
    // Without any confirmed upload, there would have been nothing that could go missing.
    EXPECT_GT(confirmed, 0U);
}

} // namespace
} // namespace server
