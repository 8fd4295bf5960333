#pragma once

// Choosing colours: for a fresh board, and for one that is stuck.

#include "engine/core/Random.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/tables/rows/BlockRows.h"

#include <functional>
#include <span>

namespace game {

/// One of `available` that makes no three in a line and no square with the cells to its left and above it; if all do,
/// any. `colorAt` answers `None` where there is no colour.
BlockColor DrawEligibleColor(std::span<const BlockColor> available, Cell cell,
                             const std::function<BlockColor(Cell)>& colorAt, Random& random);

/// A colour block of a stuck board.
struct StuckBlock {
    Vec2 place; ///< In cells: x to the right and y downwards, from the middle of the first.
    BlockColor color = BlockColor::None;
    bool isReplaceable = true;
    bool isInPlay = true; ///< A group is a move only if it has such a block.
};

/// New colours, one for each block, that hold a move if any colours can. Ten random tries come first; after them two
/// neighbours are made alike. `isPoppable` says whether a group of that size can be tapped.
std::vector<BlockColor> Recolor(std::span<const StuckBlock> blocks, std::span<const BlockColor> available,
                                const std::function<bool(int)>& isPoppable, Random& random);

} // namespace game
