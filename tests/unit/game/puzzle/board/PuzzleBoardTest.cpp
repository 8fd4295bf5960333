#include "support/BoardTest.h"

namespace game {
namespace {

TEST_F(BoardTest, ATapPopsItsGroupAndTheRestRises) {
    Begin(WithoutRefill(LevelOf("rrb\nbry\ngyb")));
    Tap({0, 0});
    EXPECT_EQ(Shown(), "..b/b.y/gyb");
    EXPECT_EQ(mRound.limit, 99);
    Settle();
    EXPECT_EQ(Shown(), "byb/g.y/..b");
}

} // namespace
} // namespace game
