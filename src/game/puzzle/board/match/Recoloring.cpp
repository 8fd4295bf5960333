/*
 * Draws colours that avoid ready-made lines and squares, and repaints a stuck board until it holds
 * a move. The painter works on its own copy of the colours and builds the neighbour table once,
 * since the places don't change. Random passes come first; if none yields a move, one block takes
 * the colour of a neighbour. Blocks that aren't replaceable keep their colour but still count when
 * groups are sought.
 */
#include "game/puzzle/board/match/Recoloring.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/match/Groups.h"

#include <map>

namespace game {
namespace {

constexpr int kRandomPasses = 10;

class Painter {
public:
    Painter(std::span<const StuckBlock> blocks, std::span<const BlockColor> available,
            const std::function<bool(int)>& isPoppable)
        : mBlocks(blocks), mAvailable(available), mIsPoppable(isPoppable) {
        std::vector<Vec2> places;
        for (const StuckBlock& block : blocks) {
            // The row comes first in the key, so the map runs from top to bottom and from left to
            // right. Two blocks may round to one cell, as 1.6 and 2.4 both give 2, hence a
            // multimap.
            mByRowAndColumn.emplace(std::pair(std::lround(block.place.y), std::lround(block.place.x)), places.size());
            places.push_back(block.place);
            mColors.push_back(block.color);
        }
        mTable.Build(places);
    }

    const std::vector<BlockColor>& Colors() const { return mColors; }

    void PaintAtRandom(Random& random) {
        const std::function colorAt = [this](Cell cell) {
            const auto found = mByRowAndColumn.find({cell.y, cell.x});
            return found == mByRowAndColumn.end() ? BlockColor::None : mColors[found->second];
        };
        // The draw looks only to the left and above, and the order of the map has painted those
        // cells already in this pass.
        for (const auto& [place, block] : mByRowAndColumn) {
            if (!mBlocks[block].isReplaceable) continue;
            mColors[block] = DrawEligibleColor(mAvailable, {place.second, place.first}, colorAt, random);
        }
    }

    void ForceAPair() {
        for (int block = 0; block < mTable.Count(); ++block) {
            if (!mBlocks[block].isReplaceable) continue;
            for (const int other : mTable.Of(block)) {
                if (!Contains(mAvailable, mColors[other])) continue;
                if (!mBlocks[block].isInPlay && !mBlocks[other].isInPlay) continue;
                const BlockColor former = std::exchange(mColors[block], mColors[other]);
                // The whole board is asked, because the new pair may join a larger group of a size
                // that can't be popped. In that case the former colour returns and the next
                // neighbour is tried.
                if (HasMove()) return;
                mColors[block] = former;
            }
        }
    }

    bool HasMove() {
        mKinds.clear();
        // The shift by one keeps a colour with the value 0 from counting as `kLoner`.
        for (const BlockColor color : mColors) mKinds.push_back(kLoner + 1 + static_cast<int>(color));
        return std::ranges::any_of(mFinder.Find(mTable, mKinds), [this](std::span<const int> group) {
            return std::ranges::any_of(group, [this](int block) { return mBlocks[block].isInPlay; }) &&
                   mIsPoppable(static_cast<int>(group.size()));
        });
    }

private:
    std::span<const StuckBlock> mBlocks;
    std::span<const BlockColor> mAvailable;
    const std::function<bool(int)>& mIsPoppable;
    std::multimap<std::pair<int, int>, size_t> mByRowAndColumn;
    std::vector<BlockColor> mColors;
    std::vector<int> mKinds;
    NeighbourTable mTable;
    GroupFinder mFinder;
};

} // namespace

BlockColor DrawEligibleColor(std::span<const BlockColor> available, Cell cell,
                             const std::function<BlockColor(Cell)>& colorAt, Random& random) {
    const auto back = [&](int left, int up) { return colorAt({cell.x - left, cell.y - up}); };
    const BlockColor left = back(1, 0);
    const BlockColor above = back(0, 1);

    std::vector<BlockColor> eligible(available.begin(), available.end());
    // Red goes if the two cells to the left are red, or if left, above and the one between them
    // diagonally are.
    if (left == back(2, 0) || (left == above && left == back(1, 1))) std::erase(eligible, left);
    if (above == back(0, 2)) std::erase(eligible, above);
    // With only red and blue available, red barred from the left and blue from above leave
    // nothing, so any may come.
    return eligible.empty() ? GetRandomItem(available, random) : GetRandomItem(eligible, random);
}

std::vector<BlockColor> Recolor(std::span<const StuckBlock> blocks, std::span<const BlockColor> available,
                                const std::function<bool(int)>& isPoppable, Random& random) {
    Painter painter(blocks, available, isPoppable);
    for (int pass = 0; pass < kRandomPasses; ++pass) {
        painter.PaintAtRandom(random);
        if (painter.HasMove()) return painter.Colors();
    }
    // Starts from the colours of the last random pass. If no single change gives a move, those are
    // returned as they are.
    painter.ForceAPair();
    return painter.Colors();
}

} // namespace game
