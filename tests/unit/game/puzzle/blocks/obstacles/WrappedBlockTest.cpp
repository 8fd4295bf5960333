/*
 * Parcels and sacks send out their contents when they break: a parcel turns blocks into what it
 * holds, a sack puts crates in their place. The contents take time to fly, so the tests also
 * change the board in between, by removing targets, restarting or starting the award.
 */
#include "support/ObstacleTest.h"

namespace game {
namespace {

constexpr int kRed = 105;
constexpr int kCrate = 401;

class WrappedBlockTest : public ObstacleTest {
protected:
    void Open(Cell cell) { Strike(cell, {.count = 2}); }
};

TEST_F(WrappedBlockTest, AParcelTurnsTheNearestBlocksThatAreFreeAndOfAnotherColour) {
    // The blue block at (3, 0) is frozen, and the one at (1, 0) is red already. Five others turn,
    // at 2, 4, 5, 6 and 7, and the yellow at 8 is one too far.
    BeginBare("A: parcel of red \n Argbgybgy  ...z.....");
    Open({0, 0});
    EXPECT_FALSE(Board().IsStill()) << "the stage must wait for what is in the air";
    Settle();
    EXPECT_EQ(Shown(), ".rr_rrrry");
    EXPECT_EQ(mRound.state.score, 200) << "only the parcel counts";
}

TEST_F(WrappedBlockTest, WithoutBlocksToTurnItsContentsComeInFromBelow) {
    Begin(LevelOf("A: parcel of * \n rAr \n rrr \n rrr", "colors: red\ngoals: 999 red\n"));
    // Locks each red block so that the parcel finds none to turn.
    for (const Ref<Tile> block : AllOf(kRed)) block->AddFlag(TileFlags::ExplodeLocked);
    Open({1, 0});
    Settle();
    EXPECT_EQ(AllOf(203).size(), 2u);
    EXPECT_EQ(Disorder(), "");
}

TEST_F(WrappedBlockTest, ASackSpreadsItsCratesThreeStepsApart) {
    Begin("A: sack of 1 \n ..A... \n ...... \n ...... \n ...... \n ......");
    Open({2, 0});
    Settle();
    const TileList crates = AllOf(kCrate);
    ASSERT_EQ(crates.size(), 3u);
    for (size_t i = 0; i < crates.size(); ++i) {
        // The index wraps round, so the pairs 0-1, 1-2 and 2-0 are compared, which is each pair of
        // the three.
        EXPECT_GE(crates[i]->Distance(crates[(i + 1) % 3]->GetCell()), 3);
        EXPECT_LT(crates[i]->Distance(Grid().GetTilePos(crates[i]->GetCell())), 0.01f * kCellSize);
    }
}

TEST_F(WrappedBlockTest, ACrateWhoseBlockGoesDuringTheFlightLandsElsewhere) {
    Begin("A: sack of 1 \n ..A... \n ...... \n ...... \n ...... \n ......");
    Open({2, 0});
    int targets = 0;
    for (const Ref<Tile> tile : TileList(Grid().CenterLayer())) {
        // A block that a crate is flying to carries Exploding until the crate lands.
        if (!tile || !tile->HasFlag(TileFlags::Exploding)) continue;
        tile->Destroy(Exit::Quiet, Scoring::Unscored);
        ++targets;
    }
    ASSERT_EQ(targets, 3);
    Settle();
    EXPECT_EQ(AllOf(kCrate).size(), 3u);
}

TEST_F(WrappedBlockTest, CratesThatFindNoBlockStandAroundTheSackAndSpareABalloon) {
    BeginBare("A: sack of 2 \n __i \n _A_ \n __#");
    Open({1, 1});
    Settle();
    // The crates take the sack's own cell and the free corners (0, 0) and (0, 2). The balloon
    // keeps (2, 0) and the stone (2, 2).
    EXPECT_EQ(Shown(), "2.1/.2./2.#");
}

TEST_F(WrappedBlockTest, AFlightThatComesToNothingLeavesNoTrace) {
    BeginBare("A: parcel of red \n Abg");
    Open({0, 0});
    Tick();
    mRound.Restart();
    Settle();
    EXPECT_EQ(Shown(), "2bg") << "a restart";

    Open({0, 0});
    // The hold lasts to the end of the test, so the flight is still under way when the award
    // begins, and no block turns.
    const ConditionHold awarding = Board().Conditions().Hold(PBCondiType::Awarding);
    Settle();
    EXPECT_EQ(Shown(), ".bg") << "the award";
}

} // namespace
} // namespace game
