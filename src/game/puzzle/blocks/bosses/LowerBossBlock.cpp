/*
 * Lists the cells in which a clone could lie, sorts them by preference and lets `Generate` fill
 * them until the row's number is reached. The attack animation plays only if at least one clone
 * was made.
 */
#include "engine/core/Describe.h"
#include "game/puzzle/blocks/bosses/GenerateBossBlock.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"

namespace game {

/// The snail: it spreads its clones beneath the blocks, first over pictures, and otherwise as near to itself as it can.
class LowerBossBlock final : public GenerateBossBlock {
    COMPONENT(LowerBossBlock, GenerateBossBlock);

    void OnAttack() override {
        // A cell in which no clone could be created answers false, so `Generate` goes on to the
        // next without counting it.
        const auto spread = [this](Cell cell) {
            const Tile* clone = Board().Grid().CreateTileFromIndex(cell, TileData().cloneBlockID, 0, Fx::Shown);
            if (clone) ShowCloneEffect(*clone);
            return clone != nullptr;
        };
        if (Generate(CollectGenerateCoords(), spread)) PlayAnimation(BlockAnimType::Attack);
    }

    std::vector<Cell> CollectGenerateCoords() const {
        const PuzzleTileGrid& grid = Board().Grid();
        std::vector<Cell> cells;
        for (int index = 0; index < Board().CurrentLevel().GetTotalCount(); ++index) {
            if (IsBare(grid.CellOf(index))) cells.push_back(grid.CellOf(index));
        }
        // False sorts before true, so a cell with something in the lowest layer wins over any
        // plain one: at distance 5 it still comes before a plain cell at distance 1. Distance
        // decides only within each group.
        std::ranges::stable_sort(cells, {}, [&](Cell cell) {
            const bool isPlain = !grid.FindLyingIn(TileLayer::Lowest, cell);
            return std::pair(isPlain, Distance(cell));
        });
        return cells;
    }

    /// Whether a clone could lie there, and be cleared again.
    bool IsBare(Cell cell) const {
        const Level& level = Board().CurrentLevel();
        if (level.IsHole(cell.x, cell.y) || Covers(cell)) return false;
        if (level.GetPhaseStepId(cell.x, cell.y) != Board().GetCurrentPhaseNum()) return false;
        // An ordinary block above doesn't rule the cell out, since the clone goes beneath it. A
        // piece already in the lower layer does, and so does anything hole-like above that.
        return std::ranges::none_of(Board().Grid().GetAllLayerTiles(cell), [](Ref<Tile> tile) {
            return tile->LayerType() == TileLayer::Lower ||
                   (tile->LayerType() > TileLayer::Lower && tile->IsHoleLike());
        });
    }
};

DESCRIBE(LowerBossBlock) {}

} // namespace game
