/*
 * Checks which pieces a boss picks when it makes crates, ice or rugs, and what becomes of its
 * choice while it winds up. Tests provoke the boss and stop midway to change or look at the board,
 * or let it act to the end.
 */
#include "support/BossTest.h"

namespace game {
namespace {

using GenerateBossBlockTest = BossTest;

TEST_F(GenerateBossBlockTest, TheFoxTakesOnlyColourBlocksOffTheGhostsWay) {
    // The one colour block is the r at 2,2, and it lies on the ghost's way down from 2,0. So the
    // fox finds nothing to take.
    BeginWith("fox\nB: ghost, to 2,2", "AAB \n AAo \n *or");
    Provoke();
    EXPECT_EQ(CountOf(kCrate), 0);
}

TEST_F(GenerateBossBlockTest, ABlockThatIsStillRisingBecomesACrateInTheMiddleOfACell) {
    BeginWith("fox", "AA* \n AA* \n **r");
    // Moves the block off its cell's middle by 0.4 of a cell. The crate must not inherit that
    // offset, and making it must not score.
    At({2, 2})->SetPosition(Grid().GetTilePos({2, 2}) - Vec2{0, 0.4f * kCellSize}, Tile::Coord::Keep);
    Provoke();
    ASSERT_EQ(At({2, 2})->BlockID(), kCrate);
    EXPECT_LT(At({2, 2})->Distance(Grid().GetTilePos({2, 2})), 1e-5f);
    EXPECT_EQ(CountOf(kRed), 0);
    EXPECT_EQ(mRound.state.score, 0);
}

TEST_F(GenerateBossBlockTest, TheRobotWindsUpAndStampsTheNearest) {
    BeginWith("robot", "gbrgb \n yrAAy \n gbAAr \n rgbyg");
    Provoke();
    // Still in the wind-up: no crate yet, but the board already counts as busy. Both blocks
    // stamped later touch the boss's upper left cell at 2,1.
    Tick(25);
    EXPECT_EQ(CountOf(kCrate), 0);
    EXPECT_FALSE(Board().IsStill());
    Settle();
    EXPECT_EQ(At({2, 0})->BlockID(), kCrate);
    EXPECT_EQ(At({1, 1})->BlockID(), kCrate);
    EXPECT_EQ(CountOf(kCrate), 2);
}

TEST_F(GenerateBossBlockTest, TheRobotPassesOverABlockThatGoesWhileItWindsUp) {
    BeginWith("robot", "AAr \n AA*");
    Provoke();
    // The target goes during the wind-up, and no other piece is stamped in its place.
    Strike(At({2, 0}));
    Settle();
    EXPECT_EQ(CountOf(kCrate), 0);
}

TEST_F(GenerateBossBlockTest, TheYetiFreezesTheNearestBlocksThatAreStillFree) {
    BeginWith("yeti", "gbrgb \n yrAAy \n gbAAr \n rgbyg");
    const auto isFrozen = [this](Cell cell) {
        return Grid().FindLyingIn(TileLayer::Center, cell)->HasFlag(TileFlags::Freezen);
    };
    LetItAct();
    EXPECT_TRUE(isFrozen({2, 0}));
    EXPECT_TRUE(isFrozen({1, 1}));
    LetItAct();
    // Two blocks for each act: the second passes over those already frozen and takes two others.
    EXPECT_EQ(CountOf(mBoss->TileData().cloneBlockID), 4);

    Strike(At({1, 1}));
    Settle();
    EXPECT_FALSE(isFrozen({1, 1}));
}

TEST_F(GenerateBossBlockTest, TheSnailLaysItsRugsOnTheNearestBareCells) {
    BeginWith("snail", "AArb  ..c. \n AAbg  .... \n #gyr  ....");
    LetItAct();
    std::vector<Cell> rugs;
    for (const Ref<Tile> rug : CollectTilesByID(Board(), mBoss->TileData().cloneBlockID, IdKind::Block)) {
        rugs.push_back(rug->GetCell());
    }
    // A rug is drawn at 2,0 from the start, so the act adds two and leaves that cell alone.
    EXPECT_EQ(rugs, (std::vector<Cell>{{2, 0}, {3, 0}, {2, 1}}));
}

TEST_F(GenerateBossBlockTest, TheSnailCoversAPictureBeforeAnyNearerCell) {
    // The picture fills 4,0 to 4,2 and its top cell has a rug already. The two rugs go to the rest
    // of it, although 2,0 is nearer.
    BeginWith("snail", "AArbg  ....a  ....c \n AAbgy  ....a  ..... \n rgyrb  ....a  .....");
    LetItAct();
    EXPECT_TRUE(Grid().FindLyingIn(TileLayer::Lower, {4, 1}));
    EXPECT_TRUE(Grid().FindLyingIn(TileLayer::Lower, {4, 2}));
}

} // namespace
} // namespace game
