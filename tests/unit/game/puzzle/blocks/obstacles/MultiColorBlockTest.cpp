/*
 * A sorter has four pegs, one for each colour it wants, and breaks when the last is taken. The
 * tests pop colours beside it or strike it with boosters, and read the colours still wanted
 * through Wanted().
 */
#include "support/ObstacleTest.h"

namespace game {
namespace {

class MultiColorBlockTest : public ObstacleTest {
protected:
    /// The first letters of the colours that would hit it now.
    static std::string Wanted(const Tile& sorter) {
        std::string letters;
        for (int color = 0; color <= static_cast<int>(BlockColor::Yellow); ++color) {
            // The letters stand in the order of BlockColor's values, so a colour added before
            // Yellow needs its letter at the same index.
            if (sorter.IsNearExplode(static_cast<BlockColor>(color))) letters += "bgopry"[color];
        }
        return letters;
    }
};

TEST_F(MultiColorBlockTest, EachColourCountsOnceAndTheFourthBreaksIt) {
    BeginBare("mr \n #r \n #b \n #b \n #r \n #r \n #g \n #g \n #y \n #y");
    const Ref<Tile> sorter = At({0, 0});
    // The pairs reach (1, 0) in turn: red, blue, red, green, yellow. The second red finds its peg
    // gone, so gy stands twice.
    for (const char* wanted : {"bgy", "gy", "gy", "y"}) {
        Pop({1, 0});
        EXPECT_EQ(Wanted(*sorter), wanted);
    }
    Pop({1, 0});
    EXPECT_FALSE(sorter);

    mRound.Restart();
    EXPECT_EQ(Wanted(*At({0, 0})), "bgry") << "it comes back whole from its pool";
}

TEST_F(MultiColorBlockTest, OneTurnTakesOnePeg) {
    BeginBare("rmb");
    Board().ExplodeTile(Cause::Match, At({0, 0}), Compliment::Ignored);
    // The red match has used up this turn, so blue is still wanted afterwards.
    Board().ExplodeTile(Cause::Match, At({2, 0}), Compliment::Ignored);
    EndTurn();
    EXPECT_EQ(Wanted(*At({1, 0})), "bgy");
}

TEST_F(MultiColorBlockTest, ABoosterTakesTheFirstPegAndABlastNone) {
    BeginBare("m*");
    // A booster needs no matching colour: the three strikes take blue, green and red.
    for (int i = 0; i < 3; ++i) Strike({0, 0}, {.isBooster = true});
    Pop({1, 0});
    ASSERT_EQ(Shown(), "1.");
    EXPECT_EQ(Wanted(*At({0, 0})), "y");
    EXPECT_FALSE(At({0, 0})->HasFlag(TileFlags::ExplodePlayEffect)) << "it wasn't shown bursting";
}

TEST_F(MultiColorBlockTest, ALevelOfTwoColoursRepeatsThem) {
    Begin(WithoutRefill(LevelOf("mm", "colors: red blue\ngoals: sorters\n")));
    EXPECT_EQ(Board().CurrentLevel().availableColors.size(), 4u);
    EXPECT_EQ(Wanted(*At({1, 0})), "br");
    for (int i = 0; i < 4; ++i) Strike({0, 0}, {.isBooster = true});
    EXPECT_EQ(Shown(), ".4");
}

} // namespace
} // namespace game
