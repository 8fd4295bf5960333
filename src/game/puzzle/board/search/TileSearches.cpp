/*
 * Builds lists of pieces by taking a layer, or the top piece of each cell, and filtering it. Keep
 * does the filtering and drops unavailable pieces on the way, so the searches built on it share
 * that rule. Checked adds the optional colour test, and the searches for top pieces narrow its
 * result by type, block or colour. PickAny and GetSkillExplodeTile work on pieces that the caller
 * already has.
 */
#include "game/puzzle/board/search/TileSearches.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

// The list is taken by value, so filtering a layer of the grid doesn't change the grid.
// Availability is tested first, so isWanted can use its piece without a check of its own.
TileList Keep(TileList tiles, auto isWanted) {
    std::erase_if(tiles, [&](Ref<Tile> tile) { return !GetAvailableTile(tile) || !isWanted(*tile); });
    return tiles;
}

TileList Checked(const PuzzleBoard& board, TileList tiles, ColorCheck check) {
    return Keep(std::move(tiles),
                [&](Tile& tile) { return check == ColorCheck::Any || IsAvailableColor(board, tile); });
}

TileList TopOfEachCell(const PuzzleBoard& board, ColorCheck check) {
    TileList tiles;
    for (int index = 0; index < board.CurrentLevel().GetTotalCount(); ++index) {
        AddNotNull(tiles, board.Grid().GetTopLayerTile(board.Grid().CellOf(index)));
    }
    return Checked(board, std::move(tiles), check);
}

} // namespace

// A piece whose match colour is None fails before the level is asked.
bool IsAvailableColor(const PuzzleBoard& board, Ref<Tile> tile) {
    const BlockColor color = GetMatchBlockColor(tile);
    return color != BlockColor::None && board.CurrentLevel().IsAvailableColor(color);
}

TileList CollectTilesByType(const PuzzleBoard& board, BlockType type) {
    return Keep(board.Grid().CenterLayer(), [type](const Tile& tile) { return tile.GetBlockType() == type; });
}

TileList CollectTilesBySubType(const PuzzleBoard& board, TileLayer layer, BlockSubType sub) {
    return Keep(board.Grid().GetTileLayer(layer), [sub](const Tile& tile) { return tile.GetBlockSubType() == sub; });
}

TileList CollectTilesByID(const PuzzleBoard& board, int blockID, IdKind kind, int phaseNum) {
    const RowRef<BlockData> row = BlockTables::GetBlockData(blockID);
    // An unknown block, or one whose row names no single layer, gives an empty list.
    if (!row || row->layer >= TileLayer::All) return {};
    return Keep(board.Grid().GetTileLayer(row->layer), [&](const Tile& tile) {
        // The exact block fits either kind. Family also accepts pieces whose BaseID is the given
        // number.
        const bool isKind = tile.BlockID() == blockID || (kind == IdKind::Family && tile.BaseID() == blockID);
        return isKind && (phaseNum == kAnyPhase || tile.GetPhaseNum() == phaseNum);
    });
}

TileList CollectEventBlocks(const PuzzleBoard& board) {
    return Keep(board.Grid().CenterLayer(), [](Tile& tile) {
        const ColorBlock* block = AsColorBlock(&tile);
        return block && block->IsValidCollectEvent();
    });
}

TileList CollectTopLayerTilesByTypes(const PuzzleBoard& board, std::span<const BlockType> types, ColorCheck check) {
    return Keep(TopOfEachCell(board, check),
                [types](const Tile& tile) { return Contains(types, tile.GetBlockType()); });
}

TileList CollectTopLayerTilesBySubTypes(const PuzzleBoard& board, std::span<const BlockSubType> subs,
                                        ColorCheck check) {
    return Keep(TopOfEachCell(board, check),
                [subs](const Tile& tile) { return Contains(subs, tile.GetBlockSubType()); });
}

TileList CollectTopLayerTilesByID(const PuzzleBoard& board, int blockID) {
    return Keep(TopOfEachCell(board, ColorCheck::Any),
                [blockID](const Tile& tile) { return tile.BlockID() == blockID; });
}

TileList CollectTopLayerTilesByTypesMinMax(const PuzzleBoard& board, std::span<const BlockType> types, Extreme extreme,
                                           ColorCheck check) {
    TileList rest = CollectTopLayerTilesByTypes(board, types, check);
    TileList chosen;
    // Each pass takes the first piece's whole colour out of the rest, so the loop ends after one
    // pass per colour. With ColorCheck::Any, pieces of colour None can form a group as well.
    while (!rest.empty()) {
        const BlockColor color = GetMatchBlockColor(rest.front());
        TileList alike = Keep(rest, [color](Tile& tile) { return GetMatchBlockColor(tile) == color; });
        RemoveRange(rest, alike);
        const bool isBetter = extreme == Extreme::Most ? alike.size() > chosen.size() : alike.size() < chosen.size();
        // The comparison is strict, so the earlier colour wins a tie: with 1 red, 2 blue and 2
        // green met in that order, Most gives blue. The test for empty lets the first group in,
        // which Fewest needs because no size is below 0.
        if (chosen.empty() || isBetter) chosen = std::move(alike);
    }
    return chosen;
}

TileList CollectTopLayerTilesByColor(const PuzzleBoard& board, std::span<const BlockColor> colors, ColorCheck check) {
    // The wanted colours are compared with the colour in the piece's row, while the check before
    // it uses the match colour.
    return Keep(Checked(board, board.Grid().GetTopLayerTiles(board.GetCurrentPhaseNum()), check),
                [colors](const Tile& tile) { return Contains(colors, tile.TileData().color); });
}

// Works on its own copy and takes each drawn piece out, so no entry is drawn twice. If there are
// fewer candidates than count, all are returned; a count of 0 or less gives none.
TileList PickAny(PuzzleBoard& board, TileList candidates, int count) {
    TileList picked;
    while (std::ssize(picked) < count && !candidates.empty())
        picked.push_back(TakeRandomItem(candidates, board.Dice()));
    return picked;
}

// Climbs from cover to cover and judges the last one alone: if skills can't break that, the answer
// is null, even if a piece below could be hit. Penetrate gives null at once.
Tile* GetSkillExplodeTile(Ref<Tile> tile, ExplodeType type) {
    Tile* top = GetAvailableTile(tile);
    if (!top || type == ExplodeType::Penetrate) return nullptr;
    while (Tile* cover = top->IsExistUpperTile() ? top->GetExistUpperTile() : nullptr) top = cover;
    return top->HasFlag(TileFlags::Destructable) && top->IsSkillExplode() ? top : nullptr;
}

} // namespace game
