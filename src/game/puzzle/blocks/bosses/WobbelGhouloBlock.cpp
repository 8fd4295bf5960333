#include "engine/core/Describe.h"
#include "game/frame/Collections.h"
#include "game/puzzle/blocks/bosses/OssikGhouloBlock.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/specials/SpecialBlock.h"

namespace game {

/// The jelly: it comes down to its line as the ghost does, and at each step on the way spoils one of the bombs.
class WobbelGhouloBlock final : public OssikGhouloBlock {
    COMPONENT(WobbelGhouloBlock, OssikGhouloBlock);

    std::string_view GetIconResName() const override { return "blast_wobbel_goalline"; }
    void PlayGoalState() override { PlayCompletedState(); }

    Routine OnMoveCompleted() override {
        if (IsCheckGoal()) co_await OssikGhouloBlock::OnMoveCompleted();
        else if (SpoilABomb()) SetAnimatorTrigger("Collecting");
    }

    /// A bomb on a walker's way is spared, since a firm clone would bar it.
    bool SpoilABomb() {
        TileList bombs = CollectSpecialBlocks();
        while (!bombs.empty()) {
            if (CreateCloneTile(TakeRandomItem(bombs, Board().Dice()))) return true;
        }
        return false;
    }

    TileList CollectSpecialBlocks() const {
        TileList bombs = Board().Grid().GetAvailableCenterTiles();
        std::erase_if(bombs, [](Ref<Tile> tile) {
            return !dynamic_cast<SpecialBlock*>(tile.Get()) || !IsUnclaimed(*tile) || tile->IsExistUpperTile();
        });
        return bombs;
    }
};

DESCRIBE(WobbelGhouloBlock) {}

} // namespace game
