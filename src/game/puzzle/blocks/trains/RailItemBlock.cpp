#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// A sleeper: breaking it lays the next rail before the express.
class RailItemBlock final : public ObstacleBlock {
    COMPONENT(RailItemBlock, ObstacleBlock);

public:
    using ObstacleBlock::Explode;
    TileList Explode(Cause cause) override {
        TileList reached = ObstacleBlock::Explode(cause);
        if (!Board().CurrentlyAwarding())
            Board().Events().Invoke<TrainRailItemCollect>(Board().Grid().FindTileIndex(*this));
        return reached;
    }
};

DESCRIBE(RailItemBlock) {}

} // namespace game
