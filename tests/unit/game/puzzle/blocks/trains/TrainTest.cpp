/*
 * Trains drive along a rail laid down in the level and count towards the goal at its last cell. A
 * steam train gets a step from each hit and runs over the blocks in its way; an express goes as
 * far as sleepers have laid its rail. The tests strike tiles directly, run gravity with EndTurn()
 * and then look at the train's cell, mostly on boards without new colour blocks so that the result
 * is known beforehand.
 */
#include "game/puzzle/blocks/trains/RailShape.h"
#include "game/puzzle/blocks/trains/TrainBlock.h"
#include "support/BoardTest.h"

namespace game {
namespace {

constexpr int kTrain = 601;
constexpr int kExpress = 602;

class Trains : public BoardTest {
protected:
    // Gives null if the cell holds no train, which some tests use to ask whether one is there.
    Ref<TrainBlock> TrainAt(Cell cell) const { return dynamic_cast<TrainBlock*>(At(cell)); }
    bool HasRail(Cell cell) const { return Grid().FindLyingIn(TileLayer::Lower, cell) != nullptr; }
    int Arrived(int block) { return mRound.state.GetCollectBlockAmount(block, true); }

    /// The sleepers' spawner stays.
    void BeginUnfilled(std::string_view rows, std::string_view head = kUsualHead) {
        Level level = LevelOf(rows, head);
        // Without new colour blocks, the cells that a train clears stay empty and the tiles left
        // can be counted.
        std::erase_if(level.spawners, [](const auto& spawner) { return spawner->template As<ColorLevelSpawner>(); });
        Begin(std::move(level));
    }

