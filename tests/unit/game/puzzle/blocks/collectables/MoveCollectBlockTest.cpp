/*
 * A duck hidden in one of several baskets is found by a hit on that basket alone, and it hops to
 * another after every second move of the player. The tests strike baskets and end turns by hand to
 * check both.
 */
#include "support/ObstacleTest.h"

namespace game {
namespace {

constexpr int kDuck = 530;

using MoveCollectBlockTest = ObstacleTest;

TEST_F(MoveCollectBlockTest, ItIsFoundOnlyWithItsOwnBasket) {
    Begin(WithoutRefill(LevelOf("_?r#  uu.. \n ##rb  ....", "goals: 1 duck\n")));
    const Ref<Tile> duck = AllOf(kDuck).at(0);
    Board().DamageTiles({duck}, {.count = 5, .isBooster = true}, Compliment::Ignored);
    // The duck sits at (1, 0), so this hits the empty basket, and the board's turn that follows
    // gives it no reason to hop.
    Strike({0, 0});
    EndTurn(Mover::Board);
    EXPECT_TRUE(duck);

    Pop({2, 0});
    EXPECT_FALSE(duck);
    EXPECT_TRUE(mRound.IsGoalsComplete());
}

TEST_F(MoveCollectBlockTest, DucksHopEverySecondMoveAndNeverShareABasket) {
    BeginBare("??__#_  uuuu.u");
    const TileList ducks = AllOf(kDuck);
    std::set<int> columns;
    for (int period = 0; period < 12; ++period) {
        const Cell before = ducks[0]->GetCell();
        EndTurn();
        EXPECT_EQ(ducks[0]->GetCell(), before);
        EndTurn();
        EXPECT_NE(ducks[0]->GetCell(), ducks[1]->GetCell());
        for (const Ref<Tile> duck : ducks) {
            EXPECT_EQ(Grid().FindLyingIn(TileLayer::Center, duck->GetCell()), duck.Get());
            // The column comes from the position on screen, so a duck drawn away from its cell
            // would show up here.
            columns.insert(Grid().NearestCell(duck->GetPosition()).x);
        }
    }
    EXPECT_EQ(columns, (std::set{0, 1, 2, 3})) << "the basket beyond the stone is out of reach";
}

} // namespace
} // namespace game
