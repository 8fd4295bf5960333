/*
 * Coroutines that hold up a caller by testing a condition on the board again and again. The ones
 * tied to a single state watch one question to the board or the clock, while the gravity wait
 * repeats itself and the goal wait has a time limit.
 */
#include "game/puzzle/board/PuzzleYieldInstruction.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"

namespace game::PuzzleYieldInstruction {
Routine WaitWhileRegenSync(Ref<PuzzleBoard> board) {
    co_await While([board] { return board && board->IsLevelRegening(); });
}

Routine WaitWhileRearrangingSync(Ref<PuzzleBoard> board) {
    co_await While([board] { return board && board->CurrentlyRearranging(); });
}

Routine WaitWhileApplyGravitySync(Ref<PuzzleBoard> board) {
    // What has just ended may set off something new in the next tick.
    do {
        // `IsStill` is asked again a frame after it first held. If the board has begun to move by
        // then, the whole wait starts over.
        co_await NextFrame();
        co_await Until([board] { return !board || board->IsStill(); });
        co_await NextFrame();
    } while (board && !board->IsStill());
}

Routine WaitWhilePauseSync(Ref<PuzzleBoard> board) {
    co_await While([board] { return board && Clock::Get().TimeScale() == 0; });
}

Routine WaitGoalCollectBlock(Ref<PuzzleBoard> board, float timeout) {
    const auto isRiding = [](Ref<Tile> tile) {
        return tile->GetBlockSubType() == BlockSubType::GoalCollect && tile->IsMoving();
    };
    const Deadline deadline = Clock::Get().After(timeout, Time::Game);
    // Capturing by reference works here because the parameters and locals live in the coroutine's
    // frame while it is suspended. The deadline is tested before the tiles, so the grid is no
    // longer scanned once time is up.
    co_await While([&] {
        return board && !Clock::Get().Reached(deadline) &&
               std::ranges::any_of(board->Grid().GetAvailableCenterTiles(), isRiding);
    });
}

} // namespace game::PuzzleYieldInstruction
