/*
 * Fills a grid with coloured blocks, pops groups of them and measures how the flow closes the
 * gaps. Creation lays walls, fixed pieces and resting blocks; from then on each FixedUpdate drops
 * dead blocks from the list, may let one new block in, and leads the flow. Measure drives the
 * engine itself: it pops, ticks for two seconds while recording each block's path, then judges the
 * places where the blocks have come to lie. Groups and neighbours are found by physics queries,
 * not by the grid, and these queries share one result buffer.
 */
#include "support/FloatingBoard.h"

#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Layers.h"
#include "game/packages/Folders.h"

#include <fstream>
#include <set>
#include <sstream>

namespace game {
namespace {

constexpr int kColors = 5;
// The counter rises before it is compared, so the first refill can come in the 13th FixedUpdate
// after a pop.
constexpr int kRefillDelayTicks = 12;
constexpr int kWatchedTicks = 2 * kTicksPerSecond;

// Plain rounding is enough because the top left cell's middle is the origin, so every middle is a
// whole multiple of the cell size: 1.4 cells goes to 1, 1.6 to 2.
Vec2 NearestMiddle(Vec2 position) {
    return Vec2{std::round(position.x / kCellSize), std::round(position.y / kCellSize)} * kCellSize;
}

} // namespace

FlowGrid GridOf(std::string_view rows) {
    FlowGrid grid;
    std::istringstream text{std::string(rows)};
    for (std::string row; text >> row; ++grid.height) {
        grid.width = static_cast<int>(row.size());
        // A sign's index in ".#LR" becomes the cell's value, '#' giving 1 and 'L' 2, so the string
        // must keep the order of FlowCell. Rows have to be equally long, since the width is that
        // of the last one.
        for (const char sign : row) grid.cells.push_back(static_cast<FlowCell>(std::string_view(".#LR").find(sign)));
    }
    return grid;
}

std::map<std::string, FlowGrid> MeasuredBoards() {
    std::ifstream file(ProjectFolder() / "tests/support/flow-boards.txt");
    std::map<std::string, FlowGrid> boards;
    std::string name;
    std::string rows;
    // Skips whatever stands before the first '='. After each '=' come a name and its rows, up to
    // the next '=' or the end of the file.
    std::getline(file, rows, '=');
    while (file >> name && std::getline(file, rows, '=')) boards[name] = GridOf(rows);
    return boards;
}

FloatingBoard& FloatingBoard::Create(const FlowGrid& grid, uint64_t seed, const PhysicsSettings& settings) {
    // The physics world has to begin first, since the board puts colliders and bodies into it when
    // it is created.
    Physics::Get().BeginWorld(settings);
    return SceneObject::Create("board").Add<FloatingBoard>(grid, seed);
}

void FloatingBoard::OnCreated() {
    const FlowGrid& grid = mFlow.Grid();
    const Vec2 half = Vec2{kCellSize, kCellSize} / 2;
    // Rows count downwards while y grows upwards, so the last row gives the lower left corner and
    // row 0 the upper right. Half a cell leads from a cell's middle to its edge.
    AddBoardWalls(Object(), {mFlow.Middle(0, grid.height - 1) - half, mFlow.Middle(grid.width - 1, 0) + half});
    for (int cell = 0; cell < grid.Count(); ++cell) {
        if (!grid.IsOpen(cell)) AddPiece(mFlow.Middle(grid.ColumnOf(cell), grid.RowOf(cell)), grid.cells[cell]);
    }
    for (const Vec2 place : mFlow.RestingPlaces()) AddBlock(place);
}

SceneObject& FloatingBoard::AddPiece(Vec2 position, FlowCell shape) {
    SceneObject& piece = SceneObject::Create("piece", &Object());
    piece.SetPosition(position);
    piece.Add<PieceCollider>(shape, kCellSize);
    piece.SetLayer(kPuzzleBlockLayer);
    return piece;
}

void FloatingBoard::AddBlock(Vec2 position) {
    SceneObject& block = AddPiece(position, FlowCell::Open);
    Body& body = block.Add<Body>();
    body.SetMass(0.05f);
    body.SetConstraints(Constraints::Rotation);
    mFlow.Add(body);
    // May move the whole list in memory, so pointers to blocks hold only until the next refill.
    mBlocks.push_back({block, mRandom.Range(0, kColors)});
}

void FloatingBoard::FixedUpdate() {
    // Popped blocks stay in the list until this point. Whatever runs between a pop and the next
    // tick must therefore check a block's object before using it.
    std::erase_if(mBlocks, [](const Block& block) { return !block.object; });
    if (++mTicksSincePop > kRefillDelayTicks && mFlow.Lack() > 0) {
        if (const std::optional<Vec2> entry = mFlow.NextEntry(mRandom)) AddBlock(*entry);
    }
    mFlow.Lead();
}

SceneObject* FloatingBoard::PieceAt(int cell) {
    const Vec2 middle = mFlow.Middle(mFlow.Grid().ColumnOf(cell), mFlow.Grid().RowOf(cell));
    Physics::Get().OverlapPoint(middle, kPuzzleBlockLayer, mFound);
    return mFound.empty() ? nullptr : &mFound.front()->Object();
}

std::vector<Vec2> FloatingBoard::Positions() const {
    std::vector<Vec2> positions;
    for (const Block& block : mBlocks) {
        if (block.object) positions.push_back(block.object->Position());
    }
    return positions;
}

int FloatingBoard::CountEmptyCells() {
    const Currents currents = FindCurrents(mFlow.Grid());
    int empty = 0;
    // A reachable cell counts as empty when no piece covers its very middle, even if a block
    // overlaps its edge.
    for (int cell = 0; cell < mFlow.Grid().Count(); ++cell) empty += currents.Reaches(cell) && !PieceAt(cell);
    return empty;
}

bool FloatingBoard::IsSeen(const Block& block) const {
    return block.object && mFlow.CellAt(block.object->Position());
}

std::vector<FloatingBoard::Block*> FloatingBoard::NeighboursOf(const Block& block) {
    Physics::Get().OverlapCircle(block.object->Position(), 0.75f * kCellSize, kPuzzleBlockLayer, mFound);
    std::vector<Block*> neighbours;
    for (const Collider* collider : mFound) {
        // Fixed pieces lie on the same layer and are found too; they aren't in the list of blocks,
        // so they drop out here, as does the block itself.
        const auto other = std::ranges::find(mBlocks, Ref<SceneObject>(collider->Object()), &Block::object);
        if (other != mBlocks.end() && &*other != &block) neighbours.push_back(&*other);
    }
    return neighbours;
}

// Spreads from each block not yet taken to touching ones of the same colour. A block is marked
// when it is found, not when its own neighbours are searched, so it can't enter a group twice or
// belong to two.
std::vector<std::vector<FloatingBoard::Block*>> FloatingBoard::FindGroups() {
    std::vector<std::vector<Block*>> groups;
    std::set<Block*> taken;
    for (Block& first : mBlocks) {
        if (!IsSeen(first) || !taken.insert(&first).second) continue;
        std::vector<Block*> group{&first};
        for (size_t i = 0; i < group.size(); ++i) { // NOLINT(modernize-loop-convert): the list grows
            for (Block* other : NeighboursOf(*group[i])) {
                if (other->color == first.color && taken.insert(other).second) group.push_back(other);
            }
        }
        if (group.size() > 1) groups.push_back(group);
    }
    return groups;
}

void FloatingBoard::PopAGroup() {
    auto groups = FindGroups();
    for (; groups.empty(); groups = FindGroups()) {
        // Without two touching blocks of one colour there is nothing to pop, so all blocks get new
        // colours until a group turns up.
        for (Block& block : mBlocks) block.color = mRandom.Range(0, kColors);
    }
    const auto& largest = *std::ranges::max_element(groups, {}, [](const auto& group) { return group.size(); });
    const auto& any = groups[mRandom.Range(0, static_cast<int>(groups.size()))];
    // Chance picks between the two with even odds. The index of the other group is drawn in either
    // case, so both outcomes use up equally many random numbers.
    for (Block* block : mRandom.Range(0, 2) == 0 ? largest : any) block->object->Destroy();
    mTicksSincePop = 0;
}

float FloatingBoard::WatchUntilRest() {
    for (Block& block : mBlocks) block.path.clear();
    for (int tick = 1; tick <= kWatchedTicks; ++tick) {
        Engine::Get().Tick();
        // Adds one place to a block that was there before. A block that enters at tick 30 gets its
        // present place 30 times, so all paths are equally long and its absence doesn't count as
        // movement.
        for (Block& block : mBlocks) block.path.resize(tick, block.object->Position());
    }
    int lastMove = 0;
    for (const Block& block : mBlocks) {
        if (!IsSeen(block)) continue;
        // Earlier ticks can't raise the result, so each block is searched from the latest movement
        // found so far. If a block is last out of place at index 29, the result is 30 ticks. The
        // final index is compared with itself, so the time stays just below the two seconds
        // watched.
        for (int tick = lastMove; tick < kWatchedTicks; ++tick) {
            if (Distance(block.path[tick], block.path.back()) > 0.05f * kCellSize) lastMove = tick + 1;
        }
    }
    return static_cast<float>(lastMove) * kTickSeconds;
}

float FloatingBoard::ShareInPlace() const {
    float seen = 0;
    float inPlace = 0;
    for (const Block& block : mBlocks) {
        if (!IsSeen(block)) continue;
        ++seen;
        if (Distance(block.object->Position(), NearestMiddle(block.object->Position())) <= 0.1f * kCellSize) ++inPlace;
    }
    return inPlace / seen;
}

int FloatingBoard::CountFalseNeighbours() {
    int count = 0;
    for (const Block& block : mBlocks) {
        if (!IsSeen(block)) continue;
        const std::vector<Block*> touched = NeighboursOf(block);
        const Vec2 middle = NearestMiddle(block.object->Position());
        for (const Block& other : mBlocks) {
            if (&other == &block || !IsSeen(other)) continue;
            // Middles of adjoining cells are 1 cell apart and those of diagonal ones about 1.41,
            // so 1.1 parts them and leaves room for rounding.
            const bool nextCell = Distance(NearestMiddle(other.object->Position()), middle) < 1.1f * kCellSize;
            // Counts both kinds of disagreement: a next cell that the circle misses, and a touched
            // block that isn't in a next cell. Each pair is looked at from both sides, so one pair
            // can add 2.
            count += nextCell != (std::ranges::count(touched, &other) > 0);
        }
    }
    return count;
}

FlowFigures FloatingBoard::Measure(int pops) {
    FlowFigures figures;
    std::vector<float> secondsToRest;
    for (int pop = 0; pop < pops; ++pop) {
        PopAGroup();
        secondsToRest.push_back(WatchUntilRest());
        figures.emptyCells += CountEmptyCells();
        figures.worstShareInPlace = std::min(figures.worstShareInPlace, ShareInPlace());
        figures.falseNeighbours += CountFalseNeighbours();
    }
    std::ranges::sort(secondsToRest);
    // For an even number of pops this is the upper of the two middle values: index 2 of 4. At
    // least one pop is needed.
    figures.medianSecondsToRest = secondsToRest[secondsToRest.size() / 2];
    return figures;
}

} // namespace game
