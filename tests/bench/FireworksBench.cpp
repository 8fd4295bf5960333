#include "bench/Bench.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "game/puzzle/board/level/Level.h"
#include "play/StartContent.h"
#include "support/BoardRound.h"
#include "support/EngineTest.h"
#include "support/Specials.h"

#include <GLES3/gl3.h>

namespace game {
namespace {

/// The milliseconds of each frame, from the tap until the board rests again. Drawing is clipped to one pixel.
std::vector<double> FramesOfTheWorstChain() {
    Engine engine(HeadlessOptions());
    play::StartContent::Instance()->Start();
    BoardRound& round = BoardRound::Create();
    ASSERT(round.Begin(BoardRound::LevelOf(kWorstChain)));
    PuzzleBoard& board = round.Board();
    for (int tick = 0; tick < 2 * kTicksPerSecond; ++tick) engine.Tick();
    ASSERT(engine.Draw());
    // With a window an atlas is uploaded as it loads, with the level; without one, only when it is first drawn.
    for (const auto* renderer : board.Object().FindAllBelow<SpriteRenderer>(Inactive::Include)) {
        if (renderer->GetSprite()) renderer->GetSprite()->texture->Bind();
    }
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 1, 1);

    std::vector<double> frames;
    board.ExplodeGeneratedTiles({board.Grid().GetTopLayerTile({4, 4})});
    while (!board.IsResting() && frames.size() < 60 * kTicksPerSecond) {
        frames.push_back(1000 * bench::Time([&] {
                             engine.Tick();
                             ASSERT(engine.Draw());
                         }));
        glFinish();
    }
    glDisable(GL_SCISSOR_TEST);
    return frames;
}

BENCH(fireworks) {
    std::vector<double> best = FramesOfTheWorstChain();
    for (int run = 1; run < 3; ++run) bench::KeepLeast(best, FramesOfTheWorstChain());
    bench::AtMost("fireworks/worst-frame-ms", std::ranges::max(best), 8);
    bench::AtMost("fireworks/seconds-to-rest", static_cast<double>(best.size()) / kTicksPerSecond, 10);
}

} // namespace
} // namespace game
