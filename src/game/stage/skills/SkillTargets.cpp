/*
 * Answers which pieces a skill accepts, where it strikes and what it hits. A tap becomes an
 * `EventSkillData`, which remembers both the piece and its position. `AimPointOf` and
 * `TilesAimedAt` resolve that record against the board at the time of the call, so their results
 * may change as pieces move or vanish. Skills that choose for themselves go through the two pick
 * functions instead, which search the board and draw from what they find.
 */
#include "game/stage/skills/SkillTargets.h"

#include "engine/scene/SceneObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/boosters/BombBooster.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/tables/lookups/BlockTables.h"
#include "game/tables/lookups/SkillTables.h"

namespace game {
namespace {

/// The piece itself in the centre layer; for a cover through which blocks match, the block beneath it; else null.
const Tile* CenterTileOf(const Tile& tile) {
    if (tile.IsCenterLayer()) return &tile;
    if (tile.LayerType() != TileLayer::Upper || !tile.IsMatchCheck()) return nullptr;
    return GetAvailableTile(tile.Board().Grid().FindLyingIn(TileLayer::Center, tile.GetCell()));
}

// `Normal` asks for two things: a centre piece can be reached from this tile, and the tile's own
// type is `Normal`. For a cover it is therefore the cover's type that is compared, not that of the
// block beneath. The next three types need no centre piece, and a type not listed here never
// passes.
bool IsOfMainType(const Tile& tile, BlockType type) {
    switch (type) {
    case BlockType::Normal: return CenterTileOf(tile) && tile.GetBlockType() == type;
    case BlockType::Special:
    case BlockType::Rainbow:
    case BlockType::Obstacle: return tile.GetBlockType() == type;
    default: return false;
    }
}

// The layer in the family's own table row decides which piece is compared. An upper family must be
// the touched piece itself, while a centre family may also lie beneath a cover through which
// blocks match. An id without a row, or a family of another layer, matches nothing.
bool IsOfFamily(const Tile& tile, int baseId) {
    const RowRef<BlockData> family = BlockTables::GetBlockData(baseId);
    if (!family) return false;
    if (family->layer == TileLayer::Upper) return tile.BaseID() == baseId;
    const Tile* center = CenterTileOf(tile);
    return family->layer == TileLayer::Center && center && center->BaseID() == baseId;
}

// The column `targetId` holds block types, sub types or base ids, depending on `targetSubType`.
// The cast checks nothing, so the caller must look at `targetSubType` first.
template <class Enum> std::vector<Enum> TargetsAs(const SkillWappingTable& skill) {
    std::vector<Enum> targets;
    for (const int id : skill.targetId) targets.push_back(static_cast<Enum>(id));
    return targets;
}

} // namespace

// The position is stored beside the object, so that `AimPointOf` still has a place to strike once
// the piece has gone.
EventSkillData InputOf(const Tile& tile) {
    return {tile.BlockID(), tile.GetPosition(), tile.Object()};
}

Tile* TileOf(const EventSkillData& input) {
    return input.mTouchObject ? GetAvailableTile(input.mTouchObject->Find<Tile>()) : nullptr;
}

bool InputBlockDataCheck(const SkillWappingTable& skill, const Tile& tile) {
    // Depends on the order in which `TileLayer` is declared: `Lower` and whatever comes before it
    // are refused, even for `All`.
    if (tile.LayerType() <= TileLayer::Lower) return false;
    const auto anyTarget = [&skill](auto passes) { return std::ranges::any_of(skill.targetId, passes); };
    switch (skill.table->targetSubType) {
    case SkillTargetSubType::BlockMainType:
        return anyTarget([&tile](int type) { return IsOfMainType(tile, static_cast<BlockType>(type)); });
    // Compares the touched piece only; unlike a base id, a sub type is not looked for beneath a
    // cover.
    case SkillTargetSubType::BlockSubType: return Contains(skill.targetId, static_cast<int>(tile.GetBlockSubType()));
    case SkillTargetSubType::BaseId: return anyTarget([&tile](int baseId) { return IsOfFamily(tile, baseId); });
    case SkillTargetSubType::All: return true;
    default: return false;
    }
}

Vec2 AimPointOf(const PuzzleBoard& board, const EventSkillData& input) {
    if (const Tile* tile = TileOf(input)) return tile->GetPosition();
    return board.Grid().GetTilePos(board.Grid().NearestCell(input.mTouchPos));
}

std::vector<Vec2> AimPointsOf(const PuzzleBoard& board, std::span<const EventSkillData> inputs) {
    std::vector<Vec2> points;
    for (const EventSkillData& input : inputs) points.push_back(AimPointOf(board, input));
    return points;
}

// A bomb works from points, so a bare position is enough for it. Other actions need a living
// piece, and an input without one adds nothing. Two inputs that lead to the same tile count once.
TileList TilesAimedAt(const PuzzleBoard& board, const SkillTable& skill, std::span<const EventSkillData> inputs) {
    if (skill.action == SkillActionType::Bomb)
        return BombBooster::GetExplosiveArea(board, AimPointsOf(board, inputs), skill.actionValue);
    TileList tiles;
    for (const EventSkillData& input : inputs) {
        if (Tile* tile = TileOf(input)) AddIfNotContains(tiles, GetSkillExplodeTile(tile, ExplodeType::General));
    }
    return tiles;
}

std::vector<Vec2> PositionsOf(const TileList& tiles) {
    std::vector<Vec2> positions;
    for (const Ref<Tile> tile : tiles) positions.push_back(tile->GetPosition());
    return positions;
}

TileList PickRandomTiles(PuzzleBoard& board, const SkillWappingTable& skill) {
    // The pool stays empty for any sub type other than the two below, so there is nothing to draw
    // from.
    TileList pool;
    if (skill.table->targetSubType == SkillTargetSubType::BlockMainType)
        pool = CollectTopLayerTilesByTypes(board, TargetsAs<BlockType>(skill), ColorCheck::Any);
    if (skill.table->targetSubType == SkillTargetSubType::BlockSubType)
        pool = CollectTopLayerTilesBySubTypes(board, TargetsAs<BlockSubType>(skill), ColorCheck::Any);
    return PickAny(board, std::move(pool), skill.table->targetCount);
}

TileList PickMinMaxTiles(PuzzleBoard& board, const SkillWappingTable& skill) {
    // Only `Normal` blocks are compared, and with `ColorCheck::OfLevel`, whereas `PickRandomTiles`
    // accepts `Any`.
    const Extreme extreme = skill.table->targetMainType == SkillTargetType::MinBlock ? Extreme::Fewest : Extreme::Most;
    return PickAny(
        board, CollectTopLayerTilesByTypesMinMax(board, std::array{BlockType::Normal}, extreme, ColorCheck::OfLevel),
        skill.table->targetCount);
}

} // namespace game
