/*
 * Changes a level in place: tiles in the layers, memberships in groups, goal posts, pillars and
 * slopes. Spawner and trigger groups share two helpers, which are handed the map to change.
 * Setting a hole runs through several of the methods here, because the cell has to leave its
 * groups and the other layers as well.
 */
#include "game/puzzle/board/level/Level.h"
#include "game/frame/Collections.h"

namespace game {
namespace {

constexpr int kAllGroups = 0;

// Cells go in a first pass and emptied groups in a second, since dropping an entry inside the loop
// would disturb the walk over the map.
void Leave(CellGroups& groups, int index, int group) {
    for (auto& [id, cells] : groups) {
        if (group <= kAllGroups || id == group) std::erase(cells, index);
    }
    groups.EraseIf(
        [group](const auto& entry) { return (group <= kAllGroups || entry.first == group) && entry.second.empty(); });
}

// A cell may be in several groups at once: joining one leaves the others as they are.
void Join(const Level& level, CellGroups& groups, int index, int group) {
    if (level.IsHole(index) || group <= kAllGroups) Leave(groups, index, kAllGroups);
    else AddIfNotContains(groups[group], index);
}

} // namespace

bool Level::AddTile(TileLayer layer, std::shared_ptr<LevelTile> tile) {
    LevelLayer* tiles = tileLayers.Find(layer);
    if (tiles) tiles->push_back(std::move(tile));
    return tiles;
}

bool Level::SetTile(TileLayer layer, int index, std::shared_ptr<LevelTile> tile) {
    LevelLayer* tiles = tileLayers.Find(layer);
    if (!tiles || index < 0 || index >= std::ssize(*tiles)) return false;
    if (tile && tile->IsHole()) {
        RemoveTileGoalpost(index);
        RemoveTileSpanwerGroup(index, kAllGroups);
        RemoveTileTriggerGroup(index, kAllGroups);
        // The inner calls pass null, which is no hole, so the recursion ends there. If the hole
        // itself goes into one of these layers, it is stored after the clearing and stays.
        for (const TileLayer other : {TileLayer::Upper, TileLayer::Lower, TileLayer::Lowest})
            SetTile(other, index, nullptr);
    }
    (*tiles)[index] = std::move(tile);
    return true;
}

bool Level::RemoveTileLayer(TileLayer layer, int index) {
    if (!IsInOfRange(index)) return false;
    if (layer != TileLayer::All) SetTile(layer, index, nullptr);
    else {
        for (const TileLayer each : {TileLayer::Upper, TileLayer::Center, TileLayer::Lower, TileLayer::Lowest})
            SetTile(each, index, nullptr);
    }
    return true;
}

void Level::SetTileSpawnerGroup(int index, int group) {
    Join(*this, spawnerGroups, index, group);
}

void Level::RemoveTileSpanwerGroup(int index, int group) {
    Leave(spawnerGroups, index, group);
}

void Level::SetTileTriggerGroup(int index, int group) {
    Join(*this, triggerGroups, index, group);
}

void Level::RemoveTileTriggerGroup(int index, int group) {
    Leave(triggerGroups, index, group);
}

void Level::SetDefaultSpawnerGroup(int groupID) {
    if (spawnerGroups.contains(groupID)) return;
    for (int x = 0; x < width; ++x) spawnerGroups[groupID].push_back(x);
}

// The cell leaves its earlier group first, so setting it again moves it.
void Level::SetPillarTile(int group, int index) {
    RemovePillarTile(index);
    AddIfNotContains(pillarGroups[group], index);
}

// Unlike spawner and trigger groups, a pillar group that loses its last cell stays in the map.
void Level::RemovePillarTile(int index) {
    if (std::vector<int>* cells = pillarGroups.Find(GetPillarGroup(index))) std::erase(*cells, index);
}

void Level::RemoveSlopeTile(int index) {
    slopes.EraseIf([index](const auto& slope) { return slope.first == index; });
}

void Level::SetTileGoalpost(int index) {
    if (IsHole(index)) RemoveTileGoalpost(index);
    else AddIfNotContains(goalposts, index);
}

} // namespace game
