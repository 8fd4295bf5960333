#pragma once

#include "engine/core/Routine.h"
#include "game/puzzle/board/BoardTypes.h"

/// What routines wait for on a board: `co_await PuzzleYieldInstruction::WaitWhileApplyGravitySync(board);`
/// Each wait also ends when its board is gone.
namespace game::PuzzleYieldInstruction {

Routine WaitWhileRegenSync(Ref<PuzzleBoard> board);
Routine WaitWhileRearrangingSync(Ref<PuzzleBoard> board);
/// Until `PuzzleBoard::IsStill`, with one frame before and one after. Blocks may still be rising then.
Routine WaitWhileApplyGravitySync(Ref<PuzzleBoard> board);
Routine WaitWhilePauseSync(Ref<PuzzleBoard> board);
/// While items that ride to their goal posts are moving, but for `timeout` seconds at most. A stage waits so after
/// its last move.
Routine WaitGoalCollectBlock(Ref<PuzzleBoard> board, float timeout = 2.5f);

} // namespace game::PuzzleYieldInstruction
