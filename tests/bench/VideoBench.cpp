#include "bench/Bench.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRoot.h"
#include "engine/video/VideoPlayer.h"
#include "support/EngineTest.h"

#include <chrono>

namespace engine {
namespace {

// The opening, whose pictures are the largest. The screen is tiny, or a software driver's filling would hide the rest.
BENCH(video) {
    EngineOptions options = HeadlessOptions();
    options.screenWidth = options.screenHeight = 4;
    Engine engine(options);
    const Path opening = options.contentFolders.front() / "videoclips/opening.mp4";
    VideoPlayer& player = SceneObject::Create("video", &UIRoot::Get().Object()).Add<VideoPlayer>();
    const auto frame = [&] {
        engine.Tick();
        std::ignore = engine.Draw();
    };
    player.Open(opening);
    frame();
    player.Play();

    // Here the game waits for the worker, so the true time tells whether that would have kept up.
    const auto start = std::chrono::steady_clock::now();
    int frames = 0;
    const double seconds = bench::Time([&] {
        for (; player.Position() < player.Length(); ++frames) frame();
    });
    const std::chrono::duration<double> trueTime = std::chrono::steady_clock::now() - start;

    bench::AtMost("video/game-thread-ms-a-frame", 1000 * seconds / frames, 2);
    bench::AtMost("video/dropped-pictures", std::round(30 * player.Length()) - player.ShownPictures(), 0);
    bench::AtLeast("video/pictures-a-second", player.ShownPictures() / trueTime.count(), 30);
}

} // namespace
} // namespace engine
