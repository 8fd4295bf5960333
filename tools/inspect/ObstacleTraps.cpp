/*
 * Looks for level layouts in which a balloon can end under a flat ceiling, a sorter meets the
 * wrong number of colours, or a cover lies behind a large piece. Run makes these checks in turn,
 * and each adds its sentences to one shared list. The balloon check is a search over cells: it
 * starts from balloon tiles and the entries of balloon spawners, and spreads upwards and sideways
 * until no new cell turns up.
 */
#include "inspect/ObstacleTraps.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

#include <ranges>

namespace inspect {
namespace {

using namespace game;

constexpr int kSorterColors = 4;

// Keeps only references to the level and the lookup, so it must not outlive them. It serves for
// one Run, which moves the list out.
class ObstacleTrapFinder {
public:
    ObstacleTrapFinder(const Level& level, const BlockLookup& blocks) : mLevel(level), mBlocks(blocks) {}

    std::vector<std::string> Run() {
        // With no posts, each flat ceiling that a balloon reaches would be reported, so such
        // levels skip the check.
        if (!mLevel.goalposts.empty()) CheckPosts();
        CheckCovers();
        if (Has(BlockSubType::MultiColor) && mLevel.availableColors.size() != kSorterColors)
            mTraps.push_back(fmt::format("a sorter wants a level of exactly {} colours.", kSorterColors));
        return std::move(mTraps);
    }

private:
    auto Cells() const { return std::views::iota(0, mLevel.GetTotalCount()); }

    // Null means either that the layer has no tile there or that the table has no such block.
    const BlockData* BlockAt(TileLayer layer, Cell cell) const {
        const LevelTile* tile = mLevel.GetTile(layer, cell.x, cell.y);
        return tile ? mBlocks(tile->index) : nullptr;
    }

    std::vector<Cell> CellsWith(BlockSubType sub) const {
        std::vector<Cell> cells;
        for (const int index : Cells()) {
            const Cell cell = *mLevel.GetCoordToXY(index);
            if (const BlockData* block = BlockAt(TileLayer::Center, cell); block && block->sub == sub)
                cells.push_back(cell);
        }
        return cells;
    }

    bool Has(BlockSubType sub) const { return !CellsWith(sub).empty(); }

    /// The piece that doesn't float and takes up the cell, or null.
    const BlockData* FirmPieceIn(Cell cell) const {
        // A large piece has its tile in its top left cell alone, so the whole board is searched
        // for one that stretches this far. A 2x2 piece at (3, 4) takes up (4, 5), but not (5, 4),
        // as 5 < 3 + 2 fails.
        for (const int index : Cells()) {
            const Cell first = *mLevel.GetCoordToXY(index);
            const BlockData* block = BlockAt(TileLayer::Center, first);
            if (!block || block->moveCheck == 1 || first.x > cell.x || first.y > cell.y) continue;
            if (cell.x < first.x + GetSize(*block).x && cell.y < first.y + GetSize(*block).y) return block;
        }
        return nullptr;
    }

    // A piece with any sub type counts as one that may go, even if its destructCheck isn't 1.
    bool IsClosedForGood(Cell cell) const {
        const BlockData* piece = FirmPieceIn(cell);
        const bool staysForGood = piece && piece->destructCheck != 1 && piece->sub == BlockSubType::None;
        return staysForGood || mLevel.IsHole(cell.x, cell.y);
    }

    /// Nothing rises into such a cell, so it draws the blocks from beside it.
    bool IsInShadow(Cell cell) const {
        // Rows count downwards, so the bottom row has nothing below it and is never in shadow. The
        // Row layer is read at the cell itself, the other layers one below.
        const Cell below{cell.x, cell.y + 1};
        return below.y < mLevel.height && (mLevel.IsHole(below.x, below.y) || FirmPieceIn(below) ||
                                           BlockAt(TileLayer::Upper, below) || BlockAt(TileLayer::Row, cell));
    }

    std::vector<Cell> WhereBalloonsStart() const {
        std::vector<Cell> cells = CellsWith(BlockSubType::GoalCollect);
        for (const auto& spawner : mLevel.spawners) {
            const auto* drops = spawner->As<AssignmentLevelSpawner>();
            const BlockData* block = drops ? mBlocks(drops->blockID) : nullptr;
            const std::vector<int>* entries = mLevel.spawnerGroups.Find(spawner->groupID);
            if (!block || block->sub != BlockSubType::GoalCollect || !entries) continue;
            // Entries can coincide with balloon tiles or with each other, and each cell is wanted
            // once.
            for (const int index : *entries) AddIfNotContains(cells, *mLevel.GetCoordToXY(index));
        }
        return cells;
    }

    /// Follows the balloons everywhere that they may get to, and names the flat ceilings that they may end under.
    void CheckPosts() {
        using enum BlockSubType;
        const bool shadowsFallAnywhere = Has(Wrapped) || Has(Proliferation) || Has(Generator) || Has(PatrolMob);
        std::vector<Cell> reached = WhereBalloonsStart();
        for (size_t i = 0; i < reached.size(); ++i) { // NOLINT(modernize-loop-convert): the list grows
            // The copy matters: a reference into the list would dangle once an addition makes it
            // grow. As no cell is added twice, the search comes to an end.
            const auto [x, y] = reached[i];
            if (mLevel.IsGoalpost(mLevel.GetCoord(x, y))) continue;
            const BlockAnchor slope = mLevel.GetSlopeDir(mLevel.GetCoord(x, y - 1));
            if (!IsClosedForGood({x, y - 1})) AddIfNotContains(reached, {x, y - 1});
            else if (slope == BlockAnchor::Center)
                mTraps.push_back(fmt::format(
                    "a balloon can end at ({}, {}), where no post stands: draw a $ there in the drawing beside.", x,
                    y));

            // A ceiling that slopes Right leads to the left: under one at (4, 2), a balloon at (4,
            // 3) may go on to (3, 3).
            for (const auto& [side, slopeThatLeadsThere] :
                 {std::pair{-1, BlockAnchor::Right}, {1, BlockAnchor::Left}}) {
                const Cell next{x + side, y};
                const bool isDrawn = shadowsFallAnywhere || slope == slopeThatLeadsThere || IsInShadow(next);
                if (isDrawn && !IsClosedForGood(next)) AddIfNotContains(reached, next);
            }
        }
    }

    /// Whatever is larger than a cell is drawn over them.
    void CheckCovers() {
        for (const int index : Cells()) {
            const Cell cell = *mLevel.GetCoordToXY(index);
            const BlockData* piece = BlockAt(TileLayer::Upper, cell) ? FirmPieceIn(cell) : nullptr;
            if (piece && GetSize(*piece) != Cell{1, 1})
                mTraps.push_back(
                    fmt::format("what covers ({}, {}) would lie behind the large piece there.", cell.x, cell.y));
        }
    }

    const Level& mLevel;
    const BlockLookup& mBlocks;
    std::vector<std::string> mTraps;
};

} // namespace

std::vector<std::string> FindObstacleTraps(const Level& level, const BlockLookup& blocks) {
    return ObstacleTrapFinder(level, blocks).Run();
}

} // namespace inspect
