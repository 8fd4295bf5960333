#pragma once

#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/Flow.h"
#include "game/puzzle/board/tiles/Tile.h"

#include <map>

namespace game {

class FxPools;
class TilePools;
struct LevelTile;

// In world units.
constexpr float kTileRadius = kCellSize / 2;
/// Pieces are neighbours when this circle around one touches the other.
constexpr float kCollectTileRadius = 0.75f * kCellSize;
/// A pop hits what this circle touches.
constexpr float kExplodeTileRadius = 0.55f * kCellSize;

/// The layers of a cell, from the top down.
constexpr std::array kBlockLayers{TileLayer::Upper, TileLayer::Center, TileLayer::Lower, TileLayer::Lowest};
constexpr std::array kAllLayers{TileLayer::Lowest, TileLayer::Lower, TileLayer::Center,
                                TileLayer::Upper,  TileLayer::Row,   TileLayer::Column};

/// Makes and keeps the pieces of a level. Each layer is a list with a slot for each cell, and after those the pieces
/// that came later. Blocks are bodies and float away from their slots: asking by cell is for pieces that are fixed.
class PuzzleTileGrid final : public Component {
    COMPONENT(PuzzleTileGrid, Component);

public:
    /// Lays out the board's level around this object.
    void OnLoadedLevel(PuzzleBoard& board);
    void OnClosedLevel();
    void OnStartPhase(int phaseNum);

    TilePools& GetTilePools() const;
    FxPools& GetFXPools() const;

    // Cells and places

    /// The middle of the cell, in the world. Rows and columns go on outside the board.
    Vec2 GetTilePos(Cell cell) const;
    Cell CellOf(int index) const { return {index % mWidth, index / mWidth}; }
    bool IsInside(Cell cell) const { return cell.x >= 0 && cell.x < mWidth && cell.y >= 0 && cell.y < mHeight; }
    /// A place belongs to a cell from a tenth of a cell before its middle on. Left of the board and above it, it
    /// counts as its mirror image.
    Cell GetCoordToPosition(Vec2 position) const;
    /// The cell whose middle is nearest. Use this one for blocks: a resting column is squeezed by more than a tenth.
    Cell NearestCell(Vec2 position) const;
    /// The phase of the nearest cell; 0 outside all phases.
    int GetPhaseNumToPosition(Vec2 position) const;
    /// Whether the place is in an open cell of the phase that is played, and so not behind the clouds.
    bool IsInPlay(Vec2 position) const;

    // Layers

    const TileList& GetTileLayer(TileLayer layer) const { return mLayers[static_cast<size_t>(layer)]; }
    const TileList& CenterLayer() const { return GetTileLayer(TileLayer::Center); }
    /// The piece in the cell's slot. A block keeps the slot in which it was made: for blocks ask `FindLyingIn`.
    Ref<Tile> GetTile(TileLayer layer, Cell cell) const;
    /// Puts the tile into that slot of its layer. Whoever stood there moves to the slot of the place where it lies now.
    void SetTile(Tile& tile, Cell cell, Tile::Coord coord);
    /// The tile's place in the list of its layer, or -1.
    int FindTileIndex(const Tile& tile) const;
    /// Takes the tile out of its layer, and answers the slot that it had, or -1.
    int RemoveTile(const Tile& tile);
    /// Whether the slot is free, on any block layer for `TileLayer::All`. A hole is not.
    bool IsEmptyTile(TileLayer layer, Cell cell) const;
    /// Whether a thin wall stands on that side of the cell; for a corner, on both.
    bool IsWallTile(BlockAnchor side, Cell cell) const;

