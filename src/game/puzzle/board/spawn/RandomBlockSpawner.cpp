/*
 * Deals shuffled block ids to the cells of each random spawner's group and returns them by cell
 * and layer, leaving the board itself alone. Spawners are handled in the level's order, and what
 * one has placed is never overwritten.
 */
#include "game/puzzle/board/spawn/RandomBlockSpawner.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/level/Level.h"
#include "game/tables/lookups/BlockTables.h"

#include <set>

namespace game {
namespace {

std::vector<int> CreateRandomBlockList(const RandomLevelSpawner& record, int cellCount, Random& random) {
    std::vector<int> blocks(std::clamp(record.mainBlockCount, 0, cellCount), record.mainBlockID);
    // The turn starts at 1, so with sub blocks A and B the first one dealt is B.
    for (size_t turn = 1; !record.subBlockIDs.empty() && std::ssize(blocks) < cellCount; ++turn) {
        blocks.push_back(record.subBlockIDs[turn % record.subBlockIDs.size()]);
    }
    ShuffleRandom(blocks, random);
    return blocks;
}

} // namespace

DrawnBlocks DrawRandomBlocks(const Level& level, Random& random) {
    DrawnBlocks drawn;
    for (const auto& spawner : level.spawners) {
        const auto* record = dynamic_cast<const RandomLevelSpawner*>(spawner.get());
        const std::vector<int>* cells = record ? level.spawnerGroups.Find(record->groupID) : nullptr;
        if (!cells) continue;
        const std::vector<int> blocks = CreateRandomBlockList(*record, static_cast<int>(cells->size()), random);
        auto next = blocks.begin();
        for (const int cell : std::set(cells->begin(), cells->end())) {
            if (next == blocks.end() || level.IsHole(cell)) continue;
            const RowRef<BlockData> block = BlockTables::GetBlockData(*next);
            // If the layer is taken, the same id is tried in the next cell. An unknown id is
            // dropped and leaves its cell without a block.
            if (!block || drawn.emplace(std::pair(cell, block->layer), *next).second) ++next;
        }
    }
    return drawn;
}

} // namespace game
