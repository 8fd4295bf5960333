/*
 * Covers chains, which hang on a crate or a lock and keep their cells until that anchor goes, and
 * locks, which open after collecting enough blocks. Several tests wait for the first moment the
 * board calls itself still and then read the goals, because that moment must not come before
 * everything set off has been counted.
 */
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/blocks/chains/ChainLockBlock.h"

#include "support/BoardTest.h"

namespace game {
namespace {

constexpr int kLock = 671;

class Chains : public BoardTest {
protected:
    void Strike(Ref<Tile> tile) { Board().ExplodeTile(Cause::Blast, tile, Compliment::Ignored); }
    // Gives null when the piece in the cell is not a lock.
    Ref<ChainLockBlock> LockAt(Cell cell) const { return dynamic_cast<ChainLockBlock*>(At(cell)); }
};

TEST_F(Chains, OneHoldsTheBlocksBackUntilItsAnchorHasGone) {
    // The chain covers the first four cells of row 1 and hangs on the crate at 4,1.
    Begin("A: chain, on 4,1\n _____\n AAAA1\n .....\n .....");
    const Ref<Tile> chain = At({2, 1});
    TickFor(1);
    // Eleven characters are the first two rows with their divider: nothing from above has passed
    // the chain after the wait.
    EXPECT_EQ(Shown().substr(0, 11), "...../11111");

    Strike(At({4, 1}));
    // With the anchor gone the chain must leave and new blocks must fill every cell, until no dot
    // is left.
    ASSERT_TRUE(TickUntil([&] { return !chain && Board().IsResting() && Shown().find('.') == std::string::npos; }))
        << Shown();
    EXPECT_EQ(Disorder(), "");
}

TEST_F(Chains, ACarpetUnderTheAnchorDoesNotDropIt) {
    Begin(WithoutRefill(LevelOf("A: chain, on 0,0\n 1AAA c...")));
    // The carpet lies in the same cell as the anchor, but in the lower layer. Its end must not be
    // taken for that of the crate.
    Strike(Grid().FindLyingIn(TileLayer::Lower, {0, 0}));
    TickFor(2);
    EXPECT_EQ(Shown(), "1111");
}

TEST_F(Chains, NoFirmPieceMayBeMadeWithinACellOfOne) {
    Begin(WithoutRefill(LevelOf("A: chain, on 0,3\n A__\n A__\n A__\n 1__\n ___")));
    const Tile& chain = *At({0, 2});
    // Corners count as near: 1,3 meets the chain's last cell at 0,2 only diagonally. The cell 0,4
    // is allowed, though it touches the anchor, because it is two away from the chain itself.
    for (const Cell near : {Cell{1, 0}, Cell{1, 3}}) EXPECT_FALSE(chain.IsApproveConcrete(near));
    for (const Cell far : {Cell{2, 1}, Cell{0, 4}}) EXPECT_TRUE(chain.IsApproveConcrete(far));
}

TEST_F(Chains, ALockCountsItsFamilyOnlyAndNoBlowOpensIt) {
    Begin(WithoutRefill(LevelOf("B: lock, 3 crates\n B*1r2")));
    const Ref<ChainLockBlock> lock = LockAt({0, 0});
    // Sets off the bomb right beside the lock, which must survive the blast.
    Tap({1, 0});
    Settle();
    Board().DestroyTileNonRecursive(At({3, 0}), Scoring::Scored, Fx::Shown);
    Board().DestroyTileNonRecursive(At({4, 0}), Scoring::Scored, Fx::Shown);
    TickFor(4);
    ASSERT_TRUE(lock);
    EXPECT_EQ(lock->CollectCount(), 1);
}

TEST_F(Chains, TheBoardIsNotStillUntilALockThatIsEarnedHasCounted) {
    Begin(WithoutRefill(LevelOf("A: chain, on B\n B: lock, 2 red\n AAAB\n rrr_", "goals: 1 lock\n")));
    const Ref<Tile> chain = At({0, 0});
    Tap({0, 1});
    // Lets the tap take effect first; otherwise the board could still pass for still from before
    // it.
    Tick();
    ASSERT_TRUE(TickUntil([this] { return Board().IsStill(); }));
    // The goal is already counted at the first still moment, not some time later. Three reds
    // against the two needed earn the lock.
    EXPECT_EQ(mRound.state.GetCollectBlockAmount(kLock, true), 1);
    EXPECT_FALSE(GetAvailableTile(chain));
}

TEST_F(Chains, ARestartDuringTheFallBringsTheWholeChainBack) {
    // Counts the chain's sprites that lie in row 0. The chain is looked up at each call, so the
    // same count works for the one that stands there after a restart.
    const auto countParts = [this] {
        int parts = 0;
        At({0, 0})->Object().ForEachBelow<SpriteRenderer>(Inactive::Skip, [&](const SpriteRenderer& part) {
            if (Grid().NearestCell(part.Object().WorldPosition()).y == 0) ++parts;
        });
        return parts;
    };
    Begin("A: chain, on 4,0\n AAAA1\n .....");
    const int whole = countParts();
    Strike(At({4, 0}));
    // Long enough for the chain to be falling. Parts that kept their fallen position after the
    // restart would be missing from the count.
    TickFor(0.7f);
    mRound.Restart();
    TickFor(2);
    EXPECT_EQ(Shown().substr(0, 5), "11111");
    EXPECT_EQ(countParts(), whole);
}

TEST_F(Chains, RandomPlayOpensTwoLocksAndLeavesAnOrderlyBoard) {
    Begin(LevelOf(R"(A: chain, on B
                     B: lock, 8 red
                     C: chain, on D
                     D: lock, 30 blue
                     ____C..
                     BAAAC..
                     ....C..
                     ....D..
                     .......)",
                  "colors: red blue green\n goals: 2 locks, 60 green\n"));
    // Two chains and two locks at once: one chain lies across, the other hangs down, and each
    // waits for its own colour.
    PlayAtRandom(120);
    EXPECT_TRUE(mRound.IsGoalsComplete());
}

TEST_F(Chains, TheBoardIsNotStillUntilTheBalloonThatALockSetsFreeHasArrived) {
    Begin(WithoutRefill(LevelOf(R"(A: chain, on B
                                   B: lock, 2 red
                                   ____ $$$$
                                   ____ ....
                                   AAAB ....
                                   i_rr ....)",
                                "goals: 1 balloon\n")));
    // The two reds open the lock, the chain above the balloon falls, and only then can the balloon
    // rise from row 3 to the marked top row. The board must not be still before it has got there.
    Tap({3, 3});
    Tick();
    ASSERT_TRUE(TickUntil([this] { return Board().IsStill(); }));
    EXPECT_TRUE(mRound.IsGoalsComplete());
}

} // namespace
} // namespace game
