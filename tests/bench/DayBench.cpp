// What a player opens in a day, late in the game, over the town.

#include "bench/Bench.h"
#include "engine/Engine.h"
#include "play/Playthrough.h"
#include "play/Steps.h"
#include "script/Player.h"
#include "script/Ticks.h"
#include "support/DrawnFrame.h"

#include <sys/resource.h>

namespace game {
namespace {

using namespace engine;

constexpr std::string_view kPlaces[] = {"quests", "mail",     "friends", "pass",       "stars",      "shop",
                                        "gold",   "diamonds", "avatar",  "e_roulette", "e_treasure", "challenge"};

/// Milliseconds of each frame that nothing covered.
std::vector<double> FramesOfADay() {
    std::string steps = "enter\nwait 2\n";
    for (const std::string_view place : kPlaces) steps += fmt::format("tap @{}\nwait 2\nenter\nwait 1\n", place);
    std::vector<double> frames;
    player::PassTicksWith([&frames] {
        const DrawnFrame frame = DrawFrame([] { Engine::Get().Tick(); });
        if (frame.isInSight) frames.push_back(frame.milliseconds);
    });
    play::Options options;
    options.reached = 62;
    const auto playthrough = play::Playthrough::Begin(options);
    ASSERT(playthrough && play::PlaySteps(**playthrough, "day", steps));
    player::PassTicksWith([] { Engine::Get().Tick(); });
    return frames;
}

/// Of this whole program, with its server and the software driver.
double PeakMegabytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return static_cast<double>(usage.ru_maxrss) / 1024;
}

BENCH(day) {
    std::vector<double> best = FramesOfADay();
    const double peak = PeakMegabytes(); // Of one day only.
    for (int run = 1; run < 3; ++run) bench::KeepLeast(best, FramesOfADay());
    bench::AtMost("day/worst-frame-ms", std::ranges::max(best), 8);
    bench::AtMost("day/peak-memory-mb", peak, 350);
}

} // namespace
} // namespace game
