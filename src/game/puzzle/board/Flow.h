#pragma once

#include "engine/core/Math.h"
#include "engine/core/Random.h"
#include "engine/physics/Body.h"
#include "game/puzzle/board/Currents.h"

#include <optional>
#include <span>

namespace game {

/// How floating feels. Lengths are cells, times seconds.
struct FlowTuning {
    float rise = 25; ///< Acceleration.
    float damping = 2;
    float sideSpeed = 8;   ///< At most.
    float sideStart = 60;  ///< Acceleration towards that speed.
    float sideStop = 12;   ///< Speed for each cell still to go: the lower, the softer the stop.
    float lateTurn = 0.2f; ///< How far a block may have risen past a free place and still turn into it.

    DESCRIBED(FlowTuning);
};

/// Makes floating blocks fill a board. Physics alone would leave them askew, and the places above fixed pieces
/// empty. So each block is led softly to the middle of its column, a free place that nothing can rise into draws
/// the nearest block beside it, and a new block enters under the column that lacks most.
/// The flow needs the world and the shapes of BoardPhysics.h.
class Flow {
public:
    /// So many rows of blocks wait below the grid.
    static constexpr int kHiddenRows = 2;

    /// `firstCell` is the middle of the top left cell, in the world.
    Flow(FlowGrid grid, Vec2 firstCell);

    /// Changes to the tuning count from the next `Lead`.
    FlowTuning& Tuning() { return mTuning; }
    const FlowGrid& Grid() const { return mGrid; }
    /// Call this when a fixed piece comes or goes.
    void SetCell(int cell, FlowCell kind);
    void SetWalls(int cell, FlowWalls walls);
    void SetEntryColumns(std::vector<int> columns);
    /// Blocks that appear in these cells are led on from there. Whoever adds them waits until the cell `IsClear`.
    void SetInlets(std::vector<int> cells);

    /// From now on the flow sets the body's gravity scale, damping and sideways speed, until its object is
    /// destroyed or goes back to its pool. While it is held, its cell counts as fixed.
    void Add(Body& block);
    void Remove(const Body& block);
    /// For so long the block is led to that column, whatever else draws it. A force alone can't move it sideways.
    void Send(const Body& block, int column, float seconds);

    /// Steers all blocks. Call this once in each `FixedUpdate`.
    void Lead();

    /// How many blocks are missing under `columns` (empty: all), the hidden rows included. A spare block under one
    /// column is no use to another, so whoever adds blocks while this is above 0 may come to have a few more than there
    /// are places.
    int Lack(std::span<const int> columns = {});
    /// How many blocks wait under columns that have enough.
    int Spare();
    /// Where in the world the next block shall appear: under one of `columns` (empty: any), clear of all others.
    /// None if all of them are closed.
    std::optional<Vec2> NextEntry(Random& random, std::span<const int> columns = {});
    /// The first place behind the clouds that is clear of all blocks, also under a column that is no entry.
    Vec2 ClearPlaceBelow(int column);
    /// Whether the cell is open, and a new block in its middle would overlap no other.
    bool IsClear(int cell);
    /// The middles of all cells that blocks can get to, then those of the hidden rows: where a full board lies.
    std::vector<Vec2> RestingPlaces();

    /// The middle of a cell, in the world. Rows go on below the grid.
    Vec2 Middle(int column, int row) const;
    /// The number of the nearest cell; none outside the grid.
    std::optional<int> CellAt(Vec2 worldPosition) const;

private:
    /// Places are in cells from the middle of the first: x counts columns, y counts rows, downwards.
    struct Block {
        Ref<Body> body;
        Vec2 place;
        int column = 0;
        int row = 0;
        bool floats = false; ///< It runs and isn't held.
        int goal = 0;        ///< The column that draws it.
        float pull = 0;      ///< How fast it may go there by now.
        int sentTo = 0;
        int sentTicks = 0; ///< For how long that column still comes before its goal.
        float lastGap = 0;
        int stalledTicks = 0; ///< For how long it has come no nearer.
        int crowdedTicks = 0; ///< For how long it has shared a cell.
    };

    Vec2 PlaceOf(Vec2 worldPosition) const;
    void Look();
    void Locate(Block& block) const;
    void UpdateCurrents();
    bool IsEntry(int column, std::span<const int> among = {}) const;
    bool IsFree(int cell) const { return mPassable.IsOpen(cell) && !mInCell[cell]; }

    void DrawIntoShadow(int cell);
    bool IsFedFromBelow(int cell) const;
    void LeadAlongSlope(int slope);
    void GiveWay(Block& block) const;
    std::optional<int> GapUnderRowOf(const Block& crowded) const;
    void PutInto(Block& block, Vec2 worldPosition) const;
    static float Strain(Block& block, float gap);
    void Glide(Block& block) const;

    void CountNeeds();
    float ClearRowBelow(int column) const;

    FlowTuning mTuning;
    FlowGrid mGrid;
    Vec2 mFirstCell;
    std::vector<Block> mBlocks;

    FlowGrid mPassable; ///< The grid with the held blocks in it.
    Currents mCurrents; ///< Through `mPassable`.

    // Good from one `Look` to the next change of the blocks; kept so that a tick allocates nothing.
    std::vector<FlowCell> mCellsNow;
    std::vector<Block*> mInCell;
    std::vector<int> mNeeds;
};

} // namespace game
