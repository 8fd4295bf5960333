#pragma once

#include "game/puzzle/board/BoardTypes.h"

namespace game {

struct AssignmentLevelSpawner;

/// Puts a small picture of the spawner's block over each of its open cells, until the level closes.
/// The board shows none by itself: its blocks come in behind the clouds.
void CreateIconObjects(const PuzzleBoard& board, const AssignmentLevelSpawner& spawner);

} // namespace game
