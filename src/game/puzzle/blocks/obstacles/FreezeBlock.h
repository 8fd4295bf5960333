#pragma once

#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// Ice. It holds the floating piece under it fast, and stands in its place as a solid one, until it breaks or its
/// phase ends.
class FreezeBlock final : public ObstacleBlock {
    COMPONENT(FreezeBlock, ObstacleBlock);

public:
    enum class Frozen { Yes, No };
    /// The level's own ice freezes by itself; whoever makes ice later calls this.
    void SetFreezeCenterBlock(Frozen frozen);

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    void OnEndPhase(int phaseNum) override;

private:
    void DoDestroy(Exit exit, Scoring scoring) override;
    void OnLayerWasLoaded() { SetFreezeCenterBlock(Frozen::Yes); }
};

} // namespace game
