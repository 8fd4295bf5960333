#pragma once

#include "game/puzzle/board/BoardTypes.h"

#include <optional>

namespace game {

/// What guides share: which pieces are worth aiming at, and how hard they are to clear.
namespace GuideTargetBase {

/// Nothing has claimed it, and what covers it lets a blow through.
bool AvaliaveTargetTile(const Tile& tile);
/// True for all that a blow would be wasted on: special blocks, other phases, what only waits for its group.
bool IsDontTargeting(const Tile& tile);
/// The topmost piece over the place where it lies now.
Tile* GetHighestCover(const Tile& tile);

/// The blows that clear the piece and all that lies over it; none if something there won't break. 0 under a boss.
std::optional<int> GetExplodeCostRecursive(const Tile& tile);
/// The same for a piece that needn't be breakable itself.
std::optional<int> GetExplodeCostRecursiveNoneCheckDestructable(const Tile& tile);

} // namespace GuideTargetBase
} // namespace game
