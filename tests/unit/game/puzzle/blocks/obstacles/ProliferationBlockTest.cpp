/*
 * Goo takes over a neighbouring block after each player's move in which none of it was hit. The
 * tests follow its growth turn by turn, check which neighbours it can take, and make sure that the
 * goal counts what has grown as well as what was drawn.
 */
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "support/ObstacleTest.h"

namespace game {
namespace {

constexpr int kGoo = 520;

class ProliferationBlockTest : public ObstacleTest {
protected:
    void BeginWithGoo(std::string_view rows) {
        Level level = LevelOf(rows, "colors: red blue green yellow\ngoals: goo\n");
        // With no colour blocks coming in, a broken cell stays empty and the row can be compared
        // letter by letter.
        std::erase_if(level.spawners, [](const auto& each) { return each->template As<ColorLevelSpawner>(); });
        Begin(std::move(level));
    }
};

TEST_F(ProliferationBlockTest, ItGrowsAfterEachMoveThatSparesIt) {
    BeginWithGoo("ssrbgy");
    EndTurn(Mover::Board);
    EXPECT_EQ(Shown(), "11rbgy");
    EndTurn();
    EXPECT_EQ(Shown(), "111bgy");
    // Gravity runs again for the player, but without a new move.
    Board().StartRoutine(Board().ApplyGravityAsync(Mover::Player, 0));
    Settle();
    EXPECT_EQ(Shown(), "111bgy") << "one move counts once";

    Strike({0, 0});
    EndTurn();
    EXPECT_EQ(Shown(), ".11bgy");
    EndTurn();
    EXPECT_EQ(Shown(), ".111gy");
    EXPECT_EQ(Board().Spawners().GetProliferationBlockCount(kGoo), 3);
}

TEST_F(ProliferationBlockTest, WhatItTakes) {
    // The number is the goo left after one turn. In srs two may spread but just one block is free,
    // which gives 3; in the last case the red touches the goo only at a corner.
    const std::pair<const char*, size_t> cases[] = {
        {"rsb", 2}, {"spreads: 2 \n rsb", 3}, {"spreads: 2 \n srs", 3}, {"s*", 2},
        {"isp", 1}, {"1sr ..z", 1},           {"s# \n #r", 1},
    };
    for (const auto& [rows, goo] : cases) {
        BeginWithGoo(rows);
        EndTurn();
        EXPECT_EQ(AllOf(kGoo).size(), goo) << rows;
    }
    BeginWithGoo("*sr");
    EndTurn();
    EXPECT_EQ(AllOf(203).size(), 1u) << "colour blocks go first";
}

TEST_F(ProliferationBlockTest, TheGoalIsMetWhenNoneIsLeftWhoeverEndsTheTurn) {
    for (const Mover mover : {Mover::Player, Mover::Board}) {
        BeginWithGoo("sr#b");
        EndTurn();
        Strike({0, 0});
        EndTurn(Mover::Board);
        EXPECT_FALSE(mRound.IsGoalsComplete()) << "as many are broken as there were at first, but one has grown";
        Strike({1, 0});
        // The count falls with the strike itself, before the turn ends.
        EXPECT_EQ(Board().Spawners().GetProliferationBlockCount(kGoo), 0);
        EndTurn(mover);
        EXPECT_TRUE(mRound.IsGoalsComplete());
    }
}

} // namespace
} // namespace game
