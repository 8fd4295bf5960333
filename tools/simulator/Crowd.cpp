/*
 * Spreads the rounds of all orders over forked processes and gathers the results by order.
 * `PlayAll` lists one job for each round and maps shared memory before it forks; the workers draw
 * jobs from one shared counter in `WorkOff` and write each play into the slot of its job. The
 * parent reports progress until the workers are gone, then sorts the slots into harvests.
 */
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
    // Mapping zero bytes fails, so an empty list still maps room for one value, while `values`
    // stays empty.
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

struct Job {
    size_t order = 0;
    uint64_t seed = 0;
};

struct Tally {
    std::atomic<size_t> next;
    std::atomic<int> played;
};

void WorkOff(std::span<const Order> orders, std::span<const Job> jobs, Tally& tally,
             std::span<std::optional<Play>> plays) {
    Round* round = nullptr;
    const Order* laidOut = nullptr;
    for (size_t i = tally.next++; i < jobs.size(); i = tally.next++) {
        const Order& order = orders[jobs[i].order];
        // Jobs of one order lie together, so a worker rebuilds only when the order changes: with
        // two orders of three rounds, one that draws jobs 1, 2 and 4 builds twice. A failed build
        // isn't tried again for the same order, and only the worker with the first seed reports
        // it.
        if (std::exchange(laidOut, &order) != &order) {
            if (round) round->Object().Destroy();
            const Result<Round*> started = Round::Start(order.plan);
            round = started ? *started : nullptr;
            if (!started && jobs[i].seed == order.firstSeed) LogError("{}", started.Reason());
        }
        if (!round) continue;
        const Play play = PlayRound(*round, order.chooser, jobs[i].seed);
        if (play.hasHung)
            LogError("Stage {} hangs with seed {} after {} moves.", order.plan.stage->index, jobs[i].seed, play.moves);
        plays[i] = play;
        ++tally.played;
    }
}

} // namespace

std::vector<Harvest> PlayAll(std::span<const Order> orders, const std::function<void(int played)>& onProgress) {
    std::vector<Job> jobs;
    for (size_t order = 0; order < orders.size(); ++order) {
        for (int i = 0; i < orders[order].count; ++i) jobs.push_back({order, orders[order].firstSeed + i});
    }
    const Shared<Tally> tally(1);
    const Shared<std::optional<Play>> plays(jobs.size());

    // Otherwise each child would inherit text that still waits in the buffers, and it could be
    // printed more than once.
    std::fflush(nullptr);
    std::vector<pid_t> workers(std::min<size_t>(jobs.size(), std::max(1U, std::thread::hardware_concurrency())));
    for (pid_t& worker : workers) {
        worker = fork();
        if (worker != 0) continue;
        WorkOff(orders, jobs, tally.values[0], plays.values);
        _exit(0);
    }
    while (!workers.empty()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        // `waitpid` gives 0 while the child still runs. A failed fork is dropped too, and the
        // other workers take its share from the counter.
        std::erase_if(workers, [](pid_t worker) { return worker < 0 || waitpid(worker, nullptr, WNOHANG) != 0; });
        if (onProgress) onProgress(tally.values[0].played);
    }

    std::vector<Harvest> harvests(orders.size());
    for (size_t i = 0; i < jobs.size(); ++i) {
        Harvest& harvest = harvests[jobs[i].order];
        if (const std::optional<Play>& play = plays.values[i]) harvest.plays.push_back(*play);
        else harvest.isWhole = false;
    }
    return harvests;
}

} // namespace simulator
