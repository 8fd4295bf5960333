/*
 * Keeps the pieces of a level in one list per layer and answers what stands or floats in a cell.
 * Loading a level sets the size and origin, then the ground, the flow and the pieces; closing it
 * empties the lists and returns the pools. Slot lookups go by index, while searches for blocks
 * compare world positions, because a block's slot says nothing about where it has floated. Changes
 * to fixed pieces only set a flag, and the flow grid is brought up to date when it is next asked
 * for.
 */
#include "game/puzzle/board/grid/PuzzleTileGrid.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/FxPools.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"

namespace game {

DESCRIBE(PuzzleTileGrid) {
    FIELD(mTilePools);
    FIELD(mFxPools);
    FIELD(mWalls);
}

TilePools& PuzzleTileGrid::GetTilePools() const {
    return *mTilePools;
}

FxPools& PuzzleTileGrid::GetFXPools() const {
    return *mFxPools;
}

const Level& PuzzleTileGrid::CurrentLevel() const {
    return mBoard->CurrentLevel();
}

void PuzzleTileGrid::OnLoadedLevel(PuzzleBoard& board) {
    mBoard = &board;
    const Level& level = CurrentLevel();
    mWidth = level.width;
    mHeight = level.height;
    // Centres the board on this object. With 7 columns and 9 rows the offset is (-6, 8) tile
    // radii, that is 3 cells to the left and 4 up, so the last cell lies as far off on the other
    // side.
    mFirstCell =
        Object().WorldPosition() + Vec2{static_cast<float>(1 - mWidth), static_cast<float>(mHeight - 1)} * kTileRadius;
    mTilePools->Initialize(level);
    mFxPools->Initialize();

    mGround.assign(level.GetTotalCount(), FlowCell::Open);
    LayOutBackground();
    mFlow.emplace(FlowGrid{mWidth, mHeight, mGround}, mFirstCell);
    // Each layer needs its full length of null slots first, since LayOutTiles writes by index.
    for (TileList& layer : mLayers) layer.assign(level.GetTotalCount(), nullptr);
    LayOutTiles();
    CreateGoalCollectPost();
}

void PuzzleTileGrid::OnClosedLevel() {
    for (TileList& layer : mLayers) {
        // The list is taken out of the member before its tiles are reset, so a change to the layer
        // during Reset can't disturb the loop.
        for (const Ref<Tile> tile : std::exchange(layer, {})) {
            if (tile) tile->Reset();
        }
    }
    mLargePieces.clear();
    mTileGroups.clear();
    mTriggers.clear();
    mWalls->DestroyChildren();
    mTilePools->Reset();
    mFxPools->Reset();
    mWidth = mHeight = 0;
}

void PuzzleTileGrid::OnStartPhase(int phaseNum) {
    if (phaseNum <= 1) return;
    if (CurrentLevel().GetPhaseData(phaseNum)) SetActiveTriggerTile(phaseNum);
    for (const TileLayer layer : {TileLayer::Upper, TileLayer::Center}) {
        // Loops over a copy, as a piece may add or remove others when its phase ends.
        for (const Ref<Tile> tile : TileList(GetTileLayer(layer))) {
            if (GetAvailableTile(tile)) tile->OnEndPhase(phaseNum - 1);
        }
    }
}

Vec2 PuzzleTileGrid::GetTilePos(Cell cell) const {
    return mFirstCell + Vec2{static_cast<float>(cell.x), static_cast<float>(-cell.y)} * kCellSize;
}

Cell PuzzleTileGrid::GetCoordToPosition(Vec2 position) const {
    const Vec2 cells = (position - mFirstCell) / kCellSize;
    // At 2.95 cells from the first middle this gives 3, at 2.8 still 2. The absolute value also
    // turns the downward, negative y into a row number.
    return {static_cast<int>(std::abs(cells.x) + 0.1f), static_cast<int>(std::abs(cells.y) + 0.1f)};
}

Cell PuzzleTileGrid::NearestCell(Vec2 position) const {
    const Vec2 cells = (position - mFirstCell) / kCellSize;
    // World y goes up while rows count down, hence the minus: 2.6 cells below the first middle
    // gives floor(3.1), row 3. Rounding by floor keeps places outside the board outside: -0.7
    // columns gives -1, where a plain cast would give 0 and pass IsInside.
    return {static_cast<int>(std::floor(0.5f + cells.x)), static_cast<int>(std::floor(0.5f - cells.y))};
}

int PuzzleTileGrid::GetPhaseNumToPosition(Vec2 position) const {
    const Cell cell = NearestCell(position);
    return CurrentLevel().GetPhaseStepId(cell.x, cell.y);
}

bool PuzzleTileGrid::IsInPlay(Vec2 position) const {
    const Cell cell = NearestCell(position);
    if (!IsInside(cell) || mGround[IndexOf(cell)] == FlowCell::Fixed) return false;
    return GetPhaseNumToPosition(position) == mBoard->GetCurrentPhaseNum();
}

Ref<Tile> PuzzleTileGrid::GetTile(TileLayer layer, Cell cell) const {
    return layer < TileLayer::All && IsInside(cell) ? GetTileLayer(layer)[IndexOf(cell)] : nullptr;
}

void PuzzleTileGrid::SetTile(Tile& tile, Cell cell, Tile::Coord coord) {
    if (!IsInside(cell)) return;
    // Taken out first, so that the tile is never listed twice and can't be displaced by itself.
    RemoveTile(tile);
    if (coord == Tile::Coord::Update) tile.SetCoordinate(cell);
    NoteFixedPiecesChanged();

    // Each displaced piece takes the slot of its own place, and may displace another in turn, but no firm one.
    TileList& layer = LayerOf(tile);
    Ref<Tile> displaced = std::exchange(layer[IndexOf(cell)], tile);
    // Cells already filled in this chain. Without them, two pieces that lie in the same cell would
    // push each other out of its slot for ever.
    std::vector<Cell> taken{cell};
    while (displaced) {
        const Cell own = GetCoordToPosition(displaced->GetPosition());
        const Ref<Tile> there = GetTile(tile.LayerType(), own);
        const bool isKept = there && !there->RigBody() && there->EqualCoord(own);
        // The chain ends at an empty slot, or here: a piece that lies outside the board, in a cell
        // already taken or where a fixed piece stands at its own coordinate goes to the end of the
        // list and has no slot from then on.
        if (!IsInside(own) || Contains(taken, own) || isKept) return layer.push_back(displaced);
        taken.push_back(own);
        displaced = std::exchange(layer[IndexOf(own)], displaced);
    }
}

int PuzzleTileGrid::FindTileIndex(const Tile& tile) const {
    const TileList& layer = GetTileLayer(tile.LayerType());
    const auto found = std::ranges::find_if(layer, [&tile](Ref<Tile> each) { return each == &tile; });
    return found == layer.end() ? -1 : static_cast<int>(found - layer.begin());
}

int PuzzleTileGrid::RemoveTile(const Tile& tile) {
    const int index = FindTileIndex(tile);
    if (index < 0) return -1;
    TileList& layer = LayerOf(tile);
    // On a board of 7 by 9, entries 0 to 62 are cell slots and must keep their index, so they are
    // only set to null. From 63 on come the pieces without a slot, which can be erased; they
    // answer -1 too.
    if (index >= mWidth * mHeight) {
        layer.erase(layer.begin() + index);
        return -1;
    }
    layer[index] = nullptr;
    return index;
}

bool PuzzleTileGrid::IsEmptyTile(TileLayer layer, Cell cell) const {
    if (CurrentLevel().IsHole(cell.x, cell.y)) return false;
    const auto isFree = [&](TileLayer each) { return !GetAvailableTile(GetTile(each, cell)); };
    return layer == TileLayer::All ? std::ranges::all_of(kBlockLayers, isFree) : isFree(layer);
}

bool PuzzleTileGrid::IsWallTile(BlockAnchor side, Cell cell) const {
    const auto standsIfAsked = [&](BlockAnchor asked, TileLayer layer, Cell owner) {
        return (static_cast<int>(side) & static_cast<int>(asked)) == 0 || GetTile(layer, owner);
    };
    // A side that isn't asked for passes its test, so Center is ruled out first: a value with none
    // of the four bits would pass them all. A Column wall stands to the right of its owner and a
    // Row wall below it. The top left corner of cell (2, 3) thus needs the Column of (1, 3) and
    // the Row of (2, 2).
    return side != BlockAnchor::Center && standsIfAsked(BlockAnchor::Right, TileLayer::Column, cell) &&
           standsIfAsked(BlockAnchor::Left, TileLayer::Column, {cell.x - 1, cell.y}) &&
           standsIfAsked(BlockAnchor::Top, TileLayer::Row, {cell.x, cell.y - 1}) &&
           standsIfAsked(BlockAnchor::Bottom, TileLayer::Row, cell);
}

Tile* PuzzleTileGrid::FindLyingIn(TileLayer layer, Cell cell) const {
    Tile* inSlot = GetAvailableTile(GetTile(layer, cell));
    // A piece with a body may have floated out of this slot, so only a fixed one is answered at
    // once. Large pieces come next, as their one slot doesn't show the other cells they cover.
    if (inSlot && !inSlot->RigBody()) return inSlot;
    for (const Ref<Tile> large : mLargePieces) {
        if (GetAvailableTile(large) && large->LayerType() == layer && large->Covers(cell)) return large.Get();
    }
    if (layer != TileLayer::Center) return inSlot;

    // Two blocks that pass each other may be in one cell for a moment.
    const Vec2 middle = GetTilePos(cell);
    Tile* nearest = nullptr;
    for (const Ref<Tile> each : CenterLayer()) {
        Tile* tile = GetAvailableTile(each);
        // Blocks count by where they are now, fixed pieces by their coordinate. Of several in the
        // cell, the one closest to its middle wins.
        if (!tile || (tile->RigBody() ? NearestCell(tile->GetPosition()) : tile->GetCell()) != cell) continue;
        if (!nearest || tile->Distance(middle) < nearest->Distance(middle)) nearest = tile;
    }
    return nearest;
}

TileList PuzzleTileGrid::GetAllLayerTiles(Cell cell) const {
    TileList tiles;
    if (CurrentLevel().IsHole(cell.x, cell.y)) return tiles;
    for (const TileLayer layer : kBlockLayers) AddNotNull(tiles, FindLyingIn(layer, cell));
    return tiles;
}

Tile* PuzzleTileGrid::GetTopLayerTile(Cell cell) const {
    const TileList tiles = GetAllLayerTiles(cell);
    // The front is the top piece, because the list was gathered in the order of kBlockLayers.
    return tiles.empty() ? nullptr : tiles.front().Get();
}

TileList PuzzleTileGrid::GetTopLayerTiles(int phaseNum) const {
    TileList tiles;
    for (const TileLayer layer : kBlockLayers) {
        for (const Ref<Tile> tile : GetTileLayer(layer)) {
            if (!GetAvailableTile(tile) || tile->GetPhaseNum() != phaseNum || tile->IsExistUpperTile()) continue;
            tiles.push_back(tile);
        }
    }
    return tiles;
}

TileList PuzzleTileGrid::GetAvailableCenterTiles() const {
    TileList tiles = CenterLayer();
    std::erase_if(tiles, [](Ref<Tile> tile) { return !GetAvailableTile(tile) || !tile->IsInCurrentPhase(); });
    return tiles;
}

bool PuzzleTileGrid::IsExistRearrangingTile() const {
    return std::ranges::any_of(CenterLayer(), [](Ref<Tile> tile) { return tile && tile->IsRearranging(); });
}

bool PuzzleTileGrid::IsExistMatchCheckBlock() const {
    return std::ranges::any_of(CenterLayer(), [](Ref<Tile> tile) {
        return GetAvailableTile(tile) && tile->IsMatchCheck() && !tile->HasFlag(TileFlags::DropSpawning) &&
               tile->IsInCurrentPhase();
    });
}

void PuzzleTileGrid::AddGroupTileMember(Tile& tile) {
    if (!tile.IsGroupTile()) return;
    // A listed piece gets the flag only when it is first added, so adding it again doesn't undo
    // RemoveGroupTileMember. An unlisted one gets the flag without an entry in the group.
    if (!tile.IsListedInGroup() || AddIfNotContains(mTileGroups[tile.GroupID()], tile)) {
        tile.AddFlag(TileFlags::GroupMember);
    }
}

void PuzzleTileGrid::RemoveGroupTileMember(Tile& tile) {
    const auto group = mTileGroups.find(tile.GroupID());
    if (group != mTileGroups.end() && Contains(group->second, tile)) tile.RemoveFlag(TileFlags::GroupMember);
}

void PuzzleTileGrid::RemoveGroupTileList(const Tile& tile) {
    const auto group = mTileGroups.find(tile.GroupID());
    if (group != mTileGroups.end()) std::erase(group->second, &tile);
}

TileList PuzzleTileGrid::TakeFinishedGroups() {
    const auto holdsOn = [](Ref<Tile> tile) {
        return !IsBlockDestroyed(tile) && tile->HasFlag(TileFlags::GroupMember);
    };
    TileList finished;
    // One piece that is neither destroyed nor stripped of its flag holds the whole group back.
    // Finished groups leave the map here, so each is handed out once.
    std::erase_if(mTileGroups, [&](const auto& group) {
        if (std::ranges::any_of(group.second, holdsOn)) return false;
        AddRangeNotContains(finished, group.second);
        return true;
    });
    return finished;
}

// The cells come row by row. Those outside the board are left out, so callers may use them as
// indexes.
std::vector<Cell> PuzzleTileGrid::CellsOf(const Tile& tile) const {
    if (!tile.IsLarge()) return IsInside(tile.GetCell()) ? std::vector{tile.GetCell()} : std::vector<Cell>();
    std::vector<Cell> cells;
    for (int index = 0; index < mWidth * mHeight; ++index) {
        if (tile.Covers(CellOf(index))) cells.push_back(CellOf(index));
    }
    return cells;
}

Flow& PuzzleTileGrid::GetFlow() {
    if (!std::exchange(mFixedPiecesChanged, false)) return *mFlow;
    // Starts again from the bare ground, so that cells a piece has left open up. Fixed pieces are
    // then laid over it, and the thin walls are set last for every cell.
    for (int index = 0; index < mWidth * mHeight; ++index) mFlow->SetCell(index, mGround[index]);
    for (const TileLayer layer : kBlockLayers) {
        for (const Ref<Tile> tile : GetTileLayer(layer)) {
            if (!tile || !tile->IsInTheWay()) continue;
            for (const Cell cell : CellsOf(*tile)) mFlow->SetCell(IndexOf(cell), FlowCell::Fixed);
        }
    }
    for (int index = 0; index < mWidth * mHeight; ++index) {
        const auto stands = [&](TileLayer layer) { return !IsBlockDestroyed(GetTileLayer(layer)[index]); };
        mFlow->SetWalls(index, {.below = stands(TileLayer::Row), .right = stands(TileLayer::Column)});
    }
    return *mFlow;
}

} // namespace game
