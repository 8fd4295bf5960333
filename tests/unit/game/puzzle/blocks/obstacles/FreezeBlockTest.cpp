/*
 * Ice holds a block in place and out of play until its hits are used up or its phase ends; the
 * block itself survives and can then rise.
 */
#include "support/ObstacleTest.h"

namespace game {
namespace {

using FreezeBlockTest = ObstacleTest;

TEST_F(FreezeBlockTest, ABlockHangsInItsIceUntilTheLastHitAndThenRises) {
    BeginBare(R"(Z: ice, 2 hits
                 r  .
                 r  .
                 b  Z
                 g  .)");
    // The reds touch the ice at (0, 2), so their pop takes the first of its two hits.
    Pop({0, 0});
    EXPECT_EQ(Shown(), "././_/g");
    Strike({0, 2});
    Settle();
    EXPECT_EQ(Shown(), "b/g/./.");
}

TEST_F(FreezeBlockTest, WhatIsFrozenJoinsNoGroupAndOutlastsTheBlastThatThawsIt) {
    BeginBare("rr#*-  z..z.");
    EXPECT_EQ(Board().ListMoves().size(), 1u) << "only the free line";
    Pop({4, 0});
    EXPECT_EQ(Shown(), "r.#1.");
}

TEST_F(FreezeBlockTest, TheEndOfItsPhaseThawsIt) {
    BeginBare("_  . \n b  z");
    Grid().OnStartPhase(2);
    Settle();
    EXPECT_EQ(Shown(), "b/.");
}

} // namespace
} // namespace game
