/*
 * Turns down a level that a board could not run, with a message that names the level and mostly
 * the place. Several small checks each look at one side of it: tables, rails, bosses and layers.
 * They run in a fixed order, the first failure is the answer, and later ones build on what earlier
 * ones have made sure of.
 */
#include "game/puzzle/board/PlayableLevel.h"

#include "game/puzzle/board/level/LevelFile.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/rows/BlockRows.h"

#include <ranges>

namespace game {
namespace {

/// A file may leave out any table, and still be read; a round can't do without these.
Result<> CheckTables(const Level& level) {
    if (!level.GetTileLayer(TileLayer::Center)) return Fail("Level {} has no tileLayers.Center.", level.id);
    if (level.availableColors.empty()) return Fail("Level {} has no availableColors.", level.id);
    // Only colour spawners draw on a group, so a spawner of another kind passes without one.
    for (const auto& spawner : level.spawners) {
        if (!spawner->As<ColorLevelSpawner>() || level.spawnerGroups.contains(spawner->groupID)) continue;
        return Fail("Level {} refills from spawner group {}, and has none.", level.id, spawner->groupID);
    }
    // Column 0 stands for its whole row here, and one such row is enough. A level of height 0
    // fails too.
    const auto isInFirstPhase = [&level](int y) { return level.GetPhaseStepId(0, y) == 1; };
    if (std::ranges::none_of(std::views::iota(0, level.height), isInFirstPhase)) {
        return Fail("Level {} has no row in phase 1.", level.id);
    }
    return {};
}

/// On any other layer, nothing would carry a floating block: it would drop through the board.
Result<> CheckLayers(const Level& level) {
    for (const auto& [layer, tiles] : level.tileLayers) {
        for (const auto& tile : tiles) {
            // What floats is told by the block's own row, not by where the file puts it. A tile of
            // random colour counts as floating even if it has no row.
            const RowRef<BlockData> block = GetBlockData(tile.get());
            const bool floats = (block && block->moveCheck == 1 && block->layer == TileLayer::Center) ||
                                PuzzleLevelExtension::IsRandomTileColor(tile.get());
            if (!floats || layer == TileLayer::Center) continue;
            return Fail("Level {} has a floating block in tileLayers.{}.", level.id, EnumName(layer));
        }
    }
    return {};
}

Result<> CheckBosses(const Level& level) {
    for (const auto& tile : *level.GetTileLayer(TileLayer::Center)) {
        const RowRef<BlockData> boss = GetBlockData(tile.get());
        if (!boss || !IsBossBlock(*boss)) continue;
        // The tile holds the corner with the lowest x and y, so the opposite one decides: a boss
        // of 2 by 2 at (3, 4) reaches (4, 5). A coordinate below 0 means off the board.
        const Cell size = GetSize(*boss);
        if (level.GetCoord(tile->x + size.x - 1, tile->y + size.y - 1) < 0) {
            return Fail("Level {} has a boss at ({}, {}) that sticks out of the board.", level.id, tile->x, tile->y);
        }
        if (boss->sub == BlockSubType::PatrolMob && !tile->As<PatrolMobTile>()) {
            return Fail("Level {} has a walking boss at ({}, {}) that is no PatrolMobTile.", level.id, tile->x,
                        tile->y);
        }
    }
    return {};
}

} // namespace

Result<> CheckRails(const Level& level) {
    for (const auto& [group, cells] : level.trainRailGroups) {
        for (size_t i = 0; i < cells.size(); ++i) {
            // Both lookups are used unasked, so each cell of a rail must lie within the level.
            const Cell cell = *level.GetCoordToXY(cells[i]);
            // The first cell is compared with itself, which gives distance 0 and passes. The last
            // is not compared with the first, so a rail may be open.
            const Cell before = *level.GetCoordToXY(cells[i > 0 ? i - 1 : 0]);
            // From (2, 3) to (3, 3) is 1 and joined; to (3, 4) is 2 and broken, as rails don't run
            // diagonally. A cell that follows itself would pass with 0, but the count below
            // catches it.
            const bool isJoined = std::abs(cell.x - before.x) + std::abs(cell.y - before.y) <= 1;
            if (isJoined && !level.IsHole(cells[i]) && std::ranges::count(cells, cells[i]) == 1) continue;
            return Fail("Rail {} of level {} breaks off or crosses itself at ({}, {}).", group, level.id, cell.x,
                        cell.y);
        }
    }
    return {};
}

Result<> CheckPlayable(const Level& level) {
    if (Result<> valid = ValidateLevel(level); !valid) return valid;
    // This must come before `CheckBosses`, which uses the Center layer without asking whether
    // there is one.
    if (Result<> complete = CheckTables(level); !complete) return complete;
    if (Result<> rails = CheckRails(level); !rails) return rails;
    if (Result<> sound = CheckBosses(level); !sound) return sound;
    return CheckLayers(level);
}

} // namespace game
