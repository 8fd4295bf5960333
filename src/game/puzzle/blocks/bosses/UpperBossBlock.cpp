#include "engine/core/Describe.h"
#include "engine/physics/Body.h"
#include "game/puzzle/blocks/bosses/GenerateBossBlock.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"

namespace game {

/// The yeti: it freezes the nearest colour blocks under its clones. Those must be solid, as frozen blocks are not.
class UpperBossBlock final : public GenerateBossBlock {
    COMPONENT(UpperBossBlock, GenerateBossBlock);

    void OnAttack() override {
        const auto freeze = [this](Ref<Tile> block) { return GetAvailableTile(block) && Freeze(*block); };
        if (Generate(CollectGenerateTilesForConcrete(), freeze)) PlayAnimation(BlockAnimType::Attack);
    }

    bool Freeze(Tile& block) {
        constexpr float kSecondsToSnap = 0.5f;
        PuzzleTileGrid& grid = Board().Grid();
        const Cell cell = grid.NearestCell(block.GetPosition());
        const Vec2 offset = block.GetPosition() - grid.GetTilePos(cell);
        // A cover takes hold of what lies nearest to the middle of its cell, so the block goes there first.
        grid.SetTile(block, cell, Coord::Update);
        block.SetPosition(grid.GetTilePos(cell), Coord::Keep);
        block.RigBody()->SetVelocity({});
        block.GlideHome(offset, kSecondsToSnap);

        Tile* cover = grid.CreateTileFromIndex(cell, TileData().cloneBlockID, 0, Fx::Shown);
        if (!cover) return false;
        block.SetFreezen(true);
        cover->GlideHome(offset, kSecondsToSnap);
        ShowCloneEffect(*cover);
        return true;
    }
};

DESCRIBE(UpperBossBlock) {}

} // namespace game
