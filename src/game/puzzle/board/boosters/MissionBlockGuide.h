#pragma once

#include "game/puzzle/board/BoardTypes.h"

#include <map>

namespace game {

/// Chooses what a missile or a skill should hit so that it helps the player most. It changes nothing on the board.
class MissionBlockGuide {
public:
    explicit MissionBlockGuide(PuzzleBoard& board) : mBoard(board) {}

    /// At most so many, none twice, in this order: bosses, what the open goals ask for, what opens a chain lock, what
    /// keeps an item from its goal post, any obstacle, any colour block.
    const TileList& FoundTargetBlock(int count);

private:
    /// Candidates by the blows that they cost.
    using CostMap = std::map<int, TileList>;

    void GetBossBlock();
    void GetMissionBlock();
    void GetChainLockBlockTarget();
    void GetGoalCollectBlock();
    void GetRandomObstacleBlock();
    void GetRandomColorBlock();

    void GetExplodeCostLowerTile(const Tile& lowerTile, CostMap& costs) const;
    void GetExplodeCostPieceCollectTile(const Tile& picture, CostMap& costs) const;
    TileList FindInTheWayOf(const Tile& item) const;
    const Tile* FindCenterTileOf(const Tile& tile) const;

    void TakeCheapest(const CostMap& costs);
    void TakeAny(TileList candidates);
    bool IsFull() const { return std::ssize(mTargetList) >= mCount; }

    PuzzleBoard& mBoard;
    int mCount = 0;
    TileList mTargetList;
};

} // namespace game
