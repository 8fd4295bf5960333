#pragma once

// A budget is a limit that `./test bench` measures against. Machines differ, so most are ratios of two
// things that are timed in turn in one run.

#include <functional>
#include <string_view>
#include <vector>

namespace bench {

/// Seconds of this thread's processor time that `work` takes.
double Time(const std::function<void()>& work);

/// Runs both in turn, and divides our best round by the other's. Each answers the seconds that its round took.
double BestRatio(int rounds, const std::function<double()>& ours, const std::function<double()>& bare);

/// Each run is the same game in a fresh engine, so a frame's least time is what it costs without other programs' noise.
void KeepLeast(std::vector<double>& best, const std::vector<double>& frames);

// Each prints one line: NAME MEASURED LIMIT, then "ok" or "over".
void AtMost(std::string_view name, double measured, double limit);
void AtLeast(std::string_view name, double measured, double limit);

struct Registration {
    Registration(std::string_view name, void (*run)());
};

/// Runs those whose name holds the word, each in a process of its own: none hides or slows the others. False if one is
/// over its budget or breaks off.
bool RunAll(std::string_view word);

} // namespace bench

/// `BENCH(routines) { ... }` is run by `./test bench` and by `./test bench routines`.
#define BENCH(name)                                                                                                    \
    static void Bench_##name();                                                                                        \
    static const ::bench::Registration kBench_##name(#name, Bench_##name);                                             \
    static void Bench_##name()
