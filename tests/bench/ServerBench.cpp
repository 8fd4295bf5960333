/*
 * Runs the server as a process of its own and loads it with thousands of players from this one.
 * BusyServer starts it on an empty folder and joins the players; each benchmark then uploads saves
 * and judges the durations of the answers. Memory and processor time are read from the system by
 * process id. Further cases add a slow disk, one very large save, and peers that take more than
 * their share.
 */
#include "app/desktop/BundledServer.h"
#include "bench/Bench.h"
#include "engine/core/Log.h"
#include "game/packages/Folders.h"
#include "support/GreedyPeers.h"
#include "support/RawSocket.h"
#include "support/ServerLoad.h"

#include <fstream>

namespace game {
namespace {

constexpr int kPlayers = 10'000;

// The first two numbers in statm are all pages and the resident ones. With pages of 4,096 bytes,
// 2,560 resident pages are 10,240 KB.
double ResidentKilobytes(pid_t process) {
    std::ifstream pages(fmt::format("/proc/{}/statm", process));
    double all = 0;
    double resident = 0;
    pages >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1024;
}

// Time used by all threads of that process since it started, so callers need the difference of two
// readings.
double ProcessorSeconds(pid_t process) {
    clockid_t clock = 0;
    timespec time{};
    clock_getcpuclockid(process, &clock);
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

/// The real server, and players who have joined it.
struct BusyServer {
    explicit BusyServer(int players) : load(players) {
        // Joining needs the port, so it happens here, when all members exist. The reason is logged
        // first, because the assertion doesn't tell it.
        const Result<> joined = load.Join(server->Port());
        if (!joined) LogError("{}", joined.Reason());
        ASSERT(joined);
    }

    // The order matters: the server starts in this folder, and on the way out the load goes first,
    // then the server, then the folder.
    TemporaryFolder data;
    std::unique_ptr<app::BundledServer> server = std::move(*app::BundledServer::Start(data.Where()));
    ServerLoad load;
};

/// Each player has one upload under way at a time, and they offer far more than any server stores.
double MostStoredInASecond(ServerLoad& load) {
    // Divides by the time that really passed, as the upload may return later than asked: 14,000
    // stored in 5 seconds are 2,800.
    const auto start = std::chrono::steady_clock::now();
    const auto stored = static_cast<double>(load.Upload(kPlayers, 5).size());
    return stored / std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Takes seconds, by value since it sorts them. The share must be below 1: 0.99 of 10,000 durations
// picks index 9,900. Without any answer the result is endless and so misses every upper limit.
double MillisecondsOf(double share, std::vector<double> durations) {
    if (durations.empty()) return INFINITY;
    std::ranges::sort(durations);
    return durations[static_cast<size_t>(share * static_cast<double>(durations.size()))] * 1000;
}

/// The server has one thread, so it uses one core.
BENCH(server) {
    BusyServer busy(kPlayers);
    const pid_t process = busy.server->Process();
    // Read before any upload, while the players are only connected. The server's own memory is
    // shared out among them too.
    bench::AtMost("server/kilobytes-per-idle-player", ResidentKilobytes(process) / kPlayers, 30);

    constexpr double kSeconds = 5;
    const double processorBefore = ProcessorSeconds(process);
    const std::vector<double> durations = busy.load.Upload(2000, kSeconds);
    // Three seconds of processor time in five reach the limit.
    bench::AtMost("server/share-of-its-core", (ProcessorSeconds(process) - processorBefore) / kSeconds, 0.6);
    bench::AtMost("server/slowest-percent-milliseconds", MillisecondsOf(0.99, durations), 50);
    bench::AtLeast("server/most-stored-in-a-second", MostStoredInASecond(busy.load), 2800);
}

BENCH(server_on_a_slow_disk) {
    // Must be set before the server starts: the loader reads it when a program begins, and a child
    // inherits it.
    setenv("LD_PRELOAD", (ProgramFolder() / "libslow-flush.so").c_str(), 1);
    BusyServer busy(kPlayers);
    bench::AtLeast("server/most-stored-on-a-slow-disk", MostStoredInASecond(busy.load), 1700);
}

/// The others offer more than the server can store. The game waits ten seconds for an answer.
BENCH(server_with_a_huge_save) {
    BusyServer busy(3000);
    WirePlayer player("huge");
    // Longer than the game would wait, so that a late answer is still measured.
    player.patience = 30;
    player.Use(RawSocket::ToGame(busy.server->Port()));
    ASSERT(player.LogIn().code == ResponseError::NONE);
    // Declared after the server, so it is joined before the server goes. The second's sleep lets
    // the load build up before the huge save is sent.
    const std::jthread others([&] { busy.load.Upload(2 * kPlayers, 12); });
    std::this_thread::sleep_for(std::chrono::seconds(1));
    const auto start = std::chrono::steady_clock::now();
    const bool isStored = player.Ask<RSCacheAllUploadPacket>(LargestSave()).code == ResponseError::NONE;
    const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    bench::AtMost("server/seconds-for-a-huge-save", isStored ? seconds : INFINITY, 8);
}

/// Some want the server for themselves, and the others shouldn't notice.
BENCH(server_with_greedy_peers) {
    using enum GreedyPeers::Sockets;
    BusyServer busy(1000);
    for (const auto& [name, count, sockets] :
         {std::tuple("server/beside-one-greedy-ms", 1, Kept), std::tuple("server/beside-fifty-greedy-ms", 50, Kept),
          std::tuple("server/beside-fifty-reconnecting-ms", 50, NewForEachChange)}) {
        // Lives for one round of the loop, so each case meets only its own greedy peers. The
        // median is judged, not the slowest answers.
        const GreedyPeers greedy(count, busy.server->Port(), sockets);
        bench::AtMost(name, MillisecondsOf(0.5, busy.load.Upload(1000, 5)), 40);
    }
}

} // namespace
} // namespace game
