#include "app/desktop/BundledServer.h"
#include "bench/Bench.h"
#include "engine/core/Log.h"
#include "support/ServerLoad.h"

#include <fstream>

namespace game {
namespace {

constexpr int kPlayers = 10'000;
/// A little more than is asked for, since the clock runs on until the last answer is in.
constexpr double kUploadsPerSecond = 2200;
constexpr double kSeconds = 10;

double ResidentKilobytes(pid_t process) {
    std::ifstream pages(fmt::format("/proc/{}/statm", process));
    double all = 0;
    double resident = 0;
    pages >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1024;
}

double ProcessorSeconds(pid_t process) {
    clockid_t clock = 0;
    timespec time{};
    clock_getcpuclockid(process, &clock);
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

/// The server has one thread, so it uses one core.
BENCH(server) {
    const TemporaryFolder data;
    const std::unique_ptr<app::BundledServer> server = std::move(*app::BundledServer::Start(data.Where()));
    ServerLoad load(kPlayers);
    if (const Result<> joined = load.Join(server->Port()); !joined) {
        LogError("{}", joined.Reason());
        return bench::AtLeast("server/players", 0, kPlayers);
    }
    bench::AtMost("server/kilobytes-per-idle-player", ResidentKilobytes(server->Process()) / kPlayers, 30);

    const double processorBefore = ProcessorSeconds(server->Process());
    const auto start = std::chrono::steady_clock::now();
    std::vector<double> durations = load.Upload(kUploadsPerSecond, kSeconds);
    const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    const auto stored = static_cast<double>(durations.size());
    bench::AtLeast("server/stored-uploads-per-second", stored / seconds, 2000);
    bench::AtMost("server/share-of-its-core", (ProcessorSeconds(server->Process()) - processorBefore) / seconds, 1);
    if (durations.empty()) return;
    std::ranges::sort(durations);
    bench::AtMost("server/slowest-percent-milliseconds", durations[durations.size() * 99 / 100] * 1000, 50);
}

} // namespace
} // namespace game
