#pragma once

#include "game/puzzle/blocks/bosses/GenerateBossBlock.h"

namespace game {

/// The fox: with a wave of its wand, colour blocks anywhere on the board become its clones.
class CenterBossBlock : public GenerateBossBlock {
    COMPONENT(CenterBossBlock, GenerateBossBlock);

protected:
    void OnAttack() override;
    TileList CollectGenerateTiles() const;
    /// False if none of them could be changed.
    bool ChangeTiles(const TileList& targets);

    bool mIsCollectTilesShuffle = true; ///< Otherwise it takes the nearest.
};

} // namespace game
