/*
 * Collects benchmarks by name before main runs, then runs the chosen ones in child processes and
 * prints how each measurement compares with its limit. A child gathers its results in
 * `gAllWithinBudget`, and its exit code carries them to the parent, whose own copy stays as it
 * was.
 */
#include "bench/Bench.h"

#include "engine/core/Assert.h"
#include "engine/core/ThreadTime.h"

#include <fmt/core.h>

#include <algorithm>
#include <cstdio>
#include <limits>
#include <map>

#include <sys/wait.h>
#include <unistd.h>

namespace bench {
namespace {

bool gAllWithinBudget = true;

// A static inside a function exists from its first use, so registrations from other files can come
// in whatever order their statics are set up.
auto& Benches() {
    static std::map<std::string_view, void (*)()> benches;
    return benches;
}

void Print(std::string_view name, double measured, double limit, bool ok) {
    fmt::print("{:<36} {:>12.{}f} {:>10.9g} {}\n", name, measured, measured < 1000 ? 3 : 0, limit, ok ? "ok" : "over");
    std::fflush(stdout);
    gAllWithinBudget &= ok;
}

/// Answers whether all its budgets hold. Why one breaks off stands above that line.
bool RunApart(std::string_view name, void (*run)()) {
    std::fflush(stdout); // Or the child would print what waits there once more.
    const pid_t child = fork();
    if (child == 0) {
        run();
        std::exit(gAllWithinBudget ? 0 : 1);
    }
    int status = 1;
    waitpid(child, &status, 0);
    // Here a signal has ended the child, for example a failed abort. Otherwise the status is 0
    // only for exit code 0.
    if (!WIFEXITED(status)) fmt::print("{:<36} {:>12} {:>10} over\n", name, "broke off", "-");
    return status == 0;
}

} // namespace

double Time(const std::function<void()>& work) {
    const double start = engine::ThreadMilliseconds();
    work();
    return (engine::ThreadMilliseconds() - start) / 1000;
}

double BestRatio(int rounds, const std::function<double()>& ours, const std::function<double()>& bare) {
    double bestOurs = std::numeric_limits<double>::max();
    double bestBare = bestOurs;
    for (int round = 0; round < rounds; ++round) {
        bestOurs = std::min(bestOurs, ours());
        bestBare = std::min(bestBare, bare());
    }
    // The two best may come from different rounds: ours 3 and 2 against 1 and 4 gives 2 / 1 = 2.
    return bestOurs / bestBare;
}

void KeepLeast(std::vector<double>& best, const std::vector<double>& frames) {
    ASSERT(frames.size() == best.size());
    // Frame by frame: {3, 5} and {4, 2} leave {3, 2}.
    std::ranges::transform(best, frames, best.begin(), std::ranges::min);
}

void AtMost(std::string_view name, double measured, double limit) {
    Print(name, measured, limit, measured <= limit);
}

void AtLeast(std::string_view name, double measured, double limit) {
    Print(name, measured, limit, measured >= limit);
}

Registration::Registration(std::string_view name, void (*run)()) {
    Benches().emplace(name, run);
}

bool RunAll(std::string_view word) {
    bool found = false;
    bool allHold = true;
    for (const auto& [name, run] : Benches()) {
        // An empty word is found in every name, so it runs them all.
        if (name.find(word) == std::string_view::npos) continue;
        allHold &= RunApart(name, run);
        found = true;
    }
    if (!found) fmt::print(stderr, "No benchmark is called \"{}\".\n", word);
    return found && allHold;
}

} // namespace bench
