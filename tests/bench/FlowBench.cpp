/*
 * Measures the floating blocks in two ways: what the engine's tick costs beside Box2D alone, and
 * how well and how fast boards fill up. For the cost, the bare scene gets its blocks at the very
 * places where FloatingBoard put its own, and both tick equally often. The second bench keeps the
 * worst value of each figure.
 */
#include "bench/BareBlocks.h"
#include "bench/Bench.h"
#include "support/FloatingBoard.h"

namespace game {
namespace {

BENCH(physics) {
    constexpr int kTicks = 120;
    constexpr int kWidth = 9;
    constexpr int kHeight = 12 - Flow::kHiddenRows;
    const FlowGrid grid{kWidth, kHeight, std::vector(kWidth * kHeight, FlowCell::Open)};

    Engine engine;
    PhysicsSettings settings = BoardPhysicsSettings();
    // Sleep is off on both sides, as sleeping blocks would cost next to nothing and hide the
    // difference.
    settings.allowsSleep = false;
    BareBlocks bare(grid, BareBlocks::Sleep::Off);
    for (const Vec2 place : FloatingBoard::Create(grid, 1, settings).Positions()) {
        bare.AddBlock({place.x / kCellSize, place.y / kCellSize});
    }

    const auto timeTicks = [](auto& scene) {
        return bench::Time([&] {
            for (int tick = 0; tick < kTicks; ++tick) scene.Tick();
        });
    };
    const double ratio = bench::BestRatio(20, [&] { return timeTicks(engine); }, [&] { return timeTicks(bare); });
    bench::AtMost("physics/108-blocks-to-bare", ratio, 1.3);
}

// Each figure is that of the worst of the boards.
BENCH(flow) {
    FlowFigures worst;
    for (const auto& [name, grid] : MeasuredBoards()) {
        const Engine engine;
        const FlowFigures figures = FloatingBoard::Create(grid, 2).Measure(100);
        worst.emptyCells = std::max(worst.emptyCells, figures.emptyCells);
        // A share is better when higher, so its worst is the minimum; the other two take the
        // maximum.
        worst.worstShareInPlace = std::min(worst.worstShareInPlace, figures.worstShareInPlace);
        worst.medianSecondsToRest = std::max(worst.medianSecondsToRest, figures.medianSecondsToRest);
    }
    bench::AtMost("flow/empty-cells", worst.emptyCells, 0);
    bench::AtLeast("flow/share-in-place", worst.worstShareInPlace, 0.95);
    bench::AtMost("flow/median-seconds-to-rest", worst.medianSecondsToRest, 1);
}

} // namespace
} // namespace game
