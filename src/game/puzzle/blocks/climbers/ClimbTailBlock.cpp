/*
 * Bursts one rope cell as an ordinary obstacle first, then hands the resulting list to the linked
 * head, provided that head is still available.
 */
#include "game/puzzle/blocks/climbers/ClimbTailBlock.h"

#include "engine/core/Describe.h"
#include "game/puzzle/blocks/climbers/ClimbHeadBlock.h"

namespace game {

DESCRIBE(ClimbTailBlock) {}

void ClimbTailBlock::SetHeadBlock(ClimbHeadBlock& head) {
    mClimbHeadBlock = head;
}

TileList ClimbTailBlock::Explode(Cause cause) {
    TileList reached = ObstacleBlock::Explode(cause);
    if (GetAvailableTile(mClimbHeadBlock)) mClimbHeadBlock->OnExplodeTailTile(reached);
    return reached;
}

} // namespace game
