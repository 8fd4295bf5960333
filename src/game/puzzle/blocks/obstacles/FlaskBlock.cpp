#include "engine/core/Describe.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/specials/SpecialBomb.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// Bursts when it is hit, and takes the pieces within its row's range along.
class FlaskBlock final : public ObstacleBlock {
    COMPONENT(FlaskBlock, ObstacleBlock);

public:
    using ObstacleBlock::Explode;
    TileList Explode(Cause cause) override {
        TileList reached = ObstacleBlock::Explode(cause);
        for (const Ref<Tile> tile : SpecialBomb::TilesInRange(Board(), GetPosition(), TileData())) {
            AddIfNotContains(reached, tile);
            tile->ExplodeLocked();
        }
        return reached;
    }
};

DESCRIBE(FlaskBlock) {}

} // namespace game
