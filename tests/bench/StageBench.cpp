// One stage in the whole game, by taps: from the start button over a pause and the win to the next stage.

#include "bench/Bench.h"
#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "play/Hands.h"
#include "play/Playthrough.h"
#include "script/Player.h"
#include "script/Ticks.h"
#include "support/DrawnFrame.h"

#include <GLES3/gl31.h>

#include <numeric>

namespace game {
namespace {

using namespace engine;

/// Milliseconds of each frame.
using FrameTimes = std::vector<double>;

/// What the frames cost beyond a usual one of them, which only waits.
double SecondsOfWork(FrameTimes frames) {
    std::ranges::sort(frames);
    const double waiting = frames[frames.size() / 2];
    const auto add = [waiting](double sum, double frame) { return sum + std::max(frame - waiting, 0.0); };
    return std::accumulate(frames.begin(), frames.end(), 0.0, add) / 1000;
}

struct Visit {
    // Around the tap on "Start", until the board takes taps.
    FrameTimes start;
    FrameTimes next;
    FrameTimes inSight; ///< All in which nothing covered the screen.
    double textureBytes = 0;
};

/// Of all that the driver holds, with their mipmaps.
double TextureBytes() {
    constexpr GLuint kMostTextures = 4096;
    constexpr int kMostLevels = 12;
    double bytes = 0;
    for (GLuint texture = 1; texture < kMostTextures; ++texture) {
        if (!glIsTexture(texture)) continue;
        glBindTexture(GL_TEXTURE_2D, texture);
        for (int level = 0; level < kMostLevels; ++level) {
            const auto ask = [level](GLenum what) {
                GLint value = 0;
                glGetTexLevelParameteriv(GL_TEXTURE_2D, level, what, &value);
                return value;
            };
            bytes +=
                ask(GL_TEXTURE_WIDTH) * ask(GL_TEXTURE_HEIGHT) * (ask(GL_TEXTURE_INTERNAL_FORMAT) == GL_R8 ? 1 : 4);
        }
    }
    return bytes;
}

/// Plays a fresh game, and times each of its frames.
class Visitor {
public:
    Visitor() {
        player::PassTicksWith([this] {
            const DrawnFrame frame = DrawFrame([] { Engine::Get().Tick(); });
            mAll.push_back(frame.milliseconds);
            if (frame.isInSight) mInSight.push_back(frame.milliseconds);
        });
        play::Options options;
        options.reached = 11;
        mPlaythrough = std::move(*play::Playthrough::Begin(options));
    }
    ~Visitor() {
        player::PassTicksWith([] { Engine::Get().Tick(); });
    }

    Visit Run() {
        constexpr float kSecondsOfResult = 5;
        Visit visit;
        ASSERT(play::Enter());
        Tap("start");
        visit.start = StartStage();
        mInSight.clear();
        Tap("pause");
        Tap("resume");
        ASSERT(play::PlayStage(play::Aim::Win));
        player::Wait(kSecondsOfResult);
        visit.textureBytes = TextureBytes();
        Tap("next");
        visit.next = StartStage();
        visit.inSight = std::move(mInSight);
        return visit;
    }

private:
    static void Tap(std::string_view button) {
        ASSERT(play::TapWhenReady(button));
        player::Wait(1);
    }

    FrameTimes StartStage() {
        mAll.clear();
        ASSERT(play::TapWhenReady("start"));
        while (!play::StageTakesTaps()) {
            player::Wait(kTickSeconds);
            ASSERT(mAll.size() < 60 * kTicksPerSecond);
        }
        return std::exchange(mAll, {});
    }

    FrameTimes mAll;
    FrameTimes mInSight;
    std::unique_ptr<play::Playthrough> mPlaythrough;
};

BENCH(stage) {
    Visit best = Visitor().Run();
    for (int run = 1; run < 3; ++run) {
        const Visit visit = Visitor().Run();
        bench::KeepLeast(best.start, visit.start);
        bench::KeepLeast(best.next, visit.next);
        bench::KeepLeast(best.inSight, visit.inSight);
    }
    bench::AtMost("stage/start-seconds", SecondsOfWork(best.start), 0.3);
    bench::AtMost("stage/next-seconds", SecondsOfWork(best.next), 0.3);
    bench::AtMost("stage/worst-frame-ms", std::ranges::max(best.inSight), 8);
    bench::AtMost("stage/texture-mb", best.textureBytes / 1e6, 96);
}

} // namespace
} // namespace game
