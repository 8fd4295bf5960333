#include "app/desktop/BundledServer.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/protocol/SaveBodies.h"
#include "server/store/Store.h"
#include "support/RawSocket.h"
#include "support/ServerLoad.h"
#include "support/Soak.h"

#include <gmock/gmock.h>
#include <sys/wait.h>

#include <csignal>
#include <random>

namespace server {
namespace {

using testing::StartsWith;

/// The real program, over real sockets.
class ServerProcessTest : public testing::Test {
protected:
    void Start() {
        process.reset();
        process = std::move(*app::BundledServer::Start(data.Where()));
    }

    static WirePlayer LoggedIn(std::string udid, uint16_t port) {
        WirePlayer player(std::move(udid));
        player.patience = 30;
        player.Use(RawSocket::ToGame(port));
        EXPECT_EQ(player.LogIn().code, ResponseError::NONE);
        return player;
    }

    std::string Reply(std::string_view request) const {
        RawSocket socket(process->Port());
        socket.Write(request);
        return socket.ReadToEnd();
    }

    TemporaryFolder data;
    std::unique_ptr<app::BundledServer> process;
};

TEST_F(ServerProcessTest, ServesPagesAndPlayersOnOnePortAndEndsCleanlyOnASignal) {
    Start();
    const std::string page = Reply("GET /time HTTP/1.1\r\nHost: here\r\n\r\n");
    ASSERT_THAT(page, StartsWith("HTTP/1.1 200"));
    EXPECT_NEAR(ParseNumber<double>(page.substr(page.rfind('\n'))).value_or(0), static_cast<double>(std::time(nullptr)),
                60);

    WirePlayer ann = LoggedIn("anns-secret-id", process->Port());
    ASSERT_EQ(ann.Ask<RSCacheChangeUploadPacket>(RQCacheChangeUploadPacket{.gold = GoldTabData{777}}).code,
              ResponseError::NONE);

    kill(process->Process(), SIGTERM);
    siginfo_t ending{};
    waitid(P_PID, process->Process(), &ending, WEXITED | WNOWAIT);
    EXPECT_EQ(std::tuple(ending.si_code, ending.si_status), std::tuple(CLD_EXITED, 0));
    EXPECT_EQ(Store::Open(data.Where())->ReadTabs(ann.envelope.userKey).value().gold.gold, 777);
    EXPECT_EQ(ReadFile(data / "players.db")->find(ann.udid), std::string::npos);
}

TEST_F(ServerProcessTest, RudePeersAreDroppedWhileOthersPlayOn) {
    Start();
    WirePlayer ann = LoggedIn("ann", process->Port());
    const RawSocket silent(process->Port());
    EXPECT_EQ(Reply("\x16\x03\x01 no HTTP\r\n\r\n"), "");
    EXPECT_EQ(Reply("GET /" + std::string(100'000, 'a')), "");
    EXPECT_THAT(Reply("GET /video/../../../../etc/passwd HTTP/1.1\r\n\r\n"), StartsWith("HTTP/1.1 404"));

    WirePlayer giant = LoggedIn("giant", process->Port());
    giant.link->Send("2" + std::string(4 << 20, ' '));
    giant.Receive<RSKickPacket>();
    EXPECT_TRUE(giant.isClosed);

    // The deaf one asks for far more than the system's buffers hold, and reads only afterwards.
    WirePlayer deaf = LoggedIn("deaf", process->Port());
    const RQCacheUploadAllPacket large{{.user = {.tutorials = std::string(400'000, 'x')}}};
    ASSERT_EQ(deaf.Ask<RSCacheAllUploadPacket>(large).code, ResponseError::NONE);
    for (int i = 0; i < 200; ++i) {
        deaf.Send(RQCacheDownloadAllPacket());
        ASSERT_EQ(ann.Ask<RSCacheDownloadAllPacket>(RQCacheDownloadAllPacket()).code, ResponseError::NONE);
    }
    deaf.Receive<RSKickPacket>();
    EXPECT_TRUE(deaf.isClosed);
}

TEST_F(ServerProcessTest, UnfinishedFramesAreHeldOnlyUpToALimitForAll) {
    Start();
    WirePlayer ann = LoggedIn("ann", process->Port());
    const std::string unfinished =
        std::string("\x81\xff\0\0\0\0\0\x0f\xff\xff\0\0\0\0", 14) + std::string(1'000'000, ' ');
    std::vector<WirePlayer> hoarders;
    for (int i = 0; i < 150; ++i) {
        hoarders.push_back(LoggedIn(fmt::format("hoarder{}", i), process->Port()));
        dynamic_cast<RawSocket&>(*hoarders.back().link).Write(unfinished);
    }
    EXPECT_EQ(ann.Ask<RSCacheDownloadAllPacket>(RQCacheDownloadAllPacket()).code, ResponseError::NONE);
    const auto isDropped = [](WirePlayer& hoarder) {
        hoarder.patience = 0;
        hoarder.Receive<RSKickPacket>();
        return hoarder.isClosed;
    };
    EXPECT_GT(std::ranges::count_if(hoarders, isDropped), 40);
}

TEST_F(ServerProcessTest, EndsWithAGameThatIsKilled) {
    std::array<int, 2> ends{};
    ASSERT_EQ(pipe(ends.data()), 0);
    uint16_t port = 0;
    const pid_t game = fork();
    ASSERT_GE(game, 0);
    if (game == 0) {
        Start();
        port = process->Port();
        if (write(ends[1], &port, sizeof port) > 0) pause();
        _exit(1);
    }
    close(ends[1]);
    EXPECT_EQ(read(ends[0], &port, sizeof port), ssize_t{sizeof port});
    close(ends[0]);
    WirePlayer ann = LoggedIn("ann", port);

    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    Start();
    ann.Receive<RSKickPacket>();
    EXPECT_TRUE(ann.isClosed);
    EXPECT_EQ(LoggedIn("ann", process->Port()).envelope.syncId, ann.envelope.syncId);
}

TEST_F(ServerProcessTest, SoakNoConfirmedUploadIsMissingAfterAKill) {
    const uint64_t seed = IsSoak() ? std::random_device()() : 1;
    SCOPED_TRACE(fmt::format("seed {}", seed));
    Random random(seed);
    ServerLoad load(IsSoak() ? 10'000 : 100);
    size_t confirmed = 0;
    for (int killsLeft = IsSoak() ? 100 : 4;; --killsLeft) {
        Start();
        const Result<> joined = load.Join(process->Port());
        ASSERT_TRUE(joined) << joined.Reason();
        if (killsLeft == 0) break;
        confirmed += load.Upload(2000, random.Range(0.1F, 0.5F), [&] { kill(process->Process(), SIGKILL); }).size();
    }
    EXPECT_GT(confirmed, 0U);
}

} // namespace
} // namespace server
