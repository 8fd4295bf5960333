/*
 * Plays the award that ends a won stage, where spare moves turn blocks into special ones that then
 * go off. Cases set the level and the spare moves through Award, and TicksToResult times the wait
 * and checks that exactly one result came, a win.
 */
#include "game/puzzle/board/search/TileSearches.h"
#include "game/tables/rows/StageRows.h"
#include "support/BoardTest.h"

namespace game {
namespace {

class AwardTest : public BoardTest {
protected:
    void Award(Level level, int spareMoves) {
        Begin(std::move(level));
        // Begin leaves the limit at 100, so this has to come after it and before the award starts.
        mRound.limit = spareMoves;
        Board().AwardSpecialBlocks();
    }
    void Skip() const { Board().Conditions().AddPBCondition(PBCondiType::AwardSkiped); }
    size_t Specials() const { return CollectTilesByType(Board(), BlockType::Special).size(); }

    int TicksToResult() {
        const int64_t start = Clock::Get().Frame();
        EXPECT_TRUE(TickUntil([this] { return !mRound.results.empty(); })) << Board().Conditions().Describe();
        EXPECT_EQ(mRound.results, std::vector{kStageWon});
        return static_cast<int>(Clock::Get().Frame() - start);
    }
};

TEST_F(AwardTest, EachSpareMoveTakesOneBlockThatIsSeen) {
    Award(LevelOf("r1bg"), 5);
    EXPECT_EQ(Specials(), 1);
    EXPECT_EQ(mRound.state.score, 0);
    TicksToResult();
    // The r, b and g take one move each and the crate takes none: 5 - 3 = 2.
    EXPECT_EQ(mRound.limit, 2);
    EXPECT_EQ(Specials(), 0);
    EXPECT_FALSE(Board().CurrentlyHandleInput());
}

TEST_F(AwardTest, WithoutSpareMovesOnlyTheSpecialBlocksThatAreThereGoOff) {
    Award(WithoutRefill(LevelOf("r*bg!y")), 0);
    TicksToResult();
    // The piece at column 1 takes both its neighbours along, the one at column 4 just itself.
    EXPECT_EQ(Shown(), "...g.y");
}

TEST_F(AwardTest, ASkipDoesTheRestAtOnce) {
    Award(LevelOf(".....\n.....\n....."), 10);
    Skip();
    EXPECT_LE(TicksToResult(), 16);
    EXPECT_EQ(mRound.limit, 0);
    EXPECT_EQ(Specials(), 0);
    EXPECT_GT(mRound.state.score, 0);
}

TEST_F(AwardTest, ASpecialBlockThatOutlivesItsExplosionIsTriedOnce) {
    for (const bool skips : {false, true}) {
        Level level = WithoutRefill(LevelOf("r*b"));
        level.tileLayers[TileLayer::Center][1]->shield = 99;
        // Without this, the wait in TicksToResult would end at once on the result of the first
        // pass.
        mRound.results.clear();
        Award(std::move(level), 0);
        if (skips) Skip();
        TicksToResult();
        EXPECT_EQ(At({1, 0})->CurrentShield(), 98);
    }
}

TEST_F(AwardTest, TheClearWaitLastsThreeSecondsAndKeepsTheAwardOut) {
    Begin("rb");
    Board().PlayClearAnimation();
    Board().AwardSpecialBlocks();
    EXPECT_FALSE(Board().CurrentlyHandleInput());
    EXPECT_EQ(TicksToResult(), 3 * kTicksPerSecond);
    EXPECT_EQ(mRound.limit, 100);
    EXPECT_FALSE(Board().CurrentlyAwarding());
}

} // namespace
} // namespace game
