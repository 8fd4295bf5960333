/*
 * Answers questions about a level from its layers, groups and lists, without changing it; only
 * `Reset` passes on to the goals, which do change. Most answers about a cell rest on the center
 * layer, which tells the holes and the range of valid numbers. Queries by column and row are
 * turned into a cell's number, and unknown cells fall through to null, false, 0 or an empty list.
 */
#include "game/puzzle/board/level/Level.h"

#include "engine/core/Describe.h"
#include "game/frame/Collections.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

std::vector<int> GroupsOf(const CellGroups& groups, int index) {
    std::vector<int> ids;
    for (const auto& [id, cells] : groups) {
        if (Contains(cells, index)) ids.push_back(id);
    }
    return ids;
}

// Group ids start at 1, so 0 can stand for no group. A cell in several groups gets the one that
// the map lists first.
int FirstGroupOf(const CellGroups& groups, int index) {
    for (const auto& [id, cells] : groups) {
        if (Contains(cells, index)) return id;
    }
    return 0;
}

/// From the first place to the one behind the last.
Vec2 Stretch(int middle, int reach, int size) {
    // With middle 3, reach 2 and size 9 the result is 2 to 5, so places 2, 3 and 4: the reach
    // counts the middle itself. Near an edge both ends are cut to the board, so middle 0 gives 0
    // to 2.
    if (reach < 0) return {0, static_cast<float>(size)};
    middle = std::clamp(middle, 0, size);
    return {static_cast<float>(std::clamp(middle - reach + 1, 0, size)),
            static_cast<float>(std::clamp(middle + reach, 0, size))};
}

} // namespace

// The maps and the lists of records have forms of their own in the file.
DESCRIBE(Level) {
    FIELD(id);
    FIELD(version);
    FIELD(width);
    FIELD(height);
    FIELD(tileRegen);
    FIELD(existGeneratorBlock);
    FIELD(existGoalCollectBlock);
    FIELD(existProliferationBlock);
    FIELD(goalposts);
    FIELD(availableColors);
}

void Level::Reset() {
    for (const auto& goal : goals) goal->Reset();
}

std::optional<Cell> Level::GetCoordToXY(int coord) const {
    if (coord < 0 || coord >= GetTotalCount()) return std::nullopt;
    return Cell{coord % width, coord / width};
}

// Measured by the center layer, not by width and height: without that layer, no cell is in range.
bool Level::IsInOfRange(int index) const {
    const LevelLayer* center = GetTileLayer(TileLayer::Center);
    return center && index >= 0 && index < std::ssize(*center);
}

// The window's x and z shift the cell before its y and w widen it, so the middle may lie outside
// the board until `Stretch` clamps it.
Vec4 Level::GetGridCoordinate(Vec4 window, int x, int y) const {
    const Vec2 columns = Stretch(x + static_cast<int>(window.x), static_cast<int>(window.y), width);
    const Vec2 rows = Stretch(y + static_cast<int>(window.z), static_cast<int>(window.w), height);
    return {columns.x, columns.y, rows.x, rows.y};
}

const LevelTile* Level::GetTile(TileLayer layer, int index) const {
    const LevelLayer* tiles = GetTileLayer(layer);
    return tiles && index >= 0 && index < std::ssize(*tiles) ? (*tiles)[index].get() : nullptr;
}

const LevelTile* Level::GetTopLayerTile(int index) const {
    for (const TileLayer layer : {TileLayer::Upper, TileLayer::Center, TileLayer::Lower, TileLayer::Lowest}) {
        if (const LevelTile* tile = GetTile(layer, index)) return tile;
    }
    return nullptr;
}

// An index of 0 in the center layer marks a hole. A cell with no tile there is open, and so is a
// number outside the layer; the overload with x and y checks the board first.
bool Level::IsHole(int index) const {
    const LevelTile* tile = GetTile(TileLayer::Center, index);
    return tile && tile->index == 0;
}

int Level::GetFirstColumn(int x) const {
    for (int y = 0; y < height; ++y) {
        if (!IsHole(x, y)) return y;
    }
    return -1;
}

// Being in a group is not enough: one of the cell's groups must have a `ColorLevelSpawner`.
bool Level::IsColorSpawner(int index) const {
    return std::ranges::any_of(GetTileSpawnerGroups(index), [this](int group) { return GetSpawnerFromGroup(group); });
}

