// One stage in the whole game, by taps: from the start button over a pause and the win to the next stage.

#include "bench/Bench.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/stage/PuzzleStageManager.h"
#include "play/Hands.h"
#include "play/Playthrough.h"
#include "script/Player.h"
#include "simulator/Bots.h"
#include "support/DrawnFrame.h"

#include <GLES3/gl31.h>

#include <numeric>

namespace game {
namespace {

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
    // From the tap on "Start" until the board takes taps.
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

class Visitor {
public:
    Visit Run() {
        ASSERT(play::Enter());
        ASSERT(play::TapWhenReady("start"));
        player::Wait(1);

        mVisit.start = TapAndWaitForTheBoard("start");
        mVisit.inSight.clear();
        Tap("pause");
        Tap("resume");
        Win();
        mVisit.textureBytes = TextureBytes();
        Tap("next");
        mVisit.next = TapAndWaitForTheBoard("start");
        return mVisit;
    }

private:
    /// A tap takes two ticks, which count as one frame here.
    void Frame(const std::function<void()>& ticks = [] { Engine::Get().Tick(); }) {
        const DrawnFrame frame = DrawFrame(ticks);
        mAll.push_back(frame.milliseconds);
        if (frame.isInSight) mVisit.inSight.push_back(frame.milliseconds);
        ASSERT(mAll.size() < 600 * kTicksPerSecond);
    }

    void WaitUntilInReach(std::string_view button) {
        while (!play::CanTap(button)) Frame();
        for (int tick = 0; tick < kTicksPerSecond; ++tick) Frame();
    }

    void Tap(std::string_view button) {
        WaitUntilInReach(button);
        Frame([button] { ASSERT(play::TapObject(button)); });
    }

    FrameTimes TapAndWaitForTheBoard(std::string_view button) {
        Tap(button);
        const auto first = std::ssize(mAll) - 1;
        while (!play::StageTakesTaps()) Frame();
        return {mAll.begin() + first, mAll.end()};
    }

    void Win() {
        PuzzleStageManager& stage = *PuzzleStageManager::Instance();
        Random whim(1);
        while (stage.GetOutcome() != Outcome::HandedOver) {
            Frame();
            if (!play::StageTakesTaps()) continue;
            if (stage.CurrentLimit() == 1) stage.SkillAddTurn(1);
            PuzzleBoard& board = *stage.CurrentPhaseBoard();
            const std::vector<PuzzleMove> moves = board.ListMoves();
            if (moves.empty()) continue;
            const PuzzleMove& move = Choose(simulator::Bot::GoalSeeker, board, stage.CurrentScore(), moves, whim);
            Frame([&] { player::Tap(PuzzleCamera::Instance()->WorldToScreen(move.tapped->GetPosition())); });
        }
        constexpr int kSecondsOfResult = 5;
        for (int tick = 0; tick < kSecondsOfResult * kTicksPerSecond; ++tick) Frame();
    }

    Visit mVisit;
    FrameTimes mAll;
};

Visit VisitInAFreshGame() {
    play::Options options;
    options.reached = 11;
    const auto playthrough = play::Playthrough::Begin(options);
    ASSERT(playthrough);
    return Visitor().Run();
}

BENCH(stage) {
    Visit best = VisitInAFreshGame();
    for (int run = 1; run < 3; ++run) {
        const Visit visit = VisitInAFreshGame();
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
