#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"
#include "game/tables/TableStore.h"

namespace game {

/// The picture. It lies on the lowest layer, as large as its row's explode range, and is collected once no carpet is
/// left over it.
class PieceCollectBlock final : public ObstacleBlock {
    COMPONENT(PieceCollectBlock, ObstacleBlock);

public:
    // It stays in the middle of its area, whatever place is asked for.
    void SetPosition(Vec2, Coord) override {
        const PuzzleTileGrid& grid = Board().Grid();
        const Cell size = Size();
        const Cell last{GetCell().x + std::max(size.x - 1, 0), GetCell().y + std::max(size.y - 1, 0)};
        Tile::SetPosition((grid.GetTilePos(GetCell()) + grid.GetTilePos(last)) / 2, Coord::Keep);
    }

    bool IsLarge() const override { return true; }

    bool Covers(Cell cell) const override {
        const Cell size = Size();
        const Cell within{cell.x - GetCell().x, cell.y - GetCell().y};
        return within.x >= 0 && within.x < size.x && within.y >= 0 && within.y < size.y &&
               !Board().CurrentLevel().IsHole(cell.x, cell.y);
    }

    std::vector<int> CollectRanges() const override {
        const Level& level = Board().CurrentLevel();
        const Cell size = Size();
        std::vector<int> cells;
        for (int y = GetCell().y; y < GetCell().y + size.y; ++y) {
            for (int x = GetCell().x; x < GetCell().x + size.x; ++x) {
                if (!level.IsHole(x, y)) cells.push_back(level.GetCoord(x, y));
            }
        }
        return cells;
    }

    bool IsCollectCompleted() const override {
        const PuzzleTileGrid& grid = Board().Grid();
        return std::ranges::all_of(
            CollectRanges(), [&grid](int index) { return grid.IsEmptyTile(TileLayer::Lower, grid.CellOf(index)); });
    }

private:
    /// In cells, as far as the board reaches. Without a range it is 0, and the picture is complete at once.
    Cell Size() const {
        const auto range = TableStore::GetNullableData<BlockExplodeRangeData>(TileData().explodeRange);
        if (!range || range->coordinate1.empty()) return {};
        const Level& level = Board().CurrentLevel();
        return {std::min(static_cast<int>(range->coordinate1.front().x), level.width - GetCell().x),
                std::min(static_cast<int>(range->coordinate1.front().y), level.height - GetCell().y)};
    }
};

DESCRIBE(PieceCollectBlock) {}

} // namespace game