std::vector<int> Level::GetTileSpawnerGroups(int index) const {
    return IsHole(index) ? std::vector<int>() : GroupsOf(spawnerGroups, index);
}

const ColorLevelSpawner* Level::GetSpawnerFromGroup(int groupID) const {
    for (const auto& spawner : spawners) {
        const auto* colors = spawner->As<ColorLevelSpawner>();
        if (colors && colors->groupID == groupID) return colors;
    }
    return nullptr;
}

std::vector<int> Level::GetTileTriggerGroups(int index) const {
    return IsHole(index) ? std::vector<int>() : GroupsOf(triggerGroups, index);
}

bool Level::IsGoalpost(int index) const {
    return !IsHole(index) && Contains(goalposts, index);
}

// A group of 1 or more on a tile in a single layer suffices.
bool Level::IsGroup(int index) const {
    return !IsHole(index) && std::ranges::any_of(tileLayers, [&](const auto& layer) {
        const LevelTile* tile = GetTile(layer.first, index);
        return tile && tile->group > 0;
    });
}

bool Level::IsCollectInRange(int index) const {
    const LevelLayer* lowest = GetTileLayer(TileLayer::Lowest);
    if (IsHole(index) || !lowest || index < 0 || index >= std::ssize(*lowest)) return false;
    // A picture can cover cells other than the one that holds its tile, so the whole layer is
    // searched and each picture is asked about this cell.
    return std::ranges::any_of(*lowest, [&](const std::shared_ptr<LevelTile>& tile) {
        const CollectTile* picture = tile ? tile->As<CollectTile>() : nullptr;
        if (!picture) return false;
        const RowRef<BlockData> block = BlockTables::GetBlockData(picture->index);
        return block && block->sub == BlockSubType::PieceCollect && picture->IsCollectInRange(index, *this);
    });
}

int Level::GetTriggerGroup(int index) const {
    return FirstGroupOf(triggerGroups, index);
}

int Level::GetPillarGroup(int index) const {
    return FirstGroupOf(pillarGroups, index);
}

BlockAnchor Level::GetSlopeDir(int index) const {
    const int* direction = slopes.Find(index);
    return direction ? static_cast<BlockAnchor>(*direction) : BlockAnchor::Center;
}

// The column plays no part, as phases are bands of rows. If several phases have the row, the first
// in the list wins.
int Level::GetPhaseStepId(int, int y) const {
    if (phases.empty()) return y >= 0 && y < height ? 1 : 0;
    const auto found = std::ranges::find_if(phases, [y](const auto& phase) { return phase->HasRow(y); });
    return found == phases.end() ? 0 : (*found)->stepID;
}

int Level::GetPhaseStepID(int index) const {
    const std::optional<Cell> cell = GetCoordToXY(index);
    return cell ? GetPhaseStepId(cell->x, cell->y) : 0;
}

const LevelPhase* Level::GetPhaseData(int stepID) const {
    const auto found = std::ranges::find(phases, stepID, &LevelPhase::stepID);
    return found == phases.end() ? nullptr : found->get();
}

bool Level::IsAvailableColor(BlockColor color) const {
    return Contains(availableColors, color);
}

std::vector<int> Level::GetAvailableColorIndies() const {
    std::vector<int> blocks;
    for (const BlockColor color : availableColors) {
        const std::optional<int> block = GameTableManager::Instance()->GetBlockIndexByColor(color);
        if (block && !Contains(blocks, *block)) blocks.push_back(*block);
    }
    return blocks;
}

namespace PuzzleLevelExtension {

// The cast gives null for a null tile as well as for one of another type, so both answer false.
bool IsRandomTileColor(const LevelTile* levelTile) {
    const auto* tile = dynamic_cast<const ColorTile*>(levelTile);
    return tile && tile->color == BlockColor::Random;
}

bool IsEqualTileColor(const LevelTile* toTile, const LevelTile* fromTile) {
    const auto* to = dynamic_cast<const ColorTile*>(toTile);
    const auto* from = dynamic_cast<const ColorTile*>(fromTile);
    // Testing one side for `Random` is enough, since the colours must be equal too. Two random
    // tiles therefore don't count as equal.
    return to && from && to->color != BlockColor::Random && to->color == from->color;
}

} // namespace PuzzleLevelExtension
} // namespace game
