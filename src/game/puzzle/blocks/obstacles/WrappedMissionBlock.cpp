#include "engine/core/Describe.h"
#include "game/puzzle/blocks/obstacles/WrappedBlock.h"

namespace game {

/// The sack: a parcel that throws its firm clones at blocks all over the board, too.
class WrappedMissionBlock final : public WrappedBlock {
    COMPONENT(WrappedMissionBlock, WrappedBlock);

    void GenerateWrapTiles() override { AddClones(TurnBlocks(TileData().cloneBlockCount)); }
};

DESCRIBE(WrappedMissionBlock) {}

} // namespace game
