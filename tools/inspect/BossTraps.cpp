/*
 * Looks for bosses on the centre layer of a level and puts into words what would hinder them.
 * FindBossTraps goes through the cells and hands each boss to FindTrap, which tests goals and
 * colours first and then, for a boss that walks, its way. The first trap found ends the search for
 * that tile, so others may show up only once it is mended.
 */
#include "inspect/BossTraps.h"

#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace inspect {
namespace {

using namespace game;

// A hole is firm, and so is a cell under a block of the centre or upper layer whose moveCheck
// isn't 1. The whole area of a tile counts, not just its own cell: a block of 2 by 2 at (3, 4)
// makes (3, 4) to (4, 5) firm. An index that the lookup doesn't know blocks nothing.
bool IsFirm(const Level& level, const BlockLookup& blocks, Cell cell) {
    return level.IsHole(cell.x, cell.y) || std::ranges::any_of(level.tileLayers, [&](const auto& layer) {
               if (layer.first != TileLayer::Center && layer.first != TileLayer::Upper) return false;
               return std::ranges::any_of(layer.second, [&](const auto& tile) {
                   const BlockData* block = tile ? blocks(tile->index) : nullptr;
                   if (!block || block->moveCheck == 1) return false;
                   const Cell size = GetSize(*block);
                   return cell.x >= tile->x && cell.x < tile->x + size.x && cell.y >= tile->y &&
                          cell.y < tile->y + size.y;
               });
           });
}

/// Only what can be beaten ever flies to a goal.
bool CanBeBeaten(const BlockData& boss) {
    return boss.collectCheck == 1;
}

std::optional<std::string> FindTrapOfWay(const Level& level, const BlockLookup& blocks, const PatrolMobTile& walker) {
    const Cell start{walker.x, walker.y};
    // A goal that gives no cell falls back to the start, which the next line then refuses.
    const Cell end = level.GetCoordToXY(walker.goalAnchor).value_or(start);
    // Just one of the two coordinates may differ. From (2, 1), a goal of (2, 5) passes, while (4,
    // 5) and (2, 1) itself are refused. The walk below relies on this to stay in a straight line.
    if ((end.x == start.x) == (end.y == start.y)) return "needs a way that ends in another cell of its row or column";
    const bool canBeBeaten = CanBeBeaten(*blocks(walker.index));
    if (!canBeBeaten && end.x != start.x) return "walks only along its column";
    if (!canBeBeaten && walker.collectBlockCount == 0 && end.y < start.y) return "walks only downwards";

    // Goes one cell at a time, from (2, 1) to (2, 3) by way of (2, 2). The start isn't tested, but
    // the end is.
    for (Cell cell = start; cell != end;) {
        cell = {cell.x + std::clamp(end.x - cell.x, -1, 1), cell.y + std::clamp(end.y - cell.y, -1, 1)};
        if (IsFirm(level, blocks, cell)) return fmt::format("can't get past ({}, {})", cell.x, cell.y);
    }
    return std::nullopt;
}

std::optional<std::string> FindTrap(const Level& level, const BlockLookup& blocks, const LevelTile& tile) {
    const BlockData& boss = *blocks(tile.index);
    const auto wantsIt = [&](const auto& each) {
        const auto* goal = each->template As<CollectBlockGoal>();
        return goal && goal->collect == boss.baseID;
    };
    if (!CanBeBeaten(boss) && std::ranges::any_of(level.goals, wantsIt)) return "is a goal, but can't be beaten";

    // Only a normal block can lack its colour. An id without a block, or one of another type,
    // passes.
    const auto lacks = [&](int blockID) {
        const BlockData* block = blocks(blockID);
        return block && block->type == BlockType::Normal && !level.IsAvailableColor(block->color);
    };
    if (lacks(boss.cloneBlockID)) return "makes a colour that the level lacks";
    const auto* walker = tile.As<PatrolMobTile>();
    if (walker && lacks(walker->collectBlockID)) return "eats a colour that the level lacks";
    return walker ? FindTrapOfWay(level, blocks, *walker) : std::nullopt;
}

} // namespace

std::vector<std::string> FindBossTraps(const Level& level, const BlockLookup& blocks) {
    std::vector<std::string> traps;
    for (int cell = 0; cell < level.GetTotalCount(); ++cell) {
        const LevelTile* tile = level.GetTile(TileLayer::Center, cell);
        const BlockData* block = tile ? blocks(tile->index) : nullptr;
        // FindTrap looks the same index up again and uses the block without asking, so unknown
        // blocks have to be dropped here.
        if (!block || !IsBossBlock(*block)) continue;
        if (const std::optional<std::string> trap = FindTrap(level, blocks, *tile)) {
            traps.push_back(fmt::format("the {} at ({}, {}) {}.", block->resource, tile->x, tile->y, *trap));
        }
    }
    return traps;
}

} // namespace inspect
