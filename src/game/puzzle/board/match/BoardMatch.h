#pragma once

#include "engine/core/Math.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/tables/Match.h"

namespace game {

struct SuggestMatch;

/// A group that was tapped, and what becomes of it.
struct BoardMatch : Match {
    TileList tiles;     ///< The tapped tile comes first.
    int matchBlock = 0; ///< The special block into which it merges; at 0 it simply pops.
    int priority = -1;  ///< That of its row in the match table; -1 without one.
    int sound = 0;
    Vec2 center; ///< Where it merges: at the tapped tile, or the nearest that nothing covers.

    static BoardMatch From(const SuggestMatch& group, Tile& tapped);

    bool IsMatchCompleted() const { return matchBlock != 0; }
    bool IsColorMatch() const;
};

} // namespace game
