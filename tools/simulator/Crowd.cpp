#include "simulator/Crowd.h"

#include "engine/core/Log.h"

#include <atomic>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace simulator {
namespace {

/// Memory that the forked processes write to together.
template <class T> class Shared {
public:
    explicit Shared(size_t count) : mBytes(std::max<size_t>(count, 1) * sizeof(T)) {
        void* memory = mmap(nullptr, mBytes, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
        ASSERT(memory != MAP_FAILED);
        values = {static_cast<T*>(memory), count};
        std::ranges::uninitialized_value_construct(values);
    }
    ~Shared() { munmap(values.data(), mBytes); }
    Shared(const Shared&) = delete;

    std::span<T> values;

private:
    size_t mBytes;
};

bool WorkOff(std::span<const Order> orders, std::atomic<size_t>& next, std::span<Play> plays) {
    Round* round = nullptr;
    std::pair<int, int> laidOut;
    for (size_t i = next++; i < orders.size(); i = next++) {
        const Order& order = orders[i];
        if (std::exchange(laidOut, {order.stage, order.moves}) != std::pair(order.stage, order.moves)) {
            if (round) round->Object().Destroy();
            const Result<Round*> started =
                Round::Start(RoundPlan::ForStage(StageModeType::Normal, order.stage).WithMoves(order.moves));
            if (!started) {
                LogError("{}", started.Reason());
                return false;
            }
            round = *started;
        }
        plays[i] = PlayRound(*round, order.bot, order.seed);
        if (plays[i].hasHung)
            LogError("Stage {} hangs with seed {} after {} moves.", order.stage, order.seed, plays[i].moves);
    }
    return true;
}

} // namespace

Result<std::vector<Play>> PlayAll(std::span<const Order> orders) {
    const Shared<std::atomic<size_t>> next(1);
    const Shared<Play> plays(orders.size());
    std::fflush(nullptr);

    std::vector<pid_t> workers(std::max(1U, std::thread::hardware_concurrency()));
    for (pid_t& worker : workers) {
        worker = fork();
        if (worker == 0) _exit(WorkOff(orders, next.values[0], plays.values) ? 0 : 1);
    }
    const auto failures = std::ranges::count_if(workers, [](pid_t worker) {
        int status = 0;
        return worker < 0 || waitpid(worker, &status, 0) < 0 || status != 0;
    });
    if (failures > 0) return Fail("{} of the bots' processes didn't finish.", failures);
    return std::vector(plays.values.begin(), plays.values.end());
}

} // namespace simulator
