#include "game/puzzle/board/Flow.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/BoardPhysics.h"

namespace game {
namespace {

/// Cells, and cells a second, that aren't worth waking a block for.
constexpr float kNegligible = 0.01f;
/// A new block keeps this far from all others, in cells.
constexpr float kClearance = 0.97f;
/// A new block enters up to so far off the middle, so that no two columns move quite alike.
constexpr float kEntryScatter = 0.04f;
/// A block that has come no nearer to its column for so long is jammed.
constexpr int kJammedTicks = kTicksPerSecond;
/// So is one that trembles beside another for so long, without ever standing still.
constexpr int kCrowdedTicks = 2 * kTicksPerSecond;

int Nearest(float place) {
    return static_cast<int>(std::floor(place + 0.5f));
}

float OffMiddle(Vec2 place) {
    return std::abs(place.x - std::round(place.x)) + std::abs(place.y - std::round(place.y));
}

void MakeBuoyant(Body& block, const FlowTuning& tuning) {
    block.SetGravityScale(-tuning.rise / kBoardGravity);
    block.SetDamping(tuning.damping);
}

} // namespace

DESCRIBE(FlowTuning) {
    FIELD(rise);
    FIELD(damping);
    FIELD(sideSpeed);
    FIELD(sideStart);
    FIELD(sideStop);
    FIELD(lateTurn);
}

Flow::Flow(FlowGrid grid, Vec2 firstCell) : mGrid(std::move(grid)), mFirstCell(firstCell), mCellsNow(mGrid.cells) {
    ASSERT(mGrid.width > 0 && mGrid.height > 0 && std::ssize(mGrid.cells) == mGrid.Count());
    mGrid.walls.resize(mGrid.Count());
    UpdateCurrents();
}

void Flow::SetCell(int cell, FlowCell kind) {
    mGrid.cells.at(cell) = kind;
}

void Flow::SetWalls(int cell, FlowWalls walls) {
    mGrid.walls.at(cell) = walls;
}

void Flow::SetEntryColumns(std::vector<int> columns) {
    mGrid.entryColumns = std::move(columns);
    UpdateCurrents();
}

void Flow::SetInlets(std::vector<int> cells) {
    mGrid.inlets = std::move(cells);
    UpdateCurrents();
}

void Flow::Add(Body& block) {
    Remove(block);
    mBlocks.push_back({.body = block});
    MakeBuoyant(block, mTuning); // One that is made after `Lead` would sink for a step.
}

void Flow::Remove(const Body& block) {
    std::erase_if(mBlocks, [&](const Block& each) { return each.body == &block; });
}

void Flow::Send(const Body& block, int column, float seconds) {
    for (Block& each : mBlocks) {
        if (each.body != &block) continue;
        each.sentTo = std::clamp(column, 0, mGrid.width - 1);
        each.sentTicks = Nearest(seconds * kTicksPerSecond);
    }
}

Vec2 Flow::Middle(int column, int row) const {
    return mFirstCell + Vec2{static_cast<float>(column), static_cast<float>(-row)} * kCellSize;
}

Vec2 Flow::PlaceOf(Vec2 worldPosition) const {
    return Vec2{worldPosition.x - mFirstCell.x, mFirstCell.y - worldPosition.y} * (1 / kCellSize);
}

std::optional<int> Flow::CellAt(Vec2 worldPosition) const {
    const Vec2 place = PlaceOf(worldPosition);
    const int column = Nearest(place.x);
    const int row = Nearest(place.y);
    if (!mGrid.HasColumn(column) || row < 0 || row >= mGrid.height) return std::nullopt;
    return mGrid.CellAt(column, row);
}

void Flow::Look() {
    std::erase_if(mBlocks, [](const Block& block) { return !block.body; });
    mCellsNow = mGrid.cells;
    mInCell.assign(mGrid.Count(), nullptr);
    for (Block& block : mBlocks) {
        Locate(block);
        if (!block.body->IsRunning() || block.row < 0 || block.row >= mGrid.height) continue;
        const int cell = mGrid.CellAt(block.column, block.row);
        if (!block.floats) mCellsNow[cell] = FlowCell::Fixed;
        else if (!mInCell[cell] || OffMiddle(block.place) < OffMiddle(mInCell[cell]->place)) mInCell[cell] = &block;
    }
    if (mCellsNow != mPassable.cells || mGrid.walls != mPassable.walls) UpdateCurrents();
}

void Flow::Locate(Block& block) const {
    const Body& body = *block.body;
    block.place = PlaceOf(body.Object().WorldPosition());
    block.column = std::clamp(Nearest(block.place.x), 0, mGrid.width - 1);
    block.row = Nearest(block.place.y);
    block.floats = body.IsRunning() && !body.IsHeld();
    block.goal = block.column;
}

void Flow::UpdateCurrents() {
    mPassable = mGrid;
    mPassable.cells = mCellsNow;
    mCurrents = FindCurrents(mPassable);
}

bool Flow::IsEntry(int column, std::span<const int> among) const {
    if (!among.empty() && std::ranges::count(among, column) == 0) return false;
    return mCurrents.away[mGrid.CellAt(column, mGrid.height - 1)] == 0;
}

void Flow::Lead() {
    Look();
    for (const int cell : mCurrents.shadow) DrawIntoShadow(cell);
    for (int cell = 0; cell < mGrid.Count(); ++cell) {
        if (mGrid.cells[cell] == FlowCell::SlopeLeft || mGrid.cells[cell] == FlowCell::SlopeRight) LeadAlongSlope(cell);
    }
    for (Block& block : mBlocks) {
        MakeBuoyant(*block.body, mTuning);
        if (!block.floats || !block.body->IsFree()) continue;
        GiveWay(block);
        if (block.sentTicks > 0) {
            block.goal = block.sentTo;
            --block.sentTicks;
        }
        Glide(block);
    }
}

bool Flow::IsFedFromBelow(int cell) const {
    for (; cell < mGrid.Count() && mCurrents.away[cell] > 0; cell += mGrid.width) {
        if (mInCell[cell]) return true;
        if (mGrid.HasWallBelow(cell)) break;
    }
    return false;
}

void Flow::DrawIntoShadow(int cell) {
    if (IsFedFromBelow(cell)) return;
    const int column = mGrid.ColumnOf(cell);
    const Vec2 middle{static_cast<float>(column), static_cast<float>(mGrid.RowOf(cell))};
    const auto distance = [middle](const Block& block) {
        return std::abs(block.place.x - middle.x) + std::abs(block.place.y - middle.y) / 2;
    };

    Block* nearest = nullptr;
    for (const int side : {-1, 1}) {
        const int beside = cell + side;
        if (!mGrid.IsOpenTowards(cell, side) || !mCurrents.Reaches(beside)) continue;
        Block* block = mInCell[beside];
        if (!block || mCurrents.away[beside] >= mCurrents.away[cell]) continue;
        if (middle.y - block->place.y > mTuning.lateTurn) continue;
        if (!nearest || distance(*block) < distance(*nearest)) nearest = block;
    }
    if (nearest) nearest->goal = column;
}

// The block below a slope sets off along it when the place beside it and the one above that are free.
void Flow::LeadAlongSlope(int slope) {
    const int side = mGrid.cells[slope] == FlowCell::SlopeLeft ? 1 : -1;
    const int goal = mGrid.ColumnOf(slope) + side;
    const int below = slope + mGrid.width;
    if (!mGrid.HasColumn(goal) || !mPassable.IsOpen(below) || !mInCell[below]) return;
    if (mGrid.HasWallBeside(below, side) || mGrid.HasWallBelow(slope + side)) return;
    if (IsFree(below + side) && IsFree(slope + side) && mCurrents.away[below + side] >= mCurrents.away[below]) {
        mInCell[below]->goal = goal;
    }
}

// In a passage that fills from both ends, two blocks can meet in one cell, and would push against each other for good.
void Flow::GiveWay(Block& block) const {
    constexpr float kSideBySide = 0.3f;
    if (block.row < 0 || block.row >= mGrid.height) return;
    const Vec2 fromOwner = block.place - mInCell[mGrid.CellAt(block.column, block.row)]->place;
    const bool isCrowded = fromOwner.x != 0 && std::abs(fromOwner.y) < kSideBySide;
    // In a trembling row it shares its cell only most of the time.
    block.crowdedTicks = std::max(block.crowdedTicks + (isCrowded ? 1 : -1), 0);
    if (!isCrowded) return;
    block.goal = block.column + (fromOwner.x < 0 ? -1 : 1);

    // The place for it may lie under another block of the row, where nothing that floats would ever get to.
    if (const std::optional<int> gap = block.crowdedTicks < kCrowdedTicks ? std::nullopt : GapUnderRowOf(block))
        return PutInto(block, Middle(mGrid.ColumnOf(*gap), mGrid.RowOf(*gap)));

    // A row with one block too many has no room at either side. The block then ducks, and the column below gives way.
    const bool canDuck = block.row == mGrid.height - 1 || mPassable.IsOpen(mGrid.CellAt(block.column, block.row + 1));
    if (block.stalledTicks < kJammedTicks || !canDuck) return;
    PutInto(block, Middle(block.column, block.row) - Vec2{0, kCellSize / 2});
}

/// The nearest free cell that only blocks part from the row above it.
std::optional<int> Flow::GapUnderRowOf(const Block& crowded) const {
    std::optional<int> nearest;
    const auto distance = [&](int cell) {
        return std::abs(static_cast<float>(mGrid.ColumnOf(cell)) - crowded.place.x);
    };
    for (int column = 0; column < mGrid.width; ++column) {
        int cell = mGrid.CellAt(column, crowded.row);
        while (mInCell[cell] && !mGrid.HasWallBelow(cell) && cell + mGrid.width < mGrid.Count()) cell += mGrid.width;
        if (!IsFree(cell)) continue;
        if (!nearest || distance(cell) < distance(*nearest)) nearest = cell;
    }
    return nearest;
}

void Flow::PutInto(Block& block, Vec2 worldPosition) const {
    block.body->Object().SetWorldPosition(worldPosition);
    block.stalledTicks = 0;
    block.crowdedTicks = 0;
    Locate(block);
}

// A block that is wedged under a slope has its whole column against it, so it pushes ever harder.
float Flow::Strain(Block& block, float gap) {
    constexpr int kPatientTicks = 15;
    constexpr float kSpeedEachTick = 0.5f;
    constexpr float kProgress = 0.005f;
    const bool isStalled = std::exchange(block.lastGap, gap) - gap < kProgress;
    if (gap < 2 * kNegligible) block.stalledTicks = 0;
    else block.stalledTicks = std::max(block.stalledTicks + (isStalled ? 1 : -1), 0);
    return kSpeedEachTick * static_cast<float>(std::max(block.stalledTicks - kPatientTicks, 0));
}

void Flow::Glide(Block& block) const {
    const float gap = static_cast<float>(block.goal) - block.place.x;
    // One that has slipped off a slope's foot, and is held there by its neighbour's corner, can't push itself back.
    if (block.stalledTicks >= kJammedTicks && block.goal == block.column) {
        block.body->Object().SetWorldPosition({Middle(block.column, 0).x, block.body->Object().WorldPosition().y});
        block.stalledTicks = 0;
        return;
    }
    const bool arrived = std::abs(gap) < kNegligible;
    block.pull = arrived ? 0 : std::min(block.pull + mTuning.sideStart * kTickSeconds, mTuning.sideSpeed);
    const float gently = std::min(std::abs(gap) * mTuning.sideStop, block.pull);
    const float speed = std::min(gently + Strain(block, std::abs(gap)), std::abs(gap) / kTickSeconds);

    const Vec2 velocity = block.body->Velocity();
    const float wanted = std::copysign(speed, gap) * kCellSize;
    if (std::abs(velocity.x - wanted) > kNegligible * kCellSize) block.body->SetVelocity({wanted, velocity.y});
}

int Flow::Lack(std::span<const int> columns) {
    CountNeeds();
    int lack = 0;
    for (int column = 0; column < mGrid.width; ++column) {
        if (IsEntry(column, columns)) lack += std::max(mNeeds[column], 0);
    }
    return lack;
}

int Flow::Spare() {
    CountNeeds();
    int spare = 0;
    for (const int need : mNeeds) spare += std::max(-need, 0);
    return spare;
}

// For each column: the cells that it fills, less the blocks that are in them or on their way.
void Flow::CountNeeds() {
    Look();
    mNeeds.assign(mGrid.width, kHiddenRows);
    for (const int source : mCurrents.source) {
        if (mGrid.HasColumn(source)) ++mNeeds[source];
    }
    for (const Block& block : mBlocks) {
        if (!block.floats || block.row < 0) continue;
        const bool hidden = block.row >= mGrid.height;
        const int source = hidden ? block.column : mCurrents.source[mGrid.CellAt(block.column, block.row)];
        if (mGrid.HasColumn(source)) --mNeeds[source];
    }
}

float Flow::ClearRowBelow(int column) const {
    Vec2 place{static_cast<float>(column), static_cast<float>(mGrid.height - 1 + kHiddenRows)};
    const auto inTheWay = [&place](const Block& block) {
        const Vec2 gap = block.place - place;
        return block.body->IsRunning() && std::abs(gap.x) < kClearance && std::abs(gap.y) < kClearance;
    };
    while (true) {
        const auto block = std::ranges::find_if(mBlocks, inTheWay);
        if (block == mBlocks.end()) return place.y;
        place.y = block->place.y + 1;
    }
}

std::optional<Vec2> Flow::NextEntry(Random& random, std::span<const int> columns) {
    CountNeeds();
    std::vector<int> neediest;
    for (int column = 0; column < mGrid.width; ++column) {
        if (!IsEntry(column, columns)) continue;
        if (!neediest.empty() && mNeeds[column] > mNeeds[neediest.front()]) neediest.clear();
        if (neediest.empty() || mNeeds[column] == mNeeds[neediest.front()]) neediest.push_back(column);
    }
    if (neediest.empty()) return std::nullopt;

    const int column = neediest[random.Range(0, static_cast<int>(neediest.size()))];
    return Middle(column, 0) + Vec2{random.Range(-kEntryScatter, kEntryScatter), -ClearRowBelow(column)} * kCellSize;
}

Vec2 Flow::ClearPlaceBelow(int column) {
    Look();
    return Middle(column, 0) - Vec2{0, ClearRowBelow(column) * kCellSize};
}

bool Flow::IsClear(int cell) {
    // Less than `kClearance`, since the blocks of a resting column lie a little off their middles.
    constexpr float kRoom = 0.9f;
    Look();
    const Vec2 middle{static_cast<float>(mGrid.ColumnOf(cell)), static_cast<float>(mGrid.RowOf(cell))};
    return mPassable.IsOpen(cell) && std::ranges::none_of(mBlocks, [middle](const Block& block) {
               const Vec2 gap = block.place - middle;
               return block.body->IsRunning() && std::abs(gap.x) < kRoom && std::abs(gap.y) < kRoom;
           });
}

std::vector<Vec2> Flow::RestingPlaces() {
    Look();
    std::vector<Vec2> places;
    for (int row = 0; row < mGrid.height + kHiddenRows; ++row) {
        for (int column = 0; column < mGrid.width; ++column) {
            const bool filled = row < mGrid.height ? mCurrents.Reaches(mGrid.CellAt(column, row)) : IsEntry(column);
            if (filled) places.push_back(Middle(column, row));
        }
    }
    return places;
}

} // namespace game
