/*
 * Makes the spawners for a level's records and runs them in a fixed order. Each kind registers a
 * maker under its record's type, and `CreateSpawner` looks that up. `SpawnerGroups` then passes
 * every fill, refill and query along its sorted list. Creation appends to that list, so the old
 * spawners must be destroyed before the next level's are made.
 */
#include "game/puzzle/board/spawn/TileSpawner.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/Flow.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"

#include <typeindex>
#include <unordered_map>

namespace game {
namespace {

// A static inside the function exists from the first call on. The `kKind` objects register during
// static initialisation, whose order across source files isn't fixed, so a plain global might not
// be ready.
std::unordered_map<std::type_index, detail::MakeSpawner>& Kinds() {
    static std::unordered_map<std::type_index, detail::MakeSpawner> kinds;
    return kinds;
}

} // namespace

void detail::RegisterSpawner(const std::type_info& record, MakeSpawner make) {
    Kinds().emplace(record, make);
}

std::unique_ptr<TileSpawner> TileSpawner::CreateSpawner(PuzzleBoard& board, const LevelSpawner& record) {
    // Looks for the record's exact dynamic type; a type derived from a registered one isn't found.
    const auto kind = Kinds().find(typeid(record));
    return kind == Kinds().end() ? nullptr : kind->second(board, record);
}

std::span<const int> TileSpawner::GetGroupRanges() const {
    const std::vector<int>* cells = mBoard.CurrentLevel().spawnerGroups.Find(mRecord.groupID);
    return cells ? *cells : std::span<const int>();
}

void SpawnerGroups::CreateTileSpawnersFromLevel(PuzzleBoard& board) {
    const auto& records = board.CurrentLevel().spawners;
    for (const auto& record : records) {
        if (auto spawner = TileSpawner::CreateSpawner(board, *record)) mSpawners.push_back(std::move(spawner));
    }
    // Groups rank by their first record, then priority decides. Records of groups 7, 3, 7 put both
    // spawners of group 7 before that of 3. Equal priorities keep the order of the records.
    std::ranges::stable_sort(mSpawners, {}, [&records](const auto& spawner) {
        const LevelSpawner& own = spawner->CurrentLevelSpawner();
        return std::pair(std::ranges::find(records, own.groupID, &LevelSpawner::groupID), own.priority);
    });
}

void SpawnerGroups::DestroyTileSpanwers() {
    mSpawners.clear();
    // Reset together, so that the next level's first refill draws ticket 0 and starts at once.
    mRefillsBegun = mRefillsEnded = 0;
}

void SpawnerGroups::SetActiveSpawner(int groupID) {
    for (const auto& spawner : mSpawners) spawner->SetAvailable(spawner->CurrentLevelSpawner().groupID == groupID);
}

void SpawnerGroups::SetEntriesOf(Flow& flow) const {
    const FlowGrid& grid = flow.Grid();
    std::vector<int> columns;
    std::vector<int> inlets;
    for (const auto& spawner : mSpawners) {
        if (!spawner->IsAvailable()) continue;
        for (const int cell : spawner->GetEntryCells()) {
            if (grid.RowOf(cell) == grid.height - 1) AddIfNotContains(columns, grid.ColumnOf(cell));
            else AddIfNotContains(inlets, cell);
        }
    }
    flow.SetEntryColumns(std::move(columns));
    flow.SetInlets(std::move(inlets));
}

void SpawnerGroups::CreateTileFromSpanwers() {
    for (const auto& spawner : mSpawners) {
        if (spawner->IsAvailable()) spawner->CreateTiles();
    }
}

Routine SpawnerGroups::Refill() {
    const int ticket = mRefillsBegun++;
    // Refills run one at a time in the order of their calls. If ticket 0 is still running, ticket
    // 1 waits until `mRefillsEnded` becomes 1.
    co_await Until([this, ticket] { return mRefillsEnded == ticket; });
    for (const auto& spawner : mSpawners) {
        if (spawner->IsAvailable()) co_await spawner->CreateTilesRoutine();
    }
    ++mRefillsEnded;
}

void SpawnerGroups::TopUp() {
    for (const auto& spawner : mSpawners) spawner->TopUp();
}

std::vector<Vec2> SpawnerGroups::GetNewBlockPositions(int count) {
    for (const auto& spawner : mSpawners) {
        if (!spawner->IsAvailable()) continue;
        if (std::vector<Vec2> positions = spawner->GetNewPositions(count); !positions.empty()) return positions;
    }
    return {};
}

// The first positive count wins; the counts aren't added up.
int SpawnerGroups::GetProliferationBlockCount(int blockID) const {
    for (const auto& spawner : mSpawners) {
        if (const int count = spawner->GetProliferationBlockCount(blockID); count > 0) return count;
    }
    return 0;
}

} // namespace game