    /// The available piece of that layer that lies in the cell now or covers it, or null.
    Tile* FindLyingIn(TileLayer layer, Cell cell) const;
    /// The available pieces that lie in a cell now, floating ones too, from the top down.
    TileList GetAllLayerTiles(Cell cell) const;
    Tile* GetTopLayerTile(Cell cell) const;
    /// The available pieces of that phase that nothing covers.
    TileList GetTopLayerTiles(int phaseNum) const;
    /// The available pieces of the centre layer that lie in the current phase.
    TileList GetAvailableCenterTiles() const;
    bool IsExistRearrangingTile() const;
    /// Whether the current phase has a piece that can match and has not just come in.
    bool IsExistMatchCheckBlock() const;

    // Pieces that break as one

    void AddGroupTileMember(Tile& tile);
    /// The tile has taken its last hit, and no longer keeps its group from breaking.
    void RemoveGroupTileMember(Tile& tile);
    void RemoveGroupTileList(const Tile& tile);
    /// Forgets the groups that nothing keeps together any more, and answers their pieces.
    TileList TakeFinishedGroups();

    // Making pieces: PuzzleTileGrid.Creation.cpp. Each answers null if the block has no row or no template.

    /// The new piece stands in the middle of the cell; what lay there on its layer is destroyed. Make firm pieces so.
    Tile* CreateTileFromIndex(Cell cell, int blockID, int group, Fx spawn);
    /// The new piece may stand anywhere, and gets no slot.
    Tile* CreateTileFromIndex(Vec2 position, int blockID, int group, Fx spawn);
    Tile* CreateTileFromColor(Vec2 position, BlockColor color);
    /// A block of that colour takes the old one's slot, place and shield. No event is raised.
    Tile* ReplaceColor(Tile& old, BlockColor color);

    // Firm pieces that move: PuzzleTileGrid.Moves.cpp. A collider that travels would squeeze the blocks, so it jumps.

    /// Stands the piece in that cell at once, and puts the blocks from there into the cells that it has left. All
    /// pictures follow within `seconds`; the answer is the tween of the piece's own. Nothing firm may be in the way.
    Tween MoveFirmPiece(Tile& tile, Cell cell, float seconds);

    // Floating

    Flow& GetFlow();
    void AddToFlow(Body& body) { mFlow->Add(body); }
    /// A fixed piece calls this when it comes, goes or takes another cell.
    void NoteFixedPiecesChanged() { mFixedPiecesChanged = true; }

private:
    const Level& CurrentLevel() const;
    TileList& LayerOf(const Tile& tile) { return mLayers[static_cast<size_t>(tile.LayerType())]; }
    int IndexOf(Cell cell) const { return cell.x + cell.y * mWidth; }

    std::vector<Cell> CellsOf(const Tile& tile) const;
    TileList FloatingIn(std::span<const Cell> cells) const;

    void LayOutTiles();
    /// A `drawnBlock` other than 0 comes in place of the level's own piece.
    Tile* CreateTileFromLevel(TileLayer layer, Cell cell, int drawnBlock);
    BlockColor DrawStartColor(Cell cell) const;
    Tile* MakeTile(const TileBirth& birth);

    void LayOutBackground();
    SceneObject* PlacePiece(std::string_view resource, Vec2 position);
    void SetHoleTile(Cell cell);
    void SetSlopeTile(Cell cell);
    void SetPillarTile(Cell cell);
    void SetTriggerTile(Cell cell);
    void SetActiveTriggerTile(int group);
    void SetLayoutCollider();
    void CreateGoalCollectPost();

    Link<TilePools> mTilePools;
    Link<FxPools> mFxPools;
    Link<SceneObject> mWalls;

    PuzzleBoard* mBoard = nullptr; ///< On the same object.
    int mWidth = 0;
    int mHeight = 0;
    Vec2 mFirstCell;
    std::array<TileList, kAllLayers.size()> mLayers;
    TileList mLargePieces; ///< Each has only one slot.
    std::map<int, TileList> mTileGroups;
    std::multimap<int, Ref<SceneObject>> mTriggers; ///< By group.

    std::optional<Flow> mFlow;
    std::vector<FlowCell> mGround; ///< Holes, slopes and pillars.
    bool mFixedPiecesChanged = false;
};

} // namespace game
