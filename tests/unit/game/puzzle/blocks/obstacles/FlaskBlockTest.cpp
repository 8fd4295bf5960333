/*
 * Pops two reds beside a pair of flasks and checks that no crate loses more than one hit to them.
 */
#include "support/BoardTest.h"

namespace game {
namespace {

using FlaskBlockTest = BoardTest;

TEST_F(FlaskBlockTest, APopBesideItSetsOffTheFlasksInItsRangeAndEachCrateIsHitOnce) {
    Begin(WithoutRefill(LevelOf(R"(#3333#
                                   rff1#1
                                   r#####)")));
    Tap({0, 2});
    Settle();
    EXPECT_EQ(Shown(), "#2223#/....#1/.#####");
}

} // namespace
} // namespace game
