/*
 * Plays the "Blocks" page of the gallery in a session with developer options, once through console
 * commands and once through random taps. Each test starts its own session and gives it two seconds
 * before it touches the board. The helpers look the board up anew at each call and read the top
 * tile of a cell, which is null where the cell is empty.
 */
#include "engine/scene/World.h"
#include "game/frame/developer/ConsoleManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "play/Session.h"
#include "script/Player.h"
#include "support/Allocations.h"
#include "support/NoErrors.h"

namespace gallery {
namespace {

using namespace game;

class BlocksPageTest : public testing::Test {
protected:
    BlocksPageTest() { player::Wait(2); }

    static PuzzleBoard& Board() { return *World::Get().FindFirst<PuzzleBoard>(Inactive::Skip); }
    static Tile* At(Cell cell) { return Board().Grid().GetTopLayerTile(cell); }

private:
    static play::Options OptionsWithConsole() {
        play::Options options = play::Options::ForGallery("Blocks");
        options.developer = true;
        return options;
    }

    // Declared before the session, so it is built first and destroyed last, and covers the
    // session's start and end too.
    NoErrors mNoErrors;
    play::Session mSession{OptionsWithConsole()};
};

TEST_F(BlocksPageTest, TheConsoleTunesTheRunningBoard) {
    // After these two extreme values the destroyed tile must still be missing a second later. With
    // 25 the gap is filled within a second.
    ConsoleManager::Instance()->Initialize().Execute("flow rise 0");
    ConsoleManager::Instance()->Initialize().Execute("flow rise 1e30");
    player::Wait(1);
    Board().DestroyTile(At({2, 0}), Scoring::Unscored);
    player::Wait(1);
    EXPECT_FALSE(At({2, 0}));
    ConsoleManager::Instance()->Initialize().Execute("flow rise 25");
    player::Wait(1);
    EXPECT_TRUE(At({2, 0}));
}

TEST_F(BlocksPageTest, FillsUpAfterWildTappingAndThenAllocatesNothing) {
    const Level& level = Board().CurrentLevel();
    Random random(3);
    for (int round = 0; round < 5; ++round) {
        for (int tap = 0; tap < 20; ++tap) {
            const Vec2 place = Board().Grid().GetTilePos({random.Range(0, level.width), random.Range(0, level.height)});
            player::Tap(PuzzleCamera::Instance()->WorldToScreen(place));
            player::Wait(random.Range(0.0f, 0.3f));
        }
        player::Wait(10);
        for (int cell = 0; cell < level.GetTotalCount(); ++cell) {
            // A hole may stay empty. Any other cell without a tile ends the test at once, with its
            // round and cell.
            ASSERT_TRUE(level.IsHole(cell) || At(Board().Grid().CellOf(cell)))
                << "round " << round << ", cell " << cell;
        }
    }
    // Shows that the 100 taps really played moves.
    EXPECT_GT(Board().CurrentTurnAccumulNumber(), 10);

    // Counted once the board is at rest, so the next second measures an idle board.
    const size_t before = AllocationCount();
    player::Wait(1);
    EXPECT_EQ(AllocationCount(), before);
}

} // namespace
} // namespace gallery
