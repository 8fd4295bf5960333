#pragma once

#include "engine/core/OrderedMap.h"
#include "game/puzzle/board/level/Cell.h"
#include "game/puzzle/board/level/Goal.h"
#include "game/puzzle/board/level/LevelPhase.h"
#include "game/puzzle/board/level/LevelSpawner.h"
#include "game/puzzle/board/level/LevelTile.h"

#include <optional>

namespace game {

/// One entry for each cell; null where nothing stands.
using LevelLayer = std::vector<std::shared_ptr<LevelTile>>;
/// The cells of each group, by an id from 1.
using CellGroups = OrderedMap<int, std::vector<int>>;

/// One puzzle as its file tells it (LevelFile.h). An `index` is a cell's number, x + y * width.
/// Questions about a cell or group that the level doesn't have answer null, false or 0.
struct Level {
    int id = 0;
    std::string version = "0.0.1";
    int width = 0;
    int height = 0;
    bool tileRegen = true;
    bool existGeneratorBlock = false;
    bool existGoalCollectBlock = false; ///< Goal posts are needed. The board sets it too, when it meets such a block.
    bool existProliferationBlock = false;

    OrderedMap<TileLayer, LevelLayer> tileLayers;
    CellGroups spawnerGroups;
    CellGroups triggerGroups;
    CellGroups trainRailGroups;
    CellGroups pillarGroups;
    OrderedMap<int, int> slopes; ///< By cell, a `BlockAnchor`: the side of the solid upper corner.
    std::vector<int> goalposts;  ///< Empty: the open cells of the bottom row.

    std::vector<BlockColor> availableColors;
    OrderedMap<BlockColor, int> availableProbs; ///< Weights. After defeats, the first colour is favoured.

    // No entry of these is null.
    std::vector<std::shared_ptr<Goal>> goals;
    std::vector<std::shared_ptr<LevelSpawner>> spawners;
    std::vector<std::shared_ptr<LevelPhase>> phases; ///< Empty: the whole board is phase 1.

    /// Readies the level for another round. Only its goals remember anything.
    void Reset();

    /// The cell's number; -1 outside the board.
    int GetCoord(int x, int y) const { return x >= 0 && x < width && y >= 0 && y < height ? x + y * width : -1; }
    std::optional<Cell> GetCoordToXY(int coord) const;
    int GetTotalCount() const { return width * height; }
    bool IsInOfRange(int index) const;
    /// From (column offset, column reach, row offset, row reach) to (left, right, top, bottom), the right column and
    /// the bottom row no longer inside. A negative reach spans the board.
    Vec4 GetGridCoordinate(Vec4 window, int x, int y) const;

    const LevelLayer* GetTileLayer(TileLayer layer) const { return tileLayers.Find(layer); }
    const LevelTile* GetTile(TileLayer layer, int index) const;
    const LevelTile* GetTile(TileLayer layer, int x, int y) const { return GetTile(layer, GetCoord(x, y)); }
    const LevelTile* GetTopLayerTile(int index) const;
    bool IsEmpty(TileLayer layer, int index) const { return !GetTile(layer, index); }

    bool IsHole(int index) const;
    /// A cell outside the board counts as a hole.
    bool IsHole(int x, int y) const { return GetCoord(x, y) < 0 || IsHole(GetCoord(x, y)); }
    /// The highest row of the column that is no hole, or -1.
    int GetFirstColumn(int x) const;

    // A hole is no spawner, trigger, goal post or group, whatever the lists say.
    bool IsSpawner(int index) const { return !GetTileSpawnerGroups(index).empty(); }
    bool IsColorSpawner(int index) const;
    std::vector<int> GetTileSpawnerGroups(int index) const;
    const ColorLevelSpawner* GetSpawnerFromGroup(int groupID) const;
    bool IsTrigger(int index) const { return !GetTileTriggerGroups(index).empty(); }
    std::vector<int> GetTileTriggerGroups(int index) const;
    bool IsGoalpost(int index) const;
    bool IsGroup(int index) const;
    /// Whether a picture to be uncovered lies under the cell.
    bool IsCollectInRange(int index) const;

    int GetTriggerGroup(int index) const;
    bool IsPillar(int index) const { return GetPillarGroup(index) != 0; }
    int GetPillarGroup(int index) const;
    bool IsSlope(int index) const { return slopes.contains(index); }
    bool IsSlope(int x, int y) const { return IsSlope(x + y * width); }
    BlockAnchor GetSlopeDir(int index) const;
    const std::vector<int>* GetRailGroup(int group) const { return trainRailGroups.Find(group); }

    /// 0 for a row in no phase. On a level without phases each of its rows is in phase 1.
    int GetPhaseStepId(int x, int y) const;
    int GetPhaseStepID(int index) const;
    const LevelPhase* GetPhaseData(int stepID) const;

    bool IsAvailableColor(BlockColor color) const;
    /// The block of each colour, once.
    std::vector<int> GetAvailableColorIndies() const;

    // For making levels; play uses none of these. What answers false has changed nothing.

    bool AddTile(TileLayer layer, std::shared_ptr<LevelTile> tile);
    /// A `HoleTile` also clears the other block layers, and takes the cell from spawners, triggers and goal posts.
    bool SetTile(TileLayer layer, int index, std::shared_ptr<LevelTile> tile);
    bool SetEmptyTile(int index) { return RemoveTileLayer(TileLayer::All, index); }
    bool RemoveTileLayer(TileLayer layer, int index);
    // Group 0 stands for all groups. One that loses its last cell is dropped.
    void SetTileSpawnerGroup(int index, int group);
    void RemoveTileSpanwerGroup(int index, int group);
    void SetTileTriggerGroup(int index, int group);
    void RemoveTileTriggerGroup(int index, int group);
    /// The top row, unless the group exists.
    void SetDefaultSpawnerGroup(int groupID);
    void SetPillarTile(int group, int index);
    void RemovePillarTile(int index);
    void SetSlopeTile(int index, BlockAnchor dir) { slopes[index] = static_cast<int>(dir); }
    void RemoveSlopeTile(int index);
    void SetTileGoalpost(int index);
    void RemoveTileGoalpost(int index) { std::erase(goalposts, index); }

    DESCRIBED(Level);
};

namespace PuzzleLevelExtension {

inline bool IsEqual(const Level* level, int otherID) {
    return level && level->id == otherID;
}
bool IsRandomTileColor(const LevelTile* levelTile);
/// Two colour tiles of one fixed colour.
bool IsEqualTileColor(const LevelTile* toTile, const LevelTile* fromTile);

} // namespace PuzzleLevelExtension
} // namespace game
