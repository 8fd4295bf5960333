#pragma once

#include "game/puzzle/board/BoardTypes.h"
#include "game/stage/PuzzleStageManager.h"
#include "simulator/EnterStage.h"
#include "support/SaveTest.h"

namespace game {

/// A stage for a test: a few lines of drawing (see LevelDrawing.h) in the place of a stage's own level.
struct DrawnStage {
    std::string_view drawing;
    int limit = 9;
    LimitType limitType = LimitType::Moves;
    int stage = kFirstNormalStage;
};

/// A red pair at the top left wins; each other pair only costs a move.
constexpr std::string_view kOneMoveWins = "goals: 2 red\n rrbb\n gygy\n ygyg";
/// The same board, and no way to win it.
constexpr std::string_view kNoMoveWins = "goals: 999 red\n rrbb\n gygy\n ygyg";

/// The real controller with its screen, its popups and a new player's save, without login, patch or lobby.
class StageTest : public SaveTest {
protected:
    static PuzzleStageManager& Stage() { return *PuzzleStageManager::Instance(); }
    static PuzzleBoard& Board() { return *Stage().CurrentPhaseBoard(); }
    /// The stages up to the gate count as cleared: pause, hearts and continues are on.
    static void PassTheGate();
    /// Whether the stage has been left.
    static bool IsInLobby();

    /// The stage is built, and its goals are being announced.
    static void EnterStage(int stageId) { simulator::EnterStage(stageId); }
    static void EnterStage(const DrawnStage& drawn);
    /// Enters it, and waits until it takes the first move.
    void Begin(int stageId);
    void Begin(const DrawnStage& drawn);
    void WaitForMove();
    static void TapCell(Cell cell);
    /// Makes the first move that the board offers, again and again, until the limit is used up or the goals are met.
    void PlayToTheEnd();

    /// Until it is shown and takes taps. If it doesn't come, the test ends.
    template <class Window> Window& WaitFor() {
        if (!TickUntil([] { return Shown<Window>() != nullptr; }, kPatienceSeconds))
            throw std::runtime_error(std::string(Window::StaticType().name) + " doesn't open.");
        const Ref<Window> window = Shown<Window>();
        Settle();
        return *window;
    }

    static constexpr float kPatienceSeconds = 20;
};

} // namespace game
