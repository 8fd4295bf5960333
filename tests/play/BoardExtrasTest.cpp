/*
 * Starts rounds on levels drawn as text and checks the flowers of a collect event and the drops.
 * Begin replaces any earlier round and waits until the new board has settled, so the tests count
 * tiles that no longer move.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "simulator/Play.h"
#include "support/DrawnLevel.h"
#include "support/GameTest.h"
#include "support/NoErrors.h"

namespace simulator {
namespace {

constexpr int kMoves = 9;

class BoardExtras : public GameTest {
protected:
    PuzzleBoard& Board() { return mRound->Board(); }
    // A failed ASSERT leaves only this helper, and the calling test goes on.
    void Settle() { ASSERT_TRUE(WaitForMoves(*mRound)); }

    void Begin(std::string_view drawing, int collectEvent = 0) {
        if (mRound) mRound->Object().Destroy();
        RoundPlan plan = RoundPlan::ForLevel(DrawnLevel(drawing)).WithMoves(kMoves);
        plan.collectEvent = collectEvent;
        mRound = *Round::Start(std::move(plan));
        Settle();
    }

    size_t Count(BlockType type) { return CollectTilesByType(Board(), type).size(); }

private:
    Ref<Round> mRound;
    NoErrors mNoErrors;
};

TEST_F(BoardExtras, ACollectEventPutsFlowersOnBlocks) {
    constexpr int kFlowerEvent = 1;
    Begin("goals: crates\n 1111\n rbgy\n bbgg", kFlowerEvent);
    EXPECT_GE(CollectEventBlocks(Board()).size(), 6);
}

TEST_F(BoardExtras, DropsComeOneAtATimeAndJamNothing) {
    constexpr int kBomb = 203;
    Begin("goals: 999 red\n drops: 2 *\n #...#\n #...#\n #...#");
    // The level has two drops, and each pass must find exactly one on the board. Gravity is
    // started by hand after the bomb is destroyed, so that the next can come before the following
    // pass looks.
    for (int drop = 0; drop < 2; ++drop) {
        const TileList bombs = CollectTilesByID(Board(), kBomb, IdKind::Block);
        ASSERT_EQ(bombs.size(), 1);
        Board().DestroyTile(bombs.front(), Scoring::Unscored);
        Board().StartApplyGravityWaitAsync();
        Settle();
    }
    EXPECT_EQ(Count(BlockType::Special), 0);
}

} // namespace
} // namespace simulator
