#pragma once

#include "game/puzzle/blocks/bosses/BossBlock.h"

namespace game {

/// A boss that stays in its place and brings forth the block that its row names, a few at each move.
class GenerateBossBlock : public BossBlock {
    COMPONENT(GenerateBossBlock, BossBlock);

protected:
    /// Tries the candidates in their order until it has made its row's number of clones, or one if that is 0.
    /// `makeClone` answers whether it has made one, and so does this.
    template <class List, class MakeClone> bool Generate(const List& candidates, MakeClone makeClone) const {
        int made = 0;
        for (const auto& candidate : candidates) {
            if (makeClone(candidate) && ++made >= TileData().cloneBlockCount) break;
        }
        return made > 0;
    }

    /// The uncovered blocks of the level's colours, nearest first.
    TileList CollectGenerateTilesForMoveable() const;
    /// Of those, one for each cell of this phase in which a firm piece may be made. Slopes come last.
    TileList CollectGenerateTilesForConcrete() const;
};

} // namespace game
