/*
 * Plays out how hidden and covered items are collected, and how a hidden item moves about beneath
 * its cover. The fixture replaces the block table and registers HiddenThing as the prefab behind
 * two of its rows. BeginWith stacks those blocks on a drawn row, and EndATurn then runs the turn's
 * end without needing a tap.
 */
#include "support/BoardTest.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

#include <set>

namespace game {

/// Is found when nothing lies over it, and hops wherever it is told.
class HiddenThing final : public ObstacleBlock {
    COMPONENT(HiddenThing, ObstacleBlock);

    bool IsCollectCompleted() const override { return !IsExistUpperTile(); }

    bool MoveObstacleInside(Tile& obstacle) override {
        // The obstacle passed in marks the destination, so its column is noted as the hop's target
        // before this tile moves there.
        hops.push_back(obstacle.GetCell().x);
        Board().Grid().SetTile(*this, obstacle.GetCell(), Coord::Update);
        return true;
    }

public:
    std::vector<int> hops;
};

DESCRIBE(HiddenThing) {}

namespace {

constexpr int kBush = 500;
constexpr int kMouse = 501;
constexpr int kPicture = 502;

class TileCollectorTest : public BoardTest {
protected:
    // The mouse row refers to block 500 and has an interval of 2; the scores 7 and 30 differ so
    // that a total tells which item was collected.
    TileCollectorTest() {
        AddContent("templates/tiles/hidden.prefab", "<HiddenThing/>");
        AddContent("tables/block.csv",
                   "index,baseID,refID,type,sub,color,layer,resource,score,moveCheck,matchCheck,destructCheck,"
                   "nearExplodeMatch,overlapExplodeMatch,intervalTurn\n"
                   "105,105,0,Normal,Red,Red,Center,block_red,0,1,1,1,None,None,0\n"
                   "500,500,0,Obstacle,None,None,Upper,carpet,0,0,0,1,None,None,0\n"
                   "501,501,500,Obstacle,MoveCollect,None,Center,hidden,7,0,0,1,None,None,2\n"
                   "502,502,0,Obstacle,PieceCollect,None,Lowest,hidden,30,0,0,1,None,None,0\n");
        ReloadContent();
    }

    /// One row, with further blocks in the columns given.
    void BeginWith(std::string_view row, const std::vector<std::pair<int, int>>& blocksAndColumns) {
        Level level = WithoutRefill(LevelOf(row, "colors: red\ngoals: 99 red\n"));
        for (const auto& [block, x] : blocksAndColumns) {
            // The table decides the layer, so a picture, a mouse and a bush can share a column
            // without replacing one another.
            LevelLayer& layer = level.tileLayers[BlockTables::GetBlockData(block)->layer];
            // Makes room for every column before one is written.
            layer.resize(level.width);
            layer[x] = std::make_shared<ObstacleTile>();
            layer[x]->x = x;
            layer[x]->index = block;
        }
        Begin(std::move(level));
    }

    void EndATurn(Mover mover) {
        // Runs the gravity routine directly in the name of the given mover; Settle then lets it
        // finish before anything is checked.
        Board().StartRoutine(Board().ApplyGravityAsync(mover, 0));
        Settle();
    }
};

TEST_F(TileCollectorTest, WhatATurnUncoversIsCollectedInThatSameTurn) {
    BeginWith("rr__", {{kPicture, 0}, {kPicture, 2}, {kBush, 2}, {kMouse, 3}, {kBush, 3}});
    Tap({0, 0});
    Settle();
    // The tap clears the reds above the picture in column 0, worth 30. The picture in column 2
    // stays under its bush, and the collecting adds neither a turn nor a second end check.
    EXPECT_EQ(mRound.state.score, 30);
    EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 1);
    EXPECT_EQ(mRound.endChecks, 1);

    // Removes the bush, the topmost tile of column 3. The mouse beneath is then free and adds 7 to
    // the 30 at the turn's end.
    Board().ExplodeTile(Cause::Blast, At({3, 0}), Compliment::Counts);
    EndATurn(Mover::Board);
    EXPECT_EQ(mRound.state.score, 37);
    EXPECT_EQ(CollectTilesByID(Board(), kPicture, IdKind::Block).size(), 1);
}

TEST_F(TileCollectorTest, AHiddenItemHopsWithinItsThicketAtEverySecondMoveOfThePlayer) {
    BeginWith("_____", {{kMouse, 0}, {kBush, 0}, {kBush, 1}, {kBush, 2}, {kBush, 4}});
    const auto& mouse = Grid().GetTile(TileLayer::Center, {0, 0})->Object().Get<HiddenThing>();
    EndATurn(Mover::Player);
    EndATurn(Mover::Board);
    // One player turn is short of the interval of two, and the board's turn does not count towards
    // it.
    EXPECT_TRUE(mouse.hops.empty());

    for (int turn = 1; turn < 60; ++turn) EndATurn(Mover::Player);
    // The loop brings the player's turns to 60, and every second one gives a hop. Column 4 is
    // never reached, because column 3 has no bush to join it to the rest.
    EXPECT_EQ(mouse.hops.size(), 30);
    EXPECT_EQ(std::set(mouse.hops.begin(), mouse.hops.end()), (std::set{0, 1, 2}));
}

} // namespace
} // namespace game
