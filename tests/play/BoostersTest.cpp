/*
 * Uses boosters on small drawn levels and checks what they hit, what they cost and when they leave
 * the hand. Begin starts a round with nine moves and lets it settle. Choose then takes a tool,
 * TapCell aims it through the camera, and the tests read the tiles and the moves that are left.
 */
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "script/Player.h"
#include "simulator/Casting.h"
#include "simulator/Play.h"
#include "support/DrawnLevel.h"
#include "support/GameTest.h"
#include "support/NoErrors.h"

namespace simulator {
namespace {

constexpr int kMoves = 9;

class Boosters : public GameTest {
protected:
    Round& CurrentRound() { return *mRound; }
    PuzzleBoard& Board() { return mRound->Board(); }
    void Settle() { ASSERT_TRUE(WaitForMoves(*mRound)); }

    void Begin(std::string_view drawing, int collectEvent = 0) {
        if (mRound) mRound->Object().Destroy();
        RoundPlan plan = RoundPlan::ForLevel(DrawnLevel(drawing)).WithMoves(kMoves);
        plan.collectEvent = collectEvent;
        mRound = *Round::Start(std::move(plan));
        Settle();
    }

    // The short wait lets the choice take effect before the next tap.
    void Choose(Tool tool) {
        mRound->Boosters().Choose(tool);
        TickFor(0.3f);
    }

    void TapCell(Cell cell) { player::Tap(PuzzleCamera::Instance()->WorldToScreen(Board().Grid().GetTilePos(cell))); }
    size_t Count(BlockType type) { return CollectTilesByType(Board(), type).size(); }

private:
    Ref<Round> mRound;
    NoErrors mNoErrors;
};

// Four crates lie in the top row. The hammer on {0, 0} leaves 3, the bomb on {1, 1} leaves 1, and
// the brush leaves all 4 but makes one special block. The limit stays at 9 each time.
TEST_F(Boosters, EachStrikesWhereItIsAimedAndCostsNoMove) {
    const struct {
        Tool tool;
        Cell target;
        size_t crates;
        size_t specials;
    } kCases[] = {
        {Tool::Hammer, {0, 0}, 3, 0},
        {Tool::Bomb, {1, 1}, 1, 0},
        {Tool::Brush, {1, 1}, 4, 1},
    };
    for (const auto& each : kCases) {
        SCOPED_TRACE(static_cast<int>(each.tool));
        Begin("goals: crates\n 1111\n rbgy\n bbgg");
        Choose(each.tool);
        TapCell(each.target);
        Settle();
        EXPECT_EQ(Count(BlockType::Obstacle), each.crates);
        EXPECT_EQ(Count(BlockType::Special), each.specials);
        EXPECT_EQ(CurrentRound().CurrentLimit(), kMoves);
    }
}

TEST_F(Boosters, OneStaysInHandUntilItFindsATargetOrIsPutDown) {
    Begin("goals: crates\n 1#11\n rbgy\n bbgg");
    Choose(Tool::Hammer);
    // Choosing another tool swaps it for the one in hand, with no need to put the hammer down
    // first.
    Choose(Tool::Brush);
    // A crate, the gap in the top row and a cell below the last row: none is a target for the
    // brush, so it stays in hand.
    for (const Cell miss : {Cell{0, 0}, {1, 0}, {0, 3}}) TapCell(miss);
    EXPECT_EQ(CurrentRound().Boosters().ToolInHand(), Tool::Brush);

    // Choosing the tool in hand again puts it down. The tap on {0, 2} then plays the pair of blue
    // blocks as a plain move, and 9 moves become 8.
    Choose(Tool::Brush);
    TapCell({0, 2});
    EXPECT_EQ(CurrentRound().CurrentLimit(), kMoves - 1);
}

// The only crate is the whole goal, so the hammer's blow alone must end the round as won.
TEST_F(Boosters, OneCanWinTheStage) {
    Begin("goals: crates\n 1r\n bb");
    Choose(Tool::Hammer);
    TapCell({0, 0});
    Settle();
    EXPECT_EQ(CurrentRound().GetState(), Round::State::Won);
}

TEST_F(Boosters, ACollectEventPutsFlowersOnBlocks) {
    constexpr int kFlowerEvent = 1;
    Begin("goals: crates\n 1111\n rbgy\n bbgg", kFlowerEvent);
    EXPECT_GE(CollectEventBlocks(Board()).size(), 6);
}

TEST_F(Boosters, DropsComeOneAtATimeAndJamNothing) {
    constexpr int kBomb = 203;
    Begin("goals: 999 red\n drops: 2 *\n #...#\n #...#\n #...#");
    for (int drop = 0; drop < 2; ++drop) {
        const TileList bombs = CollectTilesByID(Board(), kBomb, IdKind::Block);
        // Exactly one: the second drop may not come while the first is still on the board.
        ASSERT_EQ(bombs.size(), 1);
        Board().DestroyTile(bombs.front(), Scoring::Unscored);
        Board().StartApplyGravityWaitAsync();
        Settle();
    }
    EXPECT_EQ(Count(BlockType::Special), 0);
}

} // namespace
} // namespace simulator
