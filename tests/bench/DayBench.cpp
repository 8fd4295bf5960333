// What a player opens in a day, late in the game, over the town.

#include "bench/Bench.h"
#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Files.h"
#include "play/Playthrough.h"
#include "play/Steps.h"
#include "script/Player.h"
#include "script/Ticks.h"
#include "support/DrawnFrame.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

namespace game {
namespace {

using namespace engine;

constexpr std::string_view kPlaces[] = {"quests", "mail",     "friends", "pass",       "stars",      "shop",
                                        "gold",   "diamonds", "avatar",  "e_roulette", "e_treasure", "challenge"};

/// Set in the process whose memory is measured.
constexpr const char* kWalkOnly = "ONLY_WALK_THROUGH_THE_DAY";

void WalkThroughTheDay(std::function<void()> tick) {
    std::string steps = "enter\nwait 2\n";
    for (const std::string_view place : kPlaces) steps += fmt::format("tap @{}\nwait 2\nenter\nwait 1\n", place);
    player::PassTicksWith(std::move(tick));
    play::Options options;
    options.reached = 62;
    const auto playthrough = play::Playthrough::Begin(options);
    ASSERT(playthrough && play::PlaySteps(**playthrough, "day", steps));
    player::PassTicksWith([] { Engine::Get().Tick(); });
}

/// Milliseconds of each frame that nothing covered.
std::vector<double> FramesOfADay() {
    std::vector<double> frames;
    WalkThroughTheDay([&frames] {
        const DrawnFrame frame = DrawFrame([] { Engine::Get().Tick(); });
        if (frame.isInSight) frames.push_back(frame.milliseconds);
    });
    return frames;
}

/// In the size of a phone, a second apart.
void DrawADay() {
    WalkThroughTheDay([tick = 0]() mutable {
        Engine::Get().Tick();
        if (++tick % kTicksPerSecond == 0) ASSERT(Engine::Get().Draw());
    });
}

/// Of the whole program, with its server and the software driver.
double PeakMegabytesOfADay() {
    setenv(kWalkOnly, "1", 1);
    const char* const words[] = {"bench", "day", nullptr};
    pid_t child = 0;
    ASSERT(posix_spawn(&child, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(words), environ) == 0);
    unsetenv(kWalkOnly);
    // What the system reports of an ended program includes the one that started it.
    const Path facts = fmt::format("/proc/{}/status", child);
    constexpr std::string_view kPeak = "VmHWM:";
    double megabytes = 0;
    int status = 1;
    while (waitpid(child, &status, WNOHANG) == 0) {
        const Result<std::string> text = ReadFile(facts);
        if (const size_t peak = text ? text->find(kPeak) : std::string::npos; peak != std::string::npos)
            megabytes = std::strtod(text->c_str() + peak + kPeak.size(), nullptr) / 1024;
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    ASSERT(status == 0);
    return megabytes;
}

// Each run is the same game, so a frame's least time is what it costs without other programs' noise.
BENCH(day) {
    if (std::getenv(kWalkOnly)) {
        DrawADay();
        _exit(0);
    }
    std::vector<double> best = FramesOfADay();
    for (int run = 1; run < 3; ++run) {
        const std::vector<double> frames = FramesOfADay();
        ASSERT(frames.size() == best.size());
        std::ranges::transform(best, frames, best.begin(), std::ranges::min);
    }
    bench::AtMost("day/worst-frame-ms", std::ranges::max(best), 8);
    bench::AtMost("day/peak-memory-mb", PeakMegabytesOfADay(), 350);
}

} // namespace
} // namespace game
