#pragma once

#include "game/puzzle/board/PuzzleBoard.h"

namespace game {

/// Whoever darkens the board while this lives, the dark goes with it at the latest.
class DarkScreenGuard {
public:
    explicit DarkScreenGuard(PuzzleBoard& board) : mBoard(board) {}
    DarkScreenGuard(const DarkScreenGuard&) = delete;
    DarkScreenGuard& operator=(const DarkScreenGuard&) = delete;
    ~DarkScreenGuard() { Lift(); }

    void Lift() {
        if (const Ref<PuzzleBoard> board = std::exchange(mBoard, nullptr)) board->DrawDarkScreen(false);
    }

private:
    Ref<PuzzleBoard> mBoard;
};

} // namespace game
