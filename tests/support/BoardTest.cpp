/*
 * Plays random moves from a fixed seed, so that a failure can be repeated, and checks the board
 * after each. The text from `Disorder` is both the condition to wait for, as it is empty on a tidy
 * board, and the message if the wait fails.
 */
#include "support/BoardTest.h"

#include "game/frame/Collections.h"

namespace game {

void BoardTest::PlayAtRandom(int moves) {
    Random chance(1);
    for (int move = 1; move <= moves && !mRound.IsGoalsComplete(); ++move) {
        const std::vector<PuzzleMove> possible = Board().ListMoves();
        if (possible.empty()) return;
        // Filled up before each move, so that the limit doesn't run out on the way.
        mRound.limit = moves;
        Board().MakeMove(GetRandomItem(possible, chance));
        ASSERT_NO_FATAL_FAILURE(Settle()) << "move " << move;
        ASSERT_TRUE(TickUntil([this] { return Board().IsResting() && Disorder().empty(); }))
            << "move " << move << ": " << Disorder() << Shown();
    }
}

std::string BoardTest::Disorder() const {
    constexpr float kAskew = 0.3f * kCellSize;
    const TileList blocks = Grid().GetAvailableCenterTiles();
    std::string found;
    for (const Vec2 middle : Grid().GetFlow().RestingPlaces()) {
        if (!Grid().IsInPlay(middle)) continue;
        // A block 0.2 cells from the middle counts; one 0.4 cells away doesn't, so its place is
        // reported with 0 blocks just like an empty one.
        const auto count = std::ranges::count_if(
            blocks, [middle](Ref<Tile> tile) { return tile->RigBody() && tile->Distance(middle) < kAskew; });
        const Cell cell = Grid().NearestCell(middle);
        if (count != 1) found += fmt::format("{} blocks at {},{}; ", count, cell.x, cell.y);
    }
    return found;
}

} // namespace game
