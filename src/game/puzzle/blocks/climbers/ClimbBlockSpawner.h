#pragma once

#include "game/puzzle/board/spawn/TileSpawner.h"

#include <optional>

namespace game {

struct ClimbLevelSpawner;

/// Brings monkeys into the columns of its group, in waves. The wait for a wave begins when the one before has gone.
class ClimbBlockSpawner final : public DynamicBlockSpawner {
public:
    ClimbBlockSpawner(PuzzleBoard& board, const ClimbLevelSpawner& record);

    /// Whether a wave is due.
    bool IsAvailable() const override;
    void OnBlockDestory(const Tile& climber);
    /// A monkey has climbed. After the wave's last one, the board settles.
    void ApplyGravityWaitAsync(const Tile& climber);

private:
    struct Column {
        int top = 0;
        int bottom = 0;
    };

    void OnLevelPostRearranged(Mover mover);
    void CreateTilesWasRearranged();
    /// The rows that a rope would span; none unless they are two or more, in one piece, and free.
    std::optional<Column> GetSpawnableTileColumn(int x) const;
    bool HasRoom() const;

    const ClimbLevelSpawner& mLevelSpawner;
    int mLastSpawnTurnNumber = 0;
    TileList mClimbBlocks; ///< What is left of the last wave.
};

} // namespace game
