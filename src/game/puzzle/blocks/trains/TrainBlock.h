#pragma once

#include "game/puzzle/board/tiles/ObstacleBlock.h"

#include <span>

namespace game {

/// Drives along the rail that its group names, after each turn, and counts for its goal when it reaches the rail's
/// last cell, the station. No blow ever breaks it. A kind says where its steps come from. A train is one car.
class TrainBlock : public ObstacleBlock {
    COMPONENT(TrainBlock, ObstacleBlock);

public:
    BlockAnchor TrainDir() const { return mTrainDir; }
    /// Its place along its rail, from 0; none if it stands beside it.
    std::optional<int> GetCoordToWaypoint() const;
    /// None outside the rail.
    std::optional<Cell> GetWaypoint(int index) const;
    /// Whether there is a next cell, and nothing in it bars the way.
    bool IsMoveableNextRail() const;

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    int CalcExplodeDamage(Hit hit) override;
    void OnDamage(BlockAnchor direction) override;
    void SetDirection(BlockAnchor direction) override;
    bool IsMoving() const override { return mIsMoving; }
    bool IsStalled() const override { return !IsMoveableNextRail(); }
    bool IsListedInGroup() const override { return false; }
    bool IsFinalTransition() const override { return false; }
    int GetTransitionRemainStep() const override { return CurrentTransStep(); }

protected:
    /// The cells that it may drive now. Those that it can't, since its way is barred, are lost.
    virtual int TakeMoveCount() = 0;
    /// The numbers of its rail's cells; empty if the level has no such rail.
    std::span<const int> RailWaypoints() const;

private:
    std::optional<Cell> NextWaypoint() const;
    bool IsArrivedStation() const;
    void OnLevelPostRearranged();
    Routine Drive(int steps);
    void DestroyObstacleTile(Cell cell);
    void SetMoving(bool isMoving);
    void Arrive();

    BlockAnchor mTrainDir = BlockAnchor::Right;
    bool mIsMoving = false;
};

} // namespace game
