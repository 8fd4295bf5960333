#pragma once

#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

class ClimbHeadBlock;

/// One cell of a monkey's rope. Cutting it brings the monkey down.
class ClimbTailBlock final : public ObstacleBlock {
    COMPONENT(ClimbTailBlock, ObstacleBlock);

public:
    void SetHeadBlock(ClimbHeadBlock& head);

    using ObstacleBlock::Explode;
    TileList Explode(Cause cause) override;

private:
    Ref<ClimbHeadBlock> mClimbHeadBlock;
};

} // namespace game
