#include "bench/Bench.h"

#include "engine/core/ThreadTime.h"

#include <fmt/core.h>

#include <algorithm>
#include <cstdio>
#include <limits>
#include <map>

namespace bench {
namespace {

bool gAllWithinBudget = true;

auto& Benches() {
    static std::map<std::string_view, void (*)()> benches;
    return benches;
}

void Print(std::string_view name, double measured, double limit, bool ok) {
    fmt::print("{:<36} {:>12.{}f} {:>10.9g} {}\n", name, measured, measured < 1000 ? 3 : 0, limit, ok ? "ok" : "over");
    std::fflush(stdout);
    gAllWithinBudget &= ok;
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
    return bestOurs / bestBare;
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
    for (const auto& [name, run] : Benches()) {
        if (name.find(word) == std::string_view::npos) continue;
        run();
        found = true;
    }
    if (!found) fmt::print(stderr, "No benchmark is called \"{}\".\n", word);
    return found && gAllWithinBudget;
}

} // namespace bench
