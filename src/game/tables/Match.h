#pragma once

#include "game/tables/rows/BlockRows.h"

namespace game {

/// What the tables need to know of blocks that were matched on the board.
struct Match {
    BlockMatchType matchType = BlockMatchType::None;
    int matchIndex = 0; ///< Of its `BlockMatchData` row, once one is chosen.
    int matchCounts = 0;
    bool includeShield = false;
    std::vector<int> tileIndies; ///< The block id of each tile.
};

} // namespace game
