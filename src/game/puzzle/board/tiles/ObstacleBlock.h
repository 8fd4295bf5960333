#pragma once

#include "game/puzzle/board/tiles/Tile.h"

namespace game {

/// A piece that breaks in steps, with a look for each: crates and carpets, and the base of every other obstacle.
/// Its animator has a state "step1", "step2" ... for each look, chosen by the integer "TransitionStep".
class ObstacleBlock : public Tile {
    COMPONENT(ObstacleBlock, Tile);

public:
    /// From 1 to its row's `transitionStep`.
    int CurrentTransStep() const { return mTransStep; }
    void SetCurrentTransStep(int step) { mTransStep = step; }
    int GetCurrentAinmStep() const;
    /// With `Fx::Hidden` it jumps to that look.
    void SetTransitionAnimation(int step, Fx fx);
    /// Tells the other pieces of its cell that it was hit.
    void NotifyExplodeLayer();
    /// Whether an item hides under it.
    void OnMoveCollectInside(bool isInside);

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    void OnEndPhase(int phaseNum) override;
    void SetPosition(Vec2 position, Coord coord) override;
    using Tile::Explode;
    TileList Explode(Cause cause) override;
    int CalcExplodeDamage(Hit hit) override;
    bool IsFinalTransition() const override { return GetTransitionRemainStep() == 0; }
    bool IsMovableTransition(int step) const override { return mTransStep + step < TileData().transitionStep; }
    int MoveNextTransition(int step) override;
    int CheckNextTransition(int step) const override;
    int GetTransitionRemainStep() const override { return std::max(0, TileData().transitionStep - mTransStep); }
    void ResetGroupID() override { SetGroupID(0); }

protected:
    void DoDestroy(Exit exit, Scoring scoring) override;

private:
    int mTransStep = 1;
};

} // namespace game
