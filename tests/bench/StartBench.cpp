#include "bench/Bench.h"
#include "engine/render/Graphics.h"
#include "play/Hands.h"
#include "play/Playthrough.h"
#include "script/Player.h"

#include <sys/wait.h>
#include <unistd.h>

#include <chrono>

namespace play {
namespace {

/// Set, to a player's folder, in the process that is timed.
constexpr const char* kStartOnly = "ONLY_DRAW_FIRST_PICTURE";

/// From asking for a new process to its first picture, in the size of a desktop's window.
double SecondsToFirstPicture() {
    const engine::TemporaryFolder player;
    const auto start = std::chrono::steady_clock::now();
    const pid_t child = fork();
    if (child == 0) {
        setenv(kStartOnly, player.Where().c_str(), 1);
        execl("/proc/self/exe", "bench", "start", nullptr);
        _exit(1);
    }
    int status = 1;
    waitpid(child, &status, 0);
    ASSERT(status == 0);
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

BENCH(start) {
    if (std::getenv(kStartOnly)) {
        Options options;
        options.width = 540;
        options.height = 960;
        options.player = std::getenv(kStartOnly);
        const auto drawAndEnd = [] { _exit(engine::player::TakePicture() ? 0 : 1); };
        const auto asWithAWindow = [] { ASSERT(engine::Graphics::Get().StartDriverEarly()); };
        const Session session(options, engine::EngineOptions::Mode::Headless,
                              {.beforeStart = asWithAWindow, .beforeLoading = drawAndEnd});
    }
    double best = SecondsToFirstPicture();
    for (int round = 1; round < 8; ++round) best = std::min(best, SecondsToFirstPicture());
    bench::AtMost("start/seconds-to-first-picture", best, 0.4);

    Options options;
    options.reached = 8;
    const auto playthrough = Playthrough::Begin(options);
    ASSERT(playthrough);
    player::Wait(2);
    // With the server's share, which works on this thread here.
    bench::AtMost("start/seconds-from-login-to-lobby", bench::Time([] { ASSERT(Enter()); }), 1);
}

} // namespace
} // namespace play
