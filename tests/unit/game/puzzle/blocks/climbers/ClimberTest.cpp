/*
 * Follows monkeys that climb up a column as turns end, with their rope in the cells above them. A
 * monkey that gets to the top loses the stage; one whose rope is cut or that is hit falls and
 * counts toward the goal. Most tests end turns by hand, so that the number of moves, and whose
 * they are, is exact.
 */
#include "game/puzzle/blocks/climbers/ClimbHeadBlock.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "support/BoardTest.h"

namespace game {
namespace {

constexpr int kMonkey = 641;
constexpr std::string_view kFourRows = "...\n ...\n ...\n ...";

class Climbers : public BoardTest {
protected:
    // The goal of 9 monkeys makes the round count the fallen ones, which Fallen reads, and is more
    // than these tests bring down.
    void BeginWith(std::string_view monkeys, std::string_view rows = kFourRows) {
        Begin(LevelOf(rows, fmt::format("goals: 9 monkeys\n monkeys: {}\n", monkeys)));
    }

    TileList Monkeys() const { return CollectTilesBySubType(Board(), TileLayer::Upper, BlockSubType::ClimbHead); }
    TileList Rope() const { return CollectTilesBySubType(Board(), TileLayer::Upper, BlockSubType::ClimbTail); }
    int Fallen() { return mRound.state.GetCollectBlockAmount(kMonkey, true); }

    void Strike(Ref<Tile> tile) { Board().ExplodeTile(Cause::Blast, tile, Compliment::Ignored); }
    void EndTurn(Mover mover = Mover::Player) {
        // Runs what follows a move without any tap, so no block has to pop for a turn to pass.
        Board().StartRoutine(Board().ApplyGravityAsync(mover, 0));
        Settle();
    }
};

TEST_F(Climbers, ASlowOneClimbsAfterEverySecondMoveOfThePlayer) {
    BeginWith("columns 1, slow");
    const Ref<Tile> monkey = Monkeys().at(0);
    EXPECT_EQ(Rope().size(), 3u);
    EndTurn();
    // A turn of the board itself does not count. The monkey therefore climbs at the third call,
    // its second move by the player.
    EndTurn(Mover::Board);
    EXPECT_EQ(monkey->GetCell(), (Cell{1, 3}));

    EndTurn();
    EXPECT_EQ(monkey->GetCell(), (Cell{1, 2}));
    EXPECT_LT(monkey->Distance(Grid().GetTilePos({1, 2})), 0.01f * kCellSize);
    // The rope fills the cells above the monkey: rows 0 to 2 at first, rows 0 and 1 after the
    // climb.
    EXPECT_EQ(Rope().size(), 2u);
}

TEST_F(Climbers, AtTheTopItEndsTheStageAndCanNoLongerBeHit) {
    BeginWith("columns 1", "...\n ...\n ...");
    // From row 2 the first turn leads to row 1 and the second to row 0, which ends the stage.
    EndTurn();
    EXPECT_TRUE(mRound.lostTo.empty());
    EndTurn();
    EXPECT_EQ(mRound.lostTo, std::vector{kMonkey});

    // The blast must leave the monkey on the board once it has arrived.
    Strike(Monkeys().at(0));
    EXPECT_EQ(Monkeys().size(), 1u);
}

TEST_F(Climbers, OneThatFallsDuringItsLastClimbLetsTheBoardGo) {
    BeginWith("columns 1, every 9", "...\n ...");
    Board().StartRoutine(Board().ApplyGravityAsync(Mover::Player, 0));
    // Two rows make the first climb the last one, and this stops in the middle of it. The strike
    // there must neither lose the stage nor leave the board waiting for a climber that has gone.
    TickFor(0.25f);
    ASSERT_TRUE(Board().CurrentlyRearranging());
    Strike(Monkeys().at(0));
    Settle();
    EXPECT_TRUE(mRound.lostTo.empty());
    EXPECT_EQ(Fallen(), 1);
}

TEST_F(Climbers, HoweverItIsHitItGoesWithAllItsRope) {
    // Cuts the rope, blasts the monkey and destroys it directly. Each looks its target up when
    // called, since every round has a new monkey.
    const std::function<void()> hits[] = {
        [this] { Strike(At({1, 0})); },
        [this] { Strike(Monkeys().at(0)); },
        [this] { Board().DestroyTileNonRecursive(Monkeys().at(0), Scoring::Scored, Fx::Shown); },
    };
    BeginWith("columns 1");
    int fallen = 0;
    for (const auto& hit : hits) {
        hit();
        EXPECT_TRUE(Monkeys().empty() && Rope().empty());
        EXPECT_EQ(Fallen(), ++fallen);
        // Brings the next monkey for the next way of hitting.
        EndTurn();
    }
}

TEST_F(Climbers, BlocksPopBehindTheRopeAndOnlyABlastCutsIt) {
    // Column 1 starts with two reds behind the rope. As a slow one the monkey is still in row 4
    // after the first tap, so the rope passes 1,3 when the blast from 0,3 comes.
    BeginWith("columns 1, slow", "grb\n yrg\n b.y\n -gb\n ygr");
    const Ref<Tile> behind = Grid().FindLyingIn(TileLayer::Center, {1, 0});
    Tap({1, 0});
    Settle();
    EXPECT_FALSE(behind);
    EXPECT_EQ(Fallen(), 0);

    Tap({0, 3});
    Settle();
    EXPECT_EQ(Fallen(), 1);
}

TEST_F(Climbers, TheWaitForAWaveBeginsWhenTheLastOfTheOneBeforeHasFallen) {
    BeginWith("columns 0 1 2, every 2, 2 at once, slow");
    ASSERT_EQ(Monkeys().size(), 2u);
    Strike(Monkeys().at(0));
    // Two turns would be enough for a new wave, but one monkey of the old wave still hangs, so the
    // wait has not begun.
    EndTurn();
    EndTurn();
    ASSERT_EQ(Monkeys().size(), 1u);

    Strike(Monkeys().at(0));
    // The first turn after the last fall brings nobody, the second a full wave of two.
    EndTurn();
    EXPECT_TRUE(Monkeys().empty());
    EndTurn();
    EXPECT_EQ(Monkeys().size(), 2u);
}

TEST_F(Climbers, NoneComesIntoAColumnThatIsPartedOrTooShort) {
    // Column 0 has a hole between its cells and column 2 has a single cell. Column 4 starts below
    // a hole, but its two joined cells are enough.
    BeginWith("columns 0 2 4, 3 at once", "..#.#\n #.#..\n .....");
    ASSERT_EQ(Monkeys().size(), 1u);
    EXPECT_EQ(Monkeys().front()->GetCell(), (Cell{4, 2}));
}

TEST_F(Climbers, RandomPlayBringsThemDownAndLeavesAnOrderlyBoard) {
    Begin(LevelOf("monkeys: columns 1 3, 2 at once, slow\n .....\n .....\n .....\n .....\n .....\n .....\n .....",
                  "colors: red blue green\n goals: 4 monkeys\n"));
    // The wave of two has to come at least twice for the goal of four, so new arrivals are played
    // through as well.
    PlayAtRandom(80);
    EXPECT_TRUE(mRound.IsGoalsComplete());
}

} // namespace
} // namespace game
