#pragma once

#include "engine/core/Result.h"
#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/puzzle/board/IPuzzleWorld.h"

#include <functional>

namespace game {

class IPuzzleStage;
struct CollectBlockGoal;

/// Holds the board of a stage, and leads the camera from phase to phase of its level. The template
/// "boards/puzzle_stage" has one, with camera and sky; make it a root. A round begins like this:
///
///     if (const Result<> made = scroller.CreateBoards(stage); !made) return Complain(made.Reason());
///     scroller.Reposition();
///     state.SetBoardScroller(scroller);
///     state.Reset();
///     state.InitLevel();
///     scroller.StartPhase([&] {
///         board.OnStartPhase(1);
///         board.OnStartGame();
///     });
///
/// From then on the stage calls the board's `HandleInput` in each update.
class PuzzleBoardScroller final : public Component {
    COMPONENT(PuzzleBoardScroller, Component);

public:
    using Callback = std::function<void()>;

    /// Makes a board with the first level of the stage's map. After a failure there is no board.
    Result<> CreateBoards(IPuzzleStage& stage, IPuzzleWorld& world = IPuzzleWorld::None());
    /// Makes a board with this level.
    Result<> CreateBoards(IPuzzleStage& stage, Level level, IPuzzleWorld& world = IPuzzleWorld::None());
    /// Lays the same level out anew. `Reposition` and the rest follow as above.
    void ResetBoards();
    void RemoveBoard();

    /// Puts the camera on the last phase.
    void Reposition();
    /// The camera pans down to phase 1; on a level of one phase it calls back at once.
    void StartPhase(Callback callback);
    bool CanNextPhase(int phaseNum) const;
    /// Ends this phase now, and starts that one when the camera is there.
    void OnChangePhase(int phaseNum, Callback callback);

    /// The level's collect goals, one for each block, with their `totalCount` filled in.
    std::vector<CollectBlockGoal*> GetPhaseTotalGoalList() const;

    PuzzleBoard* CurrentBoard() const;
    /// Phases count from 1.
    int CurrentPhaseNum() const;
    int LastPhaseNum() const { return std::max(1, static_cast<int>(mPhaseAnchors.size())); }

private:
    void OnOpenLevel();

    Ref<PuzzleBoard> mBoard;
    std::vector<float> mPhaseAnchors; ///< The height in the world on which the camera centres, for each phase.
};

} // namespace game