    void Strike(Ref<Tile> tile, int times = 1) {
        for (int i = 0; i < times; ++i) Board().ExplodeTile(Cause::Blast, tile, Compliment::Ignored);
    }
    // Runs the gravity in which a struck train drives its steps, and waits until the board is at
    // rest.
    void EndTurn() {
        Board().StartApplyGravityWaitAsync();
        Settle();
    }
};

TEST_F(Trains, EachBlockThatPopsBesideOneDrivesItACellThroughTheBlocks) {
    BeginUnfilled(R"(A: train, via 5,0
                                   rAgby_
                                   rr____)");
    const Ref<TrainBlock> train = TrainAt({1, 0});
    Tap({0, 0});
    Settle();
    // Of the three reds, (0, 0) and (1, 1) touch the train and (0, 1) doesn't, so it drives two
    // cells, over the green and the blue block.
    EXPECT_EQ(train->GetCell(), (Cell{3, 0}));
    EXPECT_EQ(Grid().GetAvailableCenterTiles().size(), 2u) << "the train and the yellow block";
}

TEST_F(Trains, AnObstacleStopsItAndTheStepsBeyondAreLost) {
    BeginUnfilled("A: train, via 4,0\n Ag1__");
    const Ref<TrainBlock> train = TrainAt({0, 0});
    Strike(train, 3);
    EndTurn();
    EXPECT_EQ(train->GetCell(), (Cell{1, 0}));
    EXPECT_TRUE(train->IsStalled());

    // The crate goes, but the two steps left of the three weren't kept. The train is no longer
    // stalled, yet it needs a new hit to move.
    Strike(At({2, 0}));
    EndTurn();
    EXPECT_EQ(train->GetCell(), (Cell{1, 0}));
    EXPECT_FALSE(train->IsStalled());
}

TEST_F(Trains, HitsOnTheWayAreDrivenAtOnceAndABarredOneLetsTheBoardGo) {
    BeginUnfilled("A: train, via 5,0\n A__1__");
    const Ref<TrainBlock> train = TrainAt({0, 0});
    Strike(train);
    Board().StartApplyGravityWaitAsync();
    // The next strike must come while the train is under way; any earlier, it would just be a
    // second step to start with.
    ASSERT_TRUE(TickUntil([&] { return train->IsMoving(); }));
    Strike(train);
    TickFor(0.6f);
    EXPECT_EQ(train->GetCell(), (Cell{2, 0}));
    EXPECT_TRUE(Board().CurrentlyRearranging());

    // The crate at (3, 0) bars this step. If the step were kept waiting, the board would not come
    // to rest.
    Strike(train);
    Settle();
    EXPECT_EQ(train->GetCell(), (Cell{2, 0}));
}

TEST_F(Trains, ItRunsOverABombWithoutSettingItOff) {
    BeginUnfilled("A: train, via 3,0\n A*g_");
    Strike(At({0, 0}));
    EndTurn();
    EXPECT_TRUE(TrainAt({1, 0}));
    // Had the bomb at (1, 0) gone off, it would have taken the green block next to it.
    ASSERT_TRUE(At({2, 0}));
    EXPECT_EQ(At({2, 0})->TileData().color, BlockColor::Green);
}

TEST_F(Trains, ItTurnsWithItsRailAndCountsAtTheStation) {
    BeginUnfilled("A: train, via 0,0 0,2\n _A\n __\n __", "goals: 1 train\n");
    const Ref<TrainBlock> train = TrainAt({1, 0});
    EXPECT_EQ(train->TrainDir(), BlockAnchor::Center);
    // The rail runs from (1, 0) left to (0, 0) and then down, so the first two steps face two
    // ways.
    for (const BlockAnchor facing : {BlockAnchor::Left, BlockAnchor::Bottom}) {
        Strike(train);
        EndTurn();
        EXPECT_EQ(train->TrainDir(), facing);
    }
    EXPECT_EQ(Arrived(kTrain), 0);

    // Just (0, 2) is left of the rail. The steps to spare do no harm, and the train counts once.
    Strike(train, 5);
    EndTurn();
    EXPECT_FALSE(train);
    EXPECT_EQ(Arrived(kTrain), 1);
    EXPECT_EQ(mRound.flownToGoal, 1);
}

TEST_F(Trains, TheExpressFollowsTheRailsThatSleepersLayAndNeedsNoneInTheStation) {
    BeginUnfilled("A: express, via 4,0\n A____kkkk", "goals: 1 express\n");
    const Ref<TrainBlock> express = TrainAt({0, 0});
    Strike(express);
    EndTurn();
    // A hit gives an express no step, and no rail is laid yet.
    EXPECT_EQ(express->GetCell(), (Cell{0, 0}));

    Strike(At({5, 0}));
    Strike(At({6, 0}));
    // Each sleeper lays the next missing cell of the rail, counted from the express.
    EXPECT_TRUE(HasRail({1, 0}) && HasRail({2, 0}));
    EXPECT_FALSE(HasRail({3, 0}));
    EndTurn();
    EXPECT_EQ(express->GetCell(), (Cell{2, 0}));

    // This one lays (3, 0), the last cell before the station at (4, 0).
    Strike(At({7, 0}));
    Strike(At({8, 0})); // One too many.
    EndTurn();
    EXPECT_EQ(Arrived(kExpress), 1);
}

TEST_F(Trains, AnExpressWaitsBeforeACrateAndGoesOnWhenThatIsGone) {
    BeginUnfilled("A: express, via 3,0\n A_1_kk", "goals: 1 express\n");
    Strike(At({4, 0}));
    Strike(At({5, 0}));
    EndTurn();
    EXPECT_TRUE(TrainAt({1, 0}));

    // The rail under the crate is laid already, so the express needs no other sleeper to go on to
    // (3, 0).
    Strike(At({2, 0}));
    EndTurn();
    EXPECT_EQ(Arrived(kExpress), 1);
}

TEST_F(Trains, SleepersLayTheRailOfTheExpressAlsoBesideASteamTrainButNoneDuringTheAward) {
    BeginUnfilled("A: train, via 2,0\n B: express, via 3,1\n A__#kk\n B_____");
    Strike(At({4, 0}));
    EXPECT_TRUE(HasRail({1, 1}));

    // The hold lasts to the end of the test, so the second sleeper breaks during the award.
    const ConditionHold awarding = Board().Conditions().Hold(PBCondiType::Awarding);
    Strike(At({5, 0}));
    EXPECT_FALSE(HasRail({2, 1}));
}

TEST_F(Trains, RailsJoinTheirNeighbours) {
    const Level level = LevelOf("A: train, via 3,0 3,3 0,3 0,1 2,1\n A...\n ....\n ....\n ....");
    // A bend at 0 degrees joins left and below, as at (3, 0); 90 joins below and right, 180 right
    // and above, 270 above and left. Neighbours count by their order on the rail: (0, 0) stays
    // straight although the rail comes back to (0, 1) beneath it.
    const std::tuple<Cell, bool, float> cases[] = {{{0, 0}, false, 0},  {{3, 0}, true, 0},   {{3, 1}, false, 90},
                                                   {{3, 3}, true, 270}, {{0, 3}, true, 180}, {{0, 1}, true, 90}};
    for (const auto& [cell, isBend, degrees] : cases) {
        const RailShape shape = ShapeOfRail(level, 1, cell);
        EXPECT_EQ(std::pair(shape.isBend, shape.degrees), std::pair(isBend, degrees)) << cell.x << "," << cell.y;
    }
}

TEST_F(Trains, ARailThatHoldsACellTwiceIsRefused) {
    Level level = LevelOf("A: express, via 2,0\n A..");
    // Cells 0 and 1 come twice. The rail is spoilt by hand after the drawing has been read, so it
    // is Begin() that must refuse it.
    level.trainRailGroups[1] = {0, 1, 0, 1, 2};
    EXPECT_FALSE(mRound.Begin(std::move(level)));
}

TEST_F(Trains, RandomPlayBringsBothHomeAndLeavesAnOrderlyBoard) {
    // The express needs rail at (5, 1), (4, 1) and (4, 2), but one sleeper is drawn, so the others
    // must come from the drops.
    Begin(LevelOf(R"(A: train, via 2,4 2,2 0,2
                     B: express, via 4,1 4,3
                     drops: 6 k
                     .......
                     ......B
                     .......
                     .......
                     A....k.
                     .......)",
                  "colors: red blue green\n goals: 1 train, 1 express\n"));
    PlayAtRandom(150);
    EXPECT_TRUE(mRound.IsGoalsComplete()) << Shown();
}

TEST_F(Trains, ItDrivesThroughATunnelAndTheBlockInIt) {
    constexpr int kTunnel = 613;
    BeginUnfilled("A: train, via 4,0\n Agb__");
    const Ref<TrainBlock> train = TrainAt({0, 0});
    const Ref<Tile> inside = At({1, 0});
    // The tunnel is put over the green block, which stays in the centre layer but can't move.
    ASSERT_TRUE(Grid().CreateTileFromIndex(Cell{1, 0}, kTunnel, 0, Fx::Hidden));
    TickFor(1);
    ASSERT_EQ(Grid().FindLyingIn(TileLayer::Center, {1, 0}), inside.Get());
    ASSERT_FALSE(inside->IsMoveable());

    Strike(train, 2);
    EndTurn();
    EXPECT_EQ(train->GetCell(), (Cell{2, 0}));
    EXPECT_FALSE(inside);
    // With the block gone, At() finds the tunnel itself, which the train has left standing.
    EXPECT_EQ(At({1, 0})->BlockID(), kTunnel);
}

} // namespace
} // namespace game
