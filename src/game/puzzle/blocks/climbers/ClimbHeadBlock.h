#pragma once

#include "game/puzzle/board/state/BoardConditions.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

class ClimbBlockSpawner;
class ClimbHookIcon;

/// A monkey. It hangs in front of the blocks and climbs a row every `intervalTurn` moves; at the top row the stage is
/// lost. It falls when it or any piece of its rope is hit.
class ClimbHeadBlock final : public ObstacleBlock {
    COMPONENT(ClimbHeadBlock, ObstacleBlock);

public:
    /// Hangs its rope from that row down, and comes up on it from below the board.
    void Enter(ClimbBlockSpawner& spawner, int topRow);
    /// The rows that it has yet to climb.
    int GetColumnBetweenCount() const { return std::max(GetCell().y - mCompletColumn, 0); }
    /// Adds itself and its whole rope to an explosion that has reached a piece of the rope.
    void OnExplodeTailTile(TileList& reached);

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    using ObstacleBlock::Explode;
    TileList Explode(Cause cause) override;
    void OnDamage(BlockAnchor direction) override;
    void SetBoosterHighlight(bool isHighlight) override;
    bool PlayAnimation(BlockAnimType type, BlockAnchor direction = BlockAnchor::Left) override;

private:
    void DoDestroy(Exit exit, Scoring scoring) override;
    void DoReset() override;
    void LetGo();

    void CreateHookAndTailTiles();
    Routine MoveTileToCreatePosition();
    void OnLevelWasRearranged(Mover mover);
    void ShowEagerness();
    bool CanClimbInto(Cell cell) const;
    void MoveToNextTile();
    void OnClimbed();
    void OnClimbCompleted(float delay);
    void AddRopeTo(TileList& reached) const;

    bool mClimbCompleted = false;
    bool mExplodedFromTailTile = false;
    int mCompletColumn = 0;       ///< The top row of its column.
    int mCumulativeTurnCount = 0; ///< The player's moves since it last climbed.
    Ref<ClimbHookIcon> mClimbHookIcon;
    Ref<ClimbBlockSpawner> mClimbSpawner;
    TileList mTailTiles;
    ConditionHold mClimbing;
};

} // namespace game
